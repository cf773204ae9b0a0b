/*
 * Shows one paged list whose rows come from several sources, and draws each row with the card for
 * its `kind`. The two tab rows write to `filters`, and each change of that state loads the list
 * from the start. Changed orders, a return to the foreground and, on a refund tab, a return to
 * this screen refresh the list without touching the filters. The request cards share a single
 * voucher sheet, which they open through a ref.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { ListFooter } from '@/components/lists/ListFooter'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space } from '@/components/style'
import { ListTabs } from '@/components/tabs/ListTabs'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { parseMarketplaceCode } from '@/config/marketplaceTable'
import { $t } from '@/i18n/language'
import { useOnOrdersChanged } from '@/pages/purchase/payments'

import { FreightDeductPopup, type FreightDeductHandle } from './FreightDeductPopup'
import { allStates, platformIndex, platformTabs, statusTab, statusTabs } from './orderTabs'
import { loadRows, type ListFilters, type OrderRow } from './orderRows'
import { OrderTbGlobalItem } from './OrderTbGlobalItem'
import { OrderTbGlobalReFundItem } from './OrderTbGlobalReFundItem'
import { WaitPayGoodsItem } from './WaitPayGoodsItem'
import { WholesaleOrder } from './WholesaleOrder'

/** The member's purchase requests and purchase orders, with a tab per marketplace. */
export default function AllPlatformOrderList({ navigation, route }: ScreenProps<'AllPlatformOrderList'>) {
  const { bottom } = useSafeAreaInsets()
  const voucher = useRef<FreightDeductHandle>(null)
  // The route parameter sets the first marketplace only. A later change of the parameter does not
  // move the tabs.
  const [filters, setFilters] = useState<ListFilters>({
    platform: parseMarketplaceCode(route.params?.platformType),
    status: allStates.value,
  })
  const { platform, status } = filters
  const list = useList<OrderRow>({ pageSize: 10, fetchData: loadRows, hasOwnRetry: true })
  // The effect event sees the current `filters` and `list` without making them dependencies. If
  // `list` were a dependency, any render that gives a new object would load the list again.
  const start = useEffectEvent(() => list.getList(filters, true))
  // Compares `filters` by identity. Both tab rows set a new object, so choosing the current tab
  // again also loads the list again, provided the tab row reports it.
  useEffect(() => start(), [filters])

  // A last row of kind 'missing' marks a list that could not be loaded completely. It has no card
  // of its own, and the footer offers a retry in its place. On an empty list, `at(-1)` is
  // undefined and this is false.
  const isPartial = list.items.at(-1)?.kind === 'missing'

  // `void` drops the promise, so the hooks and cards that call this do not wait for the refresh.
  const reload = () => void list.refresh()
  useOnOrdersChanged(reload)
  // Not by the number of rows: a page contains those of several back-end lists.
  useOnForeground(() => void list.refresh({ allPages: true }))
  // Members may have changed a refund on its detail screen.
  useOnRefocus(() => statusTab(platform, status).only === 'refunds' && reload())

  // The switch narrows the type of `row.record`, so each card gets the record type it expects. A
  // new kind of row needs a case here.
  const renderCard = (row: OrderRow) => {
    switch (row.kind) {
      case 'taobao': {
        const { orderId, purchaseId } = row.record
        const open = () => navigation.navigate('OrderDetail', { orderId, purchaseId })
        return <OrderTbGlobalItem options={row.record} onClick={open} />
      }
      case 'refund': {
        const { refundId } = row.record
        const open = () => navigation.navigate('OrderDetailTbGlobalRefundDetail', { refundId })
        return <OrderTbGlobalReFundItem options={row.record} onClick={open} />
      }
      // This card passes the order id to `onClick` itself, while the two above call a function
      // that already holds their ids.
      case 'alibaba':
        return (
          <WholesaleOrder
            order={row.record}
            onClick={(orderId) => navigation.navigate('AlibabaOrderDetail', { orderId })}
          />
        )
      case 'request':
        // A request card can change its own order, so it gets `reload`. The sheet is reached
        // through the ref when the card is pressed, by which time it is mounted.
        return (
          <WaitPayGoodsItem
            options={row.record}
            orderSourceIdx={platformIndex(row.record.orderSource, platform)}
            onRefreshList={reload}
            onOpenFreightDeduct={(request) => voucher.current?.open(request)}
          />
        )
      case 'missing':
        return null
    }
  }

  // Keying the status tabs by `platform` mounts a new row for each marketplace, so no scroll
  // position carries over from the previous one. A change of marketplace passes the old status
  // through `statusTab`, so that the new filters take their status from that marketplace's tabs.
  // The voucher sheet is outside the list, so it does not depend on any row staying mounted.
  return (
    <View style={styles.screen}>
      <ScreenHeader leftWidth={tpx(40)} rightWidth={0}>
        <ListTabs
          tabs={platformTabs}
          current={platform}
          onChoose={(next) => setFilters({ platform: next, status: statusTab(next, status).value })}
        />
      </ScreenHeader>
      <View style={styles.states}>
        <ListTabs
          key={platform}
          filled
          tabs={statusTabs(platform)}
          current={status}
          onChoose={(next) => setFilters({ platform, status: next })}
        />
      </View>
      <PagedList
        list={list}
        renderRow={(row) => <View style={styles.row}>{renderCard(row)}</View>}
        footer={isPartial && !list.loading ? <ListFooter onRetry={reload} /> : undefined}
        empty={<Empty tipText={!list.failed && $t('text.noData')} />}
        onEndReachedThreshold={0.2}
        contentContainerStyle={{ paddingTop: space.m, paddingBottom: bottom }}
      />
      <FreightDeductPopup ref={voucher} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  states: { backgroundColor: colors.surface },
  row: { paddingHorizontal: space.m, paddingBottom: space.m },
})
