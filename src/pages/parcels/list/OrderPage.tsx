/*
 * Shows shipping orders under tabs that stand for time ranges, with a search field and a count per
 * tab. The tab and the keyword feed `query`, which both the list request and the count request
 * use. A change of tab, keyword or member starts a new load, while a notice of changed lists
 * refreshes what is there. Orders whose payment has ended are overlaid with a changed copy at
 * render time, and the loaded items stay as they are.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $on, type Events } from '@/base/events'
import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import type { PageQuery } from '@/components/lists/listEngine'
import { useList } from '@/components/lists/useList'
import { Navbar } from '@/components/Navbar'
import { colors, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { useRaceGuard } from '@/components/useRaceGuard'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { OrderStatistics, ParcelOrder } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { getback } from '@/utils/navigation'

import { getTimeRange, orderTabs, type OrderTab } from './orderTabs'
import { ParcelSearch } from '../ParcelSearch'
import { cancelledStates, notifyListsChangedLater } from '../shippingOrder'
import { StyleDeclarationOrderItem } from './StyleDeclarationOrderItem'
import { WorkOrderDTOSPopup, type WorkOrderHandle } from './WorkOrderDTOSPopup'

/**
 * Rows per request; `useList` gets it as its page size.
 */
const pageSize = 10

/**
 * Passes the reply through the translation step, which is told the three fields of the rows in
 * `data.list` that need it. A new field that holds translation keys has to be added to this list.
 */
const fetchOrders = async (query: PageQuery, options: RequestOptions) =>
  transferKeysConfigToSetMap(
    {
      transferKeysConfig: ['warehouseName', 'logisticsName', 'lastTrajectoryDesc'].map((field) => [
        'data.list',
        field,
      ]),
    },
    await mainApi.queryOrdersOnPageByH5List(query, options),
  )

interface OrderPageProps {
  isPage?: boolean
  isBack?: boolean
}

/** List of the member's shipping orders. */
export default function OrderPage({ isPage = false, isBack = false }: OrderPageProps) {
  const memberId = useAppSelector((state) => state.user.id)
  // The popup is opened through this handle, so opening it needs no state on this page.
  const issues = useRef<WorkOrderHandle>(null)
  // Guards the counts against replies that arrive out of order, for example after quick changes of
  // tab.
  const startStatsRequest = useRaceGuard()
  const [tab, setTab] = useState<OrderTab>('all')
  const [keyword, setKeyword] = useState('')
  const [stats, setStats] = useState<OrderStatistics>()
  // A function, so the time range is worked out anew for every request. The states in
  // `cancelledStates` are excluded from both the list and the counts.
  const query = () => ({ ...getTimeRange(tab), keyword, orderStatusNotInList: cancelledStates })
  const list = useList<ParcelOrder>({
    pageSize,
    // The filters are spread last, so they win over a field of the same name in `page`.
    fetchData: (page, options) => fetchOrders({ ...page, ...query() }, options),
  })

  // The counts are an extra: a failure is logged and doesn't disturb the list, and the labels keep
  // the counts they had.
  const fetchStats = async () => {
    const isLatest = startStatsRequest()
    try {
      const { data } = await mainApi.queryOrdersStatisticsByH5(query(), { quiet: true })
      // The null check is needed because `Number(null)` is 0 and would pass as a count. "12"
      // passes, while "abc" becomes `NaN` and is rejected.
      const isCounted = data?.totalOrders != null && Number.isFinite(Number(data.totalOrders))
      if (isLatest() && isCounted) setStats(data)
    } catch (error) {
      console.warn('Order counts failed to load:', String(error))
    }
  }

  // An effect event reads the current values without being a dependency, so the effect below runs
  // again just for a new tab, keyword or member. Without a member there is no request.
  const load = useEffectEvent(() => {
    if (!memberId) return
    list.getList({}, true)
    void fetchStats()
  })
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => load(), [tab, keyword, memberId])

  /** Reloads the orders. The current cards stay visible meanwhile. */
  const refreshOrderList = () => {
    if (!memberId) return
    // Passes the number of rows already loaded, such as 30 after three full pages, instead of one
    // page's worth.
    void list.refresh({ rows: list.items.length })
    void fetchStats()
  }
  useOnListsChanged(refreshOrderList)

  /** Orders whose payment has ended since the list was loaded. Maps each listed order to its new state. */
  const [settled, setSettled] = useState<ReadonlyMap<ParcelOrder, ParcelOrder>>(new Map())
  // With `isExpected`, the order keeps the `payFlag` it was loaded with; otherwise it becomes
  // true. Paying and cancelling are switched off in both cases. An order that isn't in the list is
  // ignored. The key is the listed object itself, so once a reload brings new objects, the
  // server's state shows again.
  const settle = useEffectEvent(({ orderCode, isExpected }: Events['shipping-order-settled'] = {}) => {
    const order = list.items.find((listed) => listed.orderCode === orderCode)
    if (!order) return
    const payFlag = isExpected ? order.payFlag : true
    setSettled(
      new Map(settled).set(order, { ...order, payFlag, canBePayFlag: false, canBeCancelFlag: false }),
    )
  })
  // Subscribes once. `settle` is an effect event, so it still sees the current items, and React
  // uses what `$on` returns as the cleanup.
  useEffect(() => $on('shipping-order-settled', (order) => settle(order)), [])

  // Labels have no number until the first counts arrive. After that, a figure that is missing or
  // not a number shows as "(0)".
  const tabs = orderTabs.map(({ value, key, figure }) => ({
    value,
    label: $t(key) + (stats ? `(${Number(stats[figure]) || 0})` : ''),
  }))
  return (
    <View style={styles.screen}>
      <Navbar
        statusBar
        border={false}
        title={$t('title.collectiveTransportOrder')}
        leftIcon={isPage || isBack ? 'back' : ''}
        onLeftClick={isPage || isBack ? getback : undefined}
      />
      <View style={styles.search}>
        <ParcelSearch placeholder={$t('placeholder.orderPlaceholder')} onSearch={setKeyword} />
      </View>
      <View style={styles.tabs}>
        <BarTab
          type="line"
          options={tabs}
          current={tab}
          onCurrentChange={setTab}
          lineUnderlineColor={colors.accent}
          lineUnderlineWidth={0.4}
          barItemStyle={() => styles.tab}
          barItemTextStyle={(isCurrent) => (isCurrent ? styles.currentTab : styles.otherTab)}
        />
      </View>
      <PagedList
        list={list}
        rows={list.items.map((order) => settled.get(order) ?? order)}
        renderRow={(order) => (
          <StyleDeclarationOrderItem
            itemData={order}
            onOpenWorkOrder={(listed) => issues.current?.open(listed)}
            onCancelOrderSuccess={() => notifyListsChangedLater()}
          />
        )}
        empty={<Empty iconType="order" tipText={$t('text.orderEmpty')} />}
        onRefresh={() => void fetchStats()}
      />
      <WorkOrderDTOSPopup ref={issues} />
    </View>
  )
}

/**
 * The fixed height of `tab` keeps the bar steady although the current tab's text is larger.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  search: { paddingHorizontal: space.m, paddingBottom: space.xs, backgroundColor: colors.surface },
  tabs: { paddingBottom: space.xs, backgroundColor: colors.surface },
  tab: { minWidth: tpx(78), height: tpx(32) },
  currentTab: { fontSize: tpx(16), fontWeight: '700', color: '#000' },
  otherTab: { fontSize: tpx(14), color: '#5a5a5a' },
})
