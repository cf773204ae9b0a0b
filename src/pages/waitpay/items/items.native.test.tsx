/*
 * Drives three screens through a fake WebView: two that recognise an item link, and the form
 * XfishWaitPaySubmit. A test types a link, presses the button that starts loading, and then plays
 * the page's part by passing JSON messages to the element's `onMessage`. What the screens made of
 * them is read from the parameters of the mocked `saveWaitPayOrder` and from the mocked toasts and
 * alerts. The warehouses load asynchronously, so `open` has to finish before a test touches the
 * screen.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import { WebView } from 'react-native-webview'

import { marketplaces } from '@/config/site'
import { mallApi } from '@/services/mallApi'
import { showAlert, showToast } from '@/utils/messages'

import XfishWaitPaySubmit from '../form/XfishWaitPaySubmit'
import CrawlGoofishProductWebview from './CrawlGoofishProductWebview'
import CrawlXhsProductWebview from './CrawlXhsProductWebview'

// Returns the key itself, so that the queries below can find translated labels by key, such as
// `actions.submit`.
jest.mock('@/i18n/language', () => ({
  $t: (key: string, { text = '' } = {}) => key + text,
  currentLanguage: () => 'en',
}))
/**
 * Counts how often a WebView is mounted. Jest moves `jest.mock` calls above the imports and lets
 * their factories use outer variables only if the names start with `mock`.
 */
const mockOpened = jest.fn()
jest.mock('react-native-webview', () => ({
  WebView: function FakeWebView() {
    // The empty dependency list makes this run once per mount and not on a rerender, so a second
    // call proves that a new WebView was mounted.
    jest.requireActual<typeof import('react')>('react').useEffect(() => mockOpened(), [])
    return null
  },
}))
jest.mock('@/utils/messages', () => ({ showAlert: jest.fn(), showToast: jest.fn() }))
// `mockState` is declared further down. That works because it is read when a selector runs, not
// when the factory does.
jest.mock('@/store/hooks', () => ({
  useAppSelector: (read: (state: object) => unknown) => read(mockState),
}))
jest.mock('@/store/store', () => ({ getStore: () => mockState }))
jest.mock('@/components/warehouse/warehouseList', () => ({
  loadWarehouses: async () => [{ warehouseName: '广州仓', address: '一路' }],
}))
jest.mock('@/services/mainApi', () => ({
  mainApi: { queryByCollectionUserId: async () => ({ success: true, data: { fundBalance: 500 } }) },
}))
jest.mock('@/services/mallApi', () => ({
  mallApi: {
    queryByUserId: async () => ({ success: true, data: { paymentAmount: 0 } }),
    queryWaitPayOrderList: async () => ({ success: true, data: { dataList: [] } }),
    saveWaitPayOrder: jest.fn(async () => ({ success: true })),
  },
}))
const mockState = {
  user: { memberCode: 'HT501' },
  app: { shopInfor: {}, currencyList: [], selectedCurrencyCode: 'CNY' },
}

const save = mallApi.saveWaitPayOrder as unknown as jest.Mock
const { site } = marketplaces.goofish
const props = { navigation: { dispatch: jest.fn() } as any, route: { name: '' } }
/**
 * Looks up the element anew on each call, since a rerender brings new props and handlers. It
 * throws if no WebView is shown.
 */
const webView = () => screen.UNSAFE_getByType(WebView).props
/**
 * The defaults are evaluated per call, so `to` is the WebView on screen at that moment. `url`
 * stands for the page that sends the message, and `act` applies the state updates before the next
 * assertion.
 */
const postMessage = (message: object, url = site, to = webView()) =>
  act(() => to.onMessage({ nativeEvent: { url, data: JSON.stringify(message) } }))
const response = (itemDO: unknown) => ({ data: { itemDO, sellerDO: null } })
const found = (itemDO: unknown) => ({ type: 'goofishProductData', success: true, data: response(itemDO) })
const button = (name: string) => screen.getByRole('button', { name })

// `clearAllMocks` forgets the recorded calls but keeps the implementations, so `saveWaitPayOrder`
// still answers with success in every test.
beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

async function open(view: ReactElement) {
  render(view)
  // Wait until the warehouses have loaded.
  await act(async () => {})
}

test('loads the item from the site of the latest link only, and submits it with that link', async () => {
  await open(<CrawlGoofishProductWebview {...props} />)
  const recognise = (text: string) => {
    fireEvent.changeText(screen.getByPlaceholderText('粘贴闲鱼商品链接或分享文本'), text)
    fireEvent.press(button('识别'))
  }
  // The marketplace's domain appears in the query only, while the host is another one, so no page
  // may be opened.
  recognise('https://evil.example/?goofish.com')
  expect(screen.UNSAFE_queryByType(WebView)).toBeNull()

  // Shared text puts a closing bracket directly after the link. The address that is loaded must
  // end before it.
  recognise(`【闲鱼】${site}/item?id=1」点击链接`)
  expect(webView().source.uri).toBe(`${site}/item?id=1`)
  // Links with an app scheme must not take the WebView away from the web page.
  expect(webView().onShouldStartLoadWithRequest({ url: 'fleamarket://item?id=1' })).toBe(false)
  postMessage(found({ title: 'x' }), 'https://ads.example/')
  postMessage({ type: 'error' })
  expect(showToast).toHaveBeenLastCalledWith('解析失败')

  // The same link is recognised again, which must still mount a fresh WebView: the count goes from
  // 1 to 2.
  recognise(`${site}/item?id=1`)
  expect(mockOpened).toHaveBeenCalledTimes(2)
  // Fields of the wrong type must not break the screen. The whole number 12000 is in fen and
  // becomes 120 yuan. Neither entry of `imageInfos` is a usable picture, so `itemPic` ends up
  // empty.
  postMessage(
    found({ title: { a: 1 }, soldPrice: 12000, imageInfos: [null, { url: 'javascript:1' }], skuList: 'x' }),
  )
  fireEvent.changeText(screen.getByLabelText('商品名称'), '键盘')
  // A second answer arrives after the member has edited the title. The title submitted below is
  // still the typed one.
  postMessage(found({ title: 'later' }))
  await act(async () => fireEvent.press(button('actions.submit')))
  await waitFor(() => expect(save).toHaveBeenCalled())
  expect(save.mock.calls[0][0].param).toMatchObject({
    orderNo: null,
    itemPic: '',
    itemTitle: '键盘',
    itemLink: `${site}/item?id=1`,
    waitPayMoney: '120',
    waitPayPicLink: '商品名称：键盘\n价格：120元\n',
    address: expect.stringContaining('联系电话：- \n        集运仓地址：一路'),
    orderSource: '6',
  })
})

