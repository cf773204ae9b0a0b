import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/**
 * Opens an address beside the client, in the browser or an app of its own, and tells whether that worked. Tried
 * rather than asked for: both systems deny the apps whose schemes a build has not listed, and open them all the same.
 */
export async function openOutside(address: string): Promise<boolean> {
  if (!isSafeLink(address)) return false
  return Linking.openURL(address).then(
    () => true,
    () => false,
  )
}
