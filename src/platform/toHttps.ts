import { Platform } from 'react-native'

/**
 * Where a picture is fetched from. Shops' texts and pages still name pictures without TLS; iPhones load such ones in
 * web views only, and from the developer's own network.
 */
export const toHttps = (address: string) =>
  Platform.OS === 'ios' && !__DEV__ ? address.replace(/^http:/i, 'https:') : address
