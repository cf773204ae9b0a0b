import { isSafeLink } from '@/base/safeLink'

/** Leads the browser on to an address. */
export function openUrl(address: string) {
  if (!isSafeLink(address)) return console.warn('A link was refused')
  window.location.assign(address)
}
