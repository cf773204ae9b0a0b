import { getPathFromState, getStateFromPath, type LinkingOptions } from '@react-navigation/native'

import { splitAddresses } from '@/base/links'
import { getPageName, h5Prefix, pageScreensConfig, screensOfHiddenTabs } from '@/base/pagePaths'
import { kitPaths } from '@/components/kit/kitScreens'
import { privacyAgreement, proxyConfigMap, serviceAgreement, storageRoot } from '@/config/site'

import { stackRoutes } from './stackRoutes'

const production = process.env.EXPO_PUBLIC_PAGE_ORIGIN
const development = 'http://localhost:8081'

/** Links that members have sent say the prefix twice. */
const prefixes = new RegExp(`^(${h5Prefix})+(?=/)`)

/** Pages that have moved, and tabs that this client does not show, open where their content is now. */
function currentAddress(address: string) {
  const [given, query] = address.split(/\?(.*)/s)
  const path = given.replace(prefixes, h5Prefix)
  const page = path.replace(h5Prefix, '')
  const name = getPageName(page)
  const route = name && screensOfHiddenTabs[name]
  // With its leading "/": the browser would take the address as one below the former.
  const moved = route
    ? `/${pageScreensConfig[route]}`
    : proxyConfigMap[page] && h5Prefix + proxyConfigMap[page]
  return (moved || path) + (query ? `?${query}` : '')
}

/** Screens that no link of a shop opens; their own addresses let the browser load them anew. */
const unlisted = Object.fromEntries(
  stackRoutes
    .filter(({ name }) => !(name in pageScreensConfig))
    .map(({ name }) => [name, `${h5Prefix.slice(1)}/${name}`]),
)

/** The id stands at the end of a shared link, where a chat may have taken what follows into it. */
const digitsOf = (id: string) => /\d+/.exec(id)?.[0]
const goodsPages = Object.fromEntries(
  ['TbGlobalGoodsDetail', 'AlibabaGoodsDetail'].map((name) => [
    name,
    { path: pageScreensConfig[name], parse: { id: digitsOf, itemId: digitsOf } },
  ]),
)

type State = Parameters<typeof getPathFromState>[0]

/** Only the main tabs have addresses of their own; a page with tabs inside keeps its one address. */
const withoutInnerTabs = (state: State): State =>
  ({
    ...state,
    routes: state.routes.map((route) => (route.name === 'MainTabs' ? route : { ...route, state: undefined })),
  }) as State

/** Where nearly every visit begins. Known without the table of all pages, which takes a while to set up. */
const homeAddress = new RegExp(`^${h5Prefix}/?$`)
const homeState = () => ({
  routes: [{ name: 'MainTabs', state: { routes: [{ name: 'Home', path: h5Prefix }] } }],
})

/** These show whatever page they are given: a link could put a foreign one under the shop's address. */
const pageViewers = ['WebView', 'CrawlTaobaoWebView']
const ownPages = [serviceAgreement, privacyAgreement]

/** What screens show as their address has it: words, and numbers in which no sentence has room. */
const shownWords = ['title', 'productName', 'shopName', 'shopAvatar', 'siteNameLabel', 'country']
const shownNumbers = ['deliveryOrderCode', 'totalGrossWeight', 'expressNoList', 'amount']
const isNumber = (text: string) => /^[a-z]{0,8}[\d.-]+[a-z\d]{0,20}$/i.test(text)

function mayLinkShow(name: string, text: string) {
  if (name === 'images') return splitAddresses(text).every((one) => one.startsWith(`${storageRoot}/`))
  if (shownNumbers.includes(name)) return text.split(',').every(isNumber)
  return !shownWords.includes(name)
}

/** Anybody can send a link: what it says must not stand under the shop's name as if the shop had said it. */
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
  // The page's address is written anew from what is left.
  return { ...state, routes: [...state.routes.slice(0, -1), { ...route, params, path: undefined }] }
}

/** The navigator leaves its mark in the browser's history with every address that it writes; a link brings none. */
const isOwnAddress = () => Boolean(window.history.state?.id)

/** Page addresses and routes follow each other. */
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
