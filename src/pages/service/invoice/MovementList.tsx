import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import type { PagedListState } from '@/components/lists/usePagedList'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { byMonth, type FlowEntry } from '@/pages/wallet/balanceFlow'
import type { BalanceFlow } from '@/services/mainApi/types'

import { costText, movementKind } from './movements'

const grounds = { pay: '#fdeee4', recharge: '#e6f4ff', change: '#eee' }

/** Movements of the balance under their months, with what an invoice needs to know of them. */
export function MovementList({ list }: { list: PagedListState<BalanceFlow> }) {
  const entries = byMonth(list.items)
  return (
    <PagedList<FlowEntry>
      list={{ ...list, items: entries } as never}
      keyOf={(entry, index) => ('month' in entry ? entry.month : String(entry.id ?? `#${index}`))}
      getItemType={(entry) => ('month' in entry ? 'month' : 'movement')}
      stickyHeaderIndices={entries.flatMap((entry, index) => ('month' in entry ? [index] : []))}
      empty={<Empty iconType="goods" />}
      renderRow={(entry) =>
        'month' in entry ? <Txt style={styles.month}>{entry.month}</Txt> : <MovementCard flow={entry} />
      }
    />
  )
}

function MovementCard({ flow }: { flow: BalanceFlow }) {
  const kind = movementKind(flow)
  const change = Number(flow.changeFundBalanceAmount ?? 0)
  return (
    <View style={styles.card}>
      <View style={[styles.tag, { backgroundColor: grounds[kind] }]}>
        <Txt style={type.caption}>{$t(`invoice.${kind}`)}</Txt>
      </View>
      <View style={styles.line}>
        <Txt numberOfLines={2} style={styles.remark}>
          {flow.orderDetailRemark}
        </Txt>
        <Txt style={[type.title, { color: change < 0 ? colors.text : colors.accent }]}>
          {change > 0 ? '+' : ''}
          {flow.changeFundBalanceAmount ?? 0}
        </Txt>
      </View>
      <View style={styles.line}>
        <Txt style={styles.soft}>{flow.changeTime}</Txt>
        <Txt style={[styles.soft, styles.cost]}>{costText(flow)}</Txt>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  month: {
    ...type.subtitle,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    backgroundColor: colors.page,
  },
  card: {
    gap: space.xs,
    marginHorizontal: space.l,
    marginBottom: space.m,
    padding: space.l,
    paddingTop: space.xl,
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
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  remark: { ...type.strong, flex: 1 },
  soft: { ...type.caption, color: colors.textSoft },
  cost: { flexShrink: 1, textAlign: 'right' },
})
