import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { getStore, store } from '@/store/store'
import { getInfo } from '@/store/user'
import { showToast } from '@/utils/messages'

import { alertFailure } from '../formAlerts'

/** Brings the member's record up to date; what is shown stays when that fails. */
export const refreshMember = () =>
  store
    .dispatch(getInfo())
    .unwrap()
    .catch((error: unknown) => console.warn('Failed to get user info:', String(error)))

/** Changes the member's own record and tells them how it went; true when it was changed. */
export async function saveProfile(changes: { avatarUrl: string } | { realName: string }): Promise<boolean> {
  try {
    const reply = await mainApi.updateUser({ param: { id: getStore().user.id, ...changes } }, { quiet: true })
    if (!reply?.success) throw reply
  } catch (failure) {
    alertFailure(failure, 'messages.updateFailed', $t('common.tip'))
    return false
  }
  showToast($t('messages.updateSuccess'))
  void refreshMember()
  return true
}
