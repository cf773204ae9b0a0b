/*
 * Lets a floating element follow the finger by keeping its position in state and applying it as a
 * translation. The start of a gesture stores the touch point and the position in `dragStart`;
 * moves and the release measure their distance from there. The release then decides whether the
 * gesture counts as a press.
 */
import { useRef, useState, type ReactNode } from 'react'
import {
  Platform,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native'

export interface DraggableProps {
  /**
   * Read on the first render only: a later change doesn't move the button.
   */
  initialX?: number
  initialY?: number
  zIndex?: number
  style?: StyleProp<ViewStyle>
  label?: string
  onDrag?: (x: number, y: number) => void
  onPress?: () => void
  children?: ReactNode
}

const tapReach = 5

/** Floating button that can be dragged anywhere. A movement shorter than `tapReach` is a press. */
export function Draggable(props: DraggableProps) {
  const { initialX = 0, initialY = 0, zIndex = 1000, style, label, onDrag, onPress, children } = props
  const [position, setPosition] = useState({ x: initialX, y: initialY })
  const dragStart = useRef({ touchX: 0, touchY: 0, x: 0, y: 0 })

  // Measures from the start of the gesture, not from the previous event, so `dragStart` must be
  // set before the first move.
  const movement = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => ({
    dx: pageX - dragStart.current.touchX,
    dy: pageY - dragStart.current.touchY,
  })
  const gesture = {
    onStartShouldSetResponder: () => true,
    onMoveShouldSetResponder: () => true,
    // Refuses to hand the gesture to another view, such as a scrolling parent, which would end the
    // drag halfway.
    onResponderTerminationRequest: () => false,
    onResponderGrant: ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
      // Example: touched at pageX 100 while x is 20, a move to pageX 130 gives dx 30 and the new x
      // 50.
      dragStart.current = { touchX: pageX, touchY: pageY, ...position }
    },
    onResponderMove: (event: GestureResponderEvent) => {
      const { dx, dy } = movement(event)
      const next = { x: dragStart.current.x + dx, y: dragStart.current.y + dy }
      setPosition(next)
      onDrag?.(next.x, next.y)
    },
    onResponderRelease: (event: GestureResponderEvent) => {
      const { dx, dy } = movement(event)
      // Both distances must be below 5: a release 4 to the right and 4 down is a press, one 5 to
      // the right is not. Small movements have already shifted the button and called `onDrag` by
      // then.
      if (Math.abs(dx) < tapReach && Math.abs(dy) < tapReach) onPress?.()
    },
  }
  // Screen readers and keyboards send no touch events, so they need handlers of their own.
  const press = Platform.select<object>({
    web: { tabIndex: 0, onKeyUp: ({ key }: KeyboardEvent) => key === 'Enter' && onPress?.() },
    default: { accessible: true, onAccessibilityTap: onPress },
  })
  // Applied after the caller's `style`, so that this can't override the stacking or the
  // translation.
  const positionStyle = { zIndex, transform: [{ translateX: position.x }, { translateY: position.y }] }
  return (
    <View
      role="button"
      aria-label={label}
      style={[style, styles.carrier, positionStyle]}
      {...press}
      {...gesture}
    >
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  // Web: without `touchAction`, dragging the button would scroll the screen.
  carrier: { position: 'absolute', top: 0, left: 0, ...(Platform.OS === 'web' && { touchAction: 'none' }) },
})
