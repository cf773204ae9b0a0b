import { Platform } from 'react-native'

/**
 * iOS loads `http:` images only in web views and in development, but texts and page designs of shops still contain
 * some.
 */
export const toHttps = (url: string) =>
  Platform.OS === 'ios' && !__DEV__ ? url.replace(/^http:/i, 'https:') : url
