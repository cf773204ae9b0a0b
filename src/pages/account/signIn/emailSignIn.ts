/*
 * Exchanges an e-mail address and its code for a signed-in member. The request carries the shop's
 * ID, so an unknown shop is looked up first. The member's code and ID are stored before
 * `completeSignIn` runs.
 */
import { setSessionMember } from '@/base/session'
import { localStorage } from '@/base/storage'
import { mainApi } from '@/services/mainApi'
import { completeSignIn } from '@/utils/afterSignIn'

import { currentShopId, findShop } from '../currentShop'
import { showErrorAlert } from '../formAlerts'

export interface EmailAndCode {
  email: string
  code: string
}

/** Signs in with a code sent by e-mail. Shows errors itself and never rejects. */
export async function signInWithEmailCode({ email, code }: EmailAndCode, isScreenActive: () => boolean) {
  try {
    if (!currentShopId()) await findShop()
    const param = { email, code, shopId: currentShopId() }
    const reply = await mainApi.loginWithEmailVerificationCode({ param }, { quiet: true })
    // Throws the reply itself, so the `catch` can pass its details to the alert.
    if (!reply?.success || !reply.data) throw { ...reply, success: false }
    const { memberCode, id } = reply.data
    if (memberCode) localStorage.setItem('ucode', memberCode)
    if (id) setSessionMember(id)
    await completeSignIn(isScreenActive)
  } catch (failure) {
    showErrorAlert(failure, 'messages.login.loginFail')
  }
}
