import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { taobao, type Market } from '@/pages/goods/market'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { cancelOrder } from '../purchaseActions'
import { OrderCancelPanel } from './OrderCancelPanel'

interface CancelOrderProps {
  /** The order to be cancelled. The panel is open while it is set. */
  order?: TbGlobalPurchaseOrder
  onClose: () => void
  /** Called after each attempt: even after an error, the order may have been cancelled. */
  onChanged?: () => void
  titleKey?: string
  withLines?: boolean
  market?: Market
}

/** Asks for a reason, then cancels the order. */
export function CancelOrder({
  order,
  onClose,
  onChanged,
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
          if (!order) return
          const isSent = await cancelOrder(order, { reason: value, text, withLines }, market)
          onChanged?.()
          if (isSent) onClose()
        })
      }
    />
  )
}
