import { cleanup, fireEvent, render, screen } from '@testing-library/react-native/pure'
import { createElement } from 'react'
import { Platform } from 'react-native'
import type { ReactTestRendererNode } from 'react-test-renderer'

import type { RouteName } from '@/base/pagePaths'

import { serve } from '../../devserver/main'

// Mocks of native modules, which are missing in Jest.
jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual('@react-native-community/netinfo/jest/netinfo-mock.js'),
)
jest.mock('expo-media-library', () => ({}))
jest.requireActual('react-native-gesture-handler/jestSetup')

const isAndroid = Platform.OS === 'android'
const errors: string[] = []
let pendingCalls = 0
let server: Awaited<ReturnType<typeof serve>>

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.spyOn(console, 'error').mockImplementation((...parts) => void errors.push(parts.join(' ')))
  server = await serve(0)
  process.env.EXPO_PUBLIC_SITE_ROOT = server.url
  // React Native's `fetch` needs native code. Node's own `fetch` can reach the test server.
  const { originalfetch } = globalThis as unknown as { originalfetch: typeof fetch }
  globalThis.fetch = async (...call) => {
    pendingCalls++
    return originalfetch(...call).finally(() => pendingCalls--)
  }
})
afterAll(async () => {
  cleanup()
  await waitUntil(() => pendingCalls === 0)
  server.stop()
})

type RenderedNode = ReactTestRendererNode | RenderedNode[] | null

/** Native apps crash if a string is rendered outside a text component. */
function findStringsOutsideText(node: RenderedNode, parent = ''): string[] {
  if (typeof node === 'string') return parent === 'Text' ? [] : [`${node} in ${parent}`]
  if (Array.isArray(node)) return node.flatMap((child) => findStringsOutsideText(child, parent))
  return node?.children ? findStringsOutsideText(node.children, node.type) : []
}

const isVisible = (text: string) => screen.queryAllByText(text, { exact: false }).length > 0

/** Polls until `isDone` returns `true`. Returns `false` after 5 s. */
async function waitUntil(isDone: () => boolean) {
  for (let attempt = 0; attempt < 100; attempt++) {
    await new Promise((resolve) => setTimeout(resolve, 50))
    if (isDone()) return true
  }
  return false
}

const taiwan = { siteNameKeyword: '台湾', siteNameLabel: 'Taiwan' }
// The route, a text that the screen shows once its data have loaded, and the route parameters.
const screenCases: [route: RouteName, text: string, params?: object][] = [
  ['Login', 'Forgot Password'],
  ['RegSuccess', 'Congratulations'],
  ['PackageOrderList', 'Wanderer Bags'],
  ['ForecastMultiple', 'Domestic Waybill No'],
  ['PackageManage', 'Wanderer Bags'],
  ['ParcelDetail', 'SF1528839904415', { id: 9001 }],
  ['DeclarationEditItemForm', 'Product English Name', { id: 9001 }],
  ['OrderPage', 'Carrier'],
  ['ParcelOrderDetail', '904556098722', { id: 8004 }],
  ['ConsolidationStep3', '142.5', { orderId: 8006, directPayments: true }],
  ['ConsolidationUnPayStep3', 'JY1', { deliveryOrderCode: 'JY1' }],
  ['TailWaybillNoListLog', 'in customs', { expressNoList: '904556098722' }],
  ['FindTrajectory', 'Search'],
  ['WarehouseList', 'Guangzhou'],
  ['AddressList', '王大華'],
  ['EditAddress', 'Zip Code'],
  ['CourierPickupPointList', '南京東路'],
  ['Calculation', 'Start Calculate'],
  ['ServiceProductDetail', 'Taiwan air, general cargo', { id: 77 }],
  ['CheckSendPackageNew', 'Package category'],
  ['ResultNew', 'Shipping fee calculation', taiwan],
  ['Recharge', 'Street payment'],
  ['BalanceRecord', 'Shipping order paid'],
  ['ActiveDetailPage', 'Home in three steps', { id: 'home' }],
  ['WebView', 'Our terms', { url: 'https://shop.example/', title: 'Our terms' }],
]

/** All tests use the same app, like a member who moves between screens. */
let navigationService: typeof import('@/utils/navigationService').navigationService

beforeAll(async () => {
  // The back end's URL is read when the modules are loaded, so it is set before.
  await jest.requireActual<typeof import('@/i18n/language')>('@/i18n/language').initLanguage('en')
  const { mainApi } = jest.requireActual<typeof import('@/services/mainApi')>('@/services/mainApi')
  await mainApi.getpwdLogin({ username: 'demo01', password: 'pass123' })
  const { App, prefetchRecords } = jest.requireActual<typeof import('./App')>('./App')
  await prefetchRecords()
  // Simulates a start that ends after the first render, but before its effect runs.
  jest.spyOn(jest.requireActual('./initApp'), 'hasStarted').mockReturnValueOnce(false)
  ;({ navigationService } =
    jest.requireActual<typeof import('@/utils/navigationService')>('@/utils/navigationService'))
  render(createElement(App))
  // Tests run without `act`, which would wait forever for screens with endless animations.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false })
}, 300_000)

async function expectScreen(text: string) {
  expect(await waitUntil(() => isVisible(text))).toBe(true)
  expect([...findStringsOutsideText(screen.toJSON()), ...errors.splice(0)]).toEqual([])
}

test('a member who has signed in sees the home screen', async () => {
  await expectScreen(isAndroid ? 'Top up' : 'See all')
  expect(screen.queryAllByRole('tab', { name: /^(Home|My)$/ })).toHaveLength(isAndroid ? 0 : 2)
})

test('selected parcels are passed to the consolidation form', async () => {
  navigationService.reset('PackageList')
  await expectScreen('SF1528839904415')
  for (const name of ['SF1528839904415', 'YT8890133065281'])
    fireEvent.press(screen.getByRole('checkbox', { name }))
  fireEvent.press(screen.getByRole('button', { name: 'Submit' }))
  await expectScreen('Total 2 packages')
})

test.each(screenCases)('%s shows "%s"', async (...[route, text, params]) => {
  navigationService.reset(route, { ...params })
  await expectScreen(text)
})
