import { alibaba } from '@/pages/purchase1688/market'
import { Order1688Item } from '@/pages/purchase1688/Order1688Item'
import type { AlibabaPurchaseOrder, TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { OrderButtons } from './OrderButtons'

interface WholesaleOrderProps {
  order: TbGlobalPurchaseOrder & AlibabaPurchaseOrder
  onClick: () => void
}

/** A purchase order of 1688 goods in the list of all platforms. */
export function WholesaleOrder({ order, onClick }: WholesaleOrderProps) {
  const isUnpaid = String(order.payStatus) === '0'
  return (
    <Order1688Item options={order} onClick={onClick}>
      <OrderButtons
        order={order}
        market={alibaba}
        canPay={isUnpaid}
        canCancel={isUnpaid}
        cancel={(cancelReason, remark) =>
          alibaba.cancel({ purchaseId: order.purchaseId, cancelReason, remark })
        }
      />
    </Order1688Item>
  )
}
