import * as Clipboard from 'expo-clipboard'

import { $t } from '@/i18n/language'
import { showToast } from '@/utils/messages'

/** Puts waybill and order numbers on the clipboard and says so. */
export async function copyNumber(text: string, doneKey = 'text.copySuccess') {
  try {
    await Clipboard.setStringAsync(text)
    showToast($t(doneKey))
  } catch (error) {
    console.warn('The number was not copied:', String(error))
    showToast($t('common.prompt.copyFailed'))
  }
}
