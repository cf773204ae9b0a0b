import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { OrderPages } from './orders/OrderPages'
import { OrderStatusTabs } from './orders/OrderStatusTabs'

/** What the member has bought on the marketplaces through the shop. */
export default function OrderList({ navigation, route }: ScreenProps<{ orderStatus?: string }>) {
  const [filters, setFilters] = useState({ status: route.params?.orderStatus ?? '' })
  return (
    <View style={styles.screen}>
      <ScreenBar
        leftWidth={tpx(44)}
        rightWidth={tpx(44)}
        rightClass
        rightSlot={<Txt style={type.title}>···</Txt>}
      >
        <Press onPress={() => navigation.navigate('TbGlobalSearchList')} style={styles.search}>
          <Picture source={loadImage('search')} fit="contain" style={styles.icon} />
          <Txt style={styles.hint}>{$t('orderList.searchOrder')}</Txt>
        </Press>
      </ScreenBar>
      <OrderStatusTabs
        tabStatus={filters.status}
        onTabChange={(status) => {
          if (status !== filters.status) setFilters({ status })
        }}
      />
      <OrderPages filters={filters} />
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
