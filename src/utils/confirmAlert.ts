import { $t } from '@/i18n/language'
import { showAlert } from './messages'

/** Shows a confirmation dialog. Resolves to whether the member confirms. */
export const confirmAlert = (title: string, message: string) =>
  new Promise<boolean>((resolve) =>
    showAlert(title, message, [
      { text: $t('actions.cancel'), style: 'cancel', onPress: () => resolve(false) },
      { text: $t('actions.confirm'), onPress: () => resolve(true) },
    ]),
  )
