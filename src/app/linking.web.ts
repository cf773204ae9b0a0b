import { getPathFromState, getStateFromPath, type LinkingOptions } from '@react-navigation/native'

import { splitUrls } from '@/base/links'
import { getPageName, h5Prefix, pageScreensConfig, screensOfHiddenTabs } from '@/base/pagePaths'
import { kitPaths } from '@/components/kit/kitScreens'
import { privacyAgreement, proxyConfigMap, serviceAgreement, storageRoot } from '@/config/site'

import { stackRoutes } from './stackRoutes'

const production = process.env.EXPO_PUBLIC_PAGE_ORIGIN
const development = 'http://localhost:8081'

/** Matches the path prefix of the web app, which shared links may contain twice. */
const prefixPattern = new RegExp(`^(${h5Prefix})+(?=/)`)

/** Replaces the URL of a moved screen or a hidden tab by the URL of the screen that now has the same content. */
function currentUrl(url: string) {
  const [originalPath, query] = url.split(/\?(.*)/s)
  const path = originalPath.replace(prefixPattern, h5Prefix)
  const screenPath = path.replace(h5Prefix, '')
  const name = getPageName(screenPath)
  const route = name && screensOfHiddenTabs[name]
  // The path must begin with "/", because browsers resolve other URLs relative to the current one.
  const newPath = route
    ? `/${pageScreensConfig[route]}`
    : proxyConfigMap[screenPath] && h5Prefix + proxyConfigMap[screenPath]
  return (newPath || path) + (query ? `?${query}` : '')
}

/** URLs of the routes that have no fixed path, so that these screens survive a reload. */
const otherPaths = Object.fromEntries(
  stackRoutes
    .filter(({ name }) => !(name in pageScreensConfig))
    .map(({ name }) => [name, `${h5Prefix.slice(1)}/${name}`]),
)

/** Returns the digits of an id. The id is at the end of shared links, where chats often append characters. */
const parseId = (id: string) => /\d+/.exec(id)?.[0]
const goodsPages = Object.fromEntries(
  ['TbGlobalGoodsDetail', 'AlibabaGoodsDetail'].map((name) => [
    name,
    { path: pageScreensConfig[name], parse: { id: parseId, itemId: parseId } },
  ]),
)

type State = Parameters<typeof getPathFromState>[0]

/** Removes the state of nested tabs, because only the main tabs have URLs. */
const withoutInnerTabs = (state: State): State =>
  ({
    ...state,
    routes: state.routes.map((route) => (route.name === 'MainTabs' ? route : { ...route, state: undefined })),
  }) as State

/**
 * Matches the URL of the home screen, with which most visits begin. It needs no route table, which takes long to set
 * up.
 */
const homeUrl = new RegExp(`^${h5Prefix}/?$`)
const homeState = () => ({
  routes: [{ name: 'MainTabs', state: { routes: [{ name: 'Home', path: h5Prefix }] } }],
})

/** Screens that open any URL. A link to them could show a phishing site inside the app. */
const webViewScreens = ['WebView', 'CrawlTaobaoWebView']
const trustedUrls = [serviceAgreement, privacyAgreement]

/** URL parameters that screens show as text. Links from outside lose free text, but keep numbers. */
const textParams = ['title', 'productName', 'shopName', 'shopAvatar', 'siteNameLabel', 'country']
const numberParams = ['deliveryOrderCode', 'totalGrossWeight', 'expressNoList', 'amount']
const isNumber = (text: string) => /^[a-z]{0,8}[\d.-]+[a-z\d]{0,20}$/i.test(text)

function isAllowedParam(name: string, text: string) {
  if (name === 'images') return splitUrls(text).every((imageUrl) => imageUrl.startsWith(`${storageRoot}/`))
  if (numberParams.includes(name)) return text.split(',').every(isNumber)
  return !textParams.includes(name)
}

/**
 * Removes texts and the URLs of other sites from a link. Anybody can send a link, and its texts must not look like the
 * shop's.
 */
function withoutUntrustedContent(state: ReturnType<typeof getStateFromPath>) {
  const route = state?.routes.at(-1)
  if (!state || !route) return state
  const allParams = (route.params ?? {}) as Record<string, unknown>
  if (webViewScreens.includes(route.name) && !trustedUrls.includes(String(allParams.url))) return homeState()
  const params = Object.fromEntries(
    Object.entries(allParams).filter(([name, value]) =>
      [value].flat().every((text) => isAllowedParam(name, String(text))),
    ),
  )
  if (Object.keys(params).length === Object.keys(allParams).length) return state
  // `path` is removed, so that the navigator writes a new URL from the remaining parameters.
  return { ...state, routes: [...state.routes.slice(0, -1), { ...route, params, path: undefined }] }
}

/** Whether the app itself wrote the current URL. React Navigation then stores an id in the history entry. */
const isOwnHistoryEntry = () => Boolean(window.history.state?.id)

/** Converts URLs to routes, and routes to URLs. */
export const linking: LinkingOptions<object> = {
  prefixes: production ? [production, development] : [development],
  config: { screens: { ...pageScreensConfig, ...goodsPages, ...otherPaths, ...kitPaths } as never },
  getStateFromPath(url, options) {
    if (homeUrl.test(url)) return homeState()
    const state = getStateFromPath(currentUrl(url), options)
    return isOwnHistoryEntry() ? state : withoutUntrustedContent(state)
  },
  getPathFromState: (state, options) => getPathFromState(withoutInnerTabs(state), options),
}
