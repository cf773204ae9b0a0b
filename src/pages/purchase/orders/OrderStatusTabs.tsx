/*
 * Shows a row of status tabs for an order list. The selection lives with the caller: `tabStatus`
 * marks the current tab, and a choice is only reported through `onTabChange`.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, space } from '@/components/style'
import { ListTabs, type ListTab } from '@/components/tabs/ListTabs'
import { loadImage } from '@/config/images'

/**
 * The values jump from '2' to '4', so a tab's value can't be derived from its position.
 */
const purchaseTabs: ListTab[] = [
  { value: '', label: 'orderList.all' },
  { value: '0', label: 'orderList.waitPayment' },
  { value: '1', label: 'orderList.waitShipment' },
  { value: '2', label: 'orderList.waitReceive' },
  { value: '4', label: 'orderList.cancelled' },
  { value: '5', label: 'orderList.refundAfterSale' },
]

interface OrderStatusTabsProps {
  tabs?: ListTab[]
  tabStatus: string
  onTabChange: (status: string) => void
}

/**
 * The filter icon depends on the identity of the array: it appears with the default tabs, but not
 * with a caller's own list, even one with equal entries.
 */
export const OrderStatusTabs = ({ tabs = purchaseTabs, tabStatus, onTabChange }: OrderStatusTabsProps) => (
  <View style={styles.row}>
    <ListTabs filled fixed tabs={tabs} current={tabStatus} onChoose={onTabChange} style={styles.tabs} />
    {tabs === purchaseTabs ? (
      <Picture source={loadImage('filter')} fit="contain" style={styles.filter} />
    ) : null}
  </View>
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', backgroundColor: colors.surface },
  tabs: { flex: 1, paddingLeft: space.s },
  filter: { width: tpx(16), height: tpx(16), marginHorizontal: space.m },
})
