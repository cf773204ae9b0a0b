import { StyleSheet, View } from 'react-native'

import { isOn } from '@/base/json'
import { tpx } from '@/base/scale'
import { ArrowMark } from '@/components/ArrowMark'
import { Empty } from '@/components/Empty'
import { Foot } from '@/components/Foot'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { MainButton } from '@/components/MainButton'
import { Press } from '@/components/Press'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { invoiceApi, type InvoiceTitle } from '@/services/mainApi/invoice'
import { navigationService } from '@/utils/navigationService'

import { useListNews } from '../useListNews'
import { invoicePages } from './titles'

/** The buyers that the member's invoices are made out to. */
export default function InvoiceTitleList() {
  const list = useList<InvoiceTitle>({
    fetchData: pageFetcher(invoiceApi.queryInvoiceTitleList, {}, invoicePages),
  })
  useListNews('invoice-titles-changed', () => void list.refresh())

  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('invoice.invoiceTitleList')} />
      <PagedList
        list={list}
        empty={<Empty iconType="addr" tipText={$t('invoice.noInvoiceTitle')} />}
        contentContainerStyle={styles.list}
        renderRow={(title) => <TitleRow title={title} />}
      />
      <Foot>
        <MainButton
          text={$t('invoice.addInvoiceTitle')}
          onPress={() => navigationService.navigate('InvoiceTitleEdit')}
          style={styles.add}
        />
      </Foot>
    </View>
  )
}

const TitleRow = ({ title }: { title: InvoiceTitle }) => (
  <Press onPress={() => navigationService.navigate('InvoiceTitleEdit', { id: title.id })} style={styles.row}>
    <View style={styles.texts}>
      <Txt style={type.strong}>{title.titleName || title.email || '--'}</Txt>
      {title.taxNumber ? <Txt style={styles.soft}>{title.taxNumber}</Txt> : null}
      {isOn(title.isDefault) ? <Txt style={styles.default}>{$t('invoice.defaultTitle')}</Txt> : null}
    </View>
    <ArrowMark />
  </Press>
)

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingTop: space.m },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(64),
    marginHorizontal: space.m,
    marginBottom: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  texts: { flex: 1, gap: space.xs },
  soft: { ...type.caption, color: colors.textSoft },
  default: { ...type.caption, color: colors.accent },
  add: { flex: 1 },
})
