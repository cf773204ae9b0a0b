import { $t } from '@/i18n/language'
import { copy } from '@/platform/clipboard'

import { showToast } from './messages'

/** Copies a text and returns whether that worked, since browsers may block the clipboard. A toast shows the result. */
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
