import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { taobao, type Market } from '@/pages/goods/market'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { cancelOrder } from '../purchaseActions'
import { OrderCancelPanel } from './OrderCancelPanel'

interface CancelOrderProps {
  /** The order that the member wants to cancel; the panel shows while there is one. */
  order?: TbGlobalPurchaseOrder
  onClose: () => void
  titleKey?: string
  withLines?: boolean
  market?: Market
}

/** Cancels an order for the reason that the member picks. */
export function CancelOrder({
  order,
  onClose,
  titleKey = 'orderList.cancelOrderTitle',
  withLines,
  market = taobao,
}: CancelOrderProps) {
  const [busy, run] = useBusy()
  return (
    <OrderCancelPanel
      visible={Boolean(order)}
      popupTitle={$t(titleKey)}
      busy={busy}
      onClose={onClose}
      onSubmit={({ value }, text) =>
        void run(async () => {
          if (order && (await cancelOrder(order, { reason: value, text, withLines }, market))) onClose()
        })
      }
    />
  )
}
