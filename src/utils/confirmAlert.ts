import { $t } from '@/i18n/language'
import { showAlert } from './messages'

/** Whether the member confirms; resolves with the answer. */
export const confirmAlert = (title: string, message: string) =>
  new Promise<boolean>((answer) =>
    showAlert(title, message, [
      { text: $t('actions.cancel'), style: 'cancel', onPress: () => answer(false) },
      { text: $t('actions.confirm'), onPress: () => answer(true) },
    ]),
  )
