function decodeOnce(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    // If the return path is malformed, open the home screen instead of failing on every retry.
    return ''
  }
}

/** Parses the credentials and the return path of a sign-in link. */
export function parseSignInLink(url: string) {
  const shopId = /shopId=(\w+)/.exec(url)?.[1]
  const password = /validUserId=(\w+)/.exec(url)?.[1]
  const username = /username=([\w-]+)/.exec(url)?.[1]
  if (!shopId || !password || !username) return
  const [, ...rest] = url.split('reUrl=')
  // Chats may append "&…" to a link. Only a path with a query can contain a real "&".
  const returnPath = decodeOnce(rest.join('reUrl=')).replace(/^([^?&]*)&.*/s, '$1')
  return { credentials: { username, password, shopId }, returnPath }
}
