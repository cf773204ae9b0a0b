import { act, render, screen } from '@testing-library/react-native'
import { Linking } from 'react-native'
import { WebView } from 'react-native-webview'

import { AppWebView } from './AppWebView'
import { MarketplaceWebView } from './MarketplaceWebView'

const open = jest.spyOn(Linking, 'openURL').mockResolvedValue()
const isAllowed = (url: string): boolean =>
  screen.UNSAFE_getByType(WebView).props.onShouldStartLoadWithRequest?.({ url } as never)!

beforeEach(() => {
  open.mockClear()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

test.each([
  ['https://shop.example/help', true, undefined],
  ['about:blank', true, undefined],
  ['tel:+886212345678', false, 'tel:+886212345678'],
  ['intent://ti/p/@shop#Intent;scheme=line;package=jp.line;end', false, 'line://ti/p/@shop'],
  ['intent:line://ti/p/@shop#Intent;package=jp.line;end', false, 'line://ti/p/@shop'],
  ['intent:alert(1)#Intent;scheme=javascript;end', false, undefined],
])('a link to %s in a web view: loads there (%s), opens externally (%s)', (url, stays, opened) => {
  render(<AppWebView url="https://shop.example/" />)
  expect(isAllowed(url)).toBe(stays)
  expect(open.mock.calls).toEqual(opened ? [[opened]] : [])
})

test("marketplace sites can't open apps", () => {
  render(<MarketplaceWebView url="https://m.market.example/" domains={['market.example']} />)
  const urls = [
    'https://m.market.example/cart',
    'about:srcdoc',
    'tbopen://m.market.example/',
    'wireless1688://home',
    'intent://home#Intent;scheme=market;end',
    'https://m.market.example/openapp.html',
  ]
  expect(urls.filter(isAllowed)).toEqual(urls.slice(0, 2))
  expect(open).not.toHaveBeenCalled()
})

test('reopens a site after the system has ended its process', () => {
  render(<AppWebView url="https://shop.example/" />)
  const ended = screen.UNSAFE_getByType(WebView)
  act(() => ended.props.onRenderProcessGone?.({} as never))
  expect(screen.UNSAFE_getByType(WebView)).not.toBe(ended)
})
