import { Platform } from 'react-native'

import { postParentMessage } from '@/base/text'
import { frameHostOrigin } from '@/config/site'

/** Whether the web app runs in a frame of another site. */
export const isFramed = () => Platform.OS === 'web' && window !== window.top

/**
 * Posts a message to the site that embeds the web app. Returns `false` if the app isn't embedded, or if the settings
 * allow no messages.
 */
export function postToHostPage(text: string): boolean {
  if (!isFramed() || !frameHostOrigin) return false
  postParentMessage(text, frameHostOrigin)
  return true
}
