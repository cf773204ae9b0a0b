import { openUrl } from '@/platform/openUrl'

import { isPageAddress } from './navigationFilter'

/** What is no page (a phone number, another app) goes to the app that the phone has for it. */
export function staysInPage({ url }: { url: string }) {
  if (isPageAddress(url)) return true
  openUrl(url)
  return false
}
