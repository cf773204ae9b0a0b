import { simplified } from '@/base/chineseScript'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { WaitPayOrder, WaitPayOrderSaveParam } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

/**
 * Returns a string that identifies the requested item. Texts are in simplified Chinese, since the back end may convert
 * them.
 */
const fingerprintOf = ({ itemLink, itemTitle, waitPayMoney, waitPayPicLink }: Partial<WaitPayOrder>) =>
  JSON.stringify([
    itemLink?.trim(),
    simplified(itemTitle).trim(),
    Number(waitPayMoney),
    simplified(waitPayPicLink).trim(),
  ])

/**
 * Requests with different `address` or `remark` are different requests, although the list is only searched for `trace`.
 */
interface RequestInput extends Pick<WaitPayOrderSaveParam, 'orderSource' | 'address' | 'remark'> {
  trace: string
}

const addRequest = createIdempotentSubmit({
  key: 'purchase request',
  ...newEntryRules({
    async list({ orderSource }: RequestInput, options): Promise<WaitPayOrder[]> {
      const param = { pageNo: 1, pageSize: 20, orderSource }
      const reply = await mallApi.queryWaitPayOrderList({ param }, { ...options, untranslated: true })
      return unwrapData(reply)?.dataList ?? []
    },
    idOf: ({ id }) => id,
    find: (added, { trace }) => added.find((row) => fingerprintOf(row) === trace),
  }),
})

/**
 * Submits a purchase request, without duplicates after a lost response. Members may request the same item again later.
 */
export function saveRequest(request: WaitPayOrderSaveParam) {
  const { orderSource, address, remark } = request
  return addRequest({ orderSource, address, remark, trace: fingerprintOf(request) }, () =>
    mallApi.saveWaitPayOrder({ param: request }),
  )
}

/** Shows the result of a submit, with buttons for the next step. */
export function showRequestResult(
  result: SubmitResult,
  { back, openList }: { back: () => void; openList: () => void },
) {
  const hasWorked = showSubmitResult(result, {
    titleKey: 'waitPay.applyClientBuyFail',
    errorKey: 'waitPay.applyClientBuyFailTip',
    openRecords: openList,
  })
  if (!hasWorked) return
  showAlert($t('waitPay.applyClientBuySuccess'), $t('WaitPay.applyClientBuySuccessTip1'), [
    { text: $t('actions.back'), onPress: back },
    { text: $t('actions.viewOrderList'), onPress: openList },
  ])
}
