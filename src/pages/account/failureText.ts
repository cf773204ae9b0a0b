import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'

interface Failure {
  name?: string
  msg?: string
  message?: string
}

/** What the member reads after a failed call: the back end's reason, else the error's, else the given text. */
export function failureText(failure: unknown, otherwise: string): string {
  const { name, msg, message } = (failure ?? {}) as Failure
  if (msg) return getTransfersTextByKey(msg)
  // What a lost connection calls itself is written for developers.
  if (name === 'RequestFailure') {
    return $t(message?.includes('status code') ? otherwise : 'messages.networkError')
  }
  // The store's own word for a refusal without a reason.
  if (!message || message === 'Login failed') return $t(otherwise)
  return message
}

/** The title of every alert of the account forms. */
export const warningTitle = () => $t('common.prompt.warningTip')
