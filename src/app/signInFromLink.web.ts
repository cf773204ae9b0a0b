import { localStorage } from '@/base/storage'
import { h5Prefix, mallTokenKey, qzTokenKey, tokenKey } from '@/config/site'
import { mainApi } from '@/services/mainApi'

function decodeOnce(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    // The address stays the same on every retry: better the home page than none.
    return ''
  }
}

function readSignInLink(address: string) {
  const shopId = /shopId=(\w+)/.exec(address)?.[1]
  const password = /validUserId=(\w+)/.exec(address)?.[1]
  const username = /username=([\w-]+)/.exec(address)?.[1]
  if (!shopId || !password || !username) return
  const [, ...rest] = address.split('reUrl=')
  return { credentials: { username, password, shopId }, returnPath: decodeOnce(rest.join('reUrl=')) }
}

/** Signs the member of a link in, then sends the browser on to the page that the link names. */
export async function initWeb() {
  const link = readSignInLink(window.location.href)
  if (!link) return
  for (const key of [tokenKey, qzTokenKey, mallTokenKey]) localStorage.removeItem(key)
  const reply = await mainApi.loginNoCheck(link.credentials)
  if (reply?.success || reply?.data?.success) {
    window.location.href = `${window.location.origin}${h5Prefix}/${link.returnPath}`
  }
}
