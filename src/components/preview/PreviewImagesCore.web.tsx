/*
 * Shows one image at a time, with a bar above it for closing and paging. The index lives here and
 * starts from `initialIndex`; the gesture object supplies the transform and touch handlers of the
 * frame around the image. Paging changes the index and resets the gesture together.
 */
import { useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { $t } from '@/i18n/language'

import { CloseButton } from '../CloseButton'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { Txt } from '../Txt'
import { useViewport } from '../useViewport'
import type { PreviewImagesCoreProps } from './previewImagesCoreProps'
import { createZoomGesture } from './zoomGesture'

export function PreviewImagesCore({
  images,
  initialIndex = 0,
  onClose,
  containerStyle,
}: PreviewImagesCoreProps) {
  const [index, setIndex] = useState(initialIndex)
  // The prop as last seen, to tell a new value from the parent from paging by the user.
  const [lastInitialIndex, setLastInitialIndex] = useState(initialIndex)
  // Passed as an initializer, so the gesture is created once and keeps its state across renders.
  const [gesture] = useState(createZoomGesture)
  const insets = useSafeAreaInsets()
  const { width, height } = useViewport()

  // Follows the prop during rendering, so React renders again before it shows the old image.
  // Example: the user has paged from 1 to 3 and the parent now passes 0, so the index becomes 0.
  // While the prop stays 1, the index stays 3. Storing the new value first ends the loop: the next
  // render finds both equal.
  if (lastInitialIndex !== initialIndex) {
    setLastInitialIndex(initialIndex)
    setIndex(initialIndex)
  }

  // Doesn't check `next`: the arrows are disabled at both ends, which keeps paging between 0 and
  // `images.length - 1`. Without the reset, the next image would appear with the zoom and position
  // of the last one.
  const showImage = (next: number) => {
    setIndex(next)
    gesture.reset()
  }
  return (
    <View style={[styles.full, containerStyle, { paddingTop: transStatusBarHeight(insets.top) }]}>
      <View style={styles.bar}>
        <CloseButton color="#fff" onPress={onClose} style={styles.button} />
        <View style={styles.pager}>
          <Arrow
            label={$t('text.prevPage')}
            rotation="-45deg"
            disabled={index <= 0}
            onPress={() => showImage(index - 1)}
          />
          <Txt style={styles.counter}>{`${index + 1} / ${images.length}`}</Txt>
          <Arrow
            label={$t('text.nextPage')}
            rotation="135deg"
            disabled={index >= images.length - 1}
            onPress={() => showImage(index + 1)}
          />
        </View>
      </View>
      <View style={styles.area}>
        <Animated.View
          style={[styles.frame, { width, height, transform: gesture.transform }]}
          {...gesture.panHandlers}
        >
          <Picture
            source={images[index]}
            fit="contain"
            label={`${$t('text.image')} ${index + 1}`}
            style={styles.picture}
          />
        </Animated.View>
      </View>
    </View>
  )
}

interface ArrowProps {
  label: string
  rotation: string
  disabled: boolean
  onPress: () => void
}

/**
 * The unrotated chevron points to the top left. Turning it by -45 degrees makes it point left, by
 * 135 degrees right.
 */
function Arrow({ label, rotation, disabled, onPress }: ArrowProps) {
  return (
    <Press small label={label} disabled={disabled} onPress={onPress} style={styles.button}>
      <View style={[styles.chevron, { transform: [{ rotate: rotation }] }]} />
    </Press>
  )
}

/**
 * The bar lies over the area instead of above it, so it takes no height from the image.
 * `touchAction: 'none'` keeps the browser from scrolling or zooming by itself, which would cancel
 * the touches that the gesture needs.
 */
const styles = StyleSheet.create({
  full: { flex: 1, overflow: 'hidden', backgroundColor: 'rgba(0, 0, 0, 0.9)' },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: tpx(20),
    paddingVertical: tpx(10),
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  button: {
    width: tpx(36),
    height: tpx(36),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: tpx(18),
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
  },
  pager: { flexDirection: 'row', alignItems: 'center', gap: tpx(10) },
  counter: { minWidth: tpx(60), color: '#fff', fontSize: tpx(16), fontWeight: '500', textAlign: 'center' },
  // Two borders of a square: rotated, they form an arrow.
  chevron: { width: tpx(10), height: tpx(10), borderTopWidth: 2, borderLeftWidth: 2, borderColor: '#fff' },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  frame: { touchAction: 'none' } as object,
  picture: { flex: 1 },
})
