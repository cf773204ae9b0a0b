import { Platform } from 'react-native'

import { pageOrigin } from '@/config/pageOrigin'
import { collectionBaseURL, devH5SiteUrl, getWebApiBaseUrl } from '@/config/site'

const isWeb = Platform.OS === 'web'

export const apiBase = () => (isWeb ? getWebApiBaseUrl() : collectionBaseURL)

/** Cuts the first of each fragment out of an address, but never out of its host. */
export function cutPath(address: string, ...fragments: string[]): string {
  const host = /^https?:\/\/[^/]*/.exec(address)?.[0] ?? ''
  return host + fragments.reduce((path, fragment) => path.replace(fragment, ''), address.slice(host.length))
}

/** On a developer's machine the shop is known by the address of its test site. */
const siteAddress = () => (isWeb && /localhost|192\.168/.test(pageOrigin()) ? devH5SiteUrl : apiBase())

/** The address under which the back end knows the shop. */
export const shopAddress = () => cutPath(siteAddress(), '/mall', '/api/', '/api')

/** The address under which it knows the site; the phone's start names it. */
export const serverAddress = (given = '') => (isWeb ? cutPath(siteAddress(), '/api', '/mall') : given)
