import * as Clipboard from 'expo-clipboard'
import { Alert, Linking } from 'react-native'

import { $on } from '@/base/events'

import { checkClickActionIsAnbled, urlToPage } from './linkAction'
import { navigationService } from './navigationService'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }))

const opened = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
const wentBack = jest.spyOn(navigationService, 'getback').mockImplementation(() => {})
const leftApp = jest.spyOn(Linking, 'openURL').mockResolvedValue(true)
const alerted = jest.spyOn(Alert, 'alert').mockImplementation(() => {})

beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

test.each([
  ['active', ' 42 ', ['ActiveDetailPage', { id: '42' }]],
  ['article', 42, ['ActiveDetailPage', { id: '42' }]],
  ['link', 'https://shop.example', ['WebView', { url: 'https://shop.example', title: '' }]],
  ['appPage', '/pages/mall/cartlist?x=1', ['CartList', { x: '1' }]],
  ['appPage', '/pages/userPages/collectiveTransport/ShippingQuotes', ['Calculation', {}]],
  ['appPage', '/pages/tabBar/mall/index', ['Home', {}]],
  ['isLoginToAppPage', '/pages/mall/CartList', ['Login', { back: 1 }]],
])('the action %s %j opens a screen', (type, value, call) => {
  urlToPage({ type, value: value as string })
  expect(opened).toHaveBeenCalledWith(...call)
})

test('`linkOpen` opens other apps, but runs no JavaScript', () => {
  urlToPage({ type: 'linkOpen', value: 'weixin://dl/chat' })
  urlToPage({ type: 'linkOpen', value: 'javascript:alert(1)' })
  expect(leftApp.mock.calls).toEqual([['weixin://dl/chat']])
})

test('page methods, drawers and events are emitted on the event bus', () => {
  const heard = jest.fn()
  const ends = (['page_user_page', 'openDrawer', 'reload-address-list'] as const).map((name) =>
    $on(name, (payload) => heard(name, payload)),
  )
  urlToPage({ type: 'pageMethods', value: 'user_page.signOut.1' })
  urlToPage({ type: 'pageMethods', value: 'user_page' })
  urlToPage({ type: 'pageMethods', value: '.signOut' })
  urlToPage({ type: 'openDrawerPage', value: 'left' })
  urlToPage({ type: 'emitEvent', value: 'reload-address-list' })
  ends.forEach((end) => end())
  expect(heard.mock.calls).toEqual([
    ['page_user_page', { methodName: 'signOut', methodArgs: ['signOut', '1'] }],
    ['openDrawer', 'left'],
    ['reload-address-list', undefined],
  ])
})

test('copies a trimmed text, and shows whether that worked', async () => {
  const toasts: unknown[] = []
  const end = $on('PAGE_TOAST_SHOW', (toast) => toasts.push(toast?.text))
  urlToPage({ type: 'copyText', value: ' a ' })
  await Promise.resolve()
  expect(Clipboard.setStringAsync).toHaveBeenCalledWith('a')
  jest.mocked(Clipboard.setStringAsync).mockRejectedValueOnce(new Error('denied'))
  urlToPage({ type: 'setClipboardData', value: 'b' })
  await new Promise(process.nextTick)
  end()
  expect(toasts).toEqual(['text.copySuccess', 'common.copyFailed'])
})

test('ignores unknown actions and those without a value, except going back', () => {
  for (const action of [
    undefined,
    { type: 'active', value: ' ' },
    { type: 'constructor', value: 'x' },
    { type: 'good', value: 'x' },
  ]) {
    urlToPage(action)
  }
  urlToPage({ type: 'evalAction', value: 'navigate("/")' })
  expect(opened).not.toHaveBeenCalled()
  urlToPage({ type: 'getBack', value: '' })
  expect(wentBack).toHaveBeenCalledTimes(1)
  urlToPage({ type: 'showModal', value: 'Closed today' })
  expect(alerted.mock.lastCall?.slice(0, 3)).toEqual(['系统提示', 'Closed today', [{ text: '确定' }]])

  expect(
    [undefined, { type: 'link', value: '' }, { type: 'link', value: 'x' }, { type: 'getBack' }].map(
      checkClickActionIsAnbled,
    ),
  ).toEqual([false, false, true, true])
})
