/**
 * Returns a URL that is safe for a frame, or `undefined`. Only http and https: a `javascript:` URL would run as the
 * app's own code, with access to the member's tokens.
 */
export function parseFrameUrl(url: string, base: string): string | undefined {
  // An empty URL would open the app itself.
  if (!url.trim()) return undefined
  try {
    const { protocol, href } = new URL(url, base)
    if (protocol === 'https:' || protocol === 'http:') return href
  } catch {
    // Invalid URLs are rejected, too.
  }
  console.warn('Blocked a frame: its URL is neither http nor https')
}
