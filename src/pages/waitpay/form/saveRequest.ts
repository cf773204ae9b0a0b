import { simplified } from '@/base/chineseScript'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { WaitPayOrder, WaitPayOrderSaveParam } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

/** Equal for requests of the same thing. The back end may answer in the other Chinese script. */
const fingerprintOf = ({ itemLink, itemTitle, waitPayMoney, waitPayPicLink }: Partial<WaitPayOrder>) =>
  JSON.stringify([
    itemLink?.trim(),
    simplified(itemTitle).trim(),
    Number(waitPayMoney),
    simplified(waitPayPicLink).trim(),
  ])

/** Another warehouse or remark is another wish, though the row on file is not known by them. */
interface Wish extends Pick<WaitPayOrderSaveParam, 'orderSource' | 'address' | 'remark'> {
  trace: string
}

const addRequest = createIdempotentSubmit({
  key: 'purchase request',
  ...newEntryRules({
    async list({ orderSource }: Wish, how): Promise<WaitPayOrder[]> {
      const param = { pageNo: 1, pageSize: 20, orderSource }
      return unwrapData(await mallApi.queryWaitPayOrderList({ param }, how))?.dataList ?? []
    },
    idOf: ({ id }) => id,
    find: (added, { trace }) => added.find((row) => fingerprintOf(row) === trace),
  }),
})

/** Files a purchase request, once for one try of the member. The same item may well be asked for again. */
export function saveRequest(request: WaitPayOrderSaveParam) {
  const { orderSource, address, remark } = request
  return addRequest({ orderSource, address, remark, trace: fingerprintOf(request) }, () =>
    mallApi.saveWaitPayOrder({ param: request }),
  )
}

/** Tells the member what has become of a request, and where to go from there. */
export function showRequestResult(
  filing: SubmitResult,
  { back, openList }: { back: () => void; openList: () => void },
) {
  const isFiled = showSubmitResult(filing, {
    title: 'waitPay.applyClientBuyFail',
    refused: 'waitPay.applyClientBuyFailTip',
    openRecords: openList,
  })
  if (!isFiled) return
  showAlert($t('waitPay.applyClientBuySuccess'), $t('WaitPay.applyClientBuySuccessTip1'), [
    { text: $t('actions.back'), onPress: back },
    { text: $t('actions.viewOrderList'), onPress: openList },
  ])
}
