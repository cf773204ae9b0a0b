/*
 * Runs link actions through `urlToPage` and checks what reaches the navigation, `Linking`, the
 * clipboard, `Alert` and the event bus. The first four are mocked, so no screen or other app
 * opens, while the event bus is real and the tests subscribe to it. The mocks are shared by all
 * tests, which is why their calls are cleared before each one.
 */
import * as Clipboard from 'expo-clipboard'
import { Alert, Linking } from 'react-native'

import { $on } from '@/base/events'

import { checkClickActionIsAnbled, urlToPage } from './linkAction'
import { navigationService } from './navigationService'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }))

const navigate = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
const getback = jest.spyOn(navigationService, 'getback').mockImplementation(() => {})
const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue()
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {})

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so the spies above still do nothing
  // when called.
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
  // The cast lets a row pass the number 42, as page designs may contain ids as numbers.
  urlToPage({ type, value: value as string })
  expect(navigate).toHaveBeenCalledWith(...call)
})

test('`linkOpen` opens other apps, but runs no JavaScript', () => {
  urlToPage({ type: 'linkOpen', value: 'weixin://dl/chat' })
  urlToPage({ type: 'linkOpen', value: 'javascript:alert(1)' })
  // Comparing the whole list of calls also proves that the `javascript:` address never got to
  // `openURL`.
  expect(openURL.mock.calls).toEqual([['weixin://dl/chat']])
})

test('page methods, drawers and events are emitted on the event bus', () => {
  const listener = jest.fn()
  const unsubscribes = (['page_user_page', 'openDrawer', 'reload-address-list'] as const).map((name) =>
    $on(name, (payload) => listener(name, payload)),
  )
  urlToPage({ type: 'pageMethods', value: 'user_page.signOut.1' })
  // Ignored, like the next call: a page key and a dot are required, and `indexOf('.')` gives -1
  // here and 0 for ".signOut".
  urlToPage({ type: 'pageMethods', value: 'user_page' })
  urlToPage({ type: 'pageMethods', value: '.signOut' })
  urlToPage({ type: 'openDrawerPage', value: 'left' })
  urlToPage({ type: 'emitEvent', value: 'reload-address-list' })
  unsubscribes.forEach((unsubscribe) => unsubscribe())
  expect(listener.mock.calls).toEqual([
    ['page_user_page', { methodName: 'signOut', methodArgs: ['signOut', '1'] }],
    ['openDrawer', 'left'],
    ['reload-address-list', undefined],
  ])
})

test('copies a trimmed text, and shows whether the copy worked', async () => {
  const toasts: unknown[] = []
  const unsubscribe = $on('PAGE_TOAST_SHOW', (toast) => toasts.push(toast?.text))
  urlToPage({ type: 'copyText', value: ' a ' })
  // `urlToPage` doesn't wait for the copy. The first copy must have called the clipboard before
  // the rejection is set up below, or it would use up that rejection.
  await Promise.resolve()
  expect(Clipboard.setStringAsync).toHaveBeenCalledWith('a')
  jest.mocked(Clipboard.setStringAsync).mockRejectedValueOnce(new Error('denied'))
  urlToPage({ type: 'setClipboardData', value: 'b' })
  // Lets the failed copy reach its `catch` and show the toast before the listener is removed.
  await new Promise(process.nextTick)
  unsubscribe()
  expect(toasts).toEqual(['text.copySuccess', 'common.copyFailed'])
})

test('ignores unknown actions, and actions without a value except going back', () => {
  // A blank value is trimmed to nothing. "constructor" is a name that every plain object inherits,
  // so a lookup of actions in an object would find it.
  for (const action of [
    undefined,
    { type: 'active', value: ' ' },
    { type: 'constructor', value: 'x' },
    { type: 'good', value: 'x' },
  ]) {
    urlToPage(action)
  }
  // The expression is evaluated with an empty `bindData` and an exception becomes a warning, so no
  // screen opens and the test goes on.
  urlToPage({ type: 'evalAction', value: 'navigate("/")' })
  expect(navigate).not.toHaveBeenCalled()
  urlToPage({ type: 'getBack', value: '' })
  expect(getback).toHaveBeenCalledTimes(1)
  urlToPage({ type: 'showModal', value: 'Closed today' })
  // Compares the title, text and buttons, and leaves out further arguments.
  expect(alert.mock.lastCall?.slice(0, 3)).toEqual(['系统提示', 'Closed today', [{ text: '确定' }]])

  // An action needs a value to be pressable, except `getBack`, which has no target to name.
  expect(
    [undefined, { type: 'link', value: '' }, { type: 'link', value: 'x' }, { type: 'getBack' }].map(
      checkClickActionIsAnbled,
    ),
  ).toEqual([false, false, true, true])
})
