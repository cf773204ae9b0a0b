import { Platform } from 'react-native'

/**
 * iOS: replaces `http:` in the URL of an image, since iOS blocks such URLs outside web views. Texts and page designs of
 * shops still contain them.
 */
export const toHttps = (url: string) =>
  Platform.OS === 'ios' && !__DEV__ ? url.replace(/^http:/i, 'https:') : url
