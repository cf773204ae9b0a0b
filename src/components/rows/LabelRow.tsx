import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { colors, space, type } from '../style'
import { Txt } from '../Txt'

export interface LabelRowProps {
  label: string
  /** Value of the row: a text, or a view. */
  children?: ReactNode
  /** Shown after the value: a copy button, a link. */
  after?: ReactNode
  /** Emphasises the value, for totals and states. */
  strong?: boolean
  style?: StyleProp<ViewStyle>
}

/** Row with a label on the left and its value on the right. */
export function LabelRow({ label, children, after, strong, style }: LabelRowProps) {
  const isText = typeof children === 'string' || typeof children === 'number'
  return (
    <View style={[styles.row, style]}>
      <Txt numberOfLines={2} style={styles.label}>
        {label}
      </Txt>
      <View style={styles.value}>
        {isText ? (
          <Txt numberOfLines={2} selectable style={[styles.text, strong && type.strong]}>
            {children}
          </Txt>
        ) : (
          children
        )}
        {after}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m, paddingVertical: space.s },
  label: { ...type.body, color: colors.textSoft, maxWidth: '55%' },
  value: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center', gap: space.s },
  // Web: long numbers only wrap with a `minWidth` of 0.
  text: { ...type.body, color: colors.text, textAlign: 'right', flexShrink: 1, minWidth: 0 },
})
