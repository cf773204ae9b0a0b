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

/** A start that never gets to its end must not leave the splash screen standing. */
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
      // The device keeps one entry; the next member must not inherit it.
      (stored) => stored.data?.memberCode === memberCode,
    )
    if (reply?.data?.memberCode) store.dispatch(setUserLikes(reply.data))
  } catch (error) {
    console.warn('获取用户喜欢信息失败:', String(error))
  }
}

/** For so long the shop waits for what it can open without, and what counts all the same once it comes. */
const longestWait = 5000
const untilTooLong = () =>
  new Promise<never>((_, giveUp) => setTimeout(giveUp, longestWait, new Error('No answer yet')))

/** What begins with goods that the member likes, or may do so by its design. */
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
    // Nobody is signed in any more, or somebody else is.
    if (isSessionOver(error)) return
    console.warn('The member is not known yet:', String(error))
    store.dispatch(rememberMember())
  }
  // Nobody waits for the mall: its calls see to the member's token there themselves.
  if (getStore().app.shopInfor.offiaccountFollowData?.otherJson.mallApiUrl) store.dispatch(getMallUser())
  const { memberCode, id } = getStore().user
  const interests = memberCode ? loadInterests(memberCode) : undefined
  if (likedFirst.includes(firstRoute())) await Promise.race([interests, tooLong]).catch(() => {})
  if (id) setCid(id)
}

const joinMember = () => void loadMember(store.dispatch(getInfo()).unwrap(), untilTooLong())
syncTabs(joinMember)
$on('storage-opened', () => joinSession() && joinMember())

/** What this start opens with, so that it is there when the shop's records are. */
function fetchFirstScreen() {
  const route = firstRoute()
  if (route === 'MainTabs') prefetchPage(homePage())
  else if (screens[route]) loadScreen(screens[route]).catch(() => {})
}

/** The records of the shop and its member, and the first screen: nothing of it waits for another. */
function askForAll() {
  const { shop, config } = takeShopRecords()
  const answers = {
    shop,
    settings: Promise.all([loadConfig(config), loadCurrencies()]),
    member: hasToken() ? store.dispatch(getInfo()) : undefined,
  }
  // A failure is told by the start that takes the answers.
  answers.shop.catch(() => {})
  fetchFirstScreen()
  // The first refusal that a member reads is in their language already.
  void getInitTransfersTextData(currentLanguage())
  return answers
}

let ahead: Promise<boolean> | undefined
let isStarted = false

/** Starts before there is a view for it, while the texts are on their way. A link that signs in may have to ask. */
export async function startAhead() {
  if (isSignInLink()) return
  ahead = load()
  isStarted = await ahead
  // Only a start that is still on its way, or has failed, has something to tell the first view.
  if (isStarted) ahead = undefined
}

/** Whether the first view can be the first screen. */
export const startedAhead = () => isStarted

/** Loads what every screen needs; resolves with whether the client can show its screens. */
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
    // They come side by side; what follows from them happens in order.
    const [shop, homePage] = await answers.shop
    const tooLong = untilTooLong()
    // Without the shop's record the member would have yuan for good: the next start knows the shop's own currency.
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
