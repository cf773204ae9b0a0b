import { Platform } from 'react-native'

import { pageOrigin } from '@/config/pageOrigin'
import { collectionBaseURL, devH5SiteUrl, getWebApiBaseUrl } from '@/config/site'

const isWeb = Platform.OS === 'web'

export const apiBase = () => (isWeb ? getWebApiBaseUrl() : collectionBaseURL)

/** Removes the first occurrence of each fragment from the path of a URL. */
export function cutPath(address: string, ...fragments: string[]): string {
  const host = /^https?:\/\/[^/]*/.exec(address)?.[0] ?? ''
  return host + fragments.reduce((path, fragment) => path.replace(fragment, ''), address.slice(host.length))
}

/** On a developer's machine, the back end identifies the shop by the URL of its test site. */
const siteAddress = () => (isWeb && /localhost|192\.168/.test(pageOrigin()) ? devH5SiteUrl : apiBase())

/** The URL by which the back end identifies the shop. */
export const shopAddress = () => cutPath(siteAddress(), '/mall', '/api/', '/api')

/** The URL by which the back end identifies the site. Native apps pass it as `fallback`. */
export const serverAddress = (fallback = '') => (isWeb ? cutPath(siteAddress(), '/api', '/mall') : fallback)
