/*
 * Draws a horizontal strip of tabs that the parent controls: `current` comes in, a press goes out
 * through `onChoose`, and the strip keeps no choice of its own. Its only own behaviour is
 * scrolling, which the chosen tab triggers when its layout is measured.
 */
import { useRef } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

/**
 * `Value` is inferred from the props, so a parent with a union of tab values gets that same union
 * in `onChoose`. Values also serve as React keys and must be unique within `tabs`.
 */
interface ListTabsProps<Value extends string> {
  /** `label` is a key. */
  tabs: { value: Value; label: string; icon?: string }[]
  current: Value
  /** Also for the tab that is chosen already. */
  onChoose: (value: Value) => void
  /** Marks the chosen tab by a ground of its own. */
  filled?: boolean
}

/** A row of tabs over a list, as wide as the screen at least. The chosen one scrolls into sight. */
export function ListTabs<Value extends string>({ tabs, current, onChoose, filled }: ListTabsProps<Value>) {
  const strip = useRef<ScrollView>(null)
  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.content}
    >
      <View role="tablist" style={styles.tabs}>
        {tabs.map(({ value, label, icon }) => {
          // `filled` decides how the chosen tab stands out: a coloured ground with strong text, or
          // else larger text.
          const isCurrent = value === current
          return (
            <Press
              key={value}
              role="tab"
              aria-selected={isCurrent}
              onPress={() => onChoose(value)}
              onLayout={({ nativeEvent: { layout } }) => {
                // Runs when a tab is mounted or its layout changes, not on the press itself.
                // `layout.x` is measured within the tab row, which starts where the scroll content
                // does, so it can serve as an offset. The chosen tab lands `tpx(120)` from the
                // left edge, which leaves earlier tabs in sight. If that is 120, a tab at 300
                // scrolls to 180, and one at 80 gives -40, which is raised to 0.
                if (isCurrent)
                  strip.current?.scrollTo({ x: Math.max(0, layout.x - tpx(120)), animated: false })
              }}
              style={styles.tab}
            >
              <View style={[styles.label, filled && isCurrent && styles.filled]}>
                {icon ? <Picture source={loadImage(icon)} fit="contain" style={styles.icon} /> : null}
                <Txt
                  numberOfLines={1}
                  style={[styles.name, isCurrent && (filled ? styles.filledName : styles.largeName)]}
                >
                  {$t(label)}
                </Txt>
              </View>
            </Press>
          )
        })}
      </View>
    </ScrollView>
  )
}

/**
 * `flexGrow: 0` keeps the strip from taking spare height from the list below. Growing `content`
 * and `tabs` stretches a few tabs over the full width with equal gaps, while a longer row exceeds
 * the width and scrolls.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  content: { flexGrow: 1 },
  tabs: { flexGrow: 1, flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: space.s },
  tab: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.xs },
  label: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
  },
  filled: { backgroundColor: colors.accentSoft },
  icon: { width: tpx(20), height: tpx(20) },
  name: { ...type.body, color: colors.textSoft },
  filledName: { ...type.strong, color: colors.accent },
  largeName: { ...type.subtitle, color: colors.text },
})
