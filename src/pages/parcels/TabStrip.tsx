/*
 * Draws a horizontally scrolling row of tabs, as chips or as underlined labels. It holds no state:
 * the parent passes the current value and must pass a new one after onChange for the mark to move.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, space } from '@/components/style'
import { Txt } from '@/components/Txt'

/**
 * The type parameter ties options, current and onChange to the same set of strings, so a caller
 * with a union type gets that union back instead of a plain string.
 */
interface TabStripProps<Value extends string> {
  /**
   * Values also serve as React keys, so they must be unique within the list.
   */
  options: { value: Value; label: string }[]
  current: Value
  /** Also after a tap on the current tab. */
  onChange: (value: Value) => void
  /** Underlines the current tab; otherwise the tabs are chips. */
  underlined?: boolean
}

/** The tabs of a list. */
export function TabStrip<Value extends string>({
  options,
  current,
  onChange,
  underlined = false,
}: TabStripProps<Value>) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={[styles.tabs, underlined && styles.spread]}
    >
      {options.map(({ value, label }) => {
        // If current matches none of the options, no tab is marked and nothing is chosen in its
        // place.
        const chosen = value === current
        return (
          <Press
            key={value}
            still
            role="tab"
            aria-selected={chosen}
            onPress={() => onChange(value)}
            style={underlined ? styles.tab : [styles.chip, chosen && styles.chipChosen]}
          >
            <Txt
              style={
                underlined
                  ? [styles.text, chosen && styles.chosen]
                  : [styles.chipText, chosen && styles.accent]
              }
            >
              {label}
            </Txt>
            {underlined ? <View style={[styles.line, chosen && styles.lineChosen]} /> : null}
          </Press>
        )
      })}
    </ScrollView>
  )
}

/**
 * flexGrow 0 keeps the ScrollView from stretching along its parent. In the underlined form, spread
 * lets the content fill the strip, so few tabs are spaced apart while many still scroll. The
 * underline is positioned absolutely and therefore doesn't push the label off centre; it is
 * rendered for each underlined tab but coloured only for the chosen one.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0, flexShrink: 1 },
  tabs: { alignItems: 'center', gap: space.s },
  spread: { flexGrow: 1, justifyContent: 'space-between', paddingHorizontal: space.m },
  chip: {
    height: tpx(32),
    justifyContent: 'center',
    paddingHorizontal: tpx(10),
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  chipChosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  chipText: { fontSize: tpx(13), color: colors.textSoft },
  accent: { fontWeight: '600', color: colors.accent },
  tab: { minWidth: tpx(78), height: tpx(44), alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: tpx(14), color: colors.textSoft },
  chosen: { fontSize: tpx(16), fontWeight: '700', color: colors.text },
  line: { position: 'absolute', bottom: tpx(4), width: tpx(24), height: tpx(3), borderRadius: radius.pill },
  lineChosen: { backgroundColor: colors.accent },
})
