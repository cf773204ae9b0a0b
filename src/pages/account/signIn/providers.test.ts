/*
 * Checks the sign-in with Google and Facebook from the native bridge to the store, with only the
 * bridges, the requests, the alerts and the navigation replaced. The default setup leads to a
 * successful bridge call and a member record, so a test sets just the provider's replies or the
 * one step that should fail. The store and `unboundAccount` are shared by the tests and are
 * therefore emptied before each one.
 */
import { $on } from '@/base/events'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { registerBridge } from '@/platform/bridges'
import { mainApi } from '@/services/mainApi'
import { getStore, store } from '@/store/store'
import { clearUser } from '@/store/user'
import * as messages from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { bindProvider, signInWithProvider, unboundAccount } from './providers'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mallApi', () => ({}))
jest.mock('@/services/mainApi', () => ({
  mainApi: { googleLogin: jest.fn(), facebookLogin: jest.fn(), getUserInfo: jest.fn(), userLikes: jest.fn() },
}))

const api = jest.mocked(mainApi)
const alerts = jest.spyOn(messages, 'showAlert').mockImplementation(() => {})
const replaced = jest.spyOn(navigationService, 'replace').mockImplementation(() => {})
const opened = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
const google = { pay: jest.fn() }
const facebook = { login: jest.fn() }
const isScreenActive = jest.fn(() => true)
let openLoadingViews = 0
// Counts up on each show and falls to 0 on a hide. The check after each test thus fails if a
// loading view is left open, even after an error.
$on('PAGE_LOADING_SHOW', () => openLoadingViews++)
$on('PAGE_LOADING_HIDE', () => (openLoadingViews = 0))

const signedIn = { success: true, qzToken: 'new-token' }
/**
 * Reply for an account without a member. It opens the screen for linking and shows no alert.
 */
const unknown = { success: false, code: 'BASIC_USER_E_010', msg: 'No such member' }

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so the spies above stay silent in
  // later tests.
  jest.clearAllMocks()
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  store.dispatch(clearUser())
  unboundAccount.remove()
  registerBridge('BaseBridge', google)
  registerBridge('FacebookLoginBridge', facebook)
  google.pay.mockResolvedValue({ success: true, idToken: 'proof', uid: 'G1', name: 'Amy' })
  facebook.login.mockResolvedValue({
    success: true,
    accessToken: 'proof',
    userId: 'F1',
    picture: { url: 'p.png' },
  })
  api.getUserInfo.mockResolvedValue({ data: { id: 'm1', memberCode: 'C1' } })
  // Interests fail in each test, so a successful sign-in here also proves that they are optional.
  api.userLikes.mockRejectedValue(new Error('no likes today'))
})
afterEach(() => expect(openLoadingViews).toBe(0))

test("a linked account signs in, even if the member's interests fail to load", async () => {
  api.googleLogin.mockResolvedValue(signedIn)
  await signInWithProvider('google', isScreenActive)
  expect(google.pay).toHaveBeenCalledWith({ type: 'login', code: '1' })
  // The bridge's `idToken` is sent three times: as `token` and twice within `userInfo`. Its `uid`
  // becomes `id`.
  expect(api.googleLogin.mock.calls[0][0]).toEqual({
    param: {
      hideToastTip: true,
      createAccount: false,
      token: 'proof',
      userInfo: { id: 'G1', token: 'proof', idToken: 'proof', name: 'Amy' },
    },
  })
  expect(getStore().user).toMatchObject({ id: 'm1' })
  expect(alerts).not.toHaveBeenCalled()
  // The sign-in is left after a short delay, so the fake clock has to move before the check.
  jest.advanceTimersByTime(500)
  expect(replaced).toHaveBeenCalledWith('MainTabs')
})

test('an account that belongs to no member is linked to one, and its token is not part of the URL', async () => {
  api.facebookLogin.mockResolvedValueOnce(unknown).mockResolvedValueOnce(signedIn)
  await signInWithProvider('facebook', isScreenActive)
  // The route's name is the only argument. The token travels through `unboundAccount` instead.
  expect(opened).toHaveBeenCalledWith('FacebookLogin')
  expect(alerts).not.toHaveBeenCalled()
  // The stored account is Facebook's, so a request for Google's gets empty user data and no token.
  expect(unboundAccount.get('google')).toEqual({ userInfo: {} })

  // The space before the password must reach the request unchanged.
  const form = { createAccount: false, username: 'demo01', password: ' pass123' }
  await bindProvider('facebook', unboundAccount.get('facebook'), form, isScreenActive)
  expect(api.facebookLogin.mock.calls[1][0]).toEqual({
    param: {
      ...form,
      token: 'proof',
      userInfo: { id: 'F1', accessToken: 'proof', pictureUrl: 'p.png' },
    },
  })
  expect(localStorage.getItem(tokenKey)).toBe('new-token')
})

test('no screen opens if the member has left the sign-in meanwhile', async () => {
  // The first reply would open the screen for linking, the second would leave the sign-in. Neither
  // may happen while the check returns `false`.
  isScreenActive.mockReturnValue(false)
  api.googleLogin.mockResolvedValueOnce(unknown).mockResolvedValueOnce(signedIn)
  await signInWithProvider('google', isScreenActive)
  await signInWithProvider('google', isScreenActive)
  jest.advanceTimersByTime(500)
  expect(opened).not.toHaveBeenCalled()
  expect(replaced).not.toHaveBeenCalled()
  // `clearAllMocks` doesn't undo `mockReturnValue`, so later tests would still see an inactive
  // screen.
  isScreenActive.mockReturnValue(true)
})

// Each row gives the end of the test's name, the step that prepares the failure and the expected
// alert. `undefined` stands for no alert, as a cancellation is not an error.
test.each<[string, () => void, string | undefined]>([
  ['after a cancellation', () => google.pay.mockResolvedValue({ success: false }), undefined],
  ['if the bridge fails', () => google.pay.mockRejectedValue(new Error('No network')), 'No network'],
  ['without a bridge', () => registerBridge('BaseBridge'), 'base native bridge not found'],
  [
    'without a token',
    () => api.googleLogin.mockResolvedValue({ success: true, message: 'Try later' }),
    'Try later',
  ],
  [
    'if the response signals success, but contains a reason',
    () => api.googleLogin.mockResolvedValue({ success: true, msg: 'Account locked' }),
    'Account locked',
  ],
  [
    "if the member's record fails to load",
    () => {
      // The reply brings a valid token here and the failure comes one step later, so the token
      // must not remain in the storage.
      api.googleLogin.mockResolvedValue(signedIn)
      api.getUserInfo.mockRejectedValue(new Error('Out of order'))
    },
    'Out of order',
  ],
])('nobody is signed in %s, and errors are shown', async (_, prepare, text) => {
  prepare()
  await signInWithProvider('google', isScreenActive)
  // Compares the whole list of calls, so a second alert for the same failure would also fail the
  // test.
  expect(alerts.mock.calls).toEqual(text ? [['text.login.loginFail', text]] : [])
  expect(localStorage.getItem(tokenKey)).toBeNull()
  expect(opened).not.toHaveBeenCalled()
})
