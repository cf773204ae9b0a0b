/*
 * Renders the web view screen around a fake `WebView` and checks which history the back button
 * uses and how much room stays free at the bottom. The fake draws nothing, so the tests play the
 * page's part by calling the props that the screen passed down.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Keyboard, KeyboardAvoidingView, Platform, StyleSheet, View, type KeyboardEvent } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { WebView } from 'react-native-webview'

import WebviewScreen from './WebviewScreen'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
const mockGoBack = jest.fn()
// Jest moves this call above the imports, so the factory loads React itself and may only refer to
// outer variables whose names begin with `mock`. The handle offers nothing but `goBack`.
jest.mock('react-native-webview', () => ({
  WebView: function FakeWebView({ ref }: any) {
    jest
      .requireActual<typeof import('react')>('react')
      .useImperativeHandle(ref, () => ({ goBack: mockGoBack }))
    return null
  },
}))

test('the back button goes back in the web view’s history before it leaves the screen', () => {
  const navigation = { canGoBack: () => true, goBack: jest.fn() } as any
  render(
    <WebviewScreen navigation={navigation} route={{ name: 'WebView', params: { url: 'https://a.test' } }} />,
  )
  const webView = () => screen.UNSAFE_getByType(WebView)
  const back = () => fireEvent.press(screen.getByLabelText('actions.back'))

  expect(webView().props.source).toEqual({ uri: 'https://a.test' })
  act(() => webView().props.onNavigationStateChange({ canGoBack: true }))
  back()
  // The page has reported no new history since the first press, so the second one goes to the page
  // as well.
  back()
  expect(mockGoBack).toHaveBeenCalledTimes(2)
  expect(navigation.goBack).not.toHaveBeenCalled()
  act(() => webView().props.onNavigationStateChange({ canGoBack: false }))
  back()
  expect(navigation.goBack).toHaveBeenCalledTimes(1)
})

test('the web view ends above the bottom safe area, and on Android above the keyboard', async () => {
  // The spy must exist before the render, because the keyboard listener is looked up in its
  // recorded calls.
  const addListener = jest.spyOn(Keyboard, 'addListener')
  const frame = { x: 0, y: 0, width: 360, height: 800 }
  render(
    <SafeAreaProvider initialMetrics={{ frame, insets: { top: 0, right: 0, bottom: 48, left: 0 } }}>
      <WebviewScreen navigation={{} as any} route={{ name: 'WebView', params: { url: 'https://a.test' } }} />
    </SafeAreaProvider>,
  )
  const styles = screen.UNSAFE_getAllByType(View).map(({ props }) => props.style)
  expect(styles).toContainEqual({ height: 48 })

  const content = () => screen.UNSAFE_getByType(KeyboardAvoidingView).findAllByType(View)[0]
  // The content ends at 90 + 662 = 752. A keyboard whose top is at 500 covers 752 - 500 = 252 of
  // it, which is the padding expected on Android.
  const layout = { y: 90, height: 800 - 90 - 48 }
  const show = addListener.mock.calls.find(([event]) => /DidShow|WillShow/.test(event))![1]
  await act(async () => {
    fireEvent(content(), 'layout', { persist() {}, nativeEvent: { layout } })
    show({ endCoordinates: { screenY: 500 } } as KeyboardEvent)
  })
  const { paddingBottom } = StyleSheet.flatten(content().props.style)
  expect(paddingBottom).toBe(Platform.OS === 'android' ? 252 : 0)
})
