import { setStringAsync } from 'expo-clipboard'

import { lastCopied } from './lastCopied'

export function copy(text: string): Promise<unknown> {
  lastCopied.text = text
  return setStringAsync(text)
}
