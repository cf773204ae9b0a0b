import { Linking } from 'react-native'

import { isSafeLink } from '@/base/safeLink'

/**
 * Converts an Android URL that only browsers understand, `intent://path#Intent;scheme=line;…;end`, to `line://path`.
 */
function toAppUrl(url: string) {
  const [, path, extras] = /^intent:(.*)#Intent;(.*)$/i.exec(url) ?? []
  const scheme = /(?:^|;)scheme=([^;]+)/.exec(extras)?.[1]
  return scheme ? `${scheme}:${path}` : (path ?? url)
}

/**
 * Opens a URL in the browser or another app, and returns whether that worked. Doesn't call `canOpenURL` first, which
 * returns `false` for all schemes that the build doesn't list.
 */
export async function openExternal(link: string): Promise<boolean> {
  const url = toAppUrl(link)
  if (!isSafeLink(url)) return false
  return Linking.openURL(url).then(
    () => true,
    () => false,
  )
}
