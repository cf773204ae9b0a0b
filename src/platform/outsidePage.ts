import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/** Opens an address beside the client, in the browser or an app of its own, and tells whether that worked. */
export async function openOutside(address: string): Promise<boolean> {
  if (!isSafeLink(address) || !(await Linking.canOpenURL(address))) return false
  await Linking.openURL(address)
  return true
}
