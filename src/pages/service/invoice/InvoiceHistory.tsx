/*
 * Lists the member's invoice applications page by page, each as a card with title name, amount,
 * time and status. useList holds the loaded records, PagedList draws them, and pressing a card
 * opens InvoiceDetail for that application.
 */
import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { invoiceApi, type InvoiceApplyRecord } from '@/services/mainApi/invoice'
import { useCurrency } from '@/utils/currency'
import { navigationService } from '@/utils/navigationService'

import { anyApplication } from './application'
import { InvoiceStatus } from './InvoiceStatus'
import { applyTimeText, invoicePages } from './titles'

/** The member's invoice applications. */
export default function InvoiceHistory() {
  // pageFetcher joins the request, its conditions and the page settings into the function that
  // useList calls for data, so this screen keeps no paging state of its own.
  const list = useList<InvoiceApplyRecord>({
    fetchData: pageFetcher(invoiceApi.queryInvoiceApplyList, anyApplication, invoicePages),
  })
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('invoice.history')} />
      <PagedList
        list={list}
        empty={<Empty iconType="goods" />}
        contentContainerStyle={styles.list}
        renderRow={(record) => <ApplicationCard record={record} />}
      />
    </View>
  )
}

function ApplicationCard({ record }: { record: InvoiceApplyRecord }) {
  const { nowCurrencySymbol = '' } = useCurrency()
  // Just the id is handed over, and InvoiceDetail loads the record again, so the details don't
  // depend on how old this list is. Without a snapshot the name shows '--', and without an amount
  // the card shows 0 after the currency symbol.
  return (
    <Press onPress={() => navigationService.navigate('InvoiceDetail', { id: record.id })} style={styles.card}>
      <View style={styles.line}>
        <Txt numberOfLines={1} style={styles.name}>
          {record.invoiceSnapshot?.titleName || '--'}
        </Txt>
        <Txt style={type.subtitle}>
          {nowCurrencySymbol}
          {record.applyAmount || 0}
        </Txt>
      </View>
      <View style={styles.line}>
        <Txt style={styles.soft}>{applyTimeText(record.applyTime)}</Txt>
        <InvoiceStatus status={record.status} />
      </View>
    </Press>
  )
}

/**
 * In a card's first line the name takes the free width and may shrink below its text width through
 * minWidth 0. A long name is therefore cut to one line and doesn't push the amount out of the
 * card.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingTop: space.m },
  card: {
    gap: space.s,
    marginHorizontal: space.m,
    marginBottom: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  name: { ...type.strong, flex: 1, minWidth: 0 },
  soft: { ...type.caption, color: colors.textSoft },
})
