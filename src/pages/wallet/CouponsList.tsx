/*
 * Shows the member's coupons in three tabs, by status. The selected tab's status is the filter of
 * a single paged list: changing it runs the effect, which loads the list again with the new
 * filter. Pressing a usable coupon leads to the selection of parcels, while other coupons don't
 * react.
 */
import dayjs from 'dayjs'
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { CouponItem, isUsable } from '@/components/coupons/CouponItem'
import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { UserCoupon } from '@/services/mainApi/types'
import { navigationService } from '@/utils/navigationService'

/**
 * Status that the request sends for coupons that can still be used. It is also the tab selected at
 * first.
 */
const usable = 1
/**
 * The values are the statuses in the request. The tabs appear in the order of this array, not in
 * that of the numbers.
 */
const tabs = [
  { value: usable, key: 'coupons.tabToUse' },
  { value: 3, key: 'coupons.tabUsed' },
  { value: 2, key: 'coupons.tabExpired' },
]

/** The member's coupons for shipping orders. */
export default function CouponsList() {
  const { bottom } = useSafeAreaInsets()
  const [status, setStatus] = useState(usable)
  const list = useList<UserCoupon>({
    pageSize: 10,
    fetchData: pageFetcher(mainApi.queryPageCouponList, {}, { flat: true }),
  })
  // An effect event reads the current `status` without being a dependency of the effect that calls
  // it.
  const load = useEffectEvent(() => {
    // Only the first tab limits the expiry time, counted from the moment of loading in the
    // device's local time. Status 1 sends `status` and `expireTimeBegin`, while status 3 sends `{
    // status: 3 }` alone, since the spread of undefined adds no key.
    const expireTimeBegin = status === usable ? dayjs().format('YYYY-MM-DD HH:mm:ss') : undefined
    list.getList({ status, ...(expireTimeBegin && { expireTimeBegin }) }, true)
  })
  // Loads on mount and after each change of the tab. The arrow function returns what `load`
  // returns, which is undefined, so there is no cleanup.
  useEffect(() => load(), [status])
  // Passes the number of rows loaded so far, such as 30 after three full pages, so that the
  // refresh isn't limited to the first page's 10.
  useOnListsChanged(() => void list.refresh({ rows: list.items.length }))

  /** Opens the selection of parcels, with which a shipping order starts. Coupons are used in shipping orders. */
  const use = () => navigationService.navigate('Package')
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('coupons.title')} />
      <BarTab
        type="line"
        scrollable={false}
        activeColor={colors.accent}
        defaultColor={colors.textSoft}
        options={tabs.map(({ value, key }) => ({ value, label: $t(key) }))}
        current={status}
        onCurrentChange={setStatus}
        containerStyle={styles.tabs}
        wrapperStyle={styles.strip}
        barItemStyle={() => styles.tab}
      />
      <PagedList
        list={list}
        empty={<Empty iconType="order" tipText={!list.failed && $t('coupons.empty')} />}
        contentContainerStyle={{ paddingVertical: space.m, paddingBottom: bottom + space.xl }}
        renderRow={(coupon) => (
          <View style={styles.row}>
            <CouponItem data={coupon} onPress={isUsable(coupon) ? use : undefined} />
          </View>
        )}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: { width: '100%', alignItems: 'center', backgroundColor: colors.surface },
  strip: { justifyContent: 'center' },
  tab: { width: tpx(100), alignItems: 'center' },
  row: { alignItems: 'center', paddingHorizontal: space.m, paddingBottom: space.m },
})
