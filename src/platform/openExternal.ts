import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/**
 * Converts `intent://path#Intent;scheme=line;…;end`, an Android URL that only browsers understand, to `line://path`.
 */
function appAddress(address: string) {
  const [, place, facts] = /^intent:(.*)#Intent;(.*)$/i.exec(address) ?? []
  const scheme = /(?:^|;)scheme=([^;]+)/.exec(facts)?.[1]
  return scheme ? `${scheme}:${place}` : (place ?? address)
}

/**
 * Opens a URL in the browser or another app, and returns whether that worked. Doesn't ask `canOpenURL` first, which
 * returns `false` for all schemes that the build doesn't list.
 */
export async function openExternal(link: string): Promise<boolean> {
  const address = appAddress(link)
  if (!isSafeLink(address)) return false
  return Linking.openURL(address).then(
    () => true,
    () => false,
  )
}
