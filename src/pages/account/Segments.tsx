/*
 * Draws a strip of equally wide tabs and reports the value of the one pressed. It keeps no
 * selection itself: the highlight moves only when the parent passes a new `current`. The type
 * parameter ties options, selection and callback to the same set of string values.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

interface SegmentsProps<Value> {
  /**
   * Each `value` must be unique, as it serves as the React key and decides which tab is
   * highlighted.
   */
  options: { label: string; value: Value }[]
  current: Value
  /**
   * Also called when the current tab is pressed, so the handler must tolerate an unchanged value.
   */
  onChange: (value: Value) => void
}

/** Tabs to switch between two forms. */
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
          {label.split(' ').map((word, place) => (
            <Txt key={place} style={[styles.text, isCurrent && styles.currentText]}>
              {word}
            </Txt>
          ))}
        </Press>
      )
    })}
  </View>
)

/**
 * `current` and `currentText` follow the base styles in their lists, so they override only what
 * differs, such as the text colour.
 */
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
    // Each word is a separate `Txt`, because Japanese text would wrap within a word.
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: tpx(3),
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
  },
  current: { backgroundColor: colors.surface, ...shadow.card },
  text: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  currentText: { color: colors.accent, fontWeight: '700' },
})
