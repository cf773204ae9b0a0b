import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { timeLeft } from '@/base/timeLeft'

import { inertProps } from '../overlays/focusScope'
import { Press } from '../Press'
import { useScreenFocus } from '../useScreenFocus'
import { whenVisible } from '../whenVisible'
import { useFocusInside } from './useFocusInside'

export interface PagerProps<Item> {
  items: Item[]
  renderItem: (item: Item, index: number) => ReactNode
  /** Sets the size; each slide fills it. */
  style?: StyleProp<ViewStyle>
  /** Scrolls to this slide when it changes. */
  index?: number
  onIndexChange?: (index: number) => void
  /** Seconds until the next slide. With 0, only the member changes slides. */
  autoplay?: number
  /** Whether the first slide follows the last. */
  loop?: boolean
  dots?: boolean
  dotsStyle?: StyleProp<ViewStyle>
  /** Colours of the dots. */
  dotColors?: [current: string, other: string]
}

/** Time in ms for which the scroll events of an animated scroll are ignored, unless it arrives earlier. */
const longestGlide = 1000
/** Minimum touch target of a dot. */
const dotRoom = Math.max(24, tpx(24))

/** Carousel with one visible slide, for banners, galleries and posters. */
export function Pager<Item>({
  items,
  renderItem,
  style,
  index = 0,
  onIndexChange,
  autoplay = 0,
  loop = false,
  dots = false,
  dotsStyle,
  dotColors = ['#000', 'rgba(0, 0, 0, 0.2)'],
}: PagerProps<Item>) {
  const box = useRef<View>(null)
  const strip = useRef<ScrollView>(null)
  const glide = useRef({ to: -1, since: 0 })
  const shown = useRef(index)
  const [width, setWidth] = useState(0)
  const [start] = useState(index)
  const [current, setCurrent] = useState(index)
  const [wanted, setWanted] = useState(index)
  const [seen, setSeen] = useState<ReadonlySet<number>>(new Set())
  const [held, setHeld] = useState(false)
  const [isWalked, watch] = useFocusInside()
  const focused = useScreenFocus()

  const count = items.length
  const last = count - 1
  // For a seamless loop, a copy of the last slide comes before the first, and one of the first after the last. Once a
  // copy has been reached, the carousel jumps to the original.
  const wraps = loop && count > 1
  const lead = wraps ? 1 : 0
  const own = items.map((_, page) => page)
  const strips = wraps ? [last, ...own, 0] : own

  if (wanted !== index) {
    setWanted(index)
    if (index <= last) setCurrent(index)
  }

  // Slides are rendered, and their images loaded, once they are next to the current one. Then they stay.
  const near = [current, current === last && wraps ? 0 : current + 1, current || !wraps ? current - 1 : last]
  if (near.some((page) => !seen.has(page))) setSeen(new Set([...seen, ...near]))

  const report = (page: number) => {
    if (page === current || page < 0 || page > last) return
    shown.current = page
    setCurrent(page)
    onIndexChange?.(page)
  }

  const glideTo = (place: number) => {
    glide.current = { to: place, since: Date.now() }
    strip.current?.scrollTo({ x: place * width, animated: true })
  }

  const turnTo = (place: number) => {
    glideTo(place)
    report(strips[place])
  }

  const follow = (x: number) => {
    if (!width) return
    const place = Math.round(x / width)
    const arrived = Math.abs(x - place * width) < 1
    const { to, since } = glide.current
    // Don't report the slides that are passed during an animated scroll.
    if (to >= 0 && timeLeft(longestGlide, since) && !(arrived && place === to)) return
    glide.current.to = -1
    if (wraps && arrived && (place === 0 || place > count)) {
      strip.current?.scrollTo({ x: (place === 0 ? count : 1) * width, animated: false })
    }
    report(strips[place])
  }

  // Renders the slides in the first frame; `onLayout` would be one frame late.
  useLayoutEffect(() => {
    const measured = box.current?.getBoundingClientRect?.().width
    if (measured) setWidth(measured)
  }, [])

  const settle = useEffectEvent(() =>
    strip.current?.scrollTo({ x: (current + lead) * width, animated: false }),
  )
  useLayoutEffect(() => {
    if (width) settle()
  }, [width, lead])

  const glideToGiven = useEffectEvent(() => {
    // Callers often set `index` to the value that was just reported.
    if (shown.current === index || index > last) return
    shown.current = index
    glideTo(index + lead)
  })
  useEffect(() => glideToGiven(), [index])

  const turnOn = useEffectEvent(() => {
    if (wraps || current < last) turnTo(current + lead + 1)
  })
  const turns = autoplay > 0 && count > 1 && width > 0 && focused && !held && !isWalked
  useEffect(() => {
    if (!turns) return
    const timer = setTimeout(() => turnOn(), autoplay * 1000)
    return () => clearTimeout(timer)
  }, [turns, autoplay, current])

  return (
    <View ref={box} style={style} onLayout={whenVisible((layout) => setWidth(layout.width))} {...watch}>
      {width ? (
        <ScrollView
          ref={strip}
          horizontal
          pagingEnabled
          // Slides without buttons could not be reached by keyboard otherwise.
          tabIndex={0}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          contentOffset={{ x: (start + lead) * width, y: 0 }}
          onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.x)}
          onTouchStart={() => {
            glide.current.to = -1
            setHeld(true)
          }}
          onTouchEnd={() => setHeld(false)}
          onTouchCancel={() => setHeld(false)}
          style={styles.strip}
        >
          {strips.map((page, place) => (
            <View key={place} {...inertProps(place !== current + lead)} style={[styles.page, { width }]}>
              {seen.has(page) ? renderItem(items[page], page) : null}
            </View>
          ))}
        </ScrollView>
      ) : null}
      {dots && count > 1 ? (
        <View style={[styles.dots, dotsStyle]}>
          {own.map((page) => (
            <Press
              key={page}
              label={`${page + 1} / ${count}`}
              aria-selected={page === current}
              onPress={() => turnTo(page + lead)}
              style={styles.target}
            >
              <View style={[styles.dot, { backgroundColor: dotColors[page === current ? 0 : 1] }]} />
            </Press>
          ))}
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  strip: { flex: 1 },
  page: { height: '100%', overflow: 'hidden' },
  dots: { position: 'absolute', bottom: 0, alignSelf: 'center', flexDirection: 'row', maxWidth: '100%' },
  target: { flexShrink: 1, width: dotRoom, height: dotRoom, alignItems: 'center', justifyContent: 'center' },
  dot: { width: tpx(8), height: tpx(8), borderRadius: tpx(4) },
})
