import { isSafeLink } from '@/base/safeLink'

/** Opens a URL in the current tab. */
export function openUrl(address: string) {
  if (!isSafeLink(address)) return console.warn('A link was refused')
  window.location.assign(address)
}
