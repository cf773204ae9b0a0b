/*
 * Shows the places of one level as a single-choice list, or a status if there are none. It keeps
 * no state: the parent supplies places, selection and status, and gets back the index of the
 * tapped row.
 */
import { FlatList, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { AreaNode } from '@/services/mainApi/types'

interface AreaColumnProps {
  nodes: AreaNode[]
  /** Index of the selected entry. */
  selectedIndex?: number
  labelOf: (node: AreaNode) => string
  /**
   * The index refers to `nodes` as passed in, so the parent must resolve it against the same
   * array.
   */
  onSelect: (index: number) => void
  status?: 'loading' | 'failed'
  /** Shown if a search finds nothing. */
  emptyText?: string
  onRetry: () => void
}

/**
 * `getItemLayout` calculates with this height, so a row must not grow with its text. Two label
 * lines of 17 fit into the minimum of 48.
 */
const rowHeight = Math.max(touchTarget, tpx(48))

/** One level of the area library. All rows have the same height, so that the list can open at the selected one. */
export function AreaColumn({
  nodes,
  selectedIndex,
  labelOf,
  onSelect,
  status,
  emptyText,
  onRetry,
}: AreaColumnProps) {
  // The status is shown for an empty column alone; with places present, `status` has no effect.
  // Retrying is offered after a failure, not during loading.
  if (!nodes.length) {
    return (
      <View style={styles.column}>
        <LoadStatus
          text={emptyText}
          loading={status === 'loading'}
          onRetry={status === 'failed' ? onRetry : undefined}
        />
      </View>
    )
  }
  // The fixed layout lets the list start at a row that isn't rendered yet. With row 10 selected it
  // starts at row 8, which leaves two rows of context above; up to row 4 it starts at the top.
  // This applies on mount, so a later selection doesn't move the list. The index in the key keeps
  // keys unique if an id occurs twice.
  return (
    <FlatList
      data={nodes}
      role="radiogroup"
      keyExtractor={(node, index) => `${node.id}-${index}`}
      renderItem={({ item, index }) => (
        <Press
          role="radio"
          aria-checked={index === selectedIndex}
          onPress={() => onSelect(index)}
          style={[styles.row, index === selectedIndex && styles.selectedRow]}
        >
          <Txt numberOfLines={2} style={[styles.label, index === selectedIndex && styles.selectedLabel]}>
            {labelOf(item)}
          </Txt>
        </Press>
      )}
      extraData={selectedIndex}
      getItemLayout={(_, index) => ({ length: rowHeight, offset: rowHeight * index, index })}
      initialScrollIndex={selectedIndex && selectedIndex > 4 ? selectedIndex - 2 : undefined}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      style={styles.column}
    />
  )
}

const styles = StyleSheet.create({
  column: { flex: 1 },
  row: { height: rowHeight, justifyContent: 'center', paddingHorizontal: space.s },
  selectedRow: { backgroundColor: colors.accentSoft },
  label: { ...type.body, fontSize: tpx(13), lineHeight: tpx(17), textAlign: 'center' },
  selectedLabel: { color: colors.accent, fontWeight: '600' },
})
