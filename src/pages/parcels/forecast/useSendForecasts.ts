import { parseFlag } from '@/base/json'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { createIdempotentSubmit, extraRows, type SubmitResult } from '@/services/createIdempotentSubmit'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { PackageForecast, PackageForecastResult } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { notifyListsChanged } from '@/utils/notifyListsChanged'
import { needsSignIn } from '@/utils/signInPrompt'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { receivingWarehouse, type ReceivingWarehouse } from './forecast'
import { forecast } from '../model'

interface Forecasts {
  build: (warehouse: ReceivingWarehouse) => PackageForecast[]
  /** The warehouse that the member has selected. Default: the shop's receiving warehouse. */
  warehouse?: ReceivingWarehouse
  /** Translation key of the message if an error has no reason. */
  failureKey: string
  /** Called once the forecasts have been saved, to clear the form. */
  onSaved: (results: PackageForecastResult[]) => void
}

/** Summarises the results in one line: the first rejected forecast, or a success message. */
function summarise(results: PackageForecastResult[]): string {
  const rejected = results.find(({ status }) => !status)
  if (!rejected) return $t('messages.saveSuccess')
  return `${rejected.firstWaybillNo}: ${getTransfersTextByKey(rejected.message)}`
}

const numbersOf = (forecasts: PackageForecast[]) => forecasts.map(({ firstWaybillNo }) => firstWaybillNo)

/** Returns the waybill numbers of those forecasts that the back end has already. */
async function loadExisting(forecasts: PackageForecast[]): Promise<string[]> {
  const paging = { pageNum: 1, hasNextPage: true, pageSize: forecasts.length + extraRows }
  const filters = { descList: ['forecast_time'], packageStatusList: [forecast] }
  const reply = await retryOnce((options) =>
    mainApi.getPackageList({ ...paging, ...filters }, { ...options, untranslated: true, quiet: true }),
  )
  if (!reply.data) throw reply
  const expected = new Set(reply.data.list?.map(({ firstWaybillNo }) => String(firstWaybillNo)))
  return numbersOf(forecasts).filter((number) => expected.has(number))
}

/** Timeout in ms of the check before forecasts are sent. */
const checkTimeoutMs = 3000

/**
 * Like `loadExisting`, but resolves to `null` after an error or timeout. The check before sending isn't essential,
 * since the back end rejects duplicates.
 */
async function loadExistingInTime(forecasts: PackageForecast[]): Promise<string[] | null> {
  const timeout = new Promise<null>((resolve) => setTimeout(() => resolve(null), checkTimeoutMs))
  return Promise.race([loadExisting(forecasts), timeout]).catch((reason) => {
    if (needsSignIn(reason)) throw reason
    return null
  })
}

function addForecasts(forecasts: PackageForecast[]) {
  let isSent = false
  const add = createIdempotentSubmit({
    key: `forecast ${numbersOf(forecasts).join()}`,
    load: (input: PackageForecast[]) => (isSent ? loadExisting(input) : loadExistingInTime(input)),
    toSnapshot: (expected) => expected,
    find(expected, before) {
      const arrived = expected?.filter((number) => !before?.includes(number))
      if (!arrived?.length) return
      if (!before) throw new Error('The parcels may have been forecast before')
      return arrived
    },
  })
  return add(forecasts, () => {
    isSent = true
    return mainApi.packageSave({ param: forecasts })
  })
}

interface Forecasted {
  result: SubmitResult
  results: PackageForecastResult[]
}

async function saveForecasts(forecasts: PackageForecast[]): Promise<Forecasted> {
  const result = await addForecasts(forecasts)
  if (result.outcome !== 'added') return { result, results: [] }
  if (!result.found) {
    const responseResults: PackageForecastResult[] = result.reply?.data ?? []
    return { result, results: responseResults.map((one) => ({ ...one, status: parseFlag(one.status) })) }
  }
  const arrived = new Set(result.found)
  const results = [...arrived].map((number) => ({ firstWaybillNo: number, status: true, message: '' }))
  // Forecasts that the back end doesn't list were rejected. They are sent again to get the reason.
  const rest = forecasts.filter(({ firstWaybillNo }) => !arrived.has(firstWaybillNo))
  const retried = rest.length ? await saveForecasts(rest) : undefined
  const rejected = retried?.results.length
    ? retried.results
    : rest.map(({ firstWaybillNo }) => ({
        firstWaybillNo,
        status: false,
        message: $t('common.operationFailed'),
      }))
  return { result, results: [...results, ...rejected] }
}

const openParcels = () => navigationService.navigate('PackageManage', { screen: 'PackageScreen' })

/** Returns a function that sends forecasts and shows the results. Only one batch can be sent at a time. */
export function useSendForecasts(showResults: (results: PackageForecastResult[]) => void) {
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  const send = ({ build, warehouse: selectedWarehouse, failureKey, onSaved }: Forecasts) =>
    run(async () => {
      try {
        const warehouse = selectedWarehouse ?? (await receivingWarehouse())
        if (!warehouse) return
        const { result, results } = await saveForecasts(build(warehouse))
        if (!showSubmitResult(result, { errorKey: failureKey, openRecords: openParcels }))
          return notifyListsChanged()
        onSaved(results)
        if (isScreenActive()) return showResults(results)
        showToast(summarise(results))
      } catch (error) {
        showError(error, failureKey)
      }
      notifyListsChanged()
    })
  return { busy, send }
}

export type ForecastSender = ReturnType<typeof useSendForecasts>
