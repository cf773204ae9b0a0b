/*
 * Shows images in a horizontal strip that can be swiped, zoomed and dragged down to close. Pinch,
 * pan and double tap run side by side and write to shared values, from which two animated styles
 * place the strip and the current image. Only the index is React state: it decides which slides
 * are mounted and which one gets the zoom. A pan takes one mode when it activates and keeps it
 * until it ends. Pinch and pan must call `saveStart` on activation, because their updates are
 * calculated from the saved position.
 */
import { useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import {
  GestureDetector,
  GestureHandlerRootView,
  usePanGesture,
  usePinchGesture,
  useSimultaneousGestures,
  useTapGesture,
} from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { $t } from '@/i18n/language'

import { Picture } from '../Picture'

interface ZoomGalleryProps {
  images: string[]
  /**
   * Read on mount only: later changes of this prop don't move the strip.
   */
  initialIndex: number
  onClose: () => void
}

/**
 * Space between two slides. In a window 400 wide, a slide takes 420, so the strip rests at -420
 * for index 1.
 */
const gap = 20
const maxZoom = 4
const doubleTapZoom = 2.5
const springConfig = { damping: 30, stiffness: 250 }

/** Modes of a one-finger gesture, determined by its first movement. */
const idle = 0
const moving = 1
const swiping = 2
const closing = 3

export default function ZoomGallery({ images, initialIndex, onClose }: ZoomGalleryProps) {
  const { width, height } = useWindowDimensions()
  const [index, setIndex] = useState(initialIndex)
  const slideWidth = width + gap
  const last = images.length - 1

  // Use `get` and `set`: the React Compiler would read `value` during each render.
  const stripX = useSharedValue(-initialIndex * slideWidth)
  const scale = useSharedValue(1)
  const x = useSharedValue(0)
  const y = useSharedValue(0)
  // Zoom and offset when a gesture began. Gesture events report totals since their start, so
  // adding them to the current values would count each movement repeatedly.
  const start = useSharedValue({ scale: 1, x: 0, y: 0 })
  const mode = useSharedValue(idle)

  /** Limits the offset of a zoomed image, so that it always covers the window. */
  const clampOffset = (offset: number, side: number, zoom: number) => {
    'worklet'
    // Half of what sticks out of the window: 400 wide at zoom 2 makes 800, so the offset may go
    // from -200 to 200. At zoom 1 the limit is 0.
    const maxOffset = (side * (zoom - 1)) / 2
    return Math.min(maxOffset, Math.max(-maxOffset, offset))
  }
  // Clamps for the target zoom, not for the current one, so that the offset fits when the
  // animation ends. Zooming to 1 therefore centres the image, whatever offset is passed.
  const zoomTo = (zoom: number, toX: number, toY: number) => {
    'worklet'
    scale.set(withTiming(zoom))
    x.set(withTiming(clampOffset(toX, width, zoom)))
    y.set(withTiming(clampOffset(toY, height, zoom)))
  }
  const saveStart = () => {
    'worklet'
    start.set({ scale: scale.get(), x: x.get(), y: y.get() })
  }

  const pinch = usePinchGesture({
    onActivate: saveStart,
    onUpdate: ({ scale: factor, focalX, focalY }) => {
      const from = start.get()
      // During the pinch, the image may shrink to 0.8. `onDeactivate` brings it back to at least
      // 1.
      const zoom = Math.min(maxZoom, Math.max(0.8, from.scale * factor))
      // Keeps the point between the fingers in place.
      const grown = 1 - zoom / from.scale
      scale.set(zoom)
      // Offsets count from the centre of the window. Width 400, zoom from 1 to 2, fingers at 300:
      // `grown` is -1 and x becomes (300 - 200) * -1 = -100. The point 100 right of the centre
      // grows to 200, and minus 100 it is back at 100.
      x.set(from.x + (focalX - width / 2 - from.x) * grown)
      y.set(from.y + (focalY - height / 2 - from.y) * grown)
    },
    // The offset isn't limited while pinching, so `zoomTo` also pulls an image back that left a
    // gap at an edge.
    onDeactivate: () => zoomTo(Math.max(1, scale.get()), x.get(), y.get()),
  })

  const pan = usePanGesture({
    testID: 'swipe',
    maxPointers: 1,
    onActivate: ({ velocityX, velocityY }) => {
      saveStart()
      // A zoomed image takes the whole pan, so it can't change the slide or close the gallery.
      // Otherwise the faster direction decides, and a tie counts as vertical.
      if (scale.get() > 1) mode.set(moving)
      else if (Math.abs(velocityX) > Math.abs(velocityY)) mode.set(swiping)
      else mode.set(closing)
    },
    onUpdate: ({ translationX, translationY }) => {
      if (mode.get() === moving) {
        x.set(clampOffset(start.get().x + translationX, width, scale.get()))
        y.set(clampOffset(start.get().y + translationY, height, scale.get()))
      } else if (mode.get() === swiping) {
        // The first and last image can only be dragged a little beyond the end.
        const isBeyondEnd = translationX > 0 ? index === 0 : index === last
        // Beyond the end, the strip follows at a quarter of the distance: 100 to the right on the
        // first image moves it by 25.
        stripX.set(-index * slideWidth + (isBeyondEnd ? translationX / 4 : translationX))
      } else if (mode.get() === closing) {
        // Only a downward drag moves the image: an upward one stays at 0.
        y.set(Math.max(0, translationY))
      }
    },
    onDeactivate: ({ translationX, translationY, velocityX, velocityY }) => {
      if (mode.get() === swiping) {
        // Adds the distance of 0.2 seconds at the final speed, so a short but fast swipe counts
        // too. Width 400, moved -100 at -600 per second: -220 is beyond -200, so the step is 1.
        // One swipe moves by one image at most.
        const projected = translationX + velocityX * 0.2
        const step = projected < -width / 2 ? 1 : projected > width / 2 ? -1 : 0
        const next = Math.min(last, Math.max(0, index + step))
        // Also runs if the index stays the same, to return the strip from a short swipe or from
        // beyond the end.
        stripX.set(withSpring(-next * slideWidth, { ...springConfig, velocity: velocityX }))
        // Gesture callbacks run as worklets, so React state and `onClose` have to be called on the
        // React Native thread.
        if (next !== index) scheduleOnRN(setIndex, next)
      } else if (mode.get() === closing) {
        // Far enough or fast enough will do: in a window 900 high, more than 150 down closes at
        // any speed.
        if (translationY > height / 6 || velocityY > 800) scheduleOnRN(onClose)
        else y.set(withSpring(0, springConfig))
      }
      mode.set(idle)
    },
  })

  const doubleTap = useTapGesture({
    numberOfTaps: 2,
    onDeactivate: (event) => {
      if (scale.get() > 1) return zoomTo(1, 0, 0)
      // The formula of the pinch, starting from zoom 1 without offset. Width 400, tap at 300: 100
      // * -1.5 = -150, within the limit of 300.
      const grown = 1 - doubleTapZoom
      zoomTo(doubleTapZoom, (event.x - width / 2) * grown, (event.y - height / 2) * grown)
    },
  })
  const gestures = useSimultaneousGestures(pinch, pan, doubleTap)

  const stripStyle = useAnimatedStyle(() => ({ transform: [{ translateX: stripX.get() }] }))
  const zoomStyle = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }))

  // Only the current image and its direct neighbours are mounted. Slides are placed absolutely by
  // their position in the list, so mounting or removing others doesn't shift them.
  return (
    <GestureHandlerRootView style={styles.full}>
      <GestureDetector gesture={gestures}>
        {/* This view doesn't move with the images, so that it receives all touches. */}
        <View collapsable={false} style={styles.full}>
          <Animated.View style={[styles.full, stripStyle]}>
            {images.map((url, position) =>
              Math.abs(position - index) > 1 ? null : (
                <Animated.View
                  key={position}
                  style={[
                    styles.slideWidth,
                    { left: position * slideWidth, width },
                    position === index && zoomStyle,
                  ]}
                >
                  <Picture
                    source={url}
                    fit="contain"
                    label={`${$t('text.image')} ${position + 1} / ${images.length}`}
                    style={styles.full}
                  />
                </Animated.View>
              ),
            )}
          </Animated.View>
        </View>
      </GestureDetector>
    </GestureHandlerRootView>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1 },
  slideWidth: { position: 'absolute', top: 0, bottom: 0 },
})
