import { $t } from '@/i18n/language'

import { showAlert } from './messages'

/**
 * Shows the back end's notice about the member's parcels, if there is a notice. Delayed until the home screen is open.
 */
export function checkPackageNoticeMessageTip(member?: { packageNoticeMessage?: string }, delay = 2000) {
  const notice = member?.packageNoticeMessage
  if (notice) setTimeout(() => showAlert($t('common.prompt.warningTip'), notice, [{ text: '确定' }]), delay)
}
