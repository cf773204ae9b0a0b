/*
 * Lists the top-ups that have no invoice yet, shows their number and sum, and starts an
 * application for them. The loaded items are the shared state: the footer totals them, and the
 * next step stores them for InvoiceIssueApply to read. When that form emits 'invoice-filed', the
 * list is loaded again. The screen also links to the saved invoice titles and to the history of
 * applications.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { StickyFooter } from '@/components/StickyFooter'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { useList } from '@/components/lists/useList'
import {
  aboveStickyFooter,
  minListHeight,
  scrollsAsWhole,
  stickyFooter,
} from '@/components/overlays/scrollsAsWhole'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'
import { useCurrency } from '@/utils/currency'
import { navigationService } from '@/utils/navigationService'

import { useOnInvoicesChanged } from '../useOnInvoicesChanged'
import { storeSelectedFlows, totalOf } from './application'
import { MovementList } from './MovementList'
import { invoicedTypes } from './movements'

/**
 * Kept outside the component because the conditions are the same for every load. isInvoiced: 0 is
 * what leaves out top-ups that already have an invoice.
 */
const withoutInvoice = { changeTypeList: invoicedTypes, isInvoiced: 0, isCheckInvoicePlatform: true }

/** Lists the top-ups without an invoice. The next application covers all of these top-ups. */
export default function InvoiceIssue() {
  const { nowCurrencySymbol = '' } = useCurrency()
  const { isLow } = useViewport()
  // The footer and the application work on the loaded items alone, so the page size limits how
  // many top-ups a single load can cover. A smaller page would make both the total and the
  // application smaller.
  const list = useList<BalanceFlow>({
    pageSize: 999,
    fetchData: pageFetcher(
      (body, options) => mainApi.getFlowDailyHistory(body, { ...options, untranslated: true }),
      withoutInvoice,
    ),
  })
  // The form emits this event after a successful application. Asking again with the same
  // conditions lets the top-ups it covered drop out, so they can't be picked for a second
  // application from an old list.
  useOnInvoicesChanged('invoice-filed', () => list.getList({}, true))

  const { items, loading, failed } = list
  // Tells a real zero from a number that isn't known yet. With no items during loading or after a
  // failure the total stays blank; with no items after a finished load it shows 0. Twelve loaded
  // items keep their total even while a reload runs.
  const isKnown = items.length > 0 || !(loading || failed)
  const openApplication = () => {
    // Must come before the navigation: the form reads the stored top-ups once, when it mounts, and
    // would otherwise start with an earlier selection or none.
    storeSelectedFlows(items)
    navigationService.navigate('InvoiceIssueApply', { mode: 'create' })
  }

  // On a low viewport the whole screen scrolls rather than just the list, so the screen and the
  // footer switch styles together on isLow. The button is disabled without items, so an empty
  // selection is never stored.
  return (
    <View style={[styles.screen, isLow && [scrollsAsWhole, aboveStickyFooter]]}>
      <ScreenHeader title={$t('invoice.issue')} />
      <View style={styles.head}>
        <Press onPress={() => navigationService.navigate('InvoiceTitleList')}>
          <Card style={styles.row}>
            <Txt style={type.strong}>{$t('invoice.titleManage')}</Txt>
            <Chevron />
          </Card>
        </Press>
        <Card style={styles.row}>
          <View style={styles.bar} />
          <Txt style={styles.label}>{$t('invoice.availableOrders')}</Txt>
          <Press small onPress={() => navigationService.navigate('InvoiceHistory')}>
            <Txt style={styles.link}>{$t('invoice.historyBtn')}</Txt>
          </Press>
        </Card>
      </View>
      <View style={styles.list}>
        <MovementList list={list} />
      </View>
      <StickyFooter style={isLow && stickyFooter}>
        <Txt style={styles.total}>
          {isKnown ? (
            <>
              <Txt style={styles.figure}>{items.length}</Txt>
              {` ${$t('invoice.recordsTotal')} `}
              <Txt style={styles.figure}>
                {nowCurrencySymbol}
                {totalOf(items)}
              </Txt>
            </>
          ) : null}
        </Txt>
        <PrimaryButton
          text={$t('invoice.nextStep')}
          busy={loading}
          disabled={items.length === 0}
          onPress={openApplication}
          style={styles.next}
        />
      </StickyFooter>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  head: { gap: space.m, padding: space.m, paddingBottom: 0 },
  list: { flex: 1, ...minListHeight },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.m,
    minHeight: touchTarget,
  },
  bar: { width: tpx(3), height: tpx(16), borderRadius: radius.pill, backgroundColor: colors.accent },
  label: { ...type.strong, flex: 1 },
  link: { ...type.body, color: colors.accent },
  total: { ...type.body, flex: 1 },
  figure: { ...type.subtitle, color: colors.accent },
  next: { minWidth: tpx(120) },
})
