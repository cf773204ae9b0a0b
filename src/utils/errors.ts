import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import { isOutcomeUnknown, isUnauthorized, RequestError, type ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'

import { showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Whether the request layer has shown the error, or there is nothing to show. */
export const isAlreadyShown = (failure: unknown) =>
  failure instanceof SessionChangedError || (failure instanceof RequestError && failure.isShown)

/**
 * Text to show for an error response or a thrown error: the back end's reason, otherwise the error's message, otherwise
 * the fallback.
 */
export function errorText(failure: unknown, otherwise: string): string {
  const { msg, message } = (failure ?? {}) as { msg?: string; message?: string }
  // Some services send "success" even if data are missing.
  if (msg && msg !== 'success') return getTransfersTextByKey(msg)
  if (isUnauthorized(failure)) return $t('messages.pleaseReLogin')
  if (failure instanceof RequestError) {
    if (!failure.status) return $t('messages.networkError')
    // Some error responses have status 4xx and a reason. The messages of 5xx are written for developers.
    const reason = failure.status < 500 && (failure.reply as ApiResponse | undefined)?.msg
    if (reason) return getTransfersTextByKey(reason)
    // There was a response, so it was no network error.
    return $t(otherwise.endsWith('messages.networkError') ? 'messages.serviceErr' : otherwise)
  }
  // Messages for developers: those of a `TypeError`, and "Login failed" from the store.
  if (failure instanceof TypeError || !message || message === 'Login failed') return $t(otherwise)
  return getTransfersTextByKey(message)
}

/** Text to show in place of data that failed to load. */
export const loadingErrorText = (failure: unknown) =>
  errorText(failure, needsSignIn(failure) ? 'text.pleaseLoginFirst' : 'feedback.loadFailed')

/**
 * For writes whose outcome can't be checked: `await send().catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))`.
 * After a lost response, the error says that the change may have happened.
 */
export const rethrowUnconfirmed = (unconfirmed: string) => (failure: unknown) => {
  throw isOutcomeUnknown(failure) ? { message: $t(unconfirmed) } : failure
}

/**
 * Shows an error as a toast, unless the member has seen it already. If the session has expired, offers to sign in
 * instead.
 */
export function showError(failure: unknown, otherwise = 'messages.networkError') {
  console.warn('Failed:', String((failure as Error | undefined)?.message ?? failure))
  if (isUnauthorized(failure)) promptSignIn()
  else if (!isAlreadyShown(failure)) showToast(errorText(failure, otherwise))
}
