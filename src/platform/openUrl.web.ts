import { isSafeLink } from '@/base/safeLink'

/** Opens a URL in the current tab. */
export function openUrl(url: string) {
  if (!isSafeLink(url)) return console.warn('An unsafe URL was not opened')
  window.location.assign(url)
}
