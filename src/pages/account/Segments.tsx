import { StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

interface SegmentsProps<Value> {
  options: { label: string; value: Value }[]
  current: Value
  onChange: (value: Value) => void
}

/** Two ways to the same end, side by side. */
export const Segments = <Value extends string>({ options, current, onChange }: SegmentsProps<Value>) => (
  <View role="tablist" style={styles.strip}>
    {options.map(({ label, value }) => {
      const isCurrent = value === current
      return (
        <Press
          key={value}
          role="tab"
          aria-selected={isCurrent}
          onPress={() => onChange(value)}
          style={[styles.segment, isCurrent && styles.current]}
        >
          <Txt numberOfLines={2} style={[styles.text, isCurrent && styles.currentText]}>
            {label}
          </Txt>
        </Press>
      )
    })}
  </View>
)

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    padding: space.xs,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  segment: {
    flex: 1,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
  },
  current: { backgroundColor: colors.surface, ...shadow.card },
  text: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  currentText: { color: colors.accent, fontWeight: '700' },
})
