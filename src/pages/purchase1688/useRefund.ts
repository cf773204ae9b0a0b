import { useState } from 'react'

import { addition } from '@/base/decimal'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import type { CancelReason } from '@/pages/purchase/orders/OrderCancelPanel'
import { createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { AlibabaPurchaseOrder } from '@/services/mallApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { orderView, ownRecord } from './market'

/** What the marketplace is told about an order whose money the member wants back; nothing when it is not known. */
function refundOf({ orderIdAlibaba, orderStatus = '', detailResults = [] }: AlibabaPurchaseOrder) {
  const orderEntryIds = detailResults.flatMap(({ id }) => id ?? [])
  if (!orderIdAlibaba || !orderEntryIds.length || orderEntryIds.length < detailResults.length)
    return undefined
  return { orderId: orderIdAlibaba, orderEntryIds, goodsStatus: orderStatus }
}

/** Asks for the money of a whole order, once. */
const submitRefund = createIdempotentSubmit({
  key: ({ outerOrderId }: { outerOrderId: Id; reasonId: string }) => `refund of ${outerOrderId}`,
  /** How far the refund of each line is. */
  async load({ outerOrderId }, how) {
    const reply = await orderView(outerOrderId).orders({}, how)
    const [order] = reply.data?.dataList ?? []
    if (!order) throw reply
    return (ownRecord(order).detailResults ?? []).map(({ refundStatus }) => refundStatus ?? '')
  },
  toSnapshot: (states) => states.join(),
  find: (states, before) => states.join() !== before || undefined,
  // The money of an order can be asked back once, on whatever device.
  beforeSend: async (states) => (states.some(Boolean) ? { outcome: 'earlier', found: true } : undefined),
})

/** Asks for the money of a whole order: first for which reasons that can be, then for one of them. */
export function useRefund(order: AlibabaPurchaseOrder | undefined, reload: () => void) {
  const [reasons, setReasons] = useState<CancelReason[]>([])
  // The reasons stay while the panel slides away.
  const [isOpen, setIsOpen] = useState(false)
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  async function begin() {
    const refund = order && refundOf(order)
    if (!refund) return showToast($t('orderDetail.cannotRefund'))
    try {
      const reply = await mallApi.alibabaTradeGetRefundReasonList({ param: refund })
      if (!isScreenActive()) return
      // That does not say that the order cannot be refunded.
      if (reply.success === false) return showError(reply, 'orderDetail.refundFailed')
      const found = reply.data?.reasons ?? []
      if (!found.length) return showToast($t('orderDetail.cannotRefund'))
      setReasons(found.map(({ id, name }) => ({ key: String(id), value: name })))
      setIsOpen(true)
    } catch (error) {
      showError(error)
    }
  }

  async function submit({ key, value }: CancelReason) {
    const refund = order && refundOf(order)
    if (!refund) return
    const { outerOrderId, detailResults = [], shippingFee = 0 } = order
    const param = {
      ...refund,
      disputeRequest: 'refund' as const,
      applyPayment: detailResults.reduce((sum, { purchaseMoney }) => addition(sum, purchaseMoney), 0),
      applyCarriage: Number(shippingFee),
      applyReasonId: key,
      description: value,
      vouchers: [],
    }
    const result = await submitRefund({ outerOrderId: outerOrderId!, reasonId: key }, () =>
      mallApi.qzOrder1688CreateRefund({ param }, { quiet: true }),
    )
    const showOrder = () => {
      setIsOpen(false)
      reload()
    }
    const isAsked = showSubmitResult(result, {
      done: 'common.messages.submitSuccess',
      refused: 'orderDetail.refundFailed',
      openRecords: showOrder,
    })
    if (isAsked) showOrder()
  }

  return {
    reasons,
    isOpen,
    busy,
    begin: () => void run(begin),
    submit: (reason: CancelReason) => void run(() => submit(reason)),
    close: () => setIsOpen(false),
  }
}
