import { getShopId } from '@/config/site'
import { store } from '@/store/store'
import { login } from '@/store/user'
import { loadInterests, loadSignedInMember, openMainTabsSoon } from '@/utils/afterSignIn'

import { findShop } from '../currentShop'
import type { AskImageCode } from '../ImageCodePrompt'
import { showErrorAlert } from '../formAlerts'

export interface AccountAndPassword {
  username: string
  password: string
}

/** Password sign-ins send these alike. */
export const passwordLoginParam = ({ username, password }: AccountAndPassword, verifyCode: string) => ({
  username,
  password,
  verifyCode,
  terminal: '',
  mobileAreaNum: '86',
})

/** True when the member is signed in, false when they did not go on. */
async function attempt(account: AccountAndPassword, askImageCode: AskImageCode): Promise<boolean> {
  const answer = await askImageCode()
  if (!answer) return false
  // The code was given out before the shop was known, so the member is asked for another one.
  if (!getShopId() && (await findShop())) return attempt(account, askImageCode)

  const member = await store.dispatch(login(passwordLoginParam(account, answer.code))).unwrap()
  if (!member.id) return false
  await loadSignedInMember()
  await loadInterests()
  return true
}

/** Never rejects: the member has been told of a failure when this resolves. */
export async function signInWithPassword(
  account: AccountAndPassword,
  askImageCode: AskImageCode,
  isScreenActive: () => boolean,
) {
  try {
    if (await attempt(account, askImageCode)) openMainTabsSoon(isScreenActive)
  } catch (failure) {
    showErrorAlert(failure, 'messages.login.loginFail')
  }
}
