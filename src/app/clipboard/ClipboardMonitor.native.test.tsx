/*
 * Drives the mounted monitor through faked app states and clipboard texts, and checks when it
 * reads, what it offers and where the offer leads. The spy in `beforeEach` captures the monitor's
 * listener, `returnWithClipboard` plays a visit to another app, and fake timers skip the waiting.
 * The last text is remembered at module level and outlives each render, so a test that expects an
 * offer needs a text that was not used just before.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import * as Clipboard from 'expo-clipboard'
import { AppState, type AppStateStatus } from 'react-native'

import { localStorage } from '@/base/storage'
import { mallApi } from '@/services/mallApi'
import { navigationService } from '@/utils/navigationService'

import { ClipboardMonitor } from './ClipboardMonitor'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('expo-clipboard', () => ({ getStringAsync: jest.fn() }))
jest.mock('@/services/mallApi', () => ({ mallApi: { globalTbGoodsItemDetail: jest.fn() } }))
jest.mock('@/utils/navigationService', () => ({ navigationService: { navigate: jest.fn() } }))
jest.useFakeTimers()

let changeAppState: (state: AppStateStatus) => void
/**
 * Goes through "background" first, because "active" alone is ignored. The 500 ms match the delay
 * before the monitor reads the clipboard.
 */
const returnWithClipboard = async (text: string) => {
  jest.mocked(Clipboard.getStringAsync).mockResolvedValue(text)
  changeAppState('background')
  changeAppState('active')
  await act(() => jest.advanceTimersByTimeAsync(500))
}
const viewButton = () => screen.queryByText('clipboardMonitor.viewDetail')

beforeEach(() => {
  // Must be in place before the render below, since the monitor subscribes when it mounts.
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeAppState = listener
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>
  })
  // The price of 1250 is in hundredths: the first test expects it to be stored as 12.5.
  const data = { itemId: 678, title: 'Bag', picUrls: ['https://img.example/a.jpg'], price: 1250 }
  jest.mocked(mallApi.globalTbGoodsItemDetail).mockResolvedValue({ success: true, data } as never)
  render(<ClipboardMonitor />)
})

test('a goods link copied in another app is offered once, and opens with its price', async () => {
  const link = 'https://item.taobao.com/item.htm?id=678'
  await returnWithClipboard(link)
  fireEvent.press(viewButton()!)
  expect(navigationService.navigate).toHaveBeenCalledWith('TbGlobalGoodsDetail', { id: '678', itemId: '678' })
  expect(JSON.parse(localStorage.getItem('fastGoodsItemData')!)).toMatchObject({ price: '12.5' })

  // The same text again must not bring the card back after it was closed.
  await returnWithClipboard(link)
  expect(viewButton()).toBeNull()
})

test('a phone call or a system dialog does not trigger reading the clipboard', async () => {
  jest.mocked(Clipboard.getStringAsync).mockClear()
  changeAppState('inactive')
  changeAppState('active')
  await act(() => jest.advanceTimersByTimeAsync(500))
  expect(Clipboard.getStringAsync).not.toHaveBeenCalled()
})

test('a short link is resolved in a hidden web view, which never opens other apps', async () => {
  // The link stands between a title and a code, as in a shared message, and has to be picked out
  // of them.
  await returnWithClipboard('【Bag】 https://e.tb.cn/h.abc?tk=1 ZH4')
  const webView = screen.UNSAFE_getByType('WebView' as never)
  expect(webView.props.source).toEqual({ uri: 'https://e.tb.cn/h.abc?tk=1' })
  expect(webView.props.onShouldStartLoadWithRequest({ url: 'tbopen://m.taobao.com' })).toBe(false)
  // The first event only reports the short link itself, so it must not count as the result. The
  // next one has a goods id and ends the search.
  await act(async () => webView.props.onNavigationStateChange({ url: 'https://e.tb.cn/h.abc?tk=1' }))
  expect(viewButton()).toBeNull()
  await act(async () => webView.props.onNavigationStateChange({ url: 'https://m.taobao.com/item?id=678' }))
  expect(viewButton()).not.toBeNull()
  expect(screen.UNSAFE_queryByType('WebView' as never)).toBeNull()

  // A short link that leads nowhere times out.
  fireEvent.press(screen.getByRole('button', { name: 'actions.close' }))
  // Needs another link than before, since a repeated text would be skipped and the timeout never
  // reached.
  await returnWithClipboard('https://e.tb.cn/h.dead')
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  expect([viewButton(), screen.UNSAFE_queryByType('WebView' as never)]).toEqual([null, null])
})
