import { refreshLists } from '@/components/refreshLists'
import { useBusy } from '@/components/useBusy'
import { useIsHere } from '@/components/useIsHere'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PackageForecast, PackageForecastResult } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

import { receivingWarehouse, type ReceivingWarehouse } from './forecast'

interface Forecasts {
  build: (warehouse: ReceivingWarehouse) => PackageForecast[]
  /** Without one of the member's choice the shop's own receives the parcels. */
  warehouse?: ReceivingWarehouse
  /** What the member reads when no reason came back. */
  failureKey: string
  /** Empties the form that they came from. */
  onSaved: (results: PackageForecastResult[]) => void
}

/** In one line what became of forecasts: the first that was refused, or that all went well. */
function outcomeOf(results: PackageForecastResult[]): string {
  const refused = results.find(({ status }) => !status)
  if (!refused) return $t('messages.saveSuccess')
  return `${refused.firstWaybillNo}: ${getTransfersTextByKey(refused.message)}`
}

/** Sends forecasts, one lot at a time for the whole screen, and tells what became of them. */
export function useSendForecasts(showResults: (results: PackageForecastResult[]) => void) {
  const [busy, run] = useBusy()
  const isHere = useIsHere()

  const send = ({ build, warehouse: chosen, failureKey, onSaved }: Forecasts) =>
    run(async () => {
      try {
        const warehouse = chosen ?? (await receivingWarehouse())
        if (!warehouse) return
        const reply = await mainApi.packageSave({ param: build(warehouse) })
        if (!reply.success) return tellFailure(reply, failureKey)
        const results = reply.data ?? []
        onSaved(results)
        if (isHere()) return showResults(results)
        showToast(outcomeOf(results))
      } catch (error) {
        tellFailure(error, failureKey)
      }
      refreshLists()
    })
  return { busy, send }
}

export type ForecastSender = ReturnType<typeof useSendForecasts>
