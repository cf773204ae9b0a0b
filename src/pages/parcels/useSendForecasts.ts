import { useRef, useState } from 'react'

import { $t } from '@/i18n/language'
import { failureText } from '@/utils/failures'
import { mainApi } from '@/services/mainApi'
import type { PackageForecast, PackageForecastResult } from '@/services/mainApi/types'
import { showToast } from '@/utils/messages'

import { receivingWarehouse, type ReceivingWarehouse } from './forecast'

interface Forecaster {
  /** What the member reads when no reason came back. */
  failureKey: string
  onSaved: (results: PackageForecastResult[]) => void
}

/** Sends forecasts, one lot at a time, and tells what became of them. */
export function useSendForecasts({ failureKey, onSaved }: Forecaster) {
  const sending = useRef(false)
  const [busy, setBusy] = useState(false)

  /** Without a warehouse of the member's choice the shop's own one receives the parcels. */
  const send = async (
    build: (warehouse: ReceivingWarehouse) => PackageForecast[],
    chosen?: ReceivingWarehouse,
  ) => {
    if (sending.current) return showToast($t('messages.didNotReSubmit'))
    sending.current = true
    setBusy(true)
    try {
      const warehouse = chosen ?? (await receivingWarehouse())
      if (!warehouse) return
      const { success, msg, data } = await mainApi.packageSave({ param: build(warehouse) })
      if (success) onSaved(data ?? [])
      else showToast(msg || $t(failureKey))
    } catch (error) {
      showToast(failureText(error, failureKey))
    } finally {
      sending.current = false
      setBusy(false)
    }
  }
  return { busy, send }
}
