/*
 * Shows images on top of each other and leaves the timing and fading to one `Slideshow` object
 * that lives as long as the component. Its index and play state come back through a store
 * subscription and cause a render, while opacities and progress are animated values read directly
 * by the views. The play button, the `ref` handle and `autoPlay` all act on that same object.
 */
import { useEffect, useImperativeHandle, useState, useSyncExternalStore, type Ref } from 'react'
import {
  Animated,
  StyleSheet,
  View,
  type DimensionValue,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import shared from '../commonStyles'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { Txt } from '../Txt'
import { useViewport } from '../useViewport'
import { Slideshow, type BlendConfig, type SlideshowEvents } from './slideshow'
import { WebImage } from './WebImage'

export interface ImagePlayHandle {
  play: () => void
  pause: () => void
  reset: () => void
  /**
   * Position in `images`, starting at 0, read at the time of the call.
   */
  getCurrentIndex: () => number
}

/**
 * Edges go into the style as they are, without `tpx`. They are merged over the default position:
 * `{ bottom: 20 }` on the play button leaves its `right` at `tpx(10)`.
 */
export interface PositionConfig {
  top?: DimensionValue
  bottom?: DimensionValue
  left?: DimensionValue
  right?: DimensionValue
  centerX?: boolean
  centerY?: boolean
}

export interface ImagePlayProps extends SlideshowEvents {
  ref?: Ref<ImagePlayHandle>
  /** The images. Their number must not change: use another `key` for another slideshow. */
  images: ImageSourcePropType[]
  /** Web: renders plain `<img>` elements. */
  isWebImage?: boolean
  /** Time in ms for each image. */
  interval?: number
  autoPlay?: boolean
  /** In design points; defaults to the window's width. */
  width?: number
  /** In design points; defaults to 9/16 of the width. */
  height?: number
  showControls?: boolean
  /** Handles a press on the images; `label` is its screen reader label. */
  onPress?: () => void
  label?: string
  showProgress?: boolean
  controlsPosition?: PositionConfig
  progressPosition?: PositionConfig
  blendConfig?: BlendConfig
  style?: StyleProp<ViewStyle>
}

/**
 * Entries spread later win, so `centerX` replaces a given `left` and `centerY` a given `top`.
 * Without either, `shifts.length` is 0, spreading it adds nothing, and no `transform` is set.
 */
function positionStyle({ centerX, centerY, ...edges }: PositionConfig = {}): ViewStyle {
  const shifts = [...(centerX ? [{ translateX: -50 }] : []), ...(centerY ? [{ translateY: -50 }] : [])]
  return {
    ...edges,
    ...(centerX && { left: '50%' }),
    ...(centerY && { top: '50%' }),
    ...(shifts.length && { transform: shifts }),
  }
}

/** Slideshow with cross-fades. */
export function ImagePlay({
  ref,
  images,
  isWebImage = false,
  interval = 2000,
  autoPlay = true,
  width,
  height,
  showControls = true,
  onPress,
  label,
  showProgress = true,
  controlsPosition,
  progressPosition,
  blendConfig = {},
  onPlayComplete,
  onImageChange,
  style,
}: ImagePlayProps) {
  const { width: frameWidth } = useViewport()
  // Created once, with the number of images at mount. The events stay empty until the first effect
  // below fills them in.
  const [show] = useState(() => new Slideshow(images.length, { interval, blend: blendConfig, events: {} }))
  // The methods are passed on detached from `show`, here and in the handle and the button, so they
  // must work without `this`.
  const { index, playing } = useSyncExternalStore(show.subscribe, show.get, show.get)

  // Has no dependency list on purpose: callers often pass new callbacks and objects on each
  // render, and the slideshow must use the latest. It has to stay above the next effect, so that
  // the events are in place before `play` runs.
  useEffect(() => show.change({ interval, blend: blendConfig, events: { onPlayComplete, onImageChange } }))
  useEffect(() => {
    if (autoPlay) show.play()
    return () => {
      show.pause()
      show.stop()
    }
    // Later changes of `autoPlay` have no effect.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [show])
  useImperativeHandle(
    ref,
    () => ({
      play: show.play,
      pause: show.pause,
      reset: show.reset,
      getCurrentIndex: () => show.get().index,
    }),
    [show],
  )

  // `frameWidth` is in screen units already, so only a given `width` is scaled. A `width` or
  // `height` of 0 counts as not given.
  const boxWidth = width ? tpx(width) : frameWidth
  // In a frame 400 wide, without `width` and `height`, the box is 400 by 225.
  const box = { width: boxWidth, height: height ? tpx(height) : (boxWidth * 9) / 16 }
  // Must stay below the hooks, which have to run on every render, and above `nearby`, where a
  // count of 0 would give `NaN`.
  if (!images.length) {
    return (
      <View style={[styles.box, styles.empty, box, style]}>
        <Txt style={styles.emptyText}>暂无图片</Txt>
      </View>
    )
  }

  const count = images.length
  // A single image gets neither button nor progress bar, whatever the props say.
  const hasSeveral = count > 1
  // Only the current image and its two neighbours are mounted, so the previous one can still fade
  // out and the next one is there before its turn. Adding `count` avoids a negative remainder: of
  // 5 images at index 0, the positions are 4, 1 and 0. With one or two images some positions
  // repeat, which `includes` tolerates.
  const nearby = [(index + count - 1) % count, (index + 1) % count, index]
  // Turns 0.25 into "25%". React Native's native driver can't animate `width`, so `progress` must
  // be driven from JavaScript.
  const fill = show.progress.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] })
  // The press area has the same `zIndex` as the current image and covers it by coming later. The
  // button and the progress bar are one level higher, so the button can still be pressed.
  return (
    <View style={[styles.box, box, style]}>
      {images.map((source, position) =>
        nearby.includes(position) ? (
          <Animated.View
            key={position}
            style={[styles.layer, { opacity: show.opacities[position], zIndex: position === index ? 1 : 0 }]}
          >
            {isWebImage ? (
              <WebImage source={source as { uri: string }} referrerPolicy="no-referrer" style={styles.full} />
            ) : (
              <Picture source={source} style={styles.full} />
            )}
          </Animated.View>
        ) : null,
      )}
      {onPress ? <Press still label={label} onPress={onPress} style={[styles.layer, styles.front]} /> : null}
      {showControls && hasSeveral ? (
        <Press
          small
          label={$t(playing ? 'actions.pause' : 'actions.play')}
          onPress={playing ? show.pause : show.play}
          style={[styles.control, positionStyle(controlsPosition)]}
        >
          <Picture
            source={loadImage(playing ? 'pause' : 'play')}
            tint="#fff"
            fit="contain"
            style={styles.icon}
          />
        </Press>
      ) : null}
      {showProgress && hasSeveral ? (
        <View style={[styles.track, positionStyle(progressPosition)]}>
          <Animated.View style={[styles.fill, { width: fill }]} />
        </View>
      ) : null}
    </View>
  )
}

