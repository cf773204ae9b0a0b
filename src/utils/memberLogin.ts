/*
 * Signs members in through the LINE or WeChat app. `newLineLogin` and `newWechatLogin` describe
 * their app in a `SignInApp`, and `signInWith` checks the bridge and opens the app. `finishSignIn`
 * then waits for the app's response, exchanges it for a token at the back end, stores the token
 * and completes the sign-in. Failures come back as results with `success: false` and an English
 * message, while the member reads a translated toast.
 */
import { Platform } from 'react-native'

import { localStorage } from '@/base/storage'
import { getShopId, lineChannelId, qzTokenKey, tokenKey } from '@/config/site'
import { $t } from '@/i18n/language'
import type { AppSignIn, AppSignInResponse } from '@/platform/appSignIn'
import { findLineSignIn, type LineResponse } from '@/platform/lineSignIn'
import { findWechatSignIn, type WechatResponse } from '@/platform/wechatSignIn'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { completeSignIn } from './afterSignIn'
import { errorText, isAlreadyShown } from './errors'
import { showToast } from './messages'
import { navigationService } from './navigationService'
import { signInThroughApp } from './otherApp'

type SignInResult = ApiResponse & { errorCode?: string | number }

/**
 * What differs between the two apps. The shared steps below read everything else from the
 * responses.
 */
interface SignInApp<Response extends AppSignInResponse> {
  name: 'LINE' | 'WeChat'
  texts: 'messages.lineLogin' | 'messages.wechatLogin'
  bridge: AppSignIn<Response> | undefined
  /**
   * Compared strictly, so a code that can arrive as a number or as a string is listed in both
   * forms.
   */
  cancelCodes: (string | number)[]
  /** Sends the other app's response to the back end. Returns `undefined` if that response is incomplete. */
  signIn: (response: Response) => Promise<ApiResponse> | undefined
  incompleteMessage: string
}

/**
 * Builds the toast's key from both parts: `messages.lineLogin` and `notInstalled` give
 * `messages.lineLogin.notInstalled`.
 */
function fail(
  { texts }: Pick<SignInApp<AppSignInResponse>, 'texts'>,
  text: string,
  message: string,
  errorCode?: string | number,
): SignInResult {
  showToast($t(`${texts}.${text}`))
  // Without a code, the spread adds no `errorCode` at all. The check is for `undefined`, so a code
  // of 0 is kept.
  return { success: false, message, ...(errorCode !== undefined && { errorCode }) }
}

/** Signs in through another app. Never rejects, since it shows errors itself. */
async function signInWith<Response extends AppSignInResponse>(
  app: SignInApp<Response>,
): Promise<SignInResult> {
  const { name, bridge } = app
  // A route's key belongs to one opened screen. Its name would also match the same screen opened
  // again later.
  const screen = navigationService.getCurrentRoute()?.key
  // A function, because the answer can change while the other app is open or a request runs.
  const isScreenActive = () => navigationService.getCurrentRoute()?.key === screen
  if (!bridge) return fail(app, 'bridgeNotFound', `${name} login bridge not found`)
  if (!(await bridge.isInstalled())) return fail(app, 'notInstalled', `${name} app not installed`)
  const result = await signInThroughApp(
    bridge.login,
    (pendingResponse) => finishSignIn(app, pendingResponse, isScreenActive),
    isScreenActive,
  )
  // An attempt that ends without a response has no result. The member gets no toast for it from
  // here, and can try again.
  return result ?? { success: false, message: `${name} did not respond` }
}

/**
 * Handles the response from its arrival to the success toast. A rejected `pendingResponse` ends in
 * the `catch`, and an empty one counts as a failed sign-in.
 */
