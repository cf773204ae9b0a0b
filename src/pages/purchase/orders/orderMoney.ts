import { addition, division } from '@/base/decimal'
import type {
  TbGlobalOrderStatus,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderLine,
} from '@/services/mallApi/types'

/** The total of an order in fen, including the commission. */
export const totalOfOrder = ({ purchaseMoney, commissionFee }: TbGlobalPurchaseOrder) =>
  addition(purchaseMoney, commissionFee)

/** The price paid per piece, in fen. */
export const paidUnitPrice = ({ purchaseMoney, quantity }: TbGlobalPurchaseOrderLine) =>
  Number(quantity) ? division(purchaseMoney, quantity) : 0

const cancellable: (TbGlobalOrderStatus | undefined)[] = ['WAIT_BUYER_P', 'BULIDING']

export const isUnpaid = (order?: TbGlobalPurchaseOrder) => order?.orderStatus === 'WAIT_BUYER_P'
export const canBeCancelled = (order?: TbGlobalPurchaseOrder) => cancellable.includes(order?.orderStatus)
