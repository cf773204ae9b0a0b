import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import type { MemberRegistParam } from '@/services/mainApi/types'
import { rethrowUnconfirmed } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { newAccount } from './newAccount'
import { showErrorAlert } from '../formAlerts'

/**
 * Registers a member through one of the back end's ways and leads on, if he still waits for that. Never rejects: he
 * has been told how it went when this resolves. True when the account exists.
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
  // The form stays busy until then: a second press would be refused, since the account exists.
  await new Promise((resolve) => setTimeout(resolve, 500))
  if (isScreenActive()) {
    newAccount.set({ username: param.account ?? '', password: param.passwd ?? '' })
    navigationService.replace('RegSuccess', { ...navigationService.getCurrentRoute()?.params })
  }
  return true
}
