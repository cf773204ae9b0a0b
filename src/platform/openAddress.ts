import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/** Hands an address to the app that the phone has for it. */
export function openAddress(address: string) {
  if (!isSafeLink(address)) return console.warn('A link was refused')
  Linking.openURL(address).catch((error) => console.warn('No app opens this link:', String(error)))
}
