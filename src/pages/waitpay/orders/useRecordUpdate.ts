import { useState } from 'react'

import { requireSameSession } from '@/base/session'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'
import type { ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

/** Shows the message of the back end, or a default if it has none. */
export function showCancelResult({ success, message, msg }: ApiResponse) {
  const otherwise = success ? 'orderList.cancelSuccess' : 'orderList.cancelFailed'
  showToast(getTransfersTextByKey(message || msg) || $t(otherwise))
}

/**
 * Runs one update of a record at a time and returns whether it is busy. It stays busy until the list has reloaded the
 * record, also after an error, since another device may have changed it. `onChanged` must reload the list.
 */
export function useRecordUpdate(record: object, onChanged: () => void) {
  const [running, run] = useBusy()
  const [outdated, setOutdated] = useState<object>()
  const change = (request: () => Promise<ApiResponse>, tell: (reply: ApiResponse) => void) =>
    run(async () => {
      try {
        const reply = await requireSameSession(request())
        tell(reply)
      } catch (error) {
        showError(error)
        if (isUnauthorized(error)) return
      }
      setOutdated(record)
      onChanged()
    })
  return [running || outdated === record, change] as const
}
