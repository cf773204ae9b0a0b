import { SessionChangedError } from '@/base/session'
import { $t } from '@/i18n/language'
import type { SubmitResult } from '@/services/createIdempotentSubmit'
import { getTransfersTextByKey } from '@/services/translation'

import { errorText, isAlreadyShown, showError } from './errors'
import { showAlert, showToast } from './messages'
import { promptSignIn, needsSignIn } from './signInPrompt'

/** Keys of texts. */
interface Words {
  /** What a success says; without it the screen does. */
  done?: string
  /** Where the back end gives no reason for a refusal. */
  refused?: string
  /** Of a dialog that tells of a failure, in place of a toast. */
  title?: string
  unknown?: string
  /** Leads to where the member sees what there is. */
  openRecords?: () => void
}

/** Tells the member what has become of something that they added; true when it is there. */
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
  /** It has to be read before anything is sent again. */
  const tellDoubt = (text: string) =>
    showAlert($t('common.alert.prompt'), $t(text), [
      { text: $t('actions.close'), style: 'cancel' },
      ...(openRecords ? [{ text: $t('actions.viewDetail'), onPress: openRecords }] : []),
    ])

  // Only members add anything, so a visitor is refused already where it is asked what there is.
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
