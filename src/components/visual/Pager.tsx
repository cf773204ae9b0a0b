import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native'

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
  /** Sets the size of the carousel; each slide fills it. */
  style?: StyleProp<ViewStyle>
  /** Index of the slide to show. After a change, the carousel scrolls to the new slide. */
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

/** Maximum time in ms for which scroll events are ignored during an animated scroll. */
const autoScrollMs = 1000
/** Minimum touch target of a dot. */
const dotTarget = Math.max(24, tpx(24))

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
  const box = useRef<ViewInstance>(null)
  const scroller = useRef<ScrollViewInstance>(null)
  const autoScroll = useRef({ target: -1, since: 0 })
  const reportedIndex = useRef(index)
  const [width, setWidth] = useState(0)
  const [start] = useState(index)
  const [current, setCurrent] = useState(index)
  const [lastIndex, setLastIndex] = useState(index)
  const [rendered, setRendered] = useState<ReadonlySet<number>>(new Set())
  const [isTouched, setTouched] = useState(false)
  const [hasKeyboardFocus, focusProps] = useFocusInside()
  const focused = useScreenFocus()

  const count = items.length
  const last = count - 1
  // For a seamless loop, copies of the last and first slide are added at the ends. A copy jumps to its original.
  const wraps = loop && count > 1
  const leadingCopies = wraps ? 1 : 0
  const slideIndexes = items.map((_, slide) => slide)
  const slideAt = wraps ? [last, ...slideIndexes, 0] : slideIndexes

  if (lastIndex !== index) {
    setLastIndex(index)
    if (index <= last) setCurrent(index)
  }

  // Slides are rendered, and their images loaded, once they are next to the current one. Then they stay mounted.
  const neededSlides = [
    current,
    current === last && wraps ? 0 : current + 1,
    current || !wraps ? current - 1 : last,
  ]
  if (neededSlides.some((slide) => !rendered.has(slide))) setRendered(new Set([...rendered, ...neededSlides]))

  const report = (slide: number) => {
    if (slide === current || slide < 0 || slide > last) return
    reportedIndex.current = slide
    setCurrent(slide)
    onIndexChange?.(slide)
  }

  const autoScrollTo = (position: number) => {
    autoScroll.current = { target: position, since: Date.now() }
    scroller.current?.scrollTo({ x: position * width, animated: true })
  }

  const scrollToSlide = (position: number) => {
    autoScrollTo(position)
    report(slideAt[position])
  }

  const handleScroll = (x: number) => {
    if (!width) return
    const position = Math.round(x / width)
    const arrived = Math.abs(x - position * width) < 1
    const { target, since } = autoScroll.current
    // Don't report the slides that are passed during an animated scroll.
    if (target >= 0 && timeLeft(autoScrollMs, since) && !(arrived && position === target)) return
    autoScroll.current.target = -1
    if (wraps && arrived && (position === 0 || position > count)) {
      scroller.current?.scrollTo({ x: (position === 0 ? count : 1) * width, animated: false })
    }
    report(slideAt[position])
  }

  // Renders the slides in the first frame; `onLayout` would be one frame late.
  useLayoutEffect(() => {
    const measured = box.current?.getBoundingClientRect?.().width
    if (measured) setWidth(measured)
  }, [])

  const restorePosition = useEffectEvent(() =>
    scroller.current?.scrollTo({ x: (current + leadingCopies) * width, animated: false }),
  )
  useLayoutEffect(() => {
    if (width) restorePosition()
  }, [width, leadingCopies])

  const followIndex = useEffectEvent(() => {
    // Callers often set `index` to the value that was just reported, which needs no scrolling.
    if (reportedIndex.current === index || index > last) return
    reportedIndex.current = index
    autoScrollTo(index + leadingCopies)
  })
  useEffect(() => followIndex(), [index])

  const showNext = useEffectEvent(() => {
    if (wraps || current < last) scrollToSlide(current + leadingCopies + 1)
  })
  const isAutoplaying = autoplay > 0 && count > 1 && width > 0 && focused && !isTouched && !hasKeyboardFocus
  useEffect(() => {
    if (!isAutoplaying) return
    const timer = setTimeout(() => showNext(), autoplay * 1000)
    return () => clearTimeout(timer)
  }, [isAutoplaying, autoplay, current])

  return (
    <View ref={box} style={style} onLayout={whenVisible((layout) => setWidth(layout.width))} {...focusProps}>
      {width ? (
        <ScrollView
          ref={scroller}
          horizontal
          pagingEnabled
          // Makes slides without buttons reachable by keyboard.
          tabIndex={0}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          contentOffset={{ x: (start + leadingCopies) * width, y: 0 }}
          onScroll={({ nativeEvent }) => handleScroll(nativeEvent.contentOffset.x)}
          onTouchStart={() => {
            autoScroll.current.target = -1
            setTouched(true)
          }}
          onTouchEnd={() => setTouched(false)}
          onTouchCancel={() => setTouched(false)}
          style={styles.scroller}
        >
          {slideAt.map((slide, position) => (
            <View
              key={position}
              {...inertProps(position !== current + leadingCopies)}
              style={[styles.slide, { width }]}
            >
              {rendered.has(slide) ? renderItem(items[slide], slide) : null}
            </View>
          ))}
        </ScrollView>
      ) : null}
      {dots && count > 1 ? (
        <View style={[styles.dots, dotsStyle]}>
          {slideIndexes.map((slide) => (
            <Press
              key={slide}
              label={`${slide + 1} / ${count}`}
              aria-selected={slide === current}
              onPress={() => scrollToSlide(slide + leadingCopies)}
              style={styles.target}
            >
              <View style={[styles.dot, { backgroundColor: dotColors[slide === current ? 0 : 1] }]} />
            </Press>
          ))}
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  scroller: { flex: 1 },
  slide: { height: '100%', overflow: 'hidden' },
  dots: { position: 'absolute', bottom: 0, alignSelf: 'center', flexDirection: 'row', maxWidth: '100%' },
  target: {
    flexShrink: 1,
    width: dotTarget,
    height: dotTarget,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: tpx(8), height: tpx(8), borderRadius: tpx(4) },
})
