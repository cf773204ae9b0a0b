/*
 * Combines the shared 1688 order card with the pay and cancel buttons of this list. The card
 * displays the record that `originalOrder` extracts, while the buttons work on the purchase order
 * itself.
 */
import { isUnpaid } from '@/pages/purchase/orders/orderMoney'
import { alibaba, originalOrder } from '@/pages/purchase1688/market'
import { Order1688Item } from '@/pages/purchase1688/Order1688Item'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { OrderButtons } from './OrderButtons'

/**
 * `onClick` may receive `undefined`, since a record can lack its `outerOrderId`.
 */
interface WholesaleOrderProps {
  order: TbGlobalPurchaseOrder
  /** Called with the order's number on 1688. */
  onClick: (outerOrderId?: string) => void
}

/** A 1688 order in the list of all marketplaces. */
export function WholesaleOrder({ order, onClick }: WholesaleOrderProps) {
  const record = originalOrder(order)
  // One flag governs both buttons, so an order can be cancelled here exactly as long as it can be
  // paid.
  const isOpen = isUnpaid(order)
  return (
    <Order1688Item options={record} onClick={() => onClick(record.outerOrderId)}>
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
