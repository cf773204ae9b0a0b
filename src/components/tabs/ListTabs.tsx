import { useRef, useState } from 'react'
import { ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'

export interface ListTab<Value extends string = string> {
  value: Value
  /** Key of its name. */
  label: string
  icon?: string
}

interface ListTabsProps<Value extends string> {
  tabs: ListTab<Value>[]
  current: Value
  /** Also for the tab that is chosen already. */
  onChoose: (value: Value) => void
  /** Marks the chosen tab by a ground of its own. */
  filled?: boolean
  /** The first tab stays in sight while the others scroll. */
  fixed?: boolean
  style?: StyleProp<ViewStyle>
}

/** A row of tabs over a list, as wide as its place at least. The chosen one scrolls into sight. */
export function ListTabs<Value extends string>({
  tabs,
  current,
  onChoose,
  filled,
  fixed,
  style,
}: ListTabsProps<Value>) {
  const strip = useRef<ScrollView>(null)
  const [places] = useState(() => new Map<Value, number>())
  const show = (value: Value, animated: boolean) =>
    strip.current?.scrollTo({ x: Math.max(0, (places.get(value) ?? 0) - tpx(120)), animated })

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
          places.set(value, layout.x)
          if (isNew && isCurrent) show(value, false)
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
        contentContainerStyle={[styles.tabs, fixed && styles.end]}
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
