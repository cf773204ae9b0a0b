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

import { homePage, takeShopRecords } from './prefetchShop'
import { firstRoute } from './firstScreen'
import { loadScreen } from './LazyComponentWrapper'
import { syncTabs } from './syncTabs'
import { screens } from './screens'
import { initWeb, isSignInLink } from './signInFromLink'

setShopLoader(ensureShop)

const isPhone = Platform.OS !== 'web'
const startedKey = 'initApp'
let splashFallback: ReturnType<typeof setTimeout> | undefined

/** Hides the splash screen after a timeout, in case the start never ends. */
function guardSplash() {
  const startedBefore = localStorage.getItem(startedKey)
  if (!startedBefore) localStorage.setItem(startedKey, '1')
  clearTimeout(splashFallback)
  splashFallback = setTimeout(hideSplash, startedBefore ? 20_000 : 1000)
}

async function loadConfig(answer: ReturnType<typeof takeShopRecords>['config']) {
  const config = await answer
  if (!config) return
  store.dispatch(setConfig(config.data ?? {}))
  store.dispatch(toggleHidden(Number(config.data?.version) === version))
}

async function loadCurrencies() {
  try {
    await getDataWithCache<ShopCurrencyRate[]>(
      CURRENCY_LIST_CACHE_KEY,
      async () => {
        const outcome = await store.dispatch(fetchCurrencyList())
        if (fetchCurrencyList.fulfilled.match(outcome)) return outcome.payload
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
      // All members share this cache entry: ignore another member's.
      (stored) => stored.data?.memberCode === memberCode,
    )
    if (reply?.data?.memberCode) store.dispatch(setUserLikes(reply.data))
  } catch (error) {
    console.warn('获取用户喜欢信息失败:', String(error))
  }
}

/** Timeout in ms of data that the app can open without. They are still used if they arrive later. */
const longestWait = 5000
const untilTooLong = () =>
  new Promise<never>((_, giveUp) => setTimeout(giveUp, longestWait, new Error('No answer yet')))

/** Routes that show, or may show, goods by the member's interests first. */
const likedFirst = [
  'MainTabs',
  'CartList',
  'TbGlobalPaySuccessOrderResult',
  'TbGlobalIndex',
  'ActiveDetailPage',
  'ActiveDetailPage1',
]

async function loadMember(record: Promise<unknown>, tooLong: Promise<never>) {
  checkUpdateFn(store).catch((error) => console.warn('The update check failed:', String(error)))
  try {
    await Promise.race([record, tooLong])
  } catch (error) {
    // The session has ended, or another member has signed in.
    if (isSessionOver(error)) return
    console.warn('The member is not known yet:', String(error))
    store.dispatch(rememberMember())
  }
  // Not awaited: requests to the mall get their token themselves.
  if (getStore().app.shopInfor.offiaccountFollowData?.otherJson.mallApiUrl) store.dispatch(getMallUser())
  const { memberCode, id } = getStore().user
  const interests = memberCode ? loadInterests(memberCode) : undefined
  if (likedFirst.includes(firstRoute())) await Promise.race([interests, tooLong]).catch(() => {})
  if (id) setCid(id)
}

const joinMember = () => void loadMember(store.dispatch(getInfo()).unwrap(), untilTooLong())
syncTabs(joinMember)
$on('storage-opened', () => joinSession() && joinMember())

/** Prefetches the first screen while the shop's records load. */
function fetchFirstScreen() {
  const route = firstRoute()
  if (route === 'MainTabs') prefetchPage(homePage())
  else if (screens[route]) loadScreen(screens[route]).catch(() => {})
}

/** Sends all requests of the start in parallel. */
function askForAll() {
  const { shop, config } = takeShopRecords()
  const answers = {
    shop,
    settings: Promise.all([loadConfig(config), loadCurrencies()]),
    member: hasToken() ? store.dispatch(getInfo()) : undefined,
  }
  // Prevents an unhandled rejection: `load` awaits the same promise and handles the error.
  answers.shop.catch(() => {})
  fetchFirstScreen()
  // Loads the translations of the back end's texts early: the first error message may need them.
  void getInitTransfersTextData(currentLanguage())
  return answers
}

let ahead: Promise<boolean> | undefined
let isStarted = false

/**
 * Starts before the first render, while the translations load. Not with a sign-in link, which may have to ask the
 * member.
 */
export async function startAhead() {
  if (isSignInLink()) return
  ahead = load()
  isStarted = await ahead
  // Otherwise `initApp` takes over the pending or failed start.
  if (isStarted) ahead = undefined
}

/** Whether the start has ended before the first render, so that no start view is needed. */
export const startedAhead = () => isStarted

/** Loads the data that every screen needs. Returns whether the app can open. */
export function initApp(): Promise<boolean> {
  const start = ahead ?? load()
  ahead = undefined
  return start
}

async function load() {
  try {
    if (isPhone) guardSplash()
    await initWeb()
    const answers = askForAll()
    // The responses arrive in any order, but are applied in this one.
    const [shop, homePage] = await answers.shop
    const tooLong = untilTooLong()
    // Without a record, `setShopInfor` would store yuan as the member's currency for good.
    if (shop?.data) store.dispatch(setShopInfor(shop.data))
    await Promise.race([answers.settings, tooLong]).catch(() => {})
    store.dispatch(setSiteInfo(homePage?.data ?? {}))
    if (answers.member) await loadMember(answers.member.unwrap(), tooLong)
    if (isPhone) {
      setTimeout(hideSplash, 1000)
      clearTimeout(splashFallback)
    }
    return Boolean(shop && homePage)
  } catch (error) {
    console.warn('Failed to initialize app:', String(error))
    return false
  }
}
