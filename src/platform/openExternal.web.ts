import { isSafeLink } from '@/base/safeLink'

/** If the embedding frame forbids new tabs, Firefox throws and other browsers return `null`. */
function openTab(url: string) {
  try {
    return window.open(url, '_blank')
  } catch {
    return null
  }
}

/**
 * Opens a URL in a new tab, or in place of the web app if the browser has no tabs, as in chat apps. Returns whether
 * that worked.
 */
export async function openExternal(url: string): Promise<boolean> {
  if (!isSafeLink(url)) return false
  const tab = openTab(url)
  try {
    if (tab) tab.opener = null
    // In a frame, this replaces the whole window: most sites can't be shown in frames. The embedding site may forbid
    // it.
    else window.top!.location.href = url
    return true
  } catch {
    return false
  }
}
