/*
 * Runs the LINE and WeChat sign-ins from the bridge to the store, with the bridges and `mainApi`
 * mocked. A test sets what the other app and the back end answer, calls `newLineLogin` or
 * `newWechatLogin`, and then compares the returned result, the recorded toasts, the stored tokens
 * and the calls to the back end. The store, the storage and the event listeners are shared by all
 * tests, so `beforeEach` puts the member, the toasts and the bridges back to a known state.
 */
import { AppState, Platform } from 'react-native'

import { $on } from '@/base/events'
import { localStorage } from '@/base/storage'
import { getShopId, qzTokenKey, tokenKey } from '@/config/site'
import { registerBridge } from '@/platform/bridges'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { getStore, store } from '@/store/store'
import { clearUser } from '@/store/user'

import { newLineLogin, newWechatLogin } from './memberLogin'
import { navigationService } from './navigationService'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mallApi', () => ({}))
jest.mock('@/services/mainApi', () => ({
  mainApi: { lineLogin: jest.fn(), wechatLogin: jest.fn(), getUserInfo: jest.fn(), userLikes: jest.fn() },
}))

const api = jest.mocked(mainApi)
const replace = jest.spyOn(navigationService, 'replace').mockImplementation(() => {})
const toasts: string[] = []
const onSignIn = jest.fn()
// Cuts off the prefix of the app's own texts: `messages.lineLogin.loggingIn` is recorded as
// `loggingIn`. Shared texts such as `messages.loginSuccess` keep their whole key.
$on('PAGE_TOAST_SHOW', (toast) => toasts.push(toast!.text.replace(/^messages\.(line|wechat)Login\./, '')))
$on('user-login', onSignIn)

const line = { isLineAppInstalled: async () => ({ installed: true }), login: jest.fn() }
const wechat = { isWXAppInstalled: async () => ({ installed: true }), login: jest.fn() }

beforeEach(() => {
  // This forgets calls but keeps implementations, so a `login` mock still answers as in the
  // previous test until a test sets its own response.
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  // The main tabs open after a delay, and a missing response is noticed only after a wait. With
  // fake timers, tests step through both.
  jest.useFakeTimers()
  toasts.length = 0
  store.dispatch(clearUser())
  // Registered anew for each test, because one test replaces LINE's bridge and then removes it.
  registerBridge('LINELoginBridge', line)
  registerBridge('WechatLoginBridge', wechat)
  api.lineLogin.mockResolvedValue({ success: true, qzToken: 'new-token' })
  api.wechatLogin.mockResolvedValue({ success: true, qzToken: 'new-token' })
  api.getUserInfo.mockResolvedValue({ data: { id: 'm1', memberCode: 'C1' } })
  // Likes fail in every test, yet the first one expects a successful sign-in without an error
  // toast.
  api.userLikes.mockRejectedValue(new Error('no likes today'))
})
// Without this, a test that switches to Android or the web could pass its platform on to the next
// test. On the web, both sign-ins fail before they look for a bridge.
afterEach(() => jest.replaceProperty(Platform, 'OS', 'ios'))

test('signs in with LINE’s access token, and loads the member before the main tabs open', async () => {
  line.login.mockResolvedValue({ success: true, userId: 'U1', accessToken: 'proof' })
  expect(await newLineLogin('channel')).toMatchObject({ success: true })

  expect(line.login).toHaveBeenCalledWith('channel')
  expect(api.lineLogin).toHaveBeenCalledWith({
    param: { lineId: 'U1', accessToken: 'proof', shopId: getShopId() },
  })
  expect([localStorage.getItem(tokenKey), localStorage.getItem(qzTokenKey)]).toEqual([
    'new-token',
    'new-token',
  ])
  expect(getStore().user).toMatchObject({ id: 'm1', memberCode: 'C1' })
  expect(onSignIn).toHaveBeenCalledTimes(1)
  expect(toasts).toEqual(['loggingIn', 'messages.loginSuccess'])
  // The member is in the store by now, but the screen changes only once the clock has moved on by
  // 500 ms. This proves the order.
  expect(replace).not.toHaveBeenCalled()
  jest.advanceTimersByTime(500)
  expect(replace).toHaveBeenCalledWith('MainTabs')
})

test('sends WeChat’s code with the name of the platform', async () => {
  wechat.login.mockResolvedValue({ success: true, code: 'c1' })
  jest.replaceProperty(Platform, 'OS', 'android')
  await newWechatLogin()
  expect(api.wechatLogin.mock.calls[0][0]).toEqual({
    param: { sourcePlatform: 'wx_android', state: 'plkwechat', dealerShopId: getShopId(), code: 'c1' },
  })
})

