import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import { isOutcomeUnknown, isUnauthorized, RequestError, type ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'

import { showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Whether the request layer has shown the error, or there is nothing to show. */
export const isAlreadyShown = (error: unknown) =>
  error instanceof SessionChangedError || (error instanceof RequestError && error.isShown)

/**
 * Text to show for an error response or a thrown error: the back end's reason, otherwise the error's message, otherwise
 * the fallback.
 */
export function errorText(error: unknown, fallback: string): string {
  const { msg, message } = (error ?? {}) as { msg?: string; message?: string }
  // Some services send "success" even if data are missing.
  if (msg && msg !== 'success') return getTransfersTextByKey(msg)
  if (isUnauthorized(error)) return $t('messages.pleaseReLogin')
  if (error instanceof RequestError) {
    if (!error.status) return $t('messages.networkError')
    // Some error responses have status 4xx and a reason. The messages of 5xx are written for developers.
    const reason = error.status < 500 && (error.reply as ApiResponse | undefined)?.msg
    if (reason) return getTransfersTextByKey(reason)
    // There was a response, so it was no network error.
    return $t(fallback.endsWith('messages.networkError') ? 'messages.serviceErr' : fallback)
  }
  // Messages for developers: those of a `TypeError`, and "Login failed" from the store.
  if (error instanceof TypeError || !message || message === 'Login failed') return $t(fallback)
  return getTransfersTextByKey(message)
}

/** Text to show in place of data that failed to load. */
export const loadingErrorText = (error: unknown) =>
  errorText(error, needsSignIn(error) ? 'text.pleaseLoginFirst' : 'feedback.loadFailed')

/**
 * For writes whose outcome can't be checked: `await send().catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))`.
 * After a lost response, the error says that the change may have happened.
 */
export const rethrowUnconfirmed = (messageKey: string) => (error: unknown) => {
  throw isOutcomeUnknown(error) ? { message: $t(messageKey) } : error
}

/**
 * Shows an error as a toast, unless the member has seen it already. If the session has expired, offers to sign in
 * instead.
 */
export function showError(error: unknown, fallback = 'messages.networkError') {
  console.warn('Failed:', String((error as Error | undefined)?.message ?? error))
  if (isUnauthorized(error)) promptSignIn()
  else if (!isAlreadyShown(error)) showToast(errorText(error, fallback))
}
