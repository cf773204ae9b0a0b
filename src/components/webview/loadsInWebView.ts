import { openUrl } from '@/platform/openUrl'

import { isWebUrl } from './navigationFilter'

/** Returns whether the web view loads the URL. Other URLs, such as phone numbers, are opened in their app. */
export function loadsInWebView({ url }: { url: string }) {
  if (isWebUrl(url)) return true
  openUrl(url)
  return false
}