// Both attempts end without a response. Then both responses arrive late, and only the second
// attempt's code, `c1`, may reach the back end.
test('a member who returns without a response can retry; a late response counts for the last attempt only', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener')
  const responses: ((response: object) => void)[] = []
  // Keeps each attempt's `resolve`, so that the test can answer after the attempt has been given
  // up.
  wechat.login.mockImplementation(() => new Promise((resolve) => responses.push(resolve)))
  for (let times = 0; times < 2; times++) {
    const result = newWechatLogin()
    // Lets pending promises settle, such as the check whether the app is installed. The app state
    // listener is added only after that.
    await jest.advanceTimersByTimeAsync(0)
    // The listener is the second argument of this attempt's `addEventListener` call.
    const [, change] = listen.mock.lastCall!
    // Imitates a member who goes to the other app and comes back with nothing. The attempt then
    // ends within 2000 ms.
    change('background')
    change('active')
    await jest.advanceTimersByTimeAsync(2000)
    expect(await result).toMatchObject({ success: false })
  }
  responses.forEach((response, index) => response({ success: true, code: `c${index}` }))
  await jest.advanceTimersByTimeAsync(0)
  expect(api.wechatLogin.mock.calls.map(([body]) => body!.param.code)).toEqual(['c1'])
})

// A row holds the app, the sign-in, the bridge's response, the expected message and the expected
// toast. LINE reports a cancellation as `USER_CANCEL` or -2, WeChat only as -2, either of them a
// number or a string. So `USER_CANCEL` from WeChat is an ordinary failure, which keeps its message
// `odd`.
test.each<[string, () => Promise<unknown>, object | undefined, string, string]>([
  ['LINE', () => newLineLogin('c'), { errorCode: 'USER_CANCEL' }, 'User cancelled', 'userCancelled'],
  ['LINE', () => newLineLogin('c'), { errorCode: -2 }, 'User cancelled', 'userCancelled'],
  [
    'LINE',
    () => newLineLogin('c'),
    { success: true, userId: 'U1' },
    'No access token or user ID',
    'loginFailed',
  ],
  ['LINE', () => newLineLogin(''), undefined, 'Channel ID is required', 'channelIdRequired'],
  ['WeChat', newWechatLogin, { errorCode: '-2' }, 'User cancelled', 'userCancelled'],
  ['WeChat', newWechatLogin, { errorCode: 'USER_CANCEL', message: 'odd' }, 'odd', 'loginFailed'],
  ['WeChat', newWechatLogin, { success: true }, 'No authorization code', 'loginFailed'],
])('%s sign-in fails with a toast: case %#', async (_, signIn, response, message, toast) => {
  // Both bridges get the response, since a row's sign-in uses only one of them.
  line.login.mockResolvedValue(response)
  wechat.login.mockResolvedValue(response)
  expect(await signIn()).toMatchObject({ success: false, message })
  expect(toasts).toEqual([toast])
  expect(localStorage.getItem(tokenKey)).toBeNull()
})

test('fails without the app, without its bridge and on the web', async () => {
  // A check that rejects counts as "not installed" and doesn't make the sign-in reject.
  registerBridge('LINELoginBridge', { ...line, isLineAppInstalled: () => Promise.reject(new Error('no')) })
  expect(await newLineLogin('c')).toEqual({ success: false, message: 'LINE app not installed' })
  // Without a second argument, no bridge is left to find.
  registerBridge('LINELoginBridge')
  expect(await newLineLogin('c')).toEqual({ success: false, message: 'LINE login bridge not found' })
  jest.replaceProperty(Platform, 'OS', 'web')
  expect(await newWechatLogin()).toEqual({ success: false, message: 'Web platform not supported yet' })
})

test('shows error responses and network errors of the back end', async () => {
  wechat.login.mockResolvedValue({ success: true, code: 'c1' })
  // `success` alone isn't enough: a reply without `qzToken` fails, and its message becomes the
  // toast.
  api.wechatLogin.mockResolvedValueOnce({ success: true, message: 'Not bound' })
  expect(await newWechatLogin()).toMatchObject({ success: false, message: 'Not bound' })
  // An empty error message is replaced by `API call failed` in the result and by the `loginFailed`
  // text in the toast.
  api.wechatLogin.mockRejectedValueOnce(new Error(''))
  expect(await newWechatLogin()).toEqual({ success: false, message: 'API call failed' })
  api.wechatLogin.mockRejectedValueOnce(new RequestError('Network Error', 0, '/'))
  expect(await newWechatLogin()).toMatchObject({ success: false })
  // Two toasts for each of the three attempts: `loggingIn` when the request starts, then the
  // reason for the failure.
  expect(toasts).toEqual([
    'loggingIn',
    'Not bound',
    'loggingIn',
    'loginFailed',
    'loggingIn',
    'messages.networkError',
  ])
  expect(onSignIn).not.toHaveBeenCalled()
})
