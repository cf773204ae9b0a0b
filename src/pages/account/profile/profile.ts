import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberRecord } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getStore, store } from '@/store/store'
import { changeMember, getInfo } from '@/store/user'
import { showToast } from '@/utils/messages'

import { showErrorAlert } from '../formAlerts'

/** Reloads the member's record. After an error, the former record stays. */
export const refreshMember = () =>
  store
    .dispatch(getInfo())
    .unwrap()
    .catch((error: unknown) => console.warn('Failed to get user info:', String(error)))

/** Whether the back end has saved these values in the member's record. */
export async function isOnRecord(changes: Partial<MemberRecord>): Promise<boolean> {
  const { data } = await mainApi.getUserInfo({}, { quiet: true })
  return Object.entries(changes).every(([field, value]) => data?.[field] === value)
}

/** Saves changes to the member's record, and shows whether that worked. Returns `true` if the changes were saved. */
export async function saveProfile(changes: { avatarUrl: string } | { realName: string }): Promise<boolean> {
  try {
    const param = { id: getStore().user.id, ...changes }
    const reply = await sendOrVerify(
      () => mainApi.updateUser({ param }, { quiet: true }),
      () => isOnRecord(changes),
    )
    if (!reply?.success) throw reply
  } catch (failure) {
    showErrorAlert(failure, 'messages.updateFailed', $t('common.tip'))
    return false
  }
  showToast($t('messages.updateSuccess'))
  store.dispatch(changeMember(changes))
  void refreshMember()
  return true
}
