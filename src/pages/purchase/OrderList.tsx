/*
 * Shows purchase orders under a row of status tabs. The chosen status is held here as a filters
 * object: a tab press replaces it, and the pages below receive it together with whatever market
 * and row renderer the caller passed in. Without a title, the header holds a button that opens the
 * search screen.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import type { ListTab } from '@/components/tabs/ListTabs'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { OrderPages, type OrderPagesProps } from './orders/OrderPages'
import { OrderStatusTabs } from './orders/OrderStatusTabs'

/**
 * `market` and `renderOrder` keep the types that OrderPages gives them, and reach it through the
 * rest props.
 */
interface OrderListProps
  extends ScreenProps<'OrderDetailTbGlobalList'>, Pick<OrderPagesProps, 'market' | 'renderOrder'> {
  tabs?: ListTab[]
  /** Title of the screen, shown instead of the search field. */
  title?: string
}

/** The member's purchase orders on one marketplace. */
export default function OrderList({ navigation, route, tabs, title, ...pages }: OrderListProps) {
  // The route's status is read on the first render; a later change of the param doesn't move the
  // tabs.
  const [filters, setFilters] = useState({ status: route.params?.orderStatus ?? '' })
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={title}
        leftWidth={tpx(44)}
        rightWidth={tpx(44)}
        rightClass
        rightSlot={title ? null : <Txt style={type.title}>···</Txt>}
      >
        {title ? null : (
          <Press onPress={() => navigation.navigate('TbGlobalSearchList')} style={styles.search}>
            <Picture source={loadImage('search')} fit="contain" style={styles.icon} />
            <Txt style={styles.hint}>{$t('orderList.searchOrder')}</Txt>
          </Press>
        )}
      </ScreenHeader>
      <OrderStatusTabs
        tabs={tabs}
        tabStatus={filters.status}
        onTabChange={(status) => {
          // Pressing the current tab keeps the same filters object. A new one with an equal status
          // would still count as changed state and render the pages again.
          if (status !== filters.status) setFilters({ status })
        }}
      />
      <OrderPages filters={filters} {...pages} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: tpx(34),
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  icon: { width: tpx(16), height: tpx(16) },
  hint: { ...type.body, color: colors.textFaint },
})
