import { Platform } from 'react-native'

import { memberStorage } from '@/base/memberStorage'
import { getPageName } from '@/base/pagePaths'
import { hasToken } from '@/base/session'
import { localStorage } from '@/base/storage'
import { androidDownloadUrl, iosDownloadUrl, miniProgramId, proxyConfigMap, tokenKey } from '@/config/site'
import { $t, currentLanguage } from '@/i18n/language'
import { openMiniProgram } from '@/platform/miniProgram'
import { openExternal } from '@/platform/openExternal'

import { showAlert, showToast } from './messages'
import { navigationService, type RouteParams } from './navigationService'
import { openSignIn } from './signInPrompt'

/** Path of a screen, or a function to call instead. */
export type Target = string | (() => void)

const isWeb = Platform.OS === 'web'
const movedPages = new Map(Object.entries(proxyConfigMap))

function routeOfPath(path: string) {
  const route = getPageName(movedPages.get(path) ?? path)
  if (__DEV__ && !route) console.warn(`No screen has the path "${path}"`)
  return route
}

// The second parameter of `getNav`, `haveTokenToNav` and `redirectTo` is unused, but tenants' code may pass it.

export function getNav(target: Target, _?: unknown, params: RouteParams = {}) {
  if (typeof target === 'function') target()
  else navigationService.navigate(routeOfPath(target), params)
}

/** Opens the target for members. Visitors see the sign-in screen first, and then return to the current screen. */
export function haveTokenToNav(target: Target, _?: unknown, params: RouteParams = {}) {
  if (hasToken()) getNav(target, _, params)
  else openSignIn()
}

export function redirectTo(target: Target, _?: unknown, params: RouteParams = {}) {
  if (typeof target === 'function') target()
  else navigationService.replace(routeOfPath(target), params)
}

export const getback = () => navigationService.getback()

/** Handles a press on the back button in a screen header. */
export function saveGetback(navigation?: { canGoBack(): boolean; goBack(): void }) {
  if (navigation?.canGoBack()) navigation.goBack()
  else getback()
}

function decodeValue(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function parseQuery(query = ''): RouteParams {
  const pairs = query.split('&').filter(Boolean)
  return Object.fromEntries(
    pairs.map((pair) => {
      const [name, value] = pair.split('=')
      return [name, value && decodeValue(value)]
    }),
  )
}

/** Opens the screen of a path with its query. Native: a path without a screen opens in the mini program. */
export function openNaiveOrUmp({ value = '' }: { value?: string }, extraOptions: RouteParams = {}) {
  const [path, query] = value.split('?')
  const route = routeOfPath(path)
  if (route) return navigationService.navigate(route, parseQuery(query))
  if (isWeb) return
  const language = currentLanguage()
  const options = {
    redirectPath: value,
    isNativeApp: '1',
    uniAppToPath: value,
    qzToken: localStorage.getItem(tokenKey),
    ...(['zh-Hans', 'zh-Hant', 'en'].includes(language) && { setLocale: language }),
    ...extraOptions,
  }
  openMiniProgram(miniProgramId, {
    ...options,
    debugModal: true,
    extraData: { darkmode: 'light', ...options },
  }).catch((error) => {
    console.warn('A mini program did not open:', String(error))
    showToast($t('messages.openLinkFailed'))
  })
}

interface GoodsItem {
  id?: string | number
  itemId?: string | number
  offerId?: string | number
  openType?: string
  platform?: string
  [name: string]: unknown
}

/** Opens the details of an item. The item is stored, so that the next screen can show it while the details load. */
export function openGoodsDetail(item: GoodsItem) {
  localStorage.setItem('fastGoodsItemData', JSON.stringify(item))
  if (item.openType !== '1688' && item.platform !== '1688') {
    return navigationService.navigate('TbGlobalGoodsDetail', { id: item.id, itemId: item.itemId })
  }
  navigationService.navigate('AlibabaGoodsDetail', { itemId: String(item.offerId || item.itemId || item.id) })
}

const rebateMarkets: Record<number, 'jd' | 'pdd' | undefined> = { 1: 'jd', 2: 'pdd' }

/** Returns the marketplace of goods with a rebate. Lists contain the marketplace's name or its code. */
export const rebateMarketOf = ({ type, place }: { type?: string; place?: string | number }): string =>
  type || rebateMarkets[Number(place)] || 'tb'

export function openDistributionGoodsDetail(item: GoodsItem & { type?: string; place?: string | number }) {
  // The item contains data of this member, so it is in the member's storage.
  memberStorage.setItem('fastDistributionGoodsItemData', JSON.stringify(item))
  const params = { id: item.id, itemId: item.itemId, type: rebateMarketOf(item) }
  navigationService.navigate('TbDistributionGoodsDetail', params)
}

export const openReadHtml = (url: string, title?: string) =>
  navigationService.navigate('WebView', { url, title })

const downloadUrl = () =>
  /iphone|ipad|ipod/i.test(window.navigator.userAgent) ? iosDownloadUrl : androidDownloadUrl

/** Opens the store or download page of the native app that fits the phone. */
export async function downloadApp(url = downloadUrl()) {
  if (!url || !(await openExternal(url))) showToast($t('messages.openLinkFailed'))
}

/** Runs `work` on native. On the web, offers to download the native app, since the web app lacks the feature. */
export function isH5ToDownloadApp(work: () => void = () => {}) {
  if (!isWeb) return work()
  showAlert($t('common.alert.prompt'), $t('messages.thisFeatureMustBeDownloadApp'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.confirm'), onPress: () => void downloadApp() },
  ])
}
