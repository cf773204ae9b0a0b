/*
 * Lists the member's saved invoice buyers page by page and opens the edit screen for them. A tap
 * on a row passes the buyer's id, while the button in the footer navigates without one, which
 * makes the same screen add a buyer. The edit screen does not hand its result back: it emits an
 * event after a save or a delete, and this list reloads when it hears it.
 */
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Empty } from '@/components/Empty'
import { StickyFooter } from '@/components/StickyFooter'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { invoiceApi, type InvoiceTitle } from '@/services/mainApi/invoice'
import { navigationService } from '@/utils/navigationService'

import { useOnInvoicesChanged } from '../useOnInvoicesChanged'
import { invoicePages } from './titles'

/** The member's saved buyers for invoices. */
export default function InvoiceTitleList() {
  // Rows come from the server page by page with no filter of their own. `invoicePages` is shared
  // through the `titles` module, so a change to it can affect its other users too.
  const list = useList<InvoiceTitle>({
    fetchData: pageFetcher(invoiceApi.queryInvoiceTitleList, {}, invoicePages),
  })
  // The event name must equal the one that `InvoiceTitleEdit` emits after a successful save or
  // delete; with a different name the list would keep showing the old buyers. `void` marks the
  // promise of the refresh as deliberately not awaited.
  useOnInvoicesChanged('invoice-titles-changed', () => void list.refresh())

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('invoice.invoiceTitleList')} />
      <PagedList
        list={list}
        empty={<Empty iconType="addr" tipText={$t('invoice.noInvoiceTitle')} />}
        contentContainerStyle={styles.list}
        renderRow={(title) => <TitleRow title={title} />}
      />
      <StickyFooter>
        <PrimaryButton
          text={$t('invoice.addInvoiceTitle')}
          onPress={() => navigationService.navigate('InvoiceTitleEdit')}
          style={styles.add}
        />
      </StickyFooter>
    </View>
  )
}

/**
 * The e-mail address stands in for a missing name, because the edit form does not ask a person for
 * one; '--' remains if both are empty. The tax number and the default mark take no space when
 * absent. Only the id goes to the edit screen, which loads the buyer again.
 */
const TitleRow = ({ title }: { title: InvoiceTitle }) => (
  <Press onPress={() => navigationService.navigate('InvoiceTitleEdit', { id: title.id })} style={styles.row}>
    <View style={styles.texts}>
      <Txt style={type.strong}>{title.titleName || title.email || '--'}</Txt>
      {title.taxNumber ? <Txt style={styles.soft}>{title.taxNumber}</Txt> : null}
      {parseFlag(title.isDefault) ? <Txt style={styles.default}>{$t('invoice.defaultTitle')}</Txt> : null}
    </View>
    <Chevron />
  </Press>
)

/**
 * `texts` takes the free width, which keeps the chevron at the right edge however short the name
 * is. Rows are separated by their own bottom margin, so the list itself only adds space at the
 * top.
 */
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
