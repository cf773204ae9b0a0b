import { getPathFromState, getStateFromPath, type LinkingOptions } from '@react-navigation/native'

import { splitAddresses } from '@/base/links'
import { getPageName, h5Prefix, pageScreensConfig, screensOfHiddenTabs } from '@/base/pagePaths'
import { kitPaths } from '@/components/kit/kitScreens'
import { privacyAgreement, proxyConfigMap, serviceAgreement, storageRoot } from '@/config/site'

import { stackRoutes } from './stackRoutes'

const production = process.env.EXPO_PUBLIC_PAGE_ORIGIN
const development = 'http://localhost:8081'

/** Shared links may contain the prefix twice. */
const prefixes = new RegExp(`^(${h5Prefix})+(?=/)`)

/** Replaces the URLs of moved screens and hidden tabs by those that show their content. */
function currentAddress(address: string) {
  const [given, query] = address.split(/\?(.*)/s)
  const path = given.replace(prefixes, h5Prefix)
  const page = path.replace(h5Prefix, '')
  const name = getPageName(page)
  const route = name && screensOfHiddenTabs[name]
  // Must begin with "/": browsers resolve other URLs relative to the current one.
  const moved = route
    ? `/${pageScreensConfig[route]}`
    : proxyConfigMap[page] && h5Prefix + proxyConfigMap[page]
  return (moved || path) + (query ? `?${query}` : '')
}

/** URLs for routes without a path of their own, so that they survive a reload. */
const unlisted = Object.fromEntries(
  stackRoutes
    .filter(({ name }) => !(name in pageScreensConfig))
    .map(({ name }) => [name, `${h5Prefix.slice(1)}/${name}`]),
)

/** The id is at the end of shared links, where chats often append characters. */
const digitsOf = (id: string) => /\d+/.exec(id)?.[0]
const goodsPages = Object.fromEntries(
  ['TbGlobalGoodsDetail', 'AlibabaGoodsDetail'].map((name) => [
    name,
    { path: pageScreensConfig[name], parse: { id: digitsOf, itemId: digitsOf } },
  ]),
)

type State = Parameters<typeof getPathFromState>[0]

/** Removes the state of nested tabs: only the main tabs have URLs. */
const withoutInnerTabs = (state: State): State =>
  ({
    ...state,
    routes: state.routes.map((route) => (route.name === 'MainTabs' ? route : { ...route, state: undefined })),
  }) as State

/** Most visits begin here. A fast path: the complete route table takes long to set up. */
const homeAddress = new RegExp(`^${h5Prefix}/?$`)
const homeState = () => ({
  routes: [{ name: 'MainTabs', state: { routes: [{ name: 'Home', path: h5Prefix }] } }],
})

/** Screens that show any URL: a link could open a phishing site in them. */
const pageViewers = ['WebView', 'CrawlTaobaoWebView']
const ownPages = [serviceAgreement, privacyAgreement]

/** URL parameters that screens show as text: free text is dropped from links, numbers may stay. */
const shownWords = ['title', 'productName', 'shopName', 'shopAvatar', 'siteNameLabel', 'country']
const shownNumbers = ['deliveryOrderCode', 'totalGrossWeight', 'expressNoList', 'amount']
const isNumber = (text: string) => /^[a-z]{0,8}[\d.-]+[a-z\d]{0,20}$/i.test(text)

function mayLinkShow(name: string, text: string) {
  if (name === 'images') return splitAddresses(text).every((one) => one.startsWith(`${storageRoot}/`))
  if (shownNumbers.includes(name)) return text.split(',').every(isNumber)
  return !shownWords.includes(name)
}

/**
 * Untrusted: anybody can send a link, and its texts must not look like the shop's. Removes them, and URLs of other
 * sites.
 */
function withoutForeignContent(state: ReturnType<typeof getStateFromPath>) {
  const route = state?.routes.at(-1)
  if (!state || !route) return state
  const given = (route.params ?? {}) as Record<string, unknown>
  if (pageViewers.includes(route.name) && !ownPages.includes(String(given.url))) return homeState()
  const params = Object.fromEntries(
    Object.entries(given).filter(([name, value]) =>
      [value].flat().every((text) => mayLinkShow(name, String(text))),
    ),
  )
  if (Object.keys(params).length === Object.keys(given).length) return state
  // Without `path` the navigator writes a new URL from the remaining parameters.
  return { ...state, routes: [...state.routes.slice(0, -1), { ...route, params, path: undefined }] }
}

/** Whether the app wrote the current URL: React Navigation then stores an id in the history entry. */
const isOwnAddress = () => Boolean(window.history.state?.id)

/** Maps URLs to routes and back. */
export const linking: LinkingOptions<object> = {
  prefixes: production ? [production, development] : [development],
  config: { screens: { ...pageScreensConfig, ...goodsPages, ...unlisted, ...kitPaths } as never },
  getStateFromPath(address, options) {
    if (homeAddress.test(address)) return homeState()
    const state = getStateFromPath(currentAddress(address), options)
    return isOwnAddress() ? state : withoutForeignContent(state)
  },
  getPathFromState: (state, options) => getPathFromState(withoutInnerTabs(state), options),
}
