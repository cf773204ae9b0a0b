/*
 * Mounts the viewer only while `visible` is set, in the `preview` layer of the overlays, and fades
 * it in. Closing unmounts it, so index and zoom start afresh the next time.
 */
import { useEffect, useState } from 'react'
import { Animated, Platform, StyleSheet } from 'react-native'

import { $t } from '@/i18n/language'

import { Overlay } from '../overlays/Overlay'
import { PreviewImagesCore } from './PreviewImagesCore'
import type { PreviewImagesCoreProps } from './previewImagesCoreProps'

/** Image viewer over the whole window. Mounted again each time it opens; closes without an animation. */
export const PreviewOverlay = ({ visible, ...viewer }: PreviewImagesCoreProps & { visible: boolean }) =>
  visible ? <PreviewLayer {...viewer} /> : null

function PreviewLayer(viewer: PreviewImagesCoreProps) {
  // Each opening creates a new value, so the fade starts from 0 again.
  const [opacity] = useState(() => new Animated.Value(0))
  useEffect(() => {
    // Browsers have no native animation driver, so there the animation runs in JavaScript.
    Animated.timing(opacity, { toValue: 1, duration: 200, useNativeDriver: Platform.OS !== 'web' }).start()
  }, [opacity])

  return (
    <Overlay layer="preview" label={$t('text.image')} onRequestClose={viewer.onClose}>
      <Animated.View style={[styles.full, { opacity }]}>
        <PreviewImagesCore {...viewer} />
      </Animated.View>
    </Overlay>
  )
}

const styles = StyleSheet.create({ full: { flex: 1 } })
