/*
 * Shows the balance changes that belong to one invoice. Their ids arrive as a comma-separated
 * route parameter, go to the daily flow history query as a filter, and the paged result is drawn
 * by the shared movement list.
 */
import { StyleSheet, View } from 'react-native'

import { pageFetcher } from '@/components/lists/pageFetcher'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors } from '@/components/style'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'

import { MovementList } from './MovementList'
import { invoicedTypes } from './movements'

/** The top-ups on an invoice. */
export default function InvoiceOrderDetail({ route }: ScreenProps<'InvoiceOrderDetail'>) {
  // A missing parameter becomes an empty string. It needs its own branch below, because splitting
  // '' would give [''], a list with one blank id, while '3,1' gives ['3', '1'].
  const flowIds = String(route.params?.flowIds ?? '')
  const list = useList<BalanceFlow>({
    fetchData: pageFetcher(
      (body, options) => mainApi.getFlowDailyHistory(body, { ...options, untranslated: true }),
      {
        changeTypeList: invoicedTypes,
        idList: flowIds ? flowIds.split(',') : [],
      },
    ),
  })
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('invoice.orderDetail')} />
      <MovementList list={list} />
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.page } })
