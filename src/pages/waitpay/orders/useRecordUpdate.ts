import { useState } from 'react'

import { requireSameSession } from '@/base/session'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'
import type { ApiResponse } from '@/services/response'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

/** The back end's words, which a refusal may lack. */
export function showCancelResult({ success, message, msg }: ApiResponse) {
  const otherwise = success ? 'orderList.cancelSuccess' : 'orderList.cancelFailed'
  showToast(getTransfersTextByKey(message || msg) || $t(otherwise))
}

/**
 * Lets one change of a record run at a time. After it the record is outdated, also where it was refused, since it may have
 * been changed on another device: it stays busy until the list has read it anew, which `onChanged` asks for.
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
