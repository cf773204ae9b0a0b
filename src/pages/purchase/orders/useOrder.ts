import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { createSessionCheck } from '@/base/session'
import { useOnForeground } from '@/components/useOnForeground'
import { useRaceGuard } from '@/components/useRaceGuard'
import { useScreenFocus } from '@/components/useScreenFocus'
import type { Market } from '@/pages/goods/market'
import { mallApi } from '@/services/mallApi'
import type { Id } from '@/services/mainApi/types'
import type {
  TbGlobalLogisticsDetail,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderDetail,
} from '@/services/mallApi/types'

import { isPaidSince, loadOrders, useOnOrdersChanged } from '../payments'
import { parcelsOfOrder, parseOrderDetail } from '../purchaseActions'

const pollIntervalMs = 5000

interface OrderState {
  order?: TbGlobalPurchaseOrder
  /** The order's parcels, once there are any. */
  detail?: TbGlobalPurchaseOrderDetail
  /** Tracking of the first parcel. */
  track?: TbGlobalLogisticsDetail
  loading: boolean
  failed: boolean
  error?: unknown
  /** Whether the member has cancelled or paid the order since it was loaded. */
  isOutdated: boolean
}

export interface OrderIds {
  purchaseId?: Id
  orderId?: Id
}

const stateAfterError = (now: OrderState, error: unknown): OrderState => ({
  ...now,
  loading: false,
  failed: true,
  error,
  isOutdated: now.isOutdated || isPaidSince(now.order),
})

/**
 * Loads a purchase order whenever its screen gets focus, the app returns to the foreground or an order has changed.
 * While the marketplace is still placing the order, it polls.
 */
export function useOrder({ purchaseId, orderId }: OrderIds, market: Market) {
  const [state, setState] = useState<OrderState>({ loading: true, failed: false, isOutdated: false })
  const patch = (changes: Partial<OrderState>) => setState((now) => ({ ...now, ...changes }))
  const startLoad = useRaceGuard()
  const isLoading = useRef(false)

  async function load() {
    const isLatest = startLoad()
    const isSameSession = createSessionCheck()
    const isCurrent = () => isLatest() && isSameSession()
    isLoading.current = true
    patch({ loading: true, failed: false })
    try {
      const query = { pageNo: -1, pageSize: 1, purchaseId, orderId, __time: Date.now() }
      // Without an id, the back end would return any order of the member.
      const page = purchaseId || orderId ? await loadOrders(query, market) : undefined
      if (!isCurrent()) return
      const order = page?.orders[0]
      setState((now) =>
        order
          ? { ...now, loading: false, order, isOutdated: false }
          : stateAfterError(now, { success: false }),
      )
      if (!order || !market.parcels) return

      const parcels = await market.parcels(order)
      // After an error response, the known parcels and their tracking stay.
      if (!parcels.success || !isCurrent()) return
      const detail = parseOrderDetail(parcels)
      patch({ detail })
      const lineId = parcelsOfOrder(detail)[0]?.purchaseOrderLineId
      if (!lineId) return
      const { success, data } = await mallApi.getLogisticsDetail({ purchaseOrderLineId: lineId })
      if (success && isCurrent()) patch({ track: data?.pnmLogisticsDetails?.[0] })
    } catch (error) {
      console.warn('Failed to load an order or its tracking:', String(error))
      if (isCurrent()) setState((now) => (now.loading ? stateAfterError(now, error) : now))
    } finally {
      if (isLatest()) isLoading.current = false
    }
  }

  const focused = useScreenFocus()
  const reload = useEffectEvent(() => void load())
  useEffect(() => (focused ? reload() : undefined), [focused])
  useOnForeground(() => void load())
  useOnOrdersChanged(() => void load(), [0, 2000])

  const isBuilding = state.order?.orderStatus === 'BULIDING'
  useEffect(() => {
    if (!isBuilding) return
    // Don't poll while a request is in flight: responses slower than the interval would always be dropped as stale.
    const timer = setInterval(() => !isLoading.current && reload(), pollIntervalMs)
    return () => clearInterval(timer)
  }, [isBuilding])

  return { ...state, reload: load, markOutdated: () => patch({ isOutdated: true }) }
}
