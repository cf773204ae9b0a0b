import { useState } from 'react'

import { requireSameSession } from '@/base/session'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'
import type { ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

/** Shows the result of a cancellation: the back end's message, or a default message. */
export function showCancelResult({ success, message, msg }: ApiResponse) {
  const fallback = success ? 'orderList.cancelSuccess' : 'orderList.cancelFailed'
  showToast(getTransfersTextByKey(message || msg) || $t(fallback))
}

/**
 * Runs one update of a record at a time. Stays busy until `onChanged` has reloaded the record, even after an error,
 * since another device may have changed the record.
 */
export function useRecordUpdate(record: object, onChanged: () => void) {
  const [isRunning, run] = useBusy()
  const [outdated, setOutdated] = useState<object>()
  const update = (request: () => Promise<ApiResponse>, showResult: (reply: ApiResponse) => void) =>
    run(async () => {
      try {
        const reply = await requireSameSession(request())
        showResult(reply)
      } catch (error) {
        showError(error)
        if (isUnauthorized(error)) return
      }
      setOutdated(record)
      onChanged()
    })
  return [isRunning || outdated === record, update] as const
}
