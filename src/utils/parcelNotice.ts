import { $t } from '@/i18n/language'

import { showAlert } from './messages'

/** Some members have a notice about their parcels; it comes up once they have arrived on the home page. */
export function checkPackageNoticeMessageTip(member?: { packageNoticeMessage?: string }, delay = 2000) {
  const notice = member?.packageNoticeMessage
  if (notice) setTimeout(() => showAlert($t('common.prompt.warningTip'), notice, [{ text: '确定' }]), delay)
}
