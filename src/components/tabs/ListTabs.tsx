import { useRef, useState } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type LayoutRectangle,
  type ScrollViewInstance,
  type StyleProp,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'

export interface ListTab<Value extends string = string> {
  value: Value
  /** Translation key. */
  label: string
  icon?: string
}

type Place = Pick<LayoutRectangle, 'x' | 'width'>

interface ListTabsProps<Value extends string> {
  tabs: ListTab<Value>[]
  current: Value
  /** Called when a tab is pressed, also if it is already selected. */
  onChoose: (value: Value) => void
  /** Highlights the selected tab with a background colour. */
  filled?: boolean
  /** Whether the first tab stays visible while the others scroll. */
  fixed?: boolean
  style?: StyleProp<ViewStyle>
}

/** Space between a tab's name and the edges of its touch area. */
const tabPadding = space.xs + space.s
/** Minimum hidden width of a tab's name, so that it is visibly cut off. */
const minCut = tpx(12)
/** Minimum visible width of a tab's name, so that members notice it. */
const minVisible = tpx(6)

/** Returns the gap between tabs with which the end of the row cuts off a name, as a hint that more tabs follow. */
function gapToCut(tabs: Place[], width: number): number {
  const last = tabs.findLastIndex((tab) => tab.x + tab.width - tabPadding < width + minCut)
  const isNextVisible = (next?: Place) => !next || next.x + tabPadding + minVisible <= width
  if (last < 1 || isNextVisible(tabs[last + 1])) return 0
  return (width + minCut - (tabs[last].x + tabs[last].width - tabPadding)) / last
}

/** A row of tabs above a list, at least as wide as its container. Scrolls to the selected tab. */
export function ListTabs<Value extends string>({
  tabs,
  current,
  onChoose,
  filled,
  fixed,
  style,
}: ListTabsProps<Value>) {
  const strip = useRef<ScrollViewInstance>(null)
  const [places] = useState(() => new Map<Value, Place>())
  const offsetOf = (value: Value) => Math.max(0, (places.get(value)?.x ?? 0) - tpx(120))
  const show = (value: Value, animated: boolean) => strip.current?.scrollTo({ x: offsetOf(value), animated })

  const width = useRef(0)
  const [gap, setGap] = useState(0)
  const adjustGap = () => {
    const scrolled = (fixed ? tabs.slice(1) : tabs).flatMap(({ value }) => places.get(value) ?? [])
    const isMeasured = width.current > 0 && places.size === tabs.length
    // A row that is already scrolled when it opens needs no gap: its start shows that there are more tabs.
    if (isMeasured && !gap && !offsetOf(current)) setGap(gapToCut(scrolled, width.current))
  }

  const row = tabs.map(({ value, label, icon }) => {
    const isCurrent = value === current
    return (
      <Press
        key={value}
        role="tab"
        aria-selected={isCurrent}
        onPress={() => {
          show(value, true)
          onChoose(value)
        }}
        onLayout={({ nativeEvent: { layout } }) => {
          const isNew = !places.has(value)
          places.set(value, layout)
          if (isNew && isCurrent) show(value, false)
          if (isNew) adjustGap()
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
  })

  return (
    <View role="tablist" style={[styles.strip, style]}>
      {fixed ? row[0] : null}
      <ScrollView
        ref={strip}
        horizontal
        showsHorizontalScrollIndicator={false}
        onLayout={({ nativeEvent: { layout } }) => {
          width.current = layout.width
          adjustGap()
        }}
        contentContainerStyle={[styles.tabs, fixed && styles.end, { gap }]}
      >
        {fixed ? row.slice(1) : row}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row' },
  tabs: { flexGrow: 1, justifyContent: 'space-between', paddingHorizontal: space.s },
  end: { paddingLeft: 0, paddingRight: tpx(38) },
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
