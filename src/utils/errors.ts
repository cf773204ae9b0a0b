import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import {
  internalErrors,
  isOutcomeUnknown,
  isUnauthorized,
  RequestError,
  type ApiResponse,
} from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'

import { showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Whether the request layer has shown the error already, or the error needs no message. */
export const isAlreadyShown = (error: unknown) =>
  error instanceof SessionChangedError || (error instanceof RequestError && error.isShown)

/** Returns the fallback, unless it blames the network although the back end has responded. */
const serviceErrorText = (fallback: string) =>
  $t(fallback.endsWith('messages.networkError') ? 'messages.serviceErr' : fallback)

/**
 * Returns the text to show for an error response or a thrown error: the back end's reason, the error's own message, or
 * the fallback.
 */
export function errorText(error: unknown, fallback: string): string {
  const { success, msg, message } = (error ?? {}) as ApiResponse
  if (msg && internalErrors.includes(msg)) return serviceErrorText(fallback)
  // A successful response without the expected data is an error, too, but its `msg` says "Done".
  if (msg && !success && msg !== 'success') return getTransfersTextByKey(msg)
  if (isUnauthorized(error)) return $t('messages.pleaseReLogin')
  if (error instanceof RequestError) {
    if (!error.status) return $t('messages.networkError')
    // Error responses with status 4xx can contain a reason. Messages of 5xx are written for developers.
    const reason = error.status < 500 && (error.reply as ApiResponse | undefined)?.msg
    if (reason && !internalErrors.includes(reason)) return getTransfersTextByKey(reason)
    return serviceErrorText(fallback)
  }
  // A `TypeError` and the store's "Login failed" have messages for developers, which members must not see.
  if (error instanceof TypeError || !message || message === 'Login failed')
    return success ? serviceErrorText(fallback) : $t(fallback)
  return getTransfersTextByKey(message)
}

/** Returns the text to show in place of data that failed to load. */
export const loadingErrorText = (error: unknown) =>
  errorText(error, needsSignIn(error) ? 'text.pleaseLoginFirst' : 'feedback.loadFailed')

/**
 * Replaces the error after a lost response by one which says that the change may have been made. For writes whose
 * outcome can't be checked.
 *
 * `await send().catch(rethrowUnconfirmed('messages.passwordUnconfirmed'))`
 */
export const rethrowUnconfirmed = (messageKey: string) => (error: unknown) => {
  throw isOutcomeUnknown(error) ? { message: $t(messageKey) } : error
}

/**
 * Shows an error as a toast, unless the member has seen the error already. If the session has expired, offers to sign
 * in instead.
 */
export function showError(error: unknown, fallback = 'messages.networkError') {
  const { msg, message } = (error ?? {}) as ApiResponse
  console.warn('Failed:', message || msg || fallback)
  if (isUnauthorized(error)) promptSignIn()
  else if (!isAlreadyShown(error)) showToast(errorText(error, fallback))
}
