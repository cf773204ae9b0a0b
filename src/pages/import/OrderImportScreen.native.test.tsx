/*
 * Runs two import screens from the marketplace's message to the data stored for the submit screen.
 * The web view is replaced by an empty component, so the tests play the site's part by calling the
 * props it received, and check the scripts sent to it through `mockInject`. Alerts are replaced
 * too, and their buttons are pressed by calling the handlers from the recorded call. Time passes
 * only when a test advances the fake timers.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Alert } from 'react-native'
import { WebView } from 'react-native-webview'

import { localStorage } from '@/base/storage'
import { marketplaces } from '@/config/site'

import TaobaoOrderInputPage from './TaobaoOrderInputPage'
import W1688OrderWebviewScreen from './W1688OrderWebviewScreen'

jest.useFakeTimers()
// Clears the recorded calls, so that the second test can expect no alert although the first one
// raised some. Stored data is not cleared.
beforeEach(() => void jest.clearAllMocks())
// Returns the key and drops the parameters, so the tests look for keys instead of texts.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
/**
 * The prefix `mock` is required: Jest moves `jest.mock` above the imports and lets its factory use
 * only outer variables named this way. The variable is read when a component renders, by which
 * time it has its value.
 */
const mockInject = jest.fn()
jest.mock('react-native-webview', () => ({
  WebView: function FakeWebView({ ref }: any) {
    jest
      .requireActual<typeof import('react')>('react')
      .useImperativeHandle(ref, () => ({ injectJavaScript: mockInject }))
    return null
  },
}))

test('passes orders from the marketplace site to the submit screen, and ignores those from other origins', () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
  render(<W1688OrderWebviewScreen navigation={{} as any} route={{ name: 'Crawl1688OrderWebview' }} />)
  const page = () => screen.UNSAFE_getByType(WebView)
  const postMessage = (url: string, message: object) =>
    act(() => page().props.onMessage({ nativeEvent: { url, data: JSON.stringify(message) } }))
  const { site } = marketplaces.w1688
  // The quotation mark in the id checks that the key is escaped when it is put into a script.
  const orders = {
    now1688OrderDataList: [{ id: 'A"1', sumPayment: 100, orderEntries: [{ productName: 'tea' }] }],
  }

  postMessage('https://ads.example/', orders)
  expect(screen.queryByText('tea')).toBeNull()
  postMessage(site, orders)
  screen.getByText('tea')

  fireEvent.press(screen.getByRole('checkbox'))
  expect(mockInject).toHaveBeenLastCalledWith(expect.stringContaining('("A\\"1", true)'))
  // Accepts both texts, because the button has another one while it is busy.
  const add = () => fireEvent.press(screen.getByText(/^(taobao.orderImport.addToCart|messages.loading)$/))
  add()
  // Simulates that another alert replaces the confirmation.
  act(() => alert.mock.lastCall![3]!.onDismiss!())
  // Dismissing the alert must end the first attempt, otherwise this press would not raise a second
  // alert.
  add()
  expect(alert).toHaveBeenCalledTimes(2)
  const [, , buttons, options] = alert.mock.lastCall!
  expect(options?.cancelable).toBe(false)
  // The second button leaves out orders without a waybill number. The only order has none, so
  // nothing remains to be submitted. The first button, pressed below, keeps it.
  act(() => buttons?.[1].onPress?.())
  expect(alert.mock.lastCall?.[1]).toBe('messages.noOrdersToSubmit')
  act(() => buttons?.[0].onPress?.())
  expect(JSON.parse(localStorage.getItem('thirdPartyImportOrderData')!)).toMatchObject([{ orderNo: 'A"1' }])
})

test('imports Taobao orders once their waybill numbers have loaded or timed out', () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
  render(<TaobaoOrderInputPage navigation={{} as any} route={{ name: 'TaobaoOrderInputPage' }} />)
  const { site } = marketplaces.taobao
  const pages = () => screen.UNSAFE_getAllByType(WebView)
  const postMessage = (at: number, response: object) => {
    // Encoded twice, since each answer is the text of a response inside the JSON of the message.
    const data = JSON.stringify({ answers: [JSON.stringify(response)] })
    act(() => pages()[at].props.onMessage({ nativeEvent: { url: site, data } }))
  }
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))
  const trackingUrl = (orderId: string) => `${site}/logistics?id=${orderId}`
  const add = () => fireEvent.press(screen.getByText(/^(taobao.orderImport.addToCart|messages.loading)$/))
  const goods = [{ title: 'tea', quantity: 1 }]
  postMessage(
    0,
    ['21', '22', '23'].map((orderId) => ({ orderId, goods, link: trackingUrl(orderId) })),
  )
  for (const box of screen.getAllByRole('checkbox')) fireEvent.press(box)
  // Pressed while waybill numbers are still loading, so it must not raise an alert.
  add()
  act(() => pages()[1].props.onLoadEnd({}))
  wait(4000)
  // Deselecting an order ends the wait for its waybill numbers.
  expect(pages()[1].props.source.uri).toBe(trackingUrl('22'))
  fireEvent.press(screen.getAllByRole('checkbox')[1])
  expect(pages()[1].props.source.uri).toBe(trackingUrl('23'))
  postMessage(1, { mailNo: 'SF1' })
  add()
  // Arrives before the 1000 ms after the first response are over, so it still counts as a parcel
  // of the same order.
  postMessage(1, { mailNo: 'SF2' })
  wait(1000)
  expect(pages()).toHaveLength(1)
  expect(alert).not.toHaveBeenCalled()

  add()
  const [, question, buttons] = alert.mock.lastCall!
  // Order 21 timed out without a number. The mocked `$t` drops parameters, so the 21 has to come
  // from outside the translated text.
  expect(question).toMatch(/ 21$/)
  act(() => buttons?.[1].onPress?.())
  expect(JSON.parse(localStorage.getItem('thirdPartyImportOrderData')!)).toMatchObject([
    { orderNo: '23_1', expressNo: 'SF1' },
    { orderNo: '23_2', expressNo: 'SF2' },
  ])
})