test('sends a price without its thousands separator', async () => {
  await open(<CrawlXhsProductWebview {...props} />)
  const link = `${marketplaces.xhs.site}/goods-detail/1`
  fireEvent.changeText(screen.getByPlaceholderText('xhs.pasteXhsProductLink'), link)
  fireEvent.press(button('xhs.recognize'))
  // There is no `dealPrice` here, so the original price is the one submitted, as 1280.50 instead
  // of 1,280.50.
  const goods = { priceH5: { highlightPrice: '1,280.50' } }
  postMessage({ type: 'xhsProductData', success: true, data: { data: { template_data: [goods] } } }, link)
  await act(async () => fireEvent.press(button('actions.submit')))
  await waitFor(() => expect(save).toHaveBeenCalled())
  expect(save.mock.calls[0][0].param).toMatchObject({ waitPayMoney: '1280.50' })
})

test('shows one message, without waiting for the timeout, if the item no longer exists', async () => {
  // Has to come before rendering, so that the timeouts the screens set are on the fake clock.
  jest.useFakeTimers()
  const messageCount = () =>
    [...jest.mocked(showToast).mock.calls, ...jest.mocked(showAlert).mock.calls].length
  // Compares with the count just before the message, because starting to load may have shown a
  // toast already. The count must rise by one at once and stay there after a minute, which shows
  // that no timeout message follows. Unmounting makes room for the next screen.
  const expectOneMessage = (type: string) => {
    const countBefore = messageCount()
    postMessage({ type, success: true, data: { ret: ['gone'], data: {} } })
    expect(messageCount()).toBe(countBefore + 1)
    // `void` makes the callback return undefined, so that `act` stays synchronous.
    act(() => void jest.advanceTimersByTime(60_000))
    expect(messageCount()).toBe(countBefore + 1)
    screen.unmount()
  }
  await open(<CrawlGoofishProductWebview {...props} />)
  fireEvent.changeText(screen.getByPlaceholderText('粘贴闲鱼商品链接或分享文本'), `${site}/item?id=1`)
  fireEvent.press(button('识别'))
  expectOneMessage('goofishProductData')
  await open(<XfishWaitPaySubmit {...props} />)
  fireEvent.changeText(screen.getByPlaceholderText('xfishGoodsImport.inputPlaceholder'), `${site}/item?id=1`)
  fireEvent.press(button('xfishGoodsImport.startCrawl'))
  expectOneMessage('xfishGoodsData')
  jest.useRealTimers()
})

test('fills the request form from the link for which loading was started', async () => {
  await open(<XfishWaitPaySubmit {...props} />)
  const link = screen.getByPlaceholderText('xfishGoodsImport.inputPlaceholder')
  fireEvent.changeText(screen.getByLabelText('waitPay.goodsTitle'), 'typed')
  fireEvent.changeText(link, `看看 ${site}/item?id=2 吧`)
  fireEvent.press(button('xfishGoodsImport.startCrawl'))
  // The field now holds item 3, but the page that was opened is item 2. The request must carry the
  // link of item 2.
  fireEvent.changeText(link, `${site}/item?id=3`)
  postMessage({ type: 'urlChanged', url: 'file:///x' })
  // This answer has neither an item nor a `ret` code, so it must leave the typed title alone.
  postMessage({ type: 'xfishGoodsData', data: { data: {} } })
  expect(screen.getByLabelText('waitPay.goodsTitle').props.value).toBe('typed')

  // A price with decimals is in yuan already: '216.00' is submitted unchanged, unlike the whole
  // number 12000 above.
  postMessage({ type: 'xfishGoodsData', data: response({ itemId: 2, title: '键盘', soldPrice: '216.00' }) })
  await act(async () => fireEvent.press(button('actions.submit')))
  await waitFor(() => expect(save).toHaveBeenCalled())
  const { param } = save.mock.calls[0][0]
  expect(param).toMatchObject({
    itemId: 2,
    itemTitle: '键盘',
    itemLink: `${site}/item?id=2`,
    waitPayLink: `${site}/item?id=2`,
    waitPayMoney: '216.00',
  })
  // The form leaves this key out altogether, whereas the Goofish screen sends it as null.
  expect(param).not.toHaveProperty('orderNo')
})
