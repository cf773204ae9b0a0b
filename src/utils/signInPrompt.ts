import { CommonActions } from '@react-navigation/native'

import { expectedMemberId, hasToken, isExpired, sessionMemberId } from '@/base/session'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'

import { showAlert } from './messages'
import { navigationService } from './navigationService'

/** Id of the member who opened the screens below the sign-in screen. Empty string for a visitor. */
let formerMemberId = ''

/** Opens the sign-in screen on top of the current screen, to which the member returns afterwards. */
export function openSignIn() {
  formerMemberId = expectedMemberId()
  navigationService.navigate('Login', { back: 1 })
}

/** Whether a route belongs to the sign-in. Visitors can register there, which leads to the screen "RegSuccess". */
const isSignIn = ({ name }: { name: string }) => ['Login', 'RegSuccess'].includes(name)

/**
 * Closes the sign-in screen that `openSignIn` has opened. Returns `false` if there is no such screen, or if another
 * member has signed in.
 */
export function returnFromSignIn(): boolean {
  const state = navigationService.getState()
  if (!state || (formerMemberId && formerMemberId !== sessionMemberId())) return false
  const signIn = state.routes.findLastIndex(
    (route) => isSignIn(route) && (route.params as { back?: 1 })?.back,
  )
  // Removes all sign-in screens, since a push message may have opened a second one on top of the first.
  const routes = state.routes.slice(0, Math.max(signIn, 0)).filter((route) => !isSignIn(route))
  if (!routes.length) return false
  navigationService.dispatch(CommonActions.reset({ ...state, routes, index: routes.length - 1 }))
  return true
}

/** Whether something failed to load because nobody is signed in. Visitors get an error response instead of a 401. */
export const needsSignIn = (error: unknown) =>
  isUnauthorized(error) || (!hasToken() && (error as { success?: boolean } | undefined)?.success === false)

let isPromptOpen = false

/** Asks the member to sign in, or to sign in again. Only one dialog opens, even if several requests fail. */
export function promptSignIn() {
  if (isPromptOpen || navigationService.getCurrentRoute()?.name === 'Login') return
  isPromptOpen = true
  const closeWith = (callback?: () => void) => () => {
    isPromptOpen = false
    callback?.()
  }
  const wasSignedIn = hasToken() || isExpired()
  showAlert($t(wasSignedIn ? 'messages.pleaseReLogin' : 'text.pleaseLoginFirst'), undefined, [
    { text: $t('actions.cancel'), style: 'cancel', onPress: closeWith() },
    { text: $t('actions.login'), onPress: closeWith(openSignIn) },
  ])
}
