import { isSafeLink } from '@/base/safeLink'

/**
 * Opens a URL in a new tab. If the embedding site forbids new tabs, Firefox throws and other browsers return `null`.
 */
function openTab(url: string) {
  try {
    return window.open(url, '_blank')
  } catch {
    return null
  }
}

/**
 * Opens a URL in a new tab. Browsers without tabs, as in chat apps, open it in place of the web app. Returns whether
 * that worked.
 */
export async function openExternal(url: string): Promise<boolean> {
  if (!isSafeLink(url)) return false
  const tab = openTab(url)
  try {
    if (tab) tab.opener = null
    // In a frame, the URL replaces the embedding site, because most sites can't be shown in frames.
    else window.top!.location.href = url
    return true
  } catch {
    return false
  }
}
