/*
 * Renders a row of selectable tabs that can scroll sideways and can have a button that opens a
 * search list. The selection isn't stored here: a press on a tab or a choice in the search goes to
 * `onCurrentChange`, and the highlight moves once the caller passes the new `current`. Style props
 * that BarTab doesn't use itself are collected and spread to each Tab, which picks the look for
 * its `type`. A selected tab of type `line` also measures its label and passes the width to
 * Underline, which animates up to a fraction of it.
 */
import { useEffect, useRef, useState } from 'react'
import {
  Animated,
  ScrollView,
  StyleSheet,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import type { PopupHandle } from '../overlays/popupHandle'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { Txt } from '../Txt'
import { useOnValueChange } from '../useOnValueChange'
import { whenVisible } from '../whenVisible'
import { mixWithWhite } from './mixWithWhite'
import { TabSearch } from './TabSearch'

export interface TabOption<Value = any> {
  label: string
  value: Value
}

export interface BarTabProps<Value = any> {
  type?: 'card' | 'line' | 'outline'
  options: TabOption<Value>[]
  current?: Value
  /**
   * Receives the option's value on a press, also if that tab is already selected, and from the
   * automatic choice of the first option.
   */
  onCurrentChange: (value: Value) => void
  /** Selects the first option if none is selected. */
  isGetFirstOptions?: boolean
  /**
   * If false, the tabs wrap onto further lines instead of scrolling.
   */
  scrollable?: boolean
  /** Adds a button that opens a search for tabs. */
  search?: boolean
  /**
   * Fill of a selected card and label colour of a selected line tab. Also the fallback for
   * `outlineActiveColor` and `lineUnderlineColor`.
   */
  activeColor?: string
  /**
   * Label colour of unselected card and line tabs. Outline tabs take `defaultTextColor` instead.
   */
  defaultColor?: string
  defaultTextColor?: string
  /**
   * Border and label colour of a selected outline tab. Its light background is mixed from this
   * colour, which works for hex colours with 3 or 6 digits; other notations come back unmixed.
   */
  outlineActiveColor?: string
  outlineDefaultColor?: string
  lineUnderlineColor?: string
  lineUnderlineHeight?: number
  /** As a fraction of the label's width. */
  lineUnderlineWidth?: number
  /**
   * Distance from the bottom of the label down to the bottom of the line; larger values move the
   * line further down.
   */
  lineUnderlineBottom?: number
  lineAnimationDuration?: number
  /**
   * Applied after the built-in styles, so it can override them.
   */
  barItemStyle?: (isCurrent: boolean, index: number) => StyleProp<ViewStyle>
  barItemTextStyle?: (isCurrent: boolean) => StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
  wrapperStyle?: StyleProp<ViewStyle>
}

/** Row of tabs in one of three styles. The caller holds `current`. */
export function BarTab<Value>({
  type = 'card',
  options,
  current,
  onCurrentChange,
  isGetFirstOptions = true,
  scrollable = true,
  search = false,
  containerStyle,
  wrapperStyle,
  ...tabStyles
}: BarTabProps<Value>) {
  const searchPopup = useRef<PopupHandle>(null)

  useOnValueChange([options, isGetFirstOptions], () => {
    // A truthy `current` counts as chosen even if no option has it. A falsy one counts only if an
    // option has exactly that value: with the values 0 and 1, a `current` of 0 is kept, while
    // undefined leads to a call with 0.
    const isChosen = Boolean(current) || options.some((option) => option.value === current)
    // The length check keeps an empty list, for instance one that is still loading, from being
    // read at index 0.
    if (isGetFirstOptions && !isChosen && options.length) onCurrentChange(options[0].value)
  })

  // The index in the key keeps options with equal labels apart. It also means that an option that
  // moves to another position is mounted anew and measures its label again.
  const row = (
    <View role="tablist" style={[styles.row, !scrollable && styles.lines, wrapperStyle]}>
      {options.map((option, index) => (
        <Tab
          key={`${index}-${option.label}`}
          type={type}
          label={option.label}
          index={index}
          isCurrent={option.value === current}
          onPress={() => onCurrentChange(option.value)}
          {...tabStyles}
        />
      ))}
    </View>
  )

  // The search button is positioned over the right edge, so the row gets 70 units of padding there
  // and its last tab can be scrolled out from under the button. The button's icon and padding take
  // up 20 + 2 × 8 = 36 of them.
  return (
    <View style={[styles.container, containerStyle]}>
      {scrollable ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.scroller}
          contentContainerStyle={[styles.reach, { paddingRight: tpx(search ? 70 : 24) }]}
        >
          {row}
        </ScrollView>
      ) : (
        <View style={search && { paddingRight: tpx(70) }}>{row}</View>
      )}
      {search ? (
        <>
          <Press
            label={$t('actions.search')}
            small
            onPress={() => searchPopup.current?.open()}
            style={styles.searchButton}
          >
            <Picture source={loadImage('search')} style={styles.searchIcon} />
          </Press>
          <TabSearch ref={searchPopup} options={options} current={current} onChoose={onCurrentChange} />
        </>
      ) : null}
    </View>
  )
}

/**
 * The props that BarTab passes on untouched. A new prop that BarTab consumes itself belongs in
 * this list too, otherwise Tab would accept it without ever receiving it.
 */
type TabStyles = Omit<
  BarTabProps,
  | 'type'
  | 'options'
  | 'current'
  | 'onCurrentChange'
  | 'isGetFirstOptions'
  | 'scrollable'
  | 'search'
  | 'containerStyle'
  | 'wrapperStyle'
