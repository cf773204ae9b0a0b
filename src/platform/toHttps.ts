import { Platform } from 'react-native'

/**
 * iOS loads `http:` images only in web views and in development, but texts and page designs of shops still contain
 * some.
 */
export const toHttps = (address: string) =>
  Platform.OS === 'ios' && !__DEV__ ? address.replace(/^http:/i, 'https:') : address
