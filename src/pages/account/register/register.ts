import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import type { MemberRegistParam } from '@/services/mainApi/types'
import { rethrowUnconfirmed } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { newAccount } from './newAccount'
import { showErrorAlert } from '../formAlerts'

/**
 * Registers a member and shows whether that worked. Then opens `RegSuccess`, unless the member has left the screen.
 * Returns whether the account was created; never rejects.
 */
export async function register(
  param: MemberRegistParam,
  send: (body: { param: MemberRegistParam }, settings: { quiet: boolean }) => Promise<ApiResponse>,
  isScreenActive: () => boolean,
): Promise<boolean> {
  try {
    const reply = await send({ param }, { quiet: true }).catch(
      rethrowUnconfirmed('messages.registerUnconfirmed'),
    )
    if (!reply?.success) throw reply
  } catch (failure) {
    showErrorAlert(failure, 'messages.register.registerFail')
    return false
  }
  showToast($t('messages.register.registerSuccess'))
  // The form stays disabled until the next screen opens: the account exists, so a second tap would fail.
  await new Promise((resolve) => setTimeout(resolve, 500))
  if (isScreenActive()) {
    newAccount.set({ username: param.account ?? '', password: param.passwd ?? '' })
    navigationService.replace('RegSuccess', { ...navigationService.getCurrentRoute()?.params })
  }
  return true
}
