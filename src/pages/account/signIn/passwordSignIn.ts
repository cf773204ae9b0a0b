import { getShopId } from '@/config/site'
import { store } from '@/store/store'
import { login } from '@/store/user'
import { leaveSignInSoon, loadInterests, loadSignedInMember } from '@/utils/afterSignIn'

import { findShop } from '../currentShop'
import type { AskImageCode } from '../ImageCodePrompt'
import { showErrorAlert } from '../formAlerts'

export interface AccountAndPassword {
  username: string
  password: string
}

/** Returns the request data of a sign-in with a password. */
export const passwordLoginParam = ({ username, password }: AccountAndPassword, verifyCode: string) => ({
  username,
  password,
  verifyCode,
  terminal: '',
  mobileAreaNum: '86',
})

/**
 * Tries to sign the member in. Returns `false` if they cancel the image code, or if the response contains no member.
 */
async function attempt(account: AccountAndPassword, askImageCode: AskImageCode): Promise<boolean> {
  const imageCode = await askImageCode()
  if (!imageCode) return false
  // The image code was issued before the shop was known. The member has to type another one.
  if (!getShopId() && (await findShop())) return attempt(account, askImageCode)

  const member = await store.dispatch(login(passwordLoginParam(account, imageCode.code))).unwrap()
  if (!member.id) return false
  await loadSignedInMember()
  await loadInterests()
  return true
}

/** Signs in with a password. Shows errors itself and never rejects. */
export async function signInWithPassword(
  account: AccountAndPassword,
  askImageCode: AskImageCode,
  isScreenActive: () => boolean,
) {
  try {
    if (await attempt(account, askImageCode)) leaveSignInSoon(isScreenActive)
  } catch (failure) {
    showErrorAlert(failure, 'messages.login.loginFail')
  }
}
