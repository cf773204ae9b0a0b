import { render, screen } from '@testing-library/react-native'
import { Platform } from 'react-native'
import { WebView } from 'react-native-webview'

import { navigationService } from '@/utils/navigationService'

import CrawlTaobaoWebView from './CrawlTaobaoWebView'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))

test('an item tapped in the cart opens as goods of ours, one in a frame of the page does not', () => {
  const open = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
  const url = 'https://main.m.taobao.com/cart'
  render(
    <CrawlTaobaoWebView
      navigation={{} as never}
      route={{ name: 'CrawlTaobaoWebView', params: { url, title: 'Cart' } }}
    />,
  )
  const ask = (request: object) =>
    screen.UNSAFE_getByType(WebView).props.onShouldStartLoadWithRequest?.(request as never)
  const item = { url: 'https://detail.m.taobao.com/item.htm?id=678' }

  expect(ask({ ...item, isTopFrame: false })).toBe(true)
  expect(open).not.toHaveBeenCalled()
  // Android asks about no frames, and its record does not name the page as one.
  expect(ask(Platform.OS === 'android' ? item : { ...item, isTopFrame: true })).toBe(false)
  expect(open).toHaveBeenCalledWith('TbGlobalGoodsDetail', { id: '678', itemId: '678' })
})
