/*
 * Runs the navigation helpers against real React Navigation routers and compares the screens that
 * are open afterwards. `navigatorOf` builds plain navigators, which a container renders anew for
 * each test and hands to `navigationService`. A test passes its actions to `after`, which performs
 * them in order and returns the open screens as one line of text, from the bottom of the stack to
 * the top. Within a test the state carries over from one `after` to the next.
 */
import {
  createNavigationContainerRef,
  createNavigatorFactory,
  NavigationContainer,
  StackRouter,
  TabActions,
  TabRouter,
  useNavigationBuilder,
  type NavigationState,
  type PartialState,
} from '@react-navigation/native'
import { act, render } from '@testing-library/react-native'
import type { ReactNode } from 'react'

import type { RouteName } from '@/base/pagePaths'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'

import { getback, haveTokenToNav, openGoodsDetail, openNaiveOrUmp, redirectTo } from './navigation'
import { navigationService } from './navigationService'

// Navigators with the same routers as the app's, but without animations.
function navigatorOf(router: any) {
  function PlainNavigator({ children }: { children: ReactNode }) {
    // The router alone decides how the state changes. The navigator renders every route, not just
    // the top one, so the tabs stay mounted below other screens.
    const { state, descriptors, NavigationContent } = useNavigationBuilder(router, { children } as any)
    return (
      <NavigationContent>{state.routes.map(({ key }: any) => descriptors[key].render())}</NavigationContent>
    )
  }
  return createNavigatorFactory(PlainNavigator)() as any
}

const Stack = navigatorOf(StackRouter)
const Tabs = navigatorOf(TabRouter)
const Empty = () => null

const MainTabs = () => (
  <Tabs.Navigator>
    <Tabs.Screen name="Home" component={Empty} />
    <Tabs.Screen name="Profile" component={Empty} />
  </Tabs.Navigator>
)

/**
 * Screens of the stack next to the main tabs. `CartList` is one of them, and not a tab.
 */
const names = [
  'PackageList',
  'CartList',
  'Login',
  'ActiveDetailPage',
  'TbGlobalGoodsDetail',
  'AlibabaGoodsDetail',
]
const container = createNavigationContainerRef()

/**
 * Writes a state as text, such as `tabs:Home > PackageList{"status":"120"}`.
 */
function openRoutes(state: NavigationState | PartialState<NavigationState> | undefined): string {
  return (state?.routes ?? [])
    .map(({ name, params, state: inner }) => {
      // The tabs have no state of their own until their navigator has reported it. Until then the
      // first tab, `Home`, is the open one.
      if (name === 'MainTabs') return `tabs:${inner ? inner.routes[inner.index ?? 0].name : 'Home'}`
      // Missing and empty parameters look the same: only the name is written.
      return name + (Object.keys(params ?? {}).length ? JSON.stringify(params) : '')
    })
    .join(' > ')
}

/**
 * Each action gets its own `act`, so its state change is applied before the next action starts.
 */
const after = (...actions: (() => void)[]) => {
  for (const action of actions) act(action)
  return openRoutes(navigationService.getState())
}

