import { $t } from '@/i18n/language'
import { copy } from '@/platform/clipboard'

import { showToast } from './messages'

/**
 * Copies a text and shows a toast with the result, since browsers may block the clipboard. Returns whether it worked.
 */
export async function copyText(
  text: string,
  doneKey = 'common.copySuccess',
  failedKey = 'common.prompt.copyFailed',
): Promise<boolean> {
  try {
    await copy(text)
    showToast($t(doneKey))
    return true
  } catch (error) {
    console.warn('The text was not copied:', String(error))
    showToast($t(failedKey))
    return false
  }
}