/**
 * The default button starts 12 design points above the progress bar, which ends at 70 + 3 = 73.
 * Move both together to keep that gap.
 */
const styles = StyleSheet.create({
  box: { overflow: 'hidden', backgroundColor: '#fff' },
  empty: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#f0f0f0' },
  emptyText: { fontSize: tpx(16), color: shared.colors.text.secondary },
  layer: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  // Older browsers ignore `left` and `right` for the width of a button.
  front: { zIndex: 1, width: '100%' },
  full: { width: '100%', height: '100%' },
  control: {
    position: 'absolute',
    right: tpx(10),
    bottom: tpx(85),
    zIndex: 2,
    width: tpx(35),
    height: tpx(35),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: tpx(35),
    backgroundColor: 'rgba(0, 0, 0, 0.25)',
  },
  icon: { width: tpx(15), height: tpx(15) },
  track: {
    position: 'absolute',
    right: shared.spacing.md,
    bottom: tpx(70),
    left: shared.spacing.md,
    zIndex: 2,
    height: tpx(3),
    overflow: 'hidden',
    borderRadius: tpx(3),
    backgroundColor: 'rgba(255, 255, 255, 0.1)',
  },
  fill: { height: '100%', borderRadius: tpx(3), backgroundColor: shared.colors.primary },
})
