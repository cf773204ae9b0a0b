import { Platform } from 'react-native'

import { getDataWithCache } from '@/base/dataWithCache'
import { $on } from '@/base/events'
import { hasToken, joinSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { version } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { currentLanguage } from '@/i18n/language'
import { prefetchPage } from '@/lowcode/usePageDesign'
import { hideSplash } from '@/platform/splash'
import { isSessionOver } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { setShopLoader } from '@/services/state'
import { getInitTransfersTextData } from '@/services/translation'
import {
  CURRENCY_LIST_CACHE_KEY,
  fetchCurrencyList,
  setConfig,
  setCurrencyList,
  setShopInfor,
  setSiteInfo,
  toggleHidden,
} from '@/store/app'
import { ensureShop } from '@/store/shopRecord'
import { getStore, store } from '@/store/store'
import { getInfo, getMallUser, rememberMember } from '@/store/user'
import { setUserLikes } from '@/store/userLike'
import { setCid } from '@/utils/push'
import { checkUpdateFn } from '@/utils/update'

import { homeDesignUrl, takeShopRecords } from './prefetchShop'
import { firstRoute } from './firstScreen'
import { loadScreen } from './LazyComponentWrapper'
import { syncTabs } from './syncTabs'
import { screens } from './screens'
import { initWeb, isSignInLink } from './signInFromLink'

setShopLoader(ensureShop)

const isNative = Platform.OS !== 'web'
const startedKey = 'initApp'
let splashFallback: ReturnType<typeof setTimeout> | undefined

/** Hides the splash screen after a timeout, in case the start never ends. */
function guardSplash() {
  const hasStartedBefore = localStorage.getItem(startedKey)
  if (!hasStartedBefore) localStorage.setItem(startedKey, '1')
  clearTimeout(splashFallback)
  splashFallback = setTimeout(hideSplash, hasStartedBefore ? 20_000 : 1000)
}

async function loadConfig(request: ReturnType<typeof takeShopRecords>['config']) {
  const config = await request
  if (!config) return
  store.dispatch(setConfig(config.data ?? {}))
  store.dispatch(toggleHidden(Number(config.data?.version) === version))
}

async function loadCurrencies() {
  try {
    await getDataWithCache<ShopCurrencyRate[]>(
      CURRENCY_LIST_CACHE_KEY,
      async () => {
        const action = await store.dispatch(fetchCurrencyList())
        if (fetchCurrencyList.fulfilled.match(action)) return action.payload
        throw new Error('Failed to fetch currency list')
      },
      Array.isArray,
      (rates) => store.dispatch(setCurrencyList(rates)),
    )
  } catch (error) {
    console.warn('Failed to fetch currency list:', String(error))
  }
}

async function loadInterests(memberCode: string) {
  try {
    const reply = await getDataWithCache(
      'userLikeInfoData',
      () => mainApi.userLikes({ memberCode, param: { hideToastTip: true } }, { untranslated: true }),
      // All members share the cache entry, so interests of another member must be ignored.
      (stored) => stored.data?.memberCode === memberCode,
    )
    if (reply?.data?.memberCode) store.dispatch(setUserLikes(reply.data))
  } catch (error) {
    console.warn('获取用户喜欢信息失败:', String(error))
  }
}

/** Time in ms to wait for data that the app can open without. Data that arrive later are still used. */
const timeoutMs = 5000
const rejectAfterTimeout = () =>
  new Promise<never>((_, reject) => setTimeout(reject, timeoutMs, new Error('Timeout')))

/** Routes that show goods by the member's interests, or may do so. They wait for the interests. */
const routesWithLikedGoods = [
  'MainTabs',
  'CartList',
  'TbGlobalPaySuccessOrderResult',
  'TbGlobalIndex',
  'ActiveDetailPage',
  'ActiveDetailPage1',
]

async function loadMember(record: Promise<unknown>, timeout: Promise<never>) {
  checkUpdateFn(store).catch((error) => console.warn('The update check failed:', String(error)))
  try {
    await Promise.race([record, timeout])
  } catch (error) {
    // After the end of the session or a sign-in of another member, there is nothing to do.
    if (isSessionOver(error)) return
    console.warn('The member did not load:', String(error))
    store.dispatch(rememberMember())
  }
  // Not awaited, because requests to the mall load their token themselves.
  if (getStore().app.shopInfor.offiaccountFollowData?.otherJson.mallApiUrl) store.dispatch(getMallUser())
  const { memberCode, id } = getStore().user
  const interests = memberCode ? loadInterests(memberCode) : undefined
  if (routesWithLikedGoods.includes(firstRoute())) await Promise.race([interests, timeout]).catch(() => {})
  if (id) setCid(id)
}

const loadCurrentMember = () => void loadMember(store.dispatch(getInfo()).unwrap(), rejectAfterTimeout())
syncTabs(loadCurrentMember)
$on('storage-opened', () => joinSession() && loadCurrentMember())

/** Prefetches the first screen while the shop's records load. */
function prefetchFirstScreen() {
  const route = firstRoute()
  if (route === 'MainTabs') prefetchPage(homeDesignUrl())
  else if (screens[route]) loadScreen(screens[route]).catch(() => {})
}

/** Sends all requests of the start in parallel. */
function sendRequests() {
  const { shop, config } = takeShopRecords()
  const requests = {
    shop,
    settings: Promise.all([loadConfig(config), loadCurrencies()]),
    member: hasToken() ? store.dispatch(getInfo()) : undefined,
  }
  // Prevents an unhandled rejection. `load` awaits the same promise and handles the error.
  requests.shop.catch(() => {})
  prefetchFirstScreen()
  // Loads the translations of the back end's texts early, since the first error message may need them.
  void getInitTransfersTextData(currentLanguage())
  return requests
}

let earlyStart: Promise<boolean> | undefined
let isStarted = false

/**
 * Starts the app before the first render, while the texts are loading. A sign-in link must wait for the render, because
 * it may show a question to the member.
 */
export async function prefetchRecords() {
  if (isSignInLink()) return
  earlyStart = load()
  isStarted = await earlyStart
  // A pending or failed start stays in `earlyStart`: `initApp` returns its result instead of starting again.
  if (isStarted) earlyStart = undefined
}

/** Whether the start has ended before the first render, so that no start view is needed. */
export const hasStarted = () => isStarted

/** Loads the data that every screen needs. Resolves to whether the app can open. */
export function initApp(): Promise<boolean> {
  const start = earlyStart ?? load()
  earlyStart = undefined
  return start
}

async function load() {
  try {
    if (isNative) guardSplash()
    await initWeb()
    const requests = sendRequests()
    // The responses can arrive in any order, but must be applied in the order of this function.
    const [shop, siteInfo] = await requests.shop
    const timeout = rejectAfterTimeout()
    // Without the shop's record, `setShopInfor` would store yuan as the member's currency permanently.
    if (shop?.data) store.dispatch(setShopInfor(shop.data))
    await Promise.race([requests.settings, timeout]).catch(() => {})
    store.dispatch(setSiteInfo(siteInfo?.data ?? {}))
    if (requests.member) await loadMember(requests.member.unwrap(), timeout)
    if (isNative) {
      setTimeout(hideSplash, 1000)
      clearTimeout(splashFallback)
    }
    return Boolean(shop && siteInfo)
  } catch (error) {
    console.warn('Failed to initialize app:', String(error))
    return false
  }
}
