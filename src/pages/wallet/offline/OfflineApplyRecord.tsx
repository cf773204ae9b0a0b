/*
 * Lists the applications for offline top-ups, fetched in pages of 20. `useList` holds the rows and
 * the failure flag, `PagedList` lays them out, and each row becomes a card that turns the numeric
 * review state into a coloured label.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { OfflineRechargeApply } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useShortCurrency } from '@/utils/currency'

/**
 * Indexed by `auditState`, so the order matters: 0 is pending, 1 approved and 2 rejected. Moving
 * an entry would mislabel applications.
 */
const states = [
  { key: 'text.auditPending', color: '#999' },
  { key: 'text.auditApproved', color: '#00a854' },
  { key: 'text.auditRejected', color: '#ff0000' },
]

/** The member's bank transfers for the balance, with their review status. */
export default function OfflineApplyRecord() {
  // Added to the padding of the list, so that the last card can be scrolled clear of the system's
  // bottom area.
  const { bottom } = useSafeAreaInsets()
  const list = useList<OfflineRechargeApply>({
    pageSize: 20,
    fetchData: pageFetcher(mainApi.queryOfflineRechargeApplyOnPage),
  })
  // After a failed load the text for an empty list is withheld, since the member may well have
  // applications. A row without an id gets a key from its order code and index, such as `A1-3`;
  // the index keeps keys distinct even if the codes are missing too.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('text.offlinePaymentRecords')} />
      <PagedList
        list={list}
        keyOf={({ id, orderCode }, index) => String(id ?? `${orderCode}-${index}`)}
        empty={<Empty tipText={!list.failed && $t('text.noData')} />}
        contentContainerStyle={{ padding: space.m, paddingBottom: bottom + space.xl }}
        renderRow={(application) => <Application application={application} />}
      />
    </View>
  )
}

function Application({ application }: { application: OfflineRechargeApply }) {
  const { nowCurrencySymbol = '' } = useShortCurrency()
  const { auditComment, auditState, orderCode, rechargeAmount, rechargeApplyTime } = application
  // `Number(null)` is 0, which would show a missing state as pending. `NaN` matches no entry
  // instead, so the label is left out. A state sent as the text "1" still finds the approved
  // entry.
  const state = states[Number(auditState ?? NaN)]
  return (
    <Card style={styles.card}>
      <View style={styles.facts}>
        <Txt style={type.strong}>{$t('text.offlinePayment')}</Txt>
        <Txt selectable style={styles.soft}>{`${$t('text.orderNo')}: ${orderCode ?? ''}`}</Txt>
        <Txt style={styles.soft}>{rechargeApplyTime}</Txt>
        <Txt style={type.caption}>
          {state ? <Txt style={[styles.state, { color: state.color }]}>{$t(state.key)}</Txt> : null}
          {auditComment ? `  ${$t('text.remark')}: ${getTransfersTextByKey(auditComment)}` : ''}
        </Txt>
      </View>
      <Txt style={type.title}>{`${nowCurrencySymbol}${rechargeAmount ?? ''}`}</Txt>
    </Card>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginBottom: space.m },
  facts: { flex: 1, gap: space.xs, paddingVertical: space.s },
  soft: { ...type.caption, color: colors.textSoft },
  state: { ...type.caption, fontWeight: '600' },
})