>

interface TabProps extends TabStyles {
  type: NonNullable<BarTabProps['type']>
  label: string
  index: number
  isCurrent: boolean
  onPress: () => void
}

/**
 * Draws one tab. The defaults are evaluated from left to right, so `outlineActiveColor` can fall
 * back on `activeColor` only because it comes after it. Whatever isn't named here ends up in
 * `underline`.
 */
function Tab({
  type,
  label,
  index,
  isCurrent,
  onPress,
  activeColor = '#fd493d',
  defaultColor = '#909398',
  defaultTextColor = '#909398',
  outlineActiveColor = activeColor,
  outlineDefaultColor = '#F6F6F6',
  barItemStyle,
  barItemTextStyle,
  ...underline
}: TabProps) {
  // Stays undefined until the label has been measured; Underline then falls back on its own
  // default of 100.
  const [width, setWidth] = useState<number>()

  // Styles for all three types, of which `type` selects one below. For a selected outline tab with
  // the default '#fd493d', a share of 0.9 white gives the background '#ffedec': the red channel,
  // for example, is 0.9 × 255 + 0.1 × 253, rounded to 255.
  const box: Record<string, ViewStyle> = {
    card: {
      marginHorizontal: tpx(2),
      borderRadius: tpx(5),
      backgroundColor: isCurrent ? activeColor : 'transparent',
    },
    line: { marginHorizontal: tpx(5), height: tpx(30) },
    outline: {
      height: tpx(28),
      borderRadius: tpx(15),
      borderWidth: 1,
      marginRight: tpx(5),
      paddingHorizontal: tpx(12),
      borderColor: isCurrent ? outlineActiveColor : outlineDefaultColor || '#d3d3d3',
      backgroundColor: isCurrent ? mixWithWhite(outlineActiveColor, 0.9) : outlineDefaultColor,
    },
  }
  const text: Record<string, TextStyle> = {
    card: { textAlign: 'center', color: isCurrent ? '#fff' : defaultColor },
    line: { lineHeight: tpx(20), color: isCurrent ? activeColor : defaultColor },
    outline: {
      color: isCurrent ? outlineActiveColor : defaultTextColor,
      fontWeight: isCurrent ? 'bold' : '400',
    },
  }

  // Underline exists only while its tab is selected. Each newly selected line tab therefore mounts
  // a fresh one, which is what starts the animation.
  return (
    <Press
      role="tab"
      small="tall"
      aria-selected={isCurrent}
      onPress={onPress}
      style={[styles.tab, box[type], barItemStyle?.(isCurrent, index)]}
    >
      <View style={styles.label} onLayout={whenVisible((layout) => setWidth(layout.width))}>
        <Txt numberOfLines={1} style={[styles.text, text[type], barItemTextStyle?.(isCurrent)]}>
          {label}
        </Txt>
        {type === 'line' && isCurrent ? (
          <Underline width={width} activeColor={activeColor} {...underline} />
        ) : null}
      </View>
    </Press>
  )
}

/** Line below the selected tab. It grows from the middle of the label. */
function Underline({
  width = 100,
  activeColor,
  lineUnderlineColor = activeColor,
  lineUnderlineHeight = 2,
  lineUnderlineWidth = 0.8,
  lineUnderlineBottom = 8,
  lineAnimationDuration = 400,
}: TabStyles & { width?: number }) {
  // The initializer function creates the animated value once, so that later renders continue with
  // the same progress.
  const [progress] = useState(() => new Animated.Value(0))

  useEffect(() => {
    // The animation changes `width`, a layout property that the native driver doesn't support, so
    // it has to run in JavaScript.
    const growth = Animated.timing(progress, {
      toValue: 1,
      duration: lineAnimationDuration,
      useNativeDriver: false,
    })
    growth.start()
    // Stops the animation when the tab loses the selection before the line is fully grown.
    return () => growth.stop()
  }, [progress, lineAnimationDuration])

  // The target width is computed on each render, so a label measured after the start changes it
  // without a restart. A label 60 wide with the fraction 0.8 gives a line that grows from 0 to 48.
  // `alignItems` of the label keeps it centred meanwhile.
  return (
    <Animated.View
      style={{
        position: 'absolute',
        bottom: -lineUnderlineBottom,
        height: lineUnderlineHeight,
        borderRadius: 1,
        backgroundColor: lineUnderlineColor,
        width: progress.interpolate({ inputRange: [0, 1], outputRange: [0, width * lineUnderlineWidth] }),
      }}
    />
  )
}

/**
 * The negative margin of `scroller` offsets the padding of `reach`, so the touch space adds no
 * height to the layout. Change the two together.
 */
const styles = StyleSheet.create({
  container: { width: '100%' },
  // The extra height leaves space for touch targets, which scroll views would clip.
  scroller: { marginVertical: tpx(-8) },
  reach: { paddingVertical: tpx(8) },
  row: { flexDirection: 'row', alignItems: 'center' },
  lines: { flexWrap: 'wrap' },
  tab: {
    height: tpx(20),
    paddingHorizontal: tpx(5),
    marginVertical: tpx(5),
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { alignItems: 'center' },
  text: { fontSize: tpx(14) },
  searchButton: { position: 'absolute', top: tpx(3), right: 0, padding: tpx(8), backgroundColor: '#fff' },
  searchIcon: { width: tpx(20), height: tpx(20) },
})
