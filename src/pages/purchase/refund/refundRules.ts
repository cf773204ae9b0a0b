import { multiplication, parseAmount } from '@/base/decimal'
import { $t } from '@/i18n/language'
import type { Flag, Id } from '@/services/mainApi/types'
import type { TbGlobalPurchaseOrder, TbGlobalPurchaseOrderLine } from '@/services/mallApi/types'

// Rules for refunds of purchased goods.

/** Converts the state of an order line to the refund service's code for the location of the goods. */
const goodsStatusOf = ({ orderStatus }: TbGlobalPurchaseOrderLine) =>
  orderStatus === 'WAIT_SELLER_SEND_GOODS' ? 1 : orderStatus === 'WAIT_BUYER_CONFIRM_GOODS' ? 4 : 2

/** Whether a refund can be requested: the goods are paid, and no refund exists. */
export const canRequestRefund = (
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

/** Converts a typed amount of yuan to fen, or returns `undefined` if it is invalid. */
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

/** Whether the member has to return the goods. */
export const isReturnDue = (refundStatus?: Id) => Number(refundStatus) === 20

/** Returns the state of a refund as text, or `undefined` if the state is unknown. */
export function refundStateText(refundStatus?: Id): string | undefined {
  const name = states[String(refundStatus)]
  return name && $t(`text.tbGlobal.${name}`)
}

/** Whether the refund is still in progress. Only numbers are recognised as final states. */
export const isRefundOpen = (refundStatus?: Id) => ![100, -10, -20].includes(refundStatus as number)
