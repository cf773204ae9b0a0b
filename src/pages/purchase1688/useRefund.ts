import { useState } from 'react'

import { addition } from '@/base/decimal'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import type { CancelReason } from '@/pages/purchase/orders/OrderCancelPanel'
import { notifyOrdersChanged } from '@/pages/purchase/payments'
import { createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { AlibabaPurchaseOrder } from '@/services/mallApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { orderView, originalOrder } from './market'

/** Returns the fields that identify the order in refund requests, or `undefined` if some are missing. */
function refundOf({ orderIdAlibaba, orderStatus = '', detailResults = [] }: AlibabaPurchaseOrder) {
  const orderEntryIds = detailResults.flatMap(({ id }) => id ?? [])
  if (!orderIdAlibaba || !orderEntryIds.length || orderEntryIds.length < detailResults.length)
    return undefined
  return { orderId: orderIdAlibaba, orderEntryIds, goodsStatus: orderStatus }
}

/** Requests a refund of a whole order exactly once. */
const submitRefund = createIdempotentSubmit({
  key: ({ outerOrderId }: { outerOrderId: Id; reasonId: string }) => `refund of ${outerOrderId}`,
  /** Loads the refund state of each line. */
  async load({ outerOrderId }, options) {
    const reply = await orderView(outerOrderId).orders({}, options)
    const [order] = reply.data?.dataList ?? []
    if (!order) throw reply
    return (originalOrder(order).detailResults ?? []).map(({ refundStatus }) => refundStatus ?? '')
  },
  toSnapshot: (states) => states.join(),
  find: (states, before) => states.join() !== before || undefined,
  // An order can be refunded only once, also if the member uses several devices.
  beforeSend: async (states) => (states.some(Boolean) ? { outcome: 'earlier', found: true } : undefined),
})

/** Requests a refund of a whole order: loads the possible reasons, then sends the selected one. */
export function useRefund(order: AlibabaPurchaseOrder | undefined, reload: () => void) {
  const [reasons, setReasons] = useState<CancelReason[]>([])
  // Not derived from `reasons`: the reasons stay visible while the panel closes.
  const [isOpen, setIsOpen] = useState(false)
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  async function begin() {
    const refund = order && refundOf(order)
    if (!refund) return showToast($t('orderDetail.cannotRefund'))
    try {
      const reply = await mallApi.alibabaTradeGetRefundReasonList({ param: refund })
      if (!isScreenActive()) return
      // An error response doesn't mean that the order can't be refunded.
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
      notifyOrdersChanged()
      reload()
    }
    const isRequested = showSubmitResult(result, {
      successKey: 'common.messages.submitSuccess',
      errorKey: 'orderDetail.refundFailed',
      openRecords: showOrder,
    })
    if (isRequested) showOrder()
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
