import { setStringAsync } from 'expo-clipboard'

import { ownCopy } from './ownCopy'

export function copy(text: string): Promise<unknown> {
  ownCopy.text = text
  return setStringAsync(text)
}
