/*
 * Runs `HtmlRender` with its native renderers: once with the default views, and then with a web
 * view whose messages and navigation requests are simulated through its props.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Linking } from 'react-native'
import { WebView } from 'react-native-webview'

import { HtmlRender } from './HtmlRender'
import type { HtmlRenderProps } from './htmlProps'

const show = async (props: HtmlRenderProps) => {
  render(<HtmlRender {...props} />)
  // Lets the import of the renderers finish, since the first render may show only an empty view.
  await act(async () => {})
}

test('renders HTML with native views, opens links in the browser and runs no scripts', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue()
  await show({
    html: '<p>Closed on <b>Monday</b></p><a href="https://shop.example/n">more</a> <a href="javascript:x()">run</a>',
  })
  expect(screen.getByText(/Closed on/)).toBeTruthy()
  fireEvent.press(screen.getByText('more'))
  fireEvent.press(screen.getByText('run'))
  // Both links were pressed, but only the https one reached the system.
  expect(open.mock.calls).toEqual([['https://shop.example/n']])
})

test('a web view blocks all navigation and takes the height of its content', async () => {
  const links: string[] = []
  await show({ html: '<p>x</p>', width: 200, useWebView: true, onClickLink: (url) => links.push(url) })
  // Looks the view up on each call, so that the props are those of the latest render.
  const view = () => screen.UNSAFE_getByType(WebView)
  const postMessage = (data: string) => act(() => view().props.onMessage({ nativeEvent: { data } }))
  // The root is the outer, clipping view; without `scaleWidth` its height equals that of the
  // frame.
  const height = () => screen.root.props.style.height

  const isAllowed = (url: string) => view().props.onShouldStartLoadWithRequest({ url })
  expect(['about:blank', 'https://shop.example/', 'taobao://item'].map(isAllowed)).toEqual([
    true,
    false,
    false,
  ])

  expect(height()).toBe(300)
  postMessage('{"type":"height","height":40}')
  // The reported 40 is raised to the minimum of 100.
  expect(height()).toBe(100)
  postMessage('{"type":"link-click","url":"https://shop.example/1"}')
  expect(links).toEqual(['https://shop.example/1'])

  // The starting height is read only on mount, so the fixed height needs a new instance.
  screen.unmount()
  await show({ html: '<p>x</p>', useWebView: true, webViewHeight: 500 })
  postMessage('{"type":"height","height":900}')
  expect(height()).toBe(500)
})
