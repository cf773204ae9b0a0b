/*
 * Cross-fades between cards that lie on top of each other, after showing a loading row or nothing
 * at all. Each entry has its own opacity value, and a timer fades the next card in and the current
 * one out. When the fade has finished, the index advances, which starts the next timer. Keyboard
 * focus inside the carousel pauses it.
 */
import { useEffect, useState, type ReactElement } from 'react'
import { Animated, Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { inertProps } from '@/components/overlays/focusScope'
import { Spinner } from '@/components/Spinner'
import { space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useFocusInside } from '@/components/visual/useFocusInside'

export interface FadeCarouselProps<Entry> {
  entries: Entry[]
  loading: boolean
  loadingText: string
  /** Time in ms between two transitions. */
  interval?: number
  style?: StyleProp<ViewStyle>
  renderEntry: (entry: Entry) => ReactElement
}

const side = tpx(86)

export function FadeCarousel<Entry>({ loading, loadingText, style, ...cards }: FadeCarouselProps<Entry>) {
  if (loading) {
    return (
      <View style={[styles.loading, style]}>
        <Spinner silent color="#FF5000" />
        <Txt style={type.caption}>{loadingText}</Txt>
      </View>
    )
  }
  if (!cards.entries.length) return null
  // The key remounts the cards when their number changes. `opacities` is created once per mount
  // and needs one value for each entry. New entries in the same number keep the current position.
  return <Cards key={cards.entries.length} style={style} {...cards} />
}

type CardsProps<Entry> = Pick<FadeCarouselProps<Entry>, 'entries' | 'interval' | 'style' | 'renderEntry'>

function Cards<Entry>({ entries, interval = 5000, style, renderEntry }: CardsProps<Entry>) {
  const count = entries.length
  const [current, setCurrent] = useState(0)
  const [hasKeyboardFocus, focusProps] = useFocusInside()
  // The first card starts visible, the others transparent.
  const [opacities] = useState(() => entries.map((_, index) => new Animated.Value(index ? 0 : 1)))

  useEffect(() => {
    // A single card has nothing to fade to. When the focus leaves, the effect runs again and waits
    // a full interval.
    if (count < 2 || hasKeyboardFocus) return
    const next = (current + 1) % count
    const fade = (index: number, toValue: number, duration: number) =>
      Animated.timing(opacities[index], { toValue, duration, useNativeDriver: Platform.OS !== 'web' })
    // The next card appears faintly over 200 ms before the current one starts to fade, so the box
    // doesn't look empty between them. The whole change takes 600 ms, which comes on top of the
    // interval: 5000 ms gives a new card about every 5600 ms.
    const change = Animated.sequence([
      fade(next, 0.3, 200),
      Animated.parallel([fade(current, 0, 300), fade(next, 1, 400)]),
    ])
    // An interrupted fade reports `finished` as false and leaves the index where it is.
    const timer = setTimeout(() => change.start(({ finished }) => finished && setCurrent(next)), interval)
    return () => {
      clearTimeout(timer)
      change.stop()
    }
  }, [count, current, interval, hasKeyboardFocus, opacities])

  // Mounts just the current card and its neighbours, counting the ends as neighbours. With five
  // entries and the first one current, those are 0, 1 and 4. With up to three entries that is all
  // of them.
  const isNear = (index: number) => {
    const distance = Math.abs(index - current)
    return distance <= 1 || distance === count - 1
  }
  return (
    <View style={[styles.box, style]} {...focusProps}>
      {entries.map((entry, index) =>
        isNear(index) ? (
          <Animated.View
            key={index}
            {...inertProps(index !== current)}
            style={[
              StyleSheet.absoluteFill,
              { opacity: opacities[index] },
              index === current ? styles.current : styles.waiting,
            ]}
          >
            {renderEntry(entry)}
          </Animated.View>
        ) : null,
      )}
    </View>
  )
}

/**
 * The cards fill the same box, so `zIndex` keeps the current one on top and the transparent ones
 * let touches through.
 */
const styles = StyleSheet.create({
  loading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    height: side,
  },
  box: { height: side, minWidth: side, backgroundColor: '#fff' },
  current: { zIndex: 1 },
  waiting: { pointerEvents: 'none' },
})
