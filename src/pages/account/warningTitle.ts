import { $t } from '@/i18n/language'

/** The title of every alert of the account forms. */
export const warningTitle = () => $t('common.prompt.warningTip')
