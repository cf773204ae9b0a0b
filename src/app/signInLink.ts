function decodeOnce(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    // The address stays the same on every retry: better the home page than none.
    return ''
  }
}

/** What an address of the page says that signs its member in. */
export function parseSignInLink(address: string) {
  const shopId = /shopId=(\w+)/.exec(address)?.[1]
  const password = /validUserId=(\w+)/.exec(address)?.[1]
  const username = /username=([\w-]+)/.exec(address)?.[1]
  if (!shopId || !password || !username) return
  const [, ...rest] = address.split('reUrl=')
  // Chats add words of their own to a link: in a query they do no harm.
  const returnPath = decodeOnce(rest.join('reUrl=')).replace(/^([^?&]*)&.*/s, '$1')
  return { credentials: { username, password, shopId }, returnPath }
}
