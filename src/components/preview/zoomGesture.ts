/*
 * Turns touches into animated values for scale and offset, which the caller puts on a view
 * together with the pan handlers. `now` follows the running gesture, and `stored` keeps the result
 * of the last one. Moves are calculated from `stored`, and the end of a gesture copies `now` into
 * it. This state belongs to one call, so each call gives an independent gesture.
 */
import { Animated, PanResponder, type GestureResponderEvent } from 'react-native'

const maxZoom = 3
const atRest = { scale: 1, x: 0, y: 0 }

/**
 * Needs two touches: callers check their number first.
 */
const fingerDistance = ({ nativeEvent: { touches } }: GestureResponderEvent) =>
  Math.hypot(touches[0].pageX - touches[1].pageX, touches[0].pageY - touches[1].pageY)

/** Zooms an image with two fingers, and moves a zoomed one with one finger. */
export function createZoomGesture() {
  const shown = { scale: new Animated.Value(1), x: new Animated.Value(0), y: new Animated.Value(0) }
  /** Position and zoom after the last gesture. */
  let stored = atRest
  let now = atRest
  let firstDistance = 0

  const show = (next: typeof atRest) => {
    now = next
    shown.scale.setValue(next.scale)
    shown.x.setValue(next.x)
    shown.y.setValue(next.y)
  }
  const saveZoom = () => {
    stored = now
  }

  const { panHandlers } = PanResponder.create({
    // One finger isn't claimed when it touches down, but only after moving more than 5 sideways.
    onStartShouldSetPanResponder: (_, { numberActiveTouches }) => numberActiveTouches === 2,
    onMoveShouldSetPanResponder: (_, { numberActiveTouches, dx }) =>
      numberActiveTouches === 2 || Math.abs(dx) > 5,
    onPanResponderGrant: (event) => {
      // 0 means that the distance isn't measured yet, as the gesture began with one finger.
      firstDistance = event.nativeEvent.touches.length === 2 ? fingerDistance(event) : 0
      now = stored
    },
    onPanResponderMove: (event, { dx, dy }) => {
      if (event.nativeEvent.touches.length === 2) {
        const distance = fingerDistance(event)
        // Measures at the first move with two fingers if the second one came later. Without it,
        // the next line would divide by 0.
        firstDistance ||= distance
        // With a stored zoom of 2, fingers going from 100 to 120 apart give 2.4; at 200 apart, 4
        // is cut to 3.
        const scale = Math.min(maxZoom, Math.max(1, (stored.scale * distance) / firstDistance))
        show({ ...now, scale })
      } else if (stored.scale > 1) {
        // The condition reads the stored zoom, so a finger left over from the first pinch doesn't
        // move the image yet.
        show({ ...now, x: stored.x + dx, y: stored.y + dy })
      }
    },
    onPanResponderRelease: saveZoom,
    onPanResponderTerminate: saveZoom,
  })

  return {
    panHandlers,
    transform: [{ scale: shown.scale }, { translateX: shown.x }, { translateY: shown.y }],
    /** Animates back to the original position and zoom. */
    reset() {
      // Resets the state at once, while the values still spring back, so that the next gesture is
      // calculated from rest.
      stored = now = atRest
      const spring = (value: Animated.Value, toValue: number) =>
        Animated.spring(value, { toValue, useNativeDriver: false })
      Animated.parallel([spring(shown.scale, 1), spring(shown.x, 0), spring(shown.y, 0)]).start()
    },
  }
}
