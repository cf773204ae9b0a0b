import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View, type ViewInstance, type ViewProps, type ViewStyle } from 'react-native'

import { Spinner } from '../Spinner'
import { colors, shadow } from '../style'
import { useBusy } from '../useBusy'
import type { PullRefreshProps } from './pullRefreshProps'

/** The scroll view passes itself as `children`, and its own style as `style`. */
type Props = PullRefreshProps & Pick<ViewProps, 'children' | 'style'>

const refreshDistance = 56
const maxDistance = 76
const badgeSize = 36

/** Whether neither the list nor any scroll area around it is scrolled down. */
const isAtTop = (element: Element | null): boolean =>
  !element || (element.scrollTop <= 0 && isAtTop(element.parentElement))

/** Implements pull to refresh with touch events, since React Native Web has none. */
export function PullRefresh({ onRefresh, progressViewOffset = 0, children, style }: Props) {
  const [refreshing, run] = useBusy()
  const frame = useRef<ViewInstance>(null)
  const [pulled, setPulled] = useState(0)
  const release = useEffectEvent((distance: number) => {
    setPulled(0)
    if (distance >= refreshDistance) void run(onRefresh)
  })

  useEffect(() => {
    const element = frame.current as unknown as HTMLElement
    const scroller = element.firstElementChild as HTMLElement
    // Rows that are focused by keyboard must not be hidden behind the floating bar.
    scroller.style.scrollPaddingTop = `${progressViewOffset}px`
    // iOS: browsers may reuse the touch object for the next event, so only its coordinates are stored.
    let touchStart: { x: number; y: number } | undefined
    let distance = 0
    const start = ({ touches }: TouchEvent) => {
      const [{ clientX: x, clientY: y }] = touches
      touchStart = touches.length === 1 && isAtTop(scroller) ? { x, y } : undefined
      distance = 0
    }
    const move = (event: TouchEvent) => {
      if (!touchStart) return
      const down = event.touches[0].clientY - touchStart.y
      const sideways = Math.abs(event.touches[0].clientX - touchStart.x)
      if (distance === 0 && (down <= 0 || sideways > down || !event.cancelable))
        return (touchStart = undefined)
      event.preventDefault()
      distance = Math.max(1, Math.min(down / 2, maxDistance))
      setPulled(distance)
    }
    const end = () => {
      if (distance > 0) release(distance)
      touchStart = undefined
      distance = 0
    }
    element.addEventListener('touchstart', start, { passive: true })
    element.addEventListener('touchmove', move, { passive: false })
    element.addEventListener('touchend', end)
    element.addEventListener('touchcancel', end)
    return () => {
      element.removeEventListener('touchstart', start)
      element.removeEventListener('touchmove', move)
      element.removeEventListener('touchend', end)
      element.removeEventListener('touchcancel', end)
    }
  }, [progressViewOffset])

  const shown = refreshing ? Math.max(pulled, refreshDistance) : pulled
  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      {shown > 0 ? (
        <View
          style={[
            styles.badge,
            { top: progressViewOffset + shown - badgeSize, opacity: Math.min(1, shown / refreshDistance) },
          ]}
        >
          <Spinner animating={refreshing || shown >= refreshDistance} />
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  // The frame also gets the style of the scroll view, but must not scroll itself.
  frame: { overflowX: 'hidden', overflowY: 'hidden' } as ViewStyle,
  badge: {
    position: 'absolute',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: badgeSize,
    height: badgeSize,
    borderRadius: badgeSize / 2,
    backgroundColor: colors.surface,
    pointerEvents: 'none',
    ...shadow.raised,
  },
})
