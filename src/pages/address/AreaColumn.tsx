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
  chosen?: number
  labelOf: (node: AreaNode) => string
  onChoose: (index: number) => void
  state?: 'loading' | 'failed'
  /** Shown if a search finds nothing. */
  emptyText?: string
  onRetry: () => void
}

const rowHeight = Math.max(touchTarget, tpx(48))

/** One level of the area library. All rows have the same height, so that the list can open at the selected one. */
export function AreaColumn({ nodes, chosen, labelOf, onChoose, state, emptyText, onRetry }: AreaColumnProps) {
  if (!nodes.length) {
    return (
      <View style={styles.column}>
        <LoadStatus
          text={emptyText}
          loading={state === 'loading'}
          onRetry={state === 'failed' ? onRetry : undefined}
        />
      </View>
    )
  }
  return (
    <FlatList
      data={nodes}
      role="radiogroup"
      keyExtractor={(node, index) => `${node.id}-${index}`}
      renderItem={({ item, index }) => (
        <Press
          role="radio"
          aria-checked={index === chosen}
          onPress={() => onChoose(index)}
          style={[styles.row, index === chosen && styles.chosenRow]}
        >
          <Txt numberOfLines={2} style={[styles.label, index === chosen && styles.chosen]}>
            {labelOf(item)}
          </Txt>
        </Press>
      )}
      extraData={chosen}
      getItemLayout={(_, index) => ({ length: rowHeight, offset: rowHeight * index, index })}
      initialScrollIndex={chosen && chosen > 4 ? chosen - 2 : undefined}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      style={styles.column}
    />
  )
}

const styles = StyleSheet.create({
  column: { flex: 1 },
  row: { height: rowHeight, justifyContent: 'center', paddingHorizontal: space.s },
  chosenRow: { backgroundColor: colors.accentSoft },
  label: { ...type.body, fontSize: tpx(13), lineHeight: tpx(17), textAlign: 'center' },
  chosen: { color: colors.accent, fontWeight: '600' },
})
