import { multiplication, parseAmount } from '@/base/decimal'
import { $t } from '@/i18n/language'
import type { Flag, Id } from '@/services/mainApi/types'
import type { TbGlobalPurchaseOrder, TbGlobalPurchaseOrderLine } from '@/services/mallApi/types'

// Refunds of purchased goods: who may ask for one, and how far one is.

/** Where the goods are, as the refund service counts it. */
const goodsStatusOf = ({ orderStatus }: TbGlobalPurchaseOrderLine) =>
  orderStatus === 'WAIT_SELLER_SEND_GOODS' ? 1 : orderStatus === 'WAIT_BUYER_CONFIRM_GOODS' ? 4 : 2

/** Paid goods for which no refund has been asked. */
export const mayAskRefund = (
  { status }: TbGlobalPurchaseOrder,
  { refundResult, orderStatus }: TbGlobalPurchaseOrderLine,
) => ['1', '2'].includes(String(status)) && !refundResult && orderStatus !== 'WAIT_BUYER_P'

export type RefundParams = {
  purchaseOrderLineId?: Id
  detailId?: Id
  goodsStatus: number
  isInnerPurchase?: Flag
}

export const refundParams = (
  { isPurchaseAudit }: TbGlobalPurchaseOrder,
  line: TbGlobalPurchaseOrderLine,
): RefundParams => ({
  purchaseOrderLineId: line.subPurchaseOrderId || line.purchasePlatformSubOuterOrderId,
  detailId: line.id,
  goodsStatus: goodsStatusOf(line),
  isInnerPurchase: isPurchaseAudit,
})

/** A typed amount of yuan in fen; nothing when it is no such amount. */
export function parseFen(typed: string): number | undefined {
  const fen = multiplication(parseAmount(typed), 100)
  return Number.isInteger(fen) && fen > 0 ? fen : undefined
}

const states: Record<string, string> = {
  0: 'unApply',
  10: 'buyerHasApplied',
  20: 'waitSellerAgree',
  30: 'waitBuyerReturnGoods',
  100: 'refundSuccess',
  [-10]: 'sellerUnAgreedRefund',
  [-20]: 'refundClose',
}

/** The member has to send the goods back. */
export const isReturnDue = (refundStatus?: Id) => Number(refundStatus) === 20

/** How far a refund is, in words; nothing for a state that has no name. */
export function refundStateText(refundStatus?: Id): string | undefined {
  const name = states[String(refundStatus)]
  return name && $t(`text.tbGlobal.${name}`)
}

/** Whether something is still to happen. Lists know this from numbers alone. */
export const isRefundOpen = (refundStatus?: Id) => ![100, -10, -20].includes(refundStatus as number)
