import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberRegistParam } from '@/services/mainApi/types'
import { failureText } from '@/utils/failures'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { warningTitle } from './warningTitle'
import { newAccount } from './newAccount'

/** Never rejects: the member has been told how it went when this resolves. */
export async function register(param: MemberRegistParam) {
  try {
    const reply = await mainApi.H5Regist({ param })
    if (!reply?.success) throw reply
    showToast($t('messages.register.registerSuccess'))
    // The form stays busy until then: a second press would be refused, since the account exists.
    await new Promise((resolve) => setTimeout(resolve, 500))
    newAccount.set({ username: param.account ?? '', password: param.passwd ?? '' })
    navigationService.replace('RegSuccess')
  } catch (failure) {
    showAlert(warningTitle(), failureText(failure, 'messages.register.registerFail'))
  }
}
