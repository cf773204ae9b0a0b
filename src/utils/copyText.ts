import * as Clipboard from 'expo-clipboard'

import { $t } from '@/i18n/language'

import { showToast } from './messages'

/** Puts a text on the clipboard and says so; a browser may refuse. */
export async function copyText(text: string, doneKey = 'common.copySuccess') {
  try {
    await Clipboard.setStringAsync(text)
    showToast($t(doneKey))
  } catch (error) {
    console.warn('The text was not copied:', String(error))
    showToast($t('common.prompt.copyFailed'))
  }
}
