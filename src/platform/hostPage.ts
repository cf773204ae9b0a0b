import { Platform } from 'react-native'

import { postParentMessage } from '@/base/text'
import { frameHostOrigin } from '@/config/site'

/** Whether the client's page shows inside another one. */
export const isFramed = () => Platform.OS === 'web' && window !== window.top

/** Tells the page around this one; false when there is none that may hear it. */
export function postToHostPage(text: string): boolean {
  if (!isFramed() || !frameHostOrigin) return false
  postParentMessage(text, frameHostOrigin)
  return true
}
