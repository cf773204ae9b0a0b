import { isUnpaid } from '@/pages/purchase/orders/orderMoney'
import { alibaba, ownRecord } from '@/pages/purchase1688/market'
import { Order1688Item } from '@/pages/purchase1688/Order1688Item'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { OrderButtons } from './OrderButtons'

interface WholesaleOrderProps {
  order: TbGlobalPurchaseOrder
  /** Gets the order's number at the marketplace. */
  onClick: (outerOrderId?: string) => void
}

/** A purchase order of 1688 goods in the list of all platforms. */
export function WholesaleOrder({ order, onClick }: WholesaleOrderProps) {
  const own = ownRecord(order)
  const isOpen = isUnpaid(order)
  return (
    <Order1688Item options={own} onClick={() => onClick(own.outerOrderId)}>
      <OrderButtons
        order={order}
        market={alibaba}
        canPay={isOpen}
        canCancel={isOpen}
        cancel={(cancelReason, remark) =>
          alibaba.cancel({ purchaseId: order.purchaseId, cancelReason, remark })
        }
      />
    </Order1688Item>
  )
}
