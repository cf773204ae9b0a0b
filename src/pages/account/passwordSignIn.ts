import { getShopId, setShopId } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { store } from '@/store/store'
import { login } from '@/store/user'
import { loadInterests, loadSignedInMember, openMainTabsSoon } from '@/utils/afterSignIn'
import { failureText } from '@/utils/failures'
import { showAlert } from '@/utils/messages'

import { warningTitle } from './warningTitle'
import type { AskImageCode } from './ImageCodePrompt'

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

/** A build without a shop of its own learns its shop here; false when the back end names none. */
async function findShop(): Promise<boolean> {
  const shop = (await mainApi.queryDealerShop({}))?.data
  if (shop?.id) setShopId(shop.id, shop)
  return Boolean(shop?.id)
}

async function attempt(account: AccountAndPassword, askImageCode: AskImageCode): Promise<void> {
  const answer = await askImageCode()
  if (!answer) return
  // The code was given out before the shop was known, so the member is asked for another one.
  if (!getShopId() && (await findShop())) return attempt(account, askImageCode)

  const member = await store.dispatch(login(passwordLoginParam(account, answer.code))).unwrap()
  if (!member.id) return
  await loadSignedInMember()
  await loadInterests().catch((error) => console.warn('获取用户喜欢信息失败:', String(error)))
  openMainTabsSoon()
}

/** Never rejects: the member has been told of a failure when this resolves. */
export async function signInWithPassword(account: AccountAndPassword, askImageCode: AskImageCode) {
  try {
    await attempt(account, askImageCode)
  } catch (failure) {
    showAlert(warningTitle(), failureText(failure, 'messages.login.loginFail'))
  }
}
