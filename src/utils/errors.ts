import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import { isOutcomeUnknown, isUnauthorized, RequestError, type ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'

import { showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** The request layer has told the member already, or there is nothing to tell. */
export const isAlreadyShown = (failure: unknown) =>
  failure instanceof SessionChangedError || (failure instanceof RequestError && failure.isShown)

/**
 * What the member reads after a failed call: the back end's reason, else the error's, else the given text. Takes
 * a refused reply as well as what a call threw.
 */
export function errorText(failure: unknown, otherwise: string): string {
  const { msg, message } = (failure ?? {}) as { msg?: string; message?: string }
  // Some services say so whatever they lack.
  if (msg && msg !== 'success') return getTransfersTextByKey(msg)
  if (isUnauthorized(failure)) return $t('messages.pleaseReLogin')
  if (failure instanceof RequestError) {
    if (!failure.status) return $t('messages.networkError')
    // Some refusals come with an error status. What a server in trouble says is written for developers.
    const reason = failure.status < 500 && (failure.reply as ApiResponse | undefined)?.msg
    if (reason) return getTransfersTextByKey(reason)
    // There was an answer: nothing is wrong with the connection.
    return $t(otherwise.endsWith('messages.networkError') ? 'messages.serviceErr' : otherwise)
  }
  // So are these, and the store's word for a refusal.
  if (failure instanceof TypeError || !message || message === 'Login failed') return $t(otherwise)
  return getTransfersTextByKey(message)
}

/** Why something did not load, as its place on the screen says it. */
export const loadingErrorText = (failure: unknown) =>
  errorText(failure, needsSignIn(failure) ? 'text.pleaseLoginFirst' : 'feedback.loadFailed')

/**
 * `await send().catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))` where nothing can be looked up: after a lost reply the
 * member reads that it may have happened.
 */
export const rethrowUnconfirmed = (unconfirmed: string) => (failure: unknown) => {
  throw isOutcomeUnknown(failure) ? { message: $t(unconfirmed) } : failure
}

/**
 * Tells the member that what they asked for did not happen, or may not have: once, whatever went wrong. Where their
 * session has ended, they can sign in and are back where they were.
 */
export function showError(failure: unknown, otherwise = 'messages.networkError') {
  console.warn('Failed:', String((failure as Error | undefined)?.message ?? failure))
  if (isUnauthorized(failure)) promptSignIn()
  else if (!isAlreadyShown(failure)) showToast(errorText(failure, otherwise))
}
