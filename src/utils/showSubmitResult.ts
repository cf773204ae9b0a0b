import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import type { SubmitResult } from '@/services/createIdempotentSubmit'
import { getTransfersTextByKey } from '@/services/translation'

import { errorText, isAlreadyShown, showError } from './errors'
import { showAlert, showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Translation keys, and the action of the dialogs. */
interface Words {
  /** Toast after success. Without it, the screen shows the success itself. */
  done?: string
  /** Fallback if the back end gives no reason for an error. */
  refused?: string
  /** Shows errors in a dialog with this title instead of a toast. */
  title?: string
  unknown?: string
  /** Opens the list in which the member can check whether the entry exists. */
  openRecords?: () => void
}

/** Shows the result of `createIdempotentSubmit`. Returns whether the entry exists. */
export function showSubmitResult(
  result: SubmitResult,
  {
    done,
    refused = 'common.operationFailed',
    title,
    unknown = 'messages.additionUnconfirmed',
    openRecords,
  }: Words = {},
): boolean {
  const tellReason = (failure: unknown) => {
    if (title === undefined || isAlreadyShown(failure)) showError(failure, refused)
    else showAlert($t(title), errorText(failure, refused))
  }
  /** A dialog, not a toast: the member must read it before they submit again. */
  const tellDoubt = (text: string) =>
    showAlert($t('common.alert.prompt'), $t(text), [
      { text: $t('actions.close'), style: 'cancel' },
      ...(openRecords ? [{ text: $t('actions.viewDetail'), onPress: openRecords }] : []),
    ])

  // The check before sending fails for visitors, since only members have entries.
  if ('reason' in result && needsSignIn(result.reason)) promptSignIn()
  else if (result.outcome === 'refused') tellReason(result.reply)
  else if (result.outcome === 'failed') tellReason(result.reason)
  else if (result.outcome === 'earlier') tellDoubt('messages.earlierAdditionArrived')
  else if (result.outcome === 'unclear') tellDoubt('messages.additionUnclear')
  else if (result.outcome === 'unknown') {
    if (!(result.reason instanceof SessionChangedError)) tellDoubt(unknown)
  } else if (done) showToast(getTransfersTextByKey(result.reply?.msg || result.reply?.message) || $t(done))
  return result.outcome === 'added'
}
