import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { useShortCurrency } from '@/utils/currency'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { balanceText, byMonth, flowKind, type FlowEntry } from './balanceFlow'

const kinds = {
  pay: { key: 'actions.pay', color: colors.accent, background: colors.accentSoft },
  recharge: { key: 'actions.recharge', color: colors.success, background: colors.successSoft },
  change: { key: 'text.change', color: colors.textSoft, background: colors.field },
}

/** What came into the shipping balance and what left it, month by month. */
export default function BalanceRecord() {
  const { bottom } = useSafeAreaInsets()
  const list = useList<BalanceFlow>({ pageSize: 20, fetchData: pageFetcher(mainApi.getFlowDailyHistory) })
  const entries = byMonth(list.items)

  return (
    <View style={styles.screen}>
      <ScreenBar border title={$t('wallets.balanceRecord')} />
      <PagedList<BalanceFlow, FlowEntry>
        list={list}
        rows={entries}
        keyOf={(entry, index) => ('month' in entry ? entry.month : String(entry.id ?? `#${index}`))}
        getItemType={(entry) => ('month' in entry ? 'month' : 'flow')}
        stickyHeaderIndices={entries.flatMap((entry, index) => ('month' in entry ? [index] : []))}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + space.xl }]}
        renderRow={(entry) =>
          'month' in entry ? <Txt style={styles.month}>{entry.month}</Txt> : <FlowCard flow={entry} />
        }
      />
    </View>
  )
}

function FlowCard({ flow }: { flow: BalanceFlow }) {
  const { nowCurrencySymbol, shopInfor } = useShortCurrency()
  const isPlain = shopInfor.offiaccountFollowData?.otherJson.isHiddenCurrencySymbol
  const kind = kinds[flowKind(flow)]
  const change = Number(flow.changeFundBalanceAmount)
  return (
    <View style={styles.card}>
      <View style={[styles.tag, { backgroundColor: kind.background }]}>
        <Txt style={[type.caption, { color: kind.color }]}>{$t(kind.key)}</Txt>
      </View>
      <View style={styles.head}>
        <Txt style={styles.title}>{getTransfersTextByKey(flow.orderDetailRemark)}</Txt>
        <Txt style={[type.title, { color: change < 0 ? colors.text : colors.price }]}>
          {change > 0 ? '+' : ''}
          {flow.changeFundBalanceAmount ?? 0}
        </Txt>
      </View>
      <View style={styles.line}>
        <Txt style={styles.soft}>{flow.changeTime}</Txt>
        <Txt style={[styles.soft, styles.after]}>
          {balanceText(flow, isPlain ? '' : (nowCurrencySymbol ?? ''))}
        </Txt>
      </View>
      <View style={styles.codes}>
        <Code label={$t('orderDetail.orderNumber')} code={flow.orderCode} />
        <Code label={$t('orderDetail.payOrderNumber')} code={flow.payOrderCode} />
      </View>
    </View>
  )
}

function Code({ label, code }: { label: string; code?: string }) {
  return (
    <LabelRow
      label={label}
      style={styles.code}
      after={code ? <CopyButton text={code} of={label} doneKey="text.copySuccess" /> : null}
    >
      {code}
    </LabelRow>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingBottom: space.xl },
  month: {
    ...type.subtitle,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    backgroundColor: colors.page,
  },
  card: {
    marginHorizontal: space.l,
    marginBottom: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  tag: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: space.m,
    paddingVertical: tpx(2),
    borderBottomLeftRadius: radius.l,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: space.m },
  title: { ...type.strong, flex: 1 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m, marginTop: space.xs },
  soft: { ...type.caption, color: colors.textSoft },
  after: { flexShrink: 1, textAlign: 'right' },
  codes: {
    marginTop: space.m,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.page,
  },
  code: { paddingVertical: space.xs },
})
