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

/** A server in trouble may answer with an error page, or with an envelope that holds nothing. */
const hasData = (reply?: { data?: unknown }) => Boolean(reply?.data)

const shopRecords = () => ({
  /** The records of the shop and its site, without which there is nothing to show. */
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

export const homePage = () => baseConfig.tabbarActiveUrl[isOnePage() ? 'deepPage' : 'index']

let asked: ReturnType<typeof shopRecords> | undefined

/**
 * Asks for the shop's records and the design of its home page. The web page does so with the first of its files, before
 * the rest of the client is there (`scripts/split-common.mjs`): this file must import little.
 */
export function prefetchShop() {
  const isPage = Platform.OS === 'web'
  // Whoever a link signs in has the shop that it names.
  if (asked || (isPage && parseSignInLink(window.location.href))) return
  asked = shopRecords()
  // A failure is told by the start that takes the answers.
  asked.shop.catch(() => {})
  prefetchShopRates()
  if (!isPage || window.location.pathname.replace(/\/$/, '') === h5Prefix) prefetchPageDesign(homePage())
}

/** The answers, for one start: the next one asks anew. */
export function takeShopRecords() {
  const answers = asked ?? shopRecords()
  asked = undefined
  return answers
}
