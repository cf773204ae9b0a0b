import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import type { SubmitResult } from '@/services/createIdempotentSubmit'
import { getTransfersTextByKey } from '@/services/translation'

import { errorText, isAlreadyShown, showError } from './errors'
import { showAlert, showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Translation keys of the messages, and the action of the dialog's second button. */
interface ResultTexts {
  /** Toast after success. Leave it out if the screen shows the success itself. */
  successKey?: string
  /** Fallback text if the back end gives no reason for an error. */
  errorKey?: string
  /** Title of the dialog for errors. Without a title, errors are shown as a toast. */
  titleKey?: string
  unknownKey?: string
  /** Opens the list in which the member can check whether the entry exists. */
  openRecords?: () => void
}

/** Shows the result of `createIdempotentSubmit`. Returns whether the submitted entry exists. */
export function showSubmitResult(
  result: SubmitResult,
  {
    successKey,
    errorKey = 'common.operationFailed',
    titleKey,
    unknownKey = 'messages.additionUnconfirmed',
    openRecords,
  }: ResultTexts = {},
): boolean {
  const showReason = (error: unknown) => {
    if (titleKey === undefined || isAlreadyShown(error)) showError(error, errorKey)
    else showAlert($t(titleKey), errorText(error, errorKey))
  }
  /** Uses a dialog instead of a toast, because the member must read the text before they submit again. */
  const showUnclearResult = (text: string) =>
    showAlert($t('common.alert.prompt'), $t(text), [
      { text: $t('actions.close'), style: 'cancel' },
      ...(openRecords ? [{ text: $t('actions.viewDetail'), onPress: openRecords }] : []),
    ])

  // For visitors the check before sending fails, since only members can load their entries.
  if ('reason' in result && needsSignIn(result.reason)) promptSignIn()
  else if (result.outcome === 'refused') showReason(result.reply)
  else if (result.outcome === 'failed') showReason(result.reason)
  else if (result.outcome === 'earlier') showUnclearResult('messages.earlierAdditionArrived')
  else if (result.outcome === 'unclear') showUnclearResult('messages.additionUnclear')
  else if (result.outcome === 'unknown') {
    if (!(result.reason instanceof SessionChangedError)) showUnclearResult(unknownKey)
  } else if (successKey)
    showToast(getTransfersTextByKey(result.reply?.msg || result.reply?.message) || $t(successKey))
  return result.outcome === 'added'
}
