import { Platform } from 'react-native'

import { getDataWithCache } from '@/base/dataWithCache'
import { localStorage } from '@/base/storage'
import { qebCollectionBaseSite, tokenKey, version } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { currentLanguage } from '@/i18n/language'
import { hideSplash } from '@/platform/splash'
import { isSignedOut } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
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
import { getStore, store } from '@/store/store'
import { getInfo, getInfoToMallUserInfo } from '@/store/user'
import { setUserLikes } from '@/store/userLike'
import { setCid } from '@/utils/push'
import { checkUpdateFn } from '@/utils/update'

import { followOtherTabs } from './otherTabs'
import { initWeb } from './signInFromLink'

followOtherTabs()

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
      () => mainApi.userLikes({ memberCode, param: { hideToastTip: true } }),
      // The device keeps one entry; the next member must not inherit it.
      (stored) => stored.data?.memberCode === memberCode,
    )
    if (reply?.data?.memberCode) store.dispatch(setUserLikes(reply.data))
  } catch (error) {
    console.warn('获取用户喜欢信息失败:', String(error))
  }
}

async function loadMember() {
  checkUpdateFn(store).catch((error) => console.warn('The update check failed:', String(error)))
  const hasMall = Boolean(getStore().app.shopInfor.offiaccountFollowData?.otherJson.mallApiUrl)
  await (hasMall ? store.dispatch(getInfoToMallUserInfo()).unwrap() : store.dispatch(getInfo()).unwrap())
  const { memberCode, id } = getStore().user
  if (memberCode) await loadInterests(memberCode)
  if (id) setCid(id)
}

/** A server in trouble may answer with an error page, or with an envelope that holds nothing. */
const hasData = (reply?: { data?: unknown }) => Boolean(reply?.data)

/** Loads what every screen needs; resolves with whether the client can show its screens. */
export async function initApp(): Promise<boolean> {
  try {
    if (isPhone) guardSplash()
    await initWeb()
    // Asked for side by side; what follows from them happens in order.
    const currencies = loadCurrencies()
    const [shop, homePage, config] = await Promise.all([
      getDataWithCache('dealerShopData', () => mainApi.queryDealerShop({}), hasData),
      getDataWithCache(
        'homePageInfoData',
        () => mainApi.getWebsiteHomePageInfo({ currentServer: qebCollectionBaseSite }),
        hasData,
      ),
      getDataWithCache('appConfigData', () => mainApi.getAppConfig(), hasData).catch(() => undefined),
    ])
    if (config) {
      store.dispatch(setConfig(config.data ?? {}))
      store.dispatch(toggleHidden(Number(config.data?.version) === version))
    }
    store.dispatch(setShopInfor(shop?.data ?? {}))
    await currencies
    store.dispatch(setSiteInfo(homePage?.data ?? {}))
    if (localStorage.getItem(tokenKey)) {
      await loadMember().catch((error) => {
        // His session has ended, and he has been asked to sign in: meanwhile he sees what visitors see.
        if (!isSignedOut(error)) throw error
      })
    }
    getInitTransfersTextData(currentLanguage())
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
