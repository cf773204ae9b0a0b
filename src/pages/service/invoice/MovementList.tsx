/*
 * Renders balance changes as cards in the monthly list of the wallet pages. Each card gets its
 * kind from the flow's data and the movement keywords, and that kind selects both the label and
 * the background.
 */
import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import type { PagedListState } from '@/components/lists/usePagedList'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { flowKind } from '@/pages/wallet/balanceFlow'
import { FlowCard, MonthlyFlows } from '@/pages/wallet/MonthlyFlows'
import type { BalanceFlow } from '@/services/mainApi/types'

import { costText, movementKeywords } from './movements'

/**
 * The keys must cover the kinds that `flowKind` can return, since the card looks up its colour
 * here and its label under `invoice.` with the same word.
 */
const backgrounds = { pay: '#fdeee4', recharge: '#e6f4ff', change: '#eee' }

/** Balance changes by month, with their fees and exchange rates. */
export const MovementList = ({ list }: { list: PagedListState<BalanceFlow> }) => (
  <MonthlyFlows
    list={list}
    empty={<Empty iconType="goods" />}
    renderFlow={(flow) => <MovementCard flow={flow} />}
  />
)

function MovementCard({ flow }: { flow: BalanceFlow }) {
  const kind = flowKind(flow, movementKeywords())
  // Used only for the sign and the colour; the card prints the amount as received. So '50.2'
  // appears as +50.2, -20 keeps its own minus sign, and a missing amount appears as 0 without a
  // plus.
  const change = Number(flow.changeFundBalanceAmount ?? 0)
  return (
    <FlowCard kind={$t(`invoice.${kind}`)} background={backgrounds[kind]}>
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
    </FlowCard>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  remark: { ...type.strong, flex: 1, minWidth: 0 },
  soft: { ...type.caption, color: colors.textSoft },
  cost: { flexShrink: 1, textAlign: 'right' },
})
