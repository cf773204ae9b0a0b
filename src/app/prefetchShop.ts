import '@/base/polyfills'

import { Platform } from 'react-native'

import { getDataWithCache } from '@/base/dataWithCache'
import { baseConfig } from '@/config/branding'
import { h5Prefix, qebCollectionBaseSite } from '@/config/site'
import { prefetchPageDesign } from '@/lowcode/pagePrefetch'
import { mainApi } from '@/services/mainApi'
import { prefetchShopRates } from '@/store/shopRates'

import { isOnePage } from './onePage'
import { parseSignInLink } from './signInLink'

/** Whether a response can be cached, unlike an error page or an empty response. */
const hasData = (reply?: { data?: unknown }) => Boolean(reply?.data)

const shopRecords = () => ({
  /** The records of the shop and its site. The app can't open without them. */
  shop: Promise.all([
    getDataWithCache('dealerShopData', () => mainApi.queryDealerShop({}), hasData),
    getDataWithCache(
      'homePageInfoData',
      () => mainApi.getWebsiteHomePageInfo({ currentServer: qebCollectionBaseSite }),
      hasData,
    ),
  ]),
  config: getDataWithCache('appConfigData', () => mainApi.getAppConfig(), hasData).catch(() => undefined),
})

export const homeDesignUrl = () => baseConfig.tabbarActiveUrl[isOnePage() ? 'deepPage' : 'index']

let prefetched: ReturnType<typeof shopRecords> | undefined

/**
 * Prefetches the shop's records and the page design of the home screen. Web: this file is in the first chunk
 * (`scripts/split-common.mjs`) and runs before the other chunks have loaded, so it must import little.
 */
export function prefetchShop() {
  const isWeb = Platform.OS === 'web'
  // A sign-in link may belong to another shop, whose records would be needed.
  if (prefetched || (isWeb && parseSignInLink(window.location.href))) return
  prefetched = shopRecords()
  // Prevents an unhandled rejection. The caller of `takeShopRecords` handles the error.
  prefetched.shop.catch(() => {})
  prefetchShopRates()
  if (!isWeb || window.location.pathname.replace(/\/$/, '') === h5Prefix) prefetchPageDesign(homeDesignUrl())
}

/** Returns the prefetched records once. Later calls load the records again. */
export function takeShopRecords() {
  const records = prefetched ?? shopRecords()
  prefetched = undefined
  return records
}
