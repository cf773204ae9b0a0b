import {
  CommonActions,
  StackActions,
  type NavigationAction,
  type NavigationState,
  type Route,
} from '@react-navigation/native'

import { screensOfHiddenTabs, type Handed, type RouteName } from '@/base/pagePaths'
import { browserBack } from '@/platform/browserBack'

/** What this service uses of the navigation container. */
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
/** Where the visit leads on from its start, for instance by the message that opened the app. */
let firstWish: (() => void) | undefined
const ready = () => (topLevel?.isReady() ? topLevel : undefined)

const tabs: RouteName[] = ['Home', 'Profile']

/** Tabs lie inside the shell of the main tabs; those that it does not show have screens of their own. */
function destinationOf(name: RouteName, params: object = {}) {
  if (tabs.includes(name)) return { name: 'MainTabs', params: { screen: name, params } }
  return { name: screensOfHiddenTabs[name] ?? name, params }
}

const sameParams = (route: Route<string>, params: object) =>
  JSON.stringify(route.params ?? {}) === JSON.stringify(params)

/** Opens screens for code that is no screen. The last one asked for before the root is there opens with it. */
export const navigationService = {
  setTopLevelNavigator(navigator: TopLevelNavigator | undefined) {
    topLevel = navigator
    const wish = firstWish
    firstWish = undefined
    wish?.()
  },

  /** `pop` goes back to such a screen where one lies beneath, in place of opening another above. */
  navigate<Name extends RouteName>(routeName: Name | undefined, ...handed: Handed<Name, { pop?: boolean }>) {
    if (!routeName) return
    const navigator = ready()
    if (!navigator) {
      firstWish = () => navigationService.navigate(routeName, ...handed)
      return
    }
    const [given, { pop = false } = {}] = handed
    const { name, params } = destinationOf(routeName, given)
    const current = navigator.getCurrentRoute()
    // From one goods page to the next: the former stays beneath, and a second tap on the same one opens nothing.
    if (current?.name === name && !pop && !sameParams(current, params))
      navigator.dispatch(StackActions.push(name, params))
    else navigator.dispatch(CommonActions.navigate(name, params, { pop: pop || name === 'MainTabs' }))
  },

  replace<Name extends RouteName>(routeName: Name | undefined, ...handed: Handed<Name>) {
    if (!routeName) return
    const navigator = ready()
    const { name, params } = destinationOf(routeName, handed[0])
    // The main tabs are there once, at the bottom; a visit that began elsewhere gets them in place of all screens.
    if (name !== 'MainTabs') navigator?.dispatch(StackActions.replace(name, params))
    else if (navigator?.getRootState()?.routes.some((route) => route.name === name))
      navigator.dispatch(StackActions.popTo(name, params))
    else navigationService.reset(routeName, ...handed)
  },

  dispatch(action: NavigationAction) {
    ready()?.dispatch(action)
  },

  reset<Name extends RouteName>(routeName: Name, ...[params]: Handed<Name>) {
    ready()?.resetRoot({ index: 0, routes: [destinationOf(routeName, params)] })
  },

  /** One screen back. Where none lies beneath: the browser's page before, else the main tabs. */
  getback() {
    const navigator = ready()
    if (!navigator) {
      // The first screen has nothing to show.
      firstWish ??= () => navigationService.getback()
      return
    }
    if (navigator.canGoBack()) navigator.dispatch(CommonActions.goBack())
    else if (!browserBack() && navigator.getRootState()?.routes[0].name !== 'MainTabs')
      navigationService.reset('MainTabs')
  },

  getState: () => ready()?.getRootState(),
  getCurrentRoute: () => ready()?.getCurrentRoute(),
}
