import { Linking } from 'react-native'

import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

/** Offers to open the system settings, where the member can grant a permission that the app can't request again. */
export const showSettingsAlert = (title: string, message: string) =>
  showAlert(title, message, [
    { text: $t('native.buttonNegative'), style: 'cancel' },
    { text: $t('native.goToSettings'), onPress: () => void Linking.openSettings() },
  ])
