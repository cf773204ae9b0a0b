import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/** Pages name Android's apps as `intent://path#Intent;scheme=line;…;end`, which only browsers understand. */
function appAddress(address: string) {
  const [, place, facts] = /^intent:(.*)#Intent;(.*)$/i.exec(address) ?? []
  const scheme = /(?:^|;)scheme=([^;]+)/.exec(facts)?.[1]
  return scheme ? `${scheme}:${place}` : (place ?? address)
}

/**
 * Opens an address beside the client, in the browser or an app of its own, and tells whether that worked. Tried
 * rather than asked for: both systems deny the apps whose schemes a build has not listed, and open them all the same.
 */
export async function openExternal(link: string): Promise<boolean> {
  const address = appAddress(link)
  if (!isSafeLink(address)) return false
  return Linking.openURL(address).then(
    () => true,
    () => false,
  )
}