async function finishSignIn<Response extends AppSignInResponse>(
  app: SignInApp<Response>,
  pendingResponse: Promise<Response | undefined>,
  isScreenActive: () => boolean,
): Promise<SignInResult> {
  const { name, texts } = app
  // The message for errors that have none. It changes below once the other app has done its part,
  // so that it names the step that failed.
  let fallback = `${name} login failed`
  try {
    const response = await pendingResponse
    if (!response?.success) {
      const code = response?.errorCode
      if (code !== undefined && app.cancelCodes.includes(code))
        return fail(app, 'userCancelled', 'User cancelled', code)
      showToast($t(`${texts}.loginFailed`))
      // `success` comes last to override the response's own value. The other fields, such as
      // `message` and `errorCode`, reach the caller; a missing response adds nothing.
      return { ...response, success: false }
    }
    // This already starts the request. An incomplete response gives `undefined` instead, and then
    // the member never sees the `loggingIn` toast.
    const request = app.signIn(response)
    if (!request) return fail(app, 'loginFailed', app.incompleteMessage)

    fallback = 'API call failed'
    showToast($t(`${texts}.loggingIn`))
    // Nothing is awaited between the start of the request and this line, so its rejection lands in
    // the `catch`.
    const reply = await request
    // A reply can report success and still lack a token, for example with the message "Not bound".
    // That message is shown if there is one.
    if (!reply?.success || !reply.qzToken) {
      showToast(reply?.message || $t(`${texts}.loginFailed`))
      return { ...reply, success: false }
    }
    // Attempts without a token have returned above, so they leave both keys as they were. Both
    // keys hold the same token.
    localStorage.setItem(tokenKey, reply.qzToken)
    localStorage.setItem(qzTokenKey, reply.qzToken)
    await completeSignIn(isScreenActive)
    showToast($t('messages.loginSuccess'))
    return reply
  } catch (error) {
    // Skips errors that have been shown elsewhere, so that the member doesn't read two toasts for
    // one failure.
    if (!isAlreadyShown(error)) showToast(errorText(error, `${texts}.loginFailed`))
    // `||` also replaces an empty message: `new Error('')` from the back end gives `API call
    // failed`.
    return { success: false, message: (error as Error | undefined)?.message || fallback }
  }
}

function failOnWeb(texts: string): SignInResult {
  showToast($t(`${texts}.webNotSupported`))
  return { success: false, message: 'Web platform not supported yet' }
}

/**
 * The default applies only to `undefined`. An empty string stays empty and ends with the
 * `channelIdRequired` toast, before any bridge is looked up.
 */
export async function newLineLogin(channelId = lineChannelId): Promise<SignInResult> {
  const texts = 'messages.lineLogin'
  if (Platform.OS === 'web') return failOnWeb(texts)
  if (!channelId) {
    showToast($t(`${texts}.channelIdRequired`))
    return { success: false, message: 'Channel ID is required' }
  }
  return signInWith<LineResponse>({
    name: 'LINE',
    texts,
    bridge: findLineSignIn(channelId),
    cancelCodes: ['USER_CANCEL', '-2', -2],
    // LINE ids are public: only the access token proves that the id belongs to the member.
    signIn: ({ userId, accessToken }) =>
      userId && accessToken
        ? mainApi.lineLogin({ param: { lineId: userId, accessToken, shopId: getShopId() } })
        : undefined,
    incompleteMessage: 'No access token or user ID',
  })
}

export async function newWechatLogin(): Promise<SignInResult> {
  const texts = 'messages.wechatLogin'
  if (Platform.OS === 'web') return failOnWeb(texts)
  // The web has returned above, so every platform other than iOS is sent as `wx_android`.
  const sourcePlatform = Platform.OS === 'ios' ? 'wx_ios' : 'wx_android'
  return signInWith<WechatResponse>({
    name: 'WeChat',
    texts,
    bridge: findWechatSignIn(),
    cancelCodes: ['-2', -2],
    // An empty code counts as missing: no request is sent, and the result carries
    // `incompleteMessage`.
    signIn: ({ code }) =>
      code
        ? mainApi.wechatLogin({
            param: { sourcePlatform, state: 'plkwechat', dealerShopId: getShopId(), code },
          })
        : undefined,
    incompleteMessage: 'No authorization code',
  })
}
