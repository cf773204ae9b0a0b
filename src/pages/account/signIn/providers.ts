import type { RouteName } from '@/base/pagePaths'
import { localStorage } from '@/base/storage'
import { qzTokenKey, tokenKey } from '@/config/site'
import { $t } from '@/i18n/language'
import { findFacebookSignIn } from '@/platform/facebookSignIn'
import { findGoogleSignIn } from '@/platform/googleSignIn'
import { mainApi } from '@/services/mainApi'
import type { ThirdPartyLoginParam } from '@/services/mainApi/types'
import { completeSignIn } from '@/utils/afterSignIn'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { signInThroughApp } from '@/utils/otherApp'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { showErrorAlert } from '../formAlerts'

/** Data of a Google or Facebook account, in the format of the back end. */
export interface ProviderAccount {
  /** Proof from the provider that the account belongs to this member. */
  token?: string
  userInfo: Record<string, unknown>
}

interface Provider {
  route: RouteName
  /**
   * Returns a function that opens the provider's sign-in, or `undefined` if the build has no bridge for it. The
   * function resolves to `undefined` if the member cancels.
   */
  find: () => (() => Promise<ProviderAccount | undefined>) | undefined
  missingMessage: string
  send: typeof mainApi.googleLogin
  title: string
  bindText: string
  createText: string
  createFailed: string
}

export type ProviderName = 'google' | 'facebook'

export const providers: Record<ProviderName, Provider> = {
  google: {
    route: 'GoogleLogin',
    find: () => {
      const signIn = findGoogleSignIn()
      return (
        signIn &&
        (async () => {
          const result = await signIn()
          if (!result?.success) return
          const { idToken: token, uid: id, phoneNumber, profilePictureUri, name } = result
          return { token, userInfo: { id, token, phoneNumber, profilePictureUri, name } }
        })
      )
    },
    missingMessage: 'base native bridge not found',
    send: mainApi.googleLogin,
    title: 'text.googleLogin',
    bindText: 'text.bindExistingAccountDesc',
    createText: 'text.createNewAccountDesc',
    createFailed: 'messages.googleLogin.createAccountFailed',
  },
  facebook: {
    route: 'FacebookLogin',
    find: () => {
      const signIn = findFacebookSignIn()
      return (
        signIn &&
        (async () => {
          const result = await signIn()
          if (!result?.success) return
          const { accessToken, name, email } = result
          const id = result.id || result.userId
          const pictureUrl = result.pictureUrl || result.picture?.url
          return { token: accessToken, userInfo: { id, accessToken, name, email, pictureUrl } }
        })
      )
    },
    missingMessage: 'FacebookLoginBridge not found',
    send: mainApi.facebookLogin,
    title: 'text.facebookLogin',
    bindText: 'text.bindExistingFbAccountDesc',
    createText: 'text.createNewFbAccountDesc',
    createFailed: 'messages.facebookLogin.createAccountFailed',
  },
}

let unbound: { name: ProviderName; account: ProviderAccount } | undefined

/**
 * A Google or Facebook account that belongs to no member yet, for the screen that links it to a member. It must not be
 * a route parameter: a link could contain a stranger's account, and the member would link that to their own.
 */
export const unboundAccount = {
  get: (name: ProviderName): ProviderAccount => (unbound?.name === name ? unbound.account : { userInfo: {} }),
  set: (name: ProviderName, account: ProviderAccount) => void (unbound = { name, account }),
  remove: () => void (unbound = undefined),
}

const failTitle = () => $t('text.login.loginFail')

/** Sends a Google or Facebook account to the back end, and completes the sign-in if the account belongs to a member. */
async function sendAccount(
  name: ProviderName,
  { token, userInfo }: ProviderAccount,
  more: ThirdPartyLoginParam,
  isScreenActive: () => boolean,
) {
  const reply = await providers[name].send({ param: { ...more, token, userInfo } }, { quiet: true })
  const isAccepted = Boolean(reply?.success && reply.qzToken)
  if (isAccepted) {
    localStorage.setItem(tokenKey, reply.qzToken!)
    localStorage.setItem(qzTokenKey, reply.qzToken!)
    await completeSignIn(isScreenActive)
    showToast($t('text.login.loginSuccess'))
  }
  return { isAccepted, reply }
}

/**
 * Signs in with a Google or Facebook account. If it belongs to no member yet, opens the screen that links it to one.
 */
export async function signInWithProvider(name: ProviderName, isScreenActive: () => boolean) {
  const { find, missingMessage } = providers[name]
  const signIn = find()
  if (!signIn) return showAlert(failTitle(), missingMessage)
  await signInThroughApp(signIn, (result) => finishSignIn(name, result, isScreenActive), isScreenActive)
}

async function finishSignIn(
  name: ProviderName,
  result: Promise<ProviderAccount | undefined>,
  isScreenActive: () => boolean,
) {
  try {
    const account = await result
    if (!account) return
    showPageLoading()
    const googleFields = name === 'google' ? { idToken: account.token } : {}
    const sentAccount = { ...account, userInfo: { ...account.userInfo, ...googleFields } }
    const { isAccepted, reply } = await sendAccount(
      name,
      sentAccount,
      { hideToastTip: true, createAccount: false },
      isScreenActive,
    )
    if (isAccepted) return
    if (reply?.code !== 'BASIC_USER_E_010') throw { ...reply, success: false }
    if (!isScreenActive()) return
    unboundAccount.set(name, account)
    navigationService.navigate(providers[name].route)
  } catch (failure) {
    showErrorAlert(failure, 'messages.login.loginFail', failTitle())
  } finally {
    hidePageLoading()
  }
}

/** Links a Google or Facebook account to an existing member or to a new one. Shows errors itself and never rejects. */
export async function bindProvider(
  name: ProviderName,
  account: ProviderAccount,
  form: Required<Pick<ThirdPartyLoginParam, 'createAccount' | 'username' | 'password'>>,
  isScreenActive: () => boolean,
) {
  const fallback = form.createAccount ? providers[name].createFailed : 'messages.login.loginFail'
  try {
    const { isAccepted, reply } = await sendAccount(name, account, form, isScreenActive)
    if (!isAccepted) showErrorAlert({ ...reply, success: false }, fallback, failTitle())
  } catch (failure) {
    showErrorAlert(failure, fallback)
  }
}
