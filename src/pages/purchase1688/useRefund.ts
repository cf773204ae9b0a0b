import { useState } from 'react'

import { addition } from '@/base/decimal'
import { useBusy } from '@/components/useBusy'
import { useIsHere } from '@/components/useIsHere'
import { $t } from '@/i18n/language'
import type { CancelReason } from '@/pages/purchase/orders/OrderCancelPanel'
import { mallApi } from '@/services/mallApi'
import type { AlibabaPurchaseOrder } from '@/services/mallApi/types'
import { sendOrLook } from '@/services/sendOrLook'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

import { orderView, ownRecord } from './market'

/** What the marketplace is told about an order whose money the member wants back; nothing when it is not known. */
function refundOf({ orderIdAlibaba, orderStatus = '', detailResults = [] }: AlibabaPurchaseOrder) {
  const orderEntryIds = detailResults.flatMap(({ id }) => id ?? [])
  if (!orderIdAlibaba || !orderEntryIds.length || orderEntryIds.length < detailResults.length)
    return undefined
  return { orderId: orderIdAlibaba, orderEntryIds, goodsStatus: orderStatus }
}

/** Whether its money is being asked back by now. */
async function hasRefund({ outerOrderId }: AlibabaPurchaseOrder) {
  const { data } = await orderView(outerOrderId!).orders({})
  const [order] = data?.dataList ?? []
  return Boolean(order && ownRecord(order).detailResults?.every(({ refundStatus }) => refundStatus))
}

/** Asks for the money of a whole order: first for which reasons that can be, then for one of them. */
export function useRefund(order: AlibabaPurchaseOrder | undefined, reload: () => void) {
  const [reasons, setReasons] = useState<CancelReason[]>([])
  // The reasons stay while the panel slides away.
  const [isOpen, setIsOpen] = useState(false)
  const [busy, run] = useBusy()
  const isHere = useIsHere()

  async function begin() {
    const refund = order && refundOf(order)
    if (!refund) return showToast($t('orderDetail.cannotRefund'))
    try {
      const reply = await mallApi.alibabaTradeGetRefundReasonList({ param: refund })
      if (!isHere()) return
      // That does not say that the order cannot be refunded.
      if (reply.success === false) return tellFailure(reply, 'orderDetail.refundFailed')
      const found = reply.data?.reasons ?? []
      if (!found.length) return showToast($t('orderDetail.cannotRefund'))
      setReasons(found.map(({ id, name }) => ({ key: String(id), value: name })))
      setIsOpen(true)
    } catch (error) {
      tellFailure(error)
    }
  }

  async function submit({ key, value }: CancelReason) {
    const refund = order && refundOf(order)
    if (!refund) return
    const { detailResults = [], shippingFee = 0 } = order
    try {
      const param = {
        ...refund,
        disputeRequest: 'refund' as const,
        applyPayment: detailResults.reduce((sum, { purchaseMoney }) => addition(sum, purchaseMoney), 0),
        applyCarriage: Number(shippingFee),
        applyReasonId: key,
        description: value,
        vouchers: [],
      }
      const reply = await sendOrLook(
        () => mallApi.qzOrder1688CreateRefund({ param }, { quiet: true }),
        () => hasRefund(order),
      )
      if (!reply.success) {
        return showToast(getTransfersTextByKey(reply.msg) || $t('orderDetail.refundFailed'))
      }
      showToast($t('common.messages.submitSuccess'))
    } catch (error) {
      tellFailure(error)
    }
    // Also after a lost answer: the order shows whether there is a refund.
    setIsOpen(false)
    reload()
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
