/*
 * Turns a flat list of balance changes into rows with a header per month, and provides the card
 * for a single change. `byMonth` mixes headers and changes in one array, and the presence of
 * `month` tells them apart for the key, the item type and the rendering.
 */
import type { ReactElement, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PagedList, type PagedListProps } from '@/components/lists/PagedList'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { BalanceFlow } from '@/services/mainApi/types'

import { byMonth, type FlowEntry } from './balanceFlow'

/**
 * Callers can't pass `rows`, `keyOf` or the sticky indices, because these must all fit the entries
 * built here.
 */
interface MonthlyFlowsProps extends Pick<
  PagedListProps<BalanceFlow, FlowEntry>,
  'list' | 'empty' | 'contentContainerStyle'
> {
  renderFlow: (flow: BalanceFlow) => ReactElement
}

/** Balance changes by month, with sticky headers. */
export function MonthlyFlows({ list, renderFlow, ...listProps }: MonthlyFlowsProps) {
  // The sticky indices count these entries, not `list.items`. Two changes in one month and one in
  // an earlier month give header, change, change, header, change, so the indices are 0 and 3. A
  // change without an id in the last row gets the key "#4".
  const entries = byMonth(list.items)
  return (
    <PagedList<BalanceFlow, FlowEntry>
      list={list}
      rows={entries}
      keyOf={(entry, index) => ('month' in entry ? entry.month : String(entry.id ?? `#${index}`))}
      getItemType={(entry) => ('month' in entry ? 'month' : 'flow')}
      stickyHeaderIndices={entries.flatMap((entry, index) => ('month' in entry ? [index] : []))}
      renderRow={(entry) =>
        'month' in entry ? <Txt style={styles.month}>{entry.month}</Txt> : renderFlow(entry)
      }
      {...listProps}
    />
  )
}

interface FlowCardProps {
  /** Type of the balance change, shown in the corner. */
  kind: string
  /**
   * Without it, the label keeps the colour of the caption style.
   */
  color?: string
  background: string
  children: ReactNode
}

export const FlowCard = ({ kind, color, background, children }: FlowCardProps) => (
  <View style={styles.card}>
    <View style={[styles.tag, { backgroundColor: background }]}>
      <Txt style={[type.caption, color ? { color } : undefined]}>{kind}</Txt>
    </View>
    {children}
  </View>
)

/**
 * A month header needs an opaque background, since rows scroll beneath it while it sticks. The tag
 * lies outside the layout flow, so the card's larger top padding keeps the content clear of it,
 * and `overflow` clips it to the round corner.
 */
const styles = StyleSheet.create({
  month: {
    ...type.subtitle,
    paddingHorizontal: space.m,
    paddingVertical: space.m,
    backgroundColor: colors.page,
  },
  card: {
    gap: space.xs,
    marginHorizontal: space.m,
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
})
