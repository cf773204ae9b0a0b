import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { WebView } from 'react-native-webview'

import WebviewScreen from './WebviewScreen'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
const mockGoBack = jest.fn()
jest.mock('react-native-webview', () => ({
  WebView: function FakeWebView({ ref }: any) {
    jest
      .requireActual<typeof import('react')>('react')
      .useImperativeHandle(ref, () => ({ goBack: mockGoBack }))
    return null
  },
}))

test('the back button walks through the page’s own history before it leaves', () => {
  const navigation = { canGoBack: () => true, goBack: jest.fn() } as any
  render(
    <WebviewScreen navigation={navigation} route={{ name: 'WebView', params: { url: 'https://a.test' } }} />,
  )
  const page = () => screen.UNSAFE_getByType(WebView)
  const back = () => fireEvent.press(screen.getByLabelText('actions.back'))

  expect(page().props.source).toEqual({ uri: 'https://a.test' })
  act(() => page().props.onNavigationStateChange({ canGoBack: true }))
  back()
  back()
  expect(mockGoBack).toHaveBeenCalledTimes(2)
  expect(navigation.goBack).not.toHaveBeenCalled()
  act(() => page().props.onNavigationStateChange({ canGoBack: false }))
  back()
  expect(navigation.goBack).toHaveBeenCalledTimes(1)
})
