import { isSafeLink } from '@/base/safeLink'

/** Firefox throws where the page around this one lets it open no tabs; the others give none. */
function openTab(address: string) {
  try {
    return window.open(address, '_blank')
  } catch {
    return null
  }
}

/**
 * Opens an address in a tab of its own, and tells whether that was allowed. Chat apps show pages without tabs: there
 * the page itself leads on, and Back returns to it.
 */
export async function openExternal(address: string): Promise<boolean> {
  if (!isSafeLink(address)) return false
  const tab = openTab(address)
  try {
    if (tab) tab.opener = null
    // Of what is outside, hardly anything shows in a frame. Not every host lets one lead its page elsewhere.
    else window.top!.location.href = address
    return true
  } catch {
    return false
  }
}
