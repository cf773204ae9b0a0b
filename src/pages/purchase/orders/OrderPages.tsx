import { useEffect, useEffectEvent, useRef, useState, type ReactElement } from 'react'
import { View, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { space } from '@/components/style'
import { useOnForeground } from '@/components/useOnForeground'
import { $t } from '@/i18n/language'
import { taobao, type Market } from '@/pages/goods/market'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { loadOrders, useOnOrdersChanged } from '../payments'
import { CancelOrder } from './CancelOrder'
import { OrderCard } from './OrderCard'
import { canBeCancelled } from './orderMoney'

export interface OrderPagesProps {
  /** Filters of the order list. A new object restarts the list. */
  filters: object
  /** Returns the filters for the reload after an order has changed. Defaults to the current filters. */
  filtersAfterChange?: () => object
  market?: Market
  /** Renders an order. Defaults to `OrderCard`. */
  renderOrder?: (order: TbGlobalPurchaseOrder, onCancel: () => void) => ReactElement
}

const keyOf = ({ id, purchaseId }: TbGlobalPurchaseOrder) => String(id ?? purchaseId)

/** A list of purchase orders that reloads after payments and cancellations. */
export function OrderPages({ filters, filtersAfterChange, market = taobao, renderOrder }: OrderPagesProps) {
  const { bottom } = useSafeAreaInsets()
  const currentFilters = useRef(filters)
  const list = useList<TbGlobalPurchaseOrder>({
    pageSize: 5,
    hasOwnRetry: true,
    fetchData: async ({ pageNum, pageSize }) => {
      const page = await loadOrders({ ...currentFilters.current, pageNo: pageNum - 2, pageSize }, market)
      return page ? { data: { list: page.orders, total: page.total } } : { error: { success: false } }
    },
  })
  const start = useEffectEvent(() => {
    currentFilters.current = filters
    list.getList({}, true)
  })
  useEffect(() => start(), [filters])
  const refresh = () => void list.refresh({ rows: list.items.length })
  useOnForeground(refresh)
  useOnOrdersChanged(() => {
    currentFilters.current = filtersAfterChange?.() ?? currentFilters.current
    refresh()
  })

  const [cancelled, setCancelled] = useState<TbGlobalPurchaseOrder>()
  // A cancellation may have taken effect although its response was lost: the panel closes once the reloaded order can
  // no longer be cancelled.
  const current = cancelled && list.items.find((order) => keyOf(order) === keyOf(cancelled))
  return (
    <>
      <PagedList
        list={list}
        keyOf={keyOf}
        renderRow={(order) => (
          <View style={styles.row}>
            {renderOrder?.(order, () => setCancelled(order)) ?? (
              <OrderCard order={order} onCancel={setCancelled} market={market} />
            )}
          </View>
        )}
        empty={<Empty iconType="goods" tipText={!list.failed && $t('text.noGoods')} />}
        onEndReachedThreshold={0.2}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingTop: space.m, paddingBottom: bottom }}
      />
      <CancelOrder
        order={canBeCancelled(current) ? current : undefined}
        onClose={() => setCancelled(undefined)}
        market={market}
      />
    </>
  )
}

const styles = StyleSheet.create({ row: { paddingHorizontal: space.m, paddingBottom: space.m } })