beforeEach(() => {
  // Tests start as a visitor, because one of them stores a token.
  localStorage.removeItem(tokenKey)
  render(
    <NavigationContainer ref={container} onUnhandledAction={() => {}}>
      <Stack.Navigator>
        <Stack.Screen name="MainTabs" component={MainTabs} />
        {names.map((name) => (
          <Stack.Screen key={name} name={name} component={Empty} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  )
  // Done after rendering, when the container's ref is attached.
  navigationService.setTopLevelNavigator(container)
})

test('opens the main tabs, and hidden tabs as screens of their own', () => {
  const openTab = (name: RouteName) => () => navigationService.navigate(name)
  expect(after(openTab('Profile'))).toBe('tabs:Profile')
  // Leaves the tab and asks for it again, since a repeated request must work like the first one.
  expect(after(() => container.dispatch(TabActions.jumpTo('Home')), openTab('Profile'))).toBe('tabs:Profile')
  // The path contains `tabBar`, but the screen opens above the tabs, which stay on `Profile`.
  expect(after(() => openNaiveOrUmp({ value: '/pages/tabBar/CartList' }))).toBe('tabs:Profile > CartList')
  expect(after(() => redirectTo('/'))).toBe('tabs:Home')
  // Neither a name nor a path without a screen changes what is open, and neither throws.
  expect(
    after(
      () => navigationService.navigate('Nowhere' as RouteName),
      () => redirectTo('/no/page'),
    ),
  ).toBe('tabs:Home')
})

test('opens a screen that was requested before the navigator was ready', () => {
  // Takes the navigator away, so the request has to be kept until the container is set again
  // below.
  navigationService.setTopLevelNavigator(undefined)
  // @ts-expect-error The parameter is called "currentStatus". Types must report wrong names.
  navigationService.navigate('PackageList', { status: '120' })
  expect(after(() => navigationService.setTopLevelNavigator(container))).toBe(
    'tabs:Home > PackageList{"status":"120"}',
  )
})

test('opens the screen of a path with the decoded query as parameters', () => {
  // Values are decoded once: `%2525` becomes `%25`, not `%`. `50%` can't be decoded and stays as
  // it is. `all` has no value, so its parameter is `undefined`, which the JSON text leaves out.
  const value = '/pages/collectiveTransport/ParcelList?status=120&name=%E6%9D%AF%2525&sale=50%&all'
  expect(after(() => openNaiveOrUmp({ value }))).toBe(
    'tabs:Home > PackageList{"status":"120","name":"杯%25","sale":"50%"}',
  )
})

test('opens goods on top of other goods, but not twice after a double tap', () => {
  const open = (item: Parameters<typeof openGoodsDetail>[0]) => () => openGoodsDetail(item)
  // The second item opens although the same screen is on top, because its parameters differ. The
  // third call repeats them and opens nothing.
  const goods = after(
    open({ id: 1, itemId: 'a' }),
    open({ id: 2, itemId: 'b' }),
    open({ id: 2, itemId: 'b' }),
  )
  expect(goods).toBe(
    'tabs:Home > TbGlobalGoodsDetail{"id":1,"itemId":"a"} > TbGlobalGoodsDetail{"id":2,"itemId":"b"}',
  )
  // The item has neither `offerId` nor `itemId`, so its `id` is used, as the string `"7"`.
  expect(after(open({ platform: '1688', id: 7 }))).toBe(`${goods} > AlibabaGoodsDetail{"itemId":"7"}`)
  expect(after(getback)).toBe(goods)
  // The stored item is the last one opened. Going back doesn't restore the earlier one.
  expect(localStorage.getItem('fastGoodsItemData')).toBe('{"platform":"1688","id":7}')
})

test('`pop` returns to an open screen and updates its parameters', () => {
  const open = (name: RouteName, params?: object, options?: object) => () =>
    navigationService.navigate(name, { ...params }, options)
  // `CartList` lies below `ActiveDetailPage`. With `pop`, the upper screen is removed and `shop`
  // changes from 1 to 2, instead of a second `CartList` on top.
  expect(
    after(
      open('CartList', { shop: 1 }),
      open('ActiveDetailPage'),
      open('CartList', { shop: 2 }, { pop: true }),
    ),
  ).toBe('tabs:Home > CartList{"shop":2}')
  // With no such screen open, `pop` makes no difference, and the screen is added on top.
  expect(after(open('PackageList', {}, { pop: true }))).toBe('tabs:Home > CartList{"shop":2} > PackageList')
})

test('asks visitors to sign in first, but not members', () => {
  const work = jest.fn()
  expect(after(() => haveTokenToNav(work))).toBe('tabs:Home > Login{"back":1}')
  expect(work).not.toHaveBeenCalled()
  // The token in the storage is enough to count as a member; the store isn't touched.
  localStorage.setItem(tokenKey, 'token')
  after(() => haveTokenToNav(work))
  expect(work).toHaveBeenCalled()
})

test('going back from the only screen opens the main tabs', () => {
  // `redirectTo` replaces the main tabs themselves, so nothing lies below the sign-in screen.
  expect(
    after(
      () => navigationService.navigate('Profile'),
      () => redirectTo('/pages/loginSon/qzlogin'),
    ),
  ).toBe('Login')
  // The tabs were removed with their state, so they open on `Home` and not on `Profile`.
  expect(after(getback)).toBe('tabs:Home')
  // `reset` also drops everything below the new screen.
  expect(
    after(
      () => navigationService.navigate('Profile'),
      () => navigationService.reset('CartList'),
    ),
  ).toBe('CartList')
})
