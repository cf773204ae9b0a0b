import { openAddress } from '@/platform/openAddress'

/** What is no page (a phone number, another app) goes to the app that the phone has for it. */
export function staysInPage({ url }: { url: string }) {
  if (/^(https?|about|data|blob):/i.test(url)) return true
  openAddress(url)
  return false
}
