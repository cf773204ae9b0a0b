/**
 * Returns a URL that is safe for a frame, or `undefined`. Only http and https: a `javascript:` URL would run as the
 * app's own code, with access to the member's tokens.
 */
export function frameAddress(address: string, base: string): string | undefined {
  // An empty URL would open the app itself.
  if (!address.trim()) return undefined
  try {
    const { protocol, href } = new URL(address, base)
    if (protocol === 'https:' || protocol === 'http:') return href
  } catch {
    // Not a URL: rejected, too.
  }
  console.warn('A page was refused: its address is no web address')
}
