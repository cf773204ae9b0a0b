import { setStringAsync } from 'expo-clipboard'

import { lastCopied } from './lastCopied'

export function copy(text: string): Promise<unknown> {
  lastCopied.text = text
  return setStringAsync(text)
}

/** Native: the system asks the member if necessary. */
export const canReadClipboard = async () => true
