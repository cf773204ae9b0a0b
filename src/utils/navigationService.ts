import {
  CommonActions,
  StackActions,
  type NavigationAction,
  type NavigationState,
  type Route,
} from '@react-navigation/native'

import { screensOfHiddenTabs, type ScreenArgs, type RouteName } from '@/base/pagePaths'
import { browserBack } from '@/platform/browserBack'

/** The parts of React Navigation's container that are used here. */
interface TopLevelNavigator {
  isReady(): boolean
  canGoBack(): boolean
  dispatch(action: NavigationAction): void
  resetRoot(state: { index: number; routes: { name: string; params?: object }[] }): void
  getRootState(): NavigationState | undefined
  getCurrentRoute(): Route<string> | undefined
}

export type RouteParams = Record<string, unknown>

let topLevel: TopLevelNavigator | undefined
/** Navigation that was requested before the navigator was ready, for example by a push message that opened the app. */
let pendingNavigation: (() => void) | undefined
const readyNavigator = () => (topLevel?.isReady() ? topLevel : undefined)

const tabs: RouteName[] = ['Home', 'Profile']

/** Returns the route to open. The main tabs are nested routes; hidden tabs are screens of their own. */
function resolveRoute(name: RouteName, params: object = {}) {
  if (tabs.includes(name)) return { name: 'MainTabs', params: { screen: name, params } }
  return { name: screensOfHiddenTabs[name] ?? name, params }
}

const sameParams = (route: Route<string>, params: object) =>
  JSON.stringify(route.params ?? {}) === JSON.stringify(params)

/** Navigation for code outside components. If the navigator isn't ready yet, the last call runs as soon as it is. */
export const navigationService = {
  setTopLevelNavigator(navigator: TopLevelNavigator | undefined) {
    topLevel = navigator
    const pending = pendingNavigation
    pendingNavigation = undefined
    pending?.()
  },

  /** Opens a screen. With `pop`, returns to an open screen with that name instead of opening another one. */
  navigate<Name extends RouteName>(
    routeName: Name | undefined,
    ...args: ScreenArgs<Name, { pop?: boolean }>
  ) {
    if (!routeName) return
    const navigator = readyNavigator()
    if (!navigator) {
      pendingNavigation = () => navigationService.navigate(routeName, ...args)
      return
    }
    const [routeParams, { pop = false } = {}] = args
    const { name, params } = resolveRoute(routeName, routeParams)
    const current = navigator.getCurrentRoute()
    // Goods can be opened on top of other goods, but a double tap must not open the same goods twice.
    if (current?.name === name && !pop && !sameParams(current, params))
      navigator.dispatch(StackActions.push(name, params))
    else navigator.dispatch(CommonActions.navigate(name, params, { pop: pop || name === 'MainTabs' }))
  },

  replace<Name extends RouteName>(routeName: Name | undefined, ...args: ScreenArgs<Name>) {
    if (!routeName) return
    const navigator = readyNavigator()
    const { name, params } = resolveRoute(routeName, args[0])
    // The main tabs are always the first route. If the app was opened on another screen, they replace all routes.
    if (name !== 'MainTabs') navigator?.dispatch(StackActions.replace(name, params))
    else if (navigator?.getRootState()?.routes.some((route) => route.name === name))
      navigator.dispatch(StackActions.popTo(name, params))
    else navigationService.reset(routeName, ...args)
  },

  dispatch(action: NavigationAction) {
    readyNavigator()?.dispatch(action)
  },

  reset<Name extends RouteName>(routeName: Name, ...[params]: ScreenArgs<Name>) {
    readyNavigator()?.resetRoot({ index: 0, routes: [resolveRoute(routeName, params)] })
  },

  /** Goes back one screen. On the first screen, goes back in the browser history or opens the main tabs. */
  getback() {
    const navigator = readyNavigator()
    if (!navigator) {
      // If the first screen has nothing to show, it goes back before the navigator is ready.
      pendingNavigation ??= () => navigationService.getback()
      return
    }
    if (navigator.canGoBack()) navigator.dispatch(CommonActions.goBack())
    else if (!browserBack() && navigator.getRootState()?.routes[0].name !== 'MainTabs')
      navigationService.reset('MainTabs')
  },

  getState: () => readyNavigator()?.getRootState(),
  getCurrentRoute: () => readyNavigator()?.getCurrentRoute(),
}
