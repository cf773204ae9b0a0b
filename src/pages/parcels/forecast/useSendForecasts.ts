import { isOn } from '@/base/json'
import { refreshLists } from '@/components/refreshLists'
import { useBusy } from '@/components/useBusy'
import { useIsHere } from '@/components/useIsHere'
import { useSendOnce } from '@/components/useSendOnce'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PackageForecast, PackageForecastResult } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

import { receivingWarehouse, type ReceivingWarehouse } from './forecast'
import { forecast } from '../model'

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

/** Which of these numbers are expected by now. */
async function expectedOf(numbers: string[]): Promise<string[]> {
  const newest = { pageNum: 1, hasNextPage: true, pageSize: Math.max(20, numbers.length) }
  const filters = { descList: ['forecast_time'], packageStatusList: [forecast] }
  const { data } = await mainApi.getPackageList({ ...newest, ...filters })
  if (!data) throw new Error('no list of parcels')
  const expected = new Set(data.list?.map(({ firstWaybillNo }) => String(firstWaybillNo)))
  return numbers.filter((number) => expected.has(number))
}

/** Sends forecasts, one lot at a time for the whole screen, and tells what became of them. */
export function useSendForecasts(showResults: (results: PackageForecastResult[]) => void) {
  const [busy, run] = useBusy()
  const isHere = useIsHere()
  const sendOnce = useSendOnce()

  const send = ({ build, warehouse: chosen, failureKey, onSaved }: Forecasts) =>
    run(async () => {
      try {
        const warehouse = chosen ?? (await receivingWarehouse())
        if (!warehouse) return
        const forecasts = build(warehouse)
        const numbers = forecasts.map(({ firstWaybillNo }) => firstWaybillNo)
        let results: PackageForecastResult[] = []
        // What has arrived although its answer got lost would be refused as known: only the rest is sent again.
        let arrived: string[] = []
        const reply = await sendOnce(
          async () => {
            const param = forecasts.filter(({ firstWaybillNo }) => !arrived.includes(firstWaybillNo))
            const answer = await mainApi.packageSave({ param })
            results = (answer.data ?? []).map((result) => ({ ...result, status: isOn(result.status) }))
            return answer
          },
          async () => {
            arrived = await expectedOf(numbers)
            return numbers.length > 0 && arrived.length === numbers.length
          },
        )
        if (!reply.success) return tellFailure(reply, failureKey)
        results = [
          ...arrived.map((number) => ({ firstWaybillNo: number, status: true, message: '' })),
          ...results,
        ]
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
