import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Platform } from 'react-native'
import { WebView } from 'react-native-webview'

import { marketplaces } from '@/config/site'
import { mallApi } from '@/services/mallApi'
import { navigationService } from '@/utils/navigationService'

import CrawlTaobaoWebView from './CrawlTaobaoWebView'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('@/pages/goods/useFen', () => ({ useFen: () => ({ money: String }) }))

const url = marketplaces.taobao.cartPage
const settle = () => act(async () => {})
const open = () => {
  render(
    <CrawlTaobaoWebView
      navigation={{} as never}
      route={{ name: 'CrawlTaobaoWebView', params: { url, title: 'Cart' } }}
    />,
  )
  return settle()
}
const webView = () => screen.UNSAFE_getByType(WebView).props

test('opens an item in the app when it is tapped in the Taobao cart, but not when an embedded frame loads it', async () => {
  const navigate = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
  await open()
  const shouldLoad = (request: object) => webView().onShouldStartLoadWithRequest?.(request as never)
  const item = { url: 'https://detail.m.taobao.com/item.htm?id=678' }

  expect(shouldLoad({ ...item, isTopFrame: false })).toBe(true)
  expect(navigate).not.toHaveBeenCalled()
  // Android: only loads of the top frame are reported, and `isTopFrame` is missing.
  expect(shouldLoad(Platform.OS === 'android' ? item : { ...item, isTopFrame: true })).toBe(false)
  expect(navigate).toHaveBeenCalledWith('TbGlobalGoodsDetail', { id: '678', itemId: '678' })
})

test("imports the available lines once, and again only after they have left the app's cart", async () => {
  let dataList: { itemId: string; itemSkuId: string; quantity: number }[] = []
  mallApi.tbGlobalItemsToCartList = async () => ({ success: true, data: { dataList } as never })
  const add = jest.spyOn(mallApi, 'tbGlobalAddItemsToCart').mockImplementation(async (input) => {
    dataList = input!.param as typeof dataList
    return { success: true }
  })
  const items = [
    { itemId: '1', title: 'cup', quantity: 2 },
    { itemId: '2', title: 'tea', quantity: 1, valid: 'false' },
  ]
  const post = (message: object) =>
    act(() => webView().onMessage?.({ nativeEvent: { url, data: JSON.stringify(message) } } as never))
  const importAll = async () => {
    post({ answers: [JSON.stringify(items)] })
    await settle()
    fireEvent.press(screen.getByRole('checkbox', { name: 'tea' }))
    fireEvent.press(screen.getByRole('checkbox', { name: 'taobao.selectAll' }))
    // More lines may follow until the site reports the end of the cart.
    expect(screen.getByRole('button', { name: 'messages.loading' })).toBeBusy()
    post({ isFinish: true })
    const button = screen.getByText('taobao.importToCart')
    fireEvent.press(button)
    fireEvent.press(button)
    await screen.findByText('taobao.importSuccess')
  }
  await open()
  await importAll()
  expect(add.mock.lastCall?.[0]?.param).toMatchObject([{ title: 'cup', quantity: 2 }])
  fireEvent.press(screen.getByText('taobao.refreshCart'))
  await importAll()
  screen.unmount()
  await open()
  await importAll()
  expect(add).toHaveBeenCalledTimes(1)
  dataList = []
  fireEvent.press(screen.getByText('taobao.refreshCart'))
  await importAll()
  expect(add).toHaveBeenCalledTimes(2)
})
