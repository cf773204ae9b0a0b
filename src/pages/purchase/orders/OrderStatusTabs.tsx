import { useRef } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

export interface StatusTab {
  status: string
  /** Key of its name. */
  name: string
}

/** The first tab stays in sight while the others scroll. */
const purchaseTabs: StatusTab[] = [
  { status: '', name: 'orderList.all' },
  { status: '0', name: 'orderList.waitPayment' },
  { status: '1', name: 'orderList.waitShipment' },
  { status: '2', name: 'orderList.waitReceive' },
  { status: '4', name: 'orderList.cancelled' },
  { status: '5', name: 'orderList.refundAfterSale' },
]

interface OrderStatusTabsProps {
  tabs?: StatusTab[]
  tabStatus: string
  onTabChange: (status: string) => void
}

export function OrderStatusTabs({ tabs = purchaseTabs, tabStatus, onTabChange }: OrderStatusTabsProps) {
  const strip = useRef<ScrollView>(null)
  const [first, ...others] = tabs
  const choose = ({ status }: StatusTab) => {
    strip.current?.scrollTo({
      x: Math.max(0, tpx(tabs.findIndex((tab) => tab.status === status) * 60 - 120)),
    })
    onTabChange(status)
  }
  const draw = (tab: StatusTab) => {
    const isCurrent = tab.status === tabStatus
    return (
      <Press
        key={tab.status}
        role="tab"
        aria-selected={isCurrent}
        onPress={() => choose(tab)}
        style={[styles.tab, isCurrent && styles.current]}
      >
        <Txt numberOfLines={1} style={[styles.name, isCurrent && styles.currentName]}>
          {$t(tab.name)}
        </Txt>
      </Press>
    )
  }
  return (
    <View role="tablist" style={styles.tabs}>
      {draw(first)}
      <ScrollView ref={strip} horizontal showsHorizontalScrollIndicator={false}>
        {others.map(draw)}
        <View style={styles.end} />
      </ScrollView>
      {tabs === purchaseTabs ? (
        <Picture source={loadImage('filter')} fit="contain" style={styles.filter} />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  tabs: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.m,
    backgroundColor: colors.surface,
  },
  tab: {
    minHeight: tpx(40),
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  current: { borderBottomColor: colors.accent },
  name: { ...type.body, color: colors.textSoft },
  currentName: { ...type.strong, color: colors.accent },
  end: { width: tpx(38) },
  filter: { width: tpx(16), height: tpx(16), marginLeft: space.s },
})
