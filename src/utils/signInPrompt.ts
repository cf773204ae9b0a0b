import { CommonActions } from '@react-navigation/native'

import { expectedMemberId, hasToken, isExpired, sessionMemberId } from '@/base/session'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'

import { showAlert } from './messages'
import { navigationService } from './navigationService'

/** Whose screens lie beneath the sign-in; empty for a visitor's. */
let owner = ''

/** Opens the sign-in above the screen that needs it; afterwards the member is back there. */
export function openSignIn() {
  owner = expectedMemberId()
  navigationService.navigate('Login', { back: 1 })
}

/** A visitor may have registered instead, and signs in on the screen that followed. */
const isSignIn = ({ name }: { name: string }) => ['Login', 'RegSuccess'].includes(name)

/** Leads back from such a sign-in. False where there is no way back, or none for this member. */
export function returnFromSignIn(): boolean {
  const state = navigationService.getState()
  if (!state || (owner && owner !== sessionMemberId())) return false
  const signIn = state.routes.findLastIndex(
    (route) => isSignIn(route) && (route.params as { back?: 1 })?.back,
  )
  // A message that came during an earlier sign-in may have led on to a page that asked for this one.
  const routes = state.routes.slice(0, Math.max(signIn, 0)).filter((route) => !isSignIn(route))
  if (!routes.length) return false
  navigationService.dispatch(CommonActions.reset({ ...state, routes, index: routes.length - 1 }))
  return true
}

/** Whether a sign-in is what a failed load lacks. Visitors are refused with a reply of its own. */
export const needsSignIn = (failure: unknown) =>
  isUnauthorized(failure) ||
  (!hasToken() && (failure as { success?: boolean } | undefined)?.success === false)

let isAsking = false

/** Says that the session has ended, or that there is none yet: once, however many calls were refused. */
export function promptSignIn() {
  if (isAsking || navigationService.getCurrentRoute()?.name === 'Login') return
  isAsking = true
  const choice = (then?: () => void) => () => {
    isAsking = false
    then?.()
  }
  const wasSignedIn = hasToken() || isExpired()
  showAlert($t(wasSignedIn ? 'messages.pleaseReLogin' : 'text.pleaseLoginFirst'), undefined, [
    { text: $t('actions.cancel'), style: 'cancel', onPress: choice() },
    { text: $t('actions.login'), onPress: choice(openSignIn) },
  ])
}
