import { addition } from '@/base/decimal'
import type { TbGlobalOrderStatus, TbGlobalPurchaseOrder } from '@/services/mallApi/types'

/** What the member pays for an order, in fen. */
export const totalOfOrder = ({ purchaseMoney, commissionFee }: TbGlobalPurchaseOrder) =>
  addition(purchaseMoney, commissionFee)

const cancellable: (TbGlobalOrderStatus | undefined)[] = ['WAIT_BUYER_P', 'BULIDING']

export const isUnpaid = (order?: TbGlobalPurchaseOrder) => order?.orderStatus === 'WAIT_BUYER_P'
export const canBeCancelled = (order?: TbGlobalPurchaseOrder) => cancellable.includes(order?.orderStatus)
