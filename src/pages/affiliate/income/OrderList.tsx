/*
 * Shows commission orders as a paged list that can be narrowed by settlement tab, buyer group,
 * marketplace and order number. `query` holds the filters in force; the tabs, both sheets and the
 * clear button change it through `applyFilters`, which also reloads the list. The filter sheet
 * edits a separate `draft`, which reaches `query` only when it is applied. A bar above the list
 * names the active filters and offers to clear them.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useOnValueChange } from '@/components/useOnValueChange'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { DistributionOrder } from '@/services/mallApi/types'

import { OrderFilterSheet } from './OrderFilterSheet'
import { OrderListItem } from './OrderListItem'
import { filterNotice, noFilter, settlementTabs, tabOfIndex } from './orderQuery'
import { OrderSearchSheet } from './OrderSearchSheet'

/**
 * Created once outside the component, so that each render hands the same function to `useList`.
 */
const fetchOrders = pageFetcher<DistributionOrder>(mallApi.getQzTbOrderPageList, {}, { flat: true })

/** Marketplace orders that earn the member a commission: their own and those of their fans. */
export default function OrderList({ route }: Partial<ScreenProps<'TbDistributionMallOrderList'>>) {
  // May be missing, since the props are partial. `tabOfIndex` then selects all orders; index 2
  // gives '22', the settled tab.
  const index = route?.params?.index
  const filterSheet = useRef<PopupHandle>(null)
  const searchSheet = useRef<PopupHandle>(null)
  const { bottom } = useSafeAreaInsets()
  // `noFilter` has no `settledStatus`, so the tab from the route is not overwritten by the spread.
  const [query, setQuery] = useState({ orderByKey: '', ...noFilter, settledStatus: tabOfIndex(index) })
  // Choices made in the filter sheet. They are kept apart from `query`, so that changing one does
  // not reload the list before the member applies them.
  const [draft, setDraft] = useState(noFilter)
  // Filters of the first load. Later filters are passed to `getList`, so that all pages of a list use the same filters.
  const [initialQuery] = useState(query)
  const list = useList<DistributionOrder>({ fetchData: fetchOrders, initialParams: initialQuery })
  // The notice covers the search text, buyer group and marketplace, but not the tab. Choosing a
  // tab alone therefore does not bring up the bar.
  const notice = filterNotice(query.orderByKey, query)

  // Merges the change into the current query, so filters that are not mentioned stay in force.
  // `next` is passed to `getList` directly because `query` keeps its old value until the next
  // render.
  const applyFilters = (change: Partial<typeof query>) => {
    const next = { ...query, ...change }
    setQuery(next)
    list.getList(next, true)
  }
  // Resets the draft too, so that the filter sheet does not keep showing choices that no longer
  // apply. The tab stays: with `settledStatus` '22', `orderSource` '2' and a search text, only
  // '22' remains.
  const clearFilters = () => {
    setDraft(noFilter)
    applyFilters({ orderByKey: '', ...noFilter })
  }
  // Choosing the tab that is already selected does nothing, which saves a reload.
  const chooseTab = (settledStatus: string) => {
    if (settledStatus !== query.settledStatus) applyFilters({ settledStatus })
  }
  // The initial state reads the index only on the first render. An index that changes while the
  // screen is mounted has to be applied here, and the other filters stay as they are.
  useOnValueChange(index, () => chooseTab(tabOfIndex(index)))

  // Closes the other sheet first, so that the two are not open together.
  const openSheet = (sheet: typeof filterSheet, other: typeof filterSheet) => {
    other.current?.close()
    sheet.current?.open()
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('order.purchaseOrders')}
        rightSlot={
          <View style={styles.icons}>
            <BarIcon
              name="filter"
              label={$t('order.filterConditions')}
              onPress={() => openSheet(filterSheet, searchSheet)}
            />
            <BarIcon
              name="search"
              label={$t('actions.search')}
              onPress={() => openSheet(searchSheet, filterSheet)}
            />
          </View>
        }
        bottomSlot={
          <BarTab
            type="line"
            scrollable={false}
            options={settlementTabs.map(({ key, value }) => ({ label: $t(key), value }))}
            current={query.settledStatus}
            onCurrentChange={chooseTab}
            activeColor={colors.accent}
            defaultColor={colors.textSoft}
            wrapperStyle={styles.tabs}
          />
        }
      />
      {notice ? (
        <View style={styles.notice}>
          <Txt style={styles.noticeText}>{notice}</Txt>
          <Press small onPress={clearFilters}>
            <Txt style={styles.clear}>{$t('actions.clearFilter')}</Txt>
          </Press>
        </View>
      ) : null}
      <PagedList
        list={list}
        renderRow={(order, row) => <OrderListItem item={order} index={row} dataList={list.items} />}
        // Re-renders all rows when the list changes, since each row compares its month with the previous row.
        extraData={list.items}
        empty={<Empty tipText={$t('order.noProfitOrders')} iconType="order" />}
        contentContainerStyle={{ paddingBottom: bottom + space.xl }}
      />
      <OrderFilterSheet
        ref={filterSheet}
        draft={draft}
        onChange={setDraft}
        onApply={() => applyFilters(draft)}
      />
      <OrderSearchSheet
        ref={searchSheet}
        searched={query.orderByKey}
        onSearch={(orderByKey) => applyFilters({ orderByKey })}
      />
    </View>
  )
}

/**
 * `label` and `onPress` go on to `Press` through the spread. The label gives the button its
 * wording, as it shows only an icon.
 */
const BarIcon = ({ name, ...press }: { name: string; label: string; onPress: () => void }) => (
  <Press small {...press}>
    <Picture source={loadImage(name)} fit="contain" tint={colors.text} style={styles.icon} />
  </Press>
)

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  icons: { flexDirection: 'row', gap: space.l },
  icon: { width: tpx(20), height: tpx(20) },
  tabs: { justifyContent: 'space-around', paddingBottom: space.xs },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    backgroundColor: colors.accentSoft,
  },
  noticeText: { ...type.caption, flex: 1 },
  clear: { ...type.strong, color: colors.accent },
})
