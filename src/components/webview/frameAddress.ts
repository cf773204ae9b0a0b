/** An address that a frame may open. One of another kind could run as code of this page, beside the member's tokens. */
export function frameAddress(address: string, base: string): string | undefined {
  // It would lead to this page itself.
  if (!address.trim()) return undefined
  try {
    const { protocol, href } = new URL(address, base)
    if (protocol === 'https:' || protocol === 'http:') return href
  } catch {
    // What is no address at all is refused alike.
  }
  console.warn('A page was refused: its address is no web address')
}
