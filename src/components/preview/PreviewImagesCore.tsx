import { lazy, Suspense } from 'react'
import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { retryImport } from '@/base/retryImport'

import { CloseButton } from '../CloseButton'
import type { PreviewImagesCoreProps } from './previewImagesCoreProps'

// The engine behind its gestures is wanted by the first picture, not by the start of the app.
const ZoomGallery = lazy(() => retryImport(() => import('./ZoomGallery')))

/** The pictures side by side: swipe to turn, pinch or tap twice to zoom, swipe down to close. */
export function PreviewImagesCore({
  images,
  initialIndex = 0,
  onClose,
  containerStyle,
}: PreviewImagesCoreProps) {
  const { top } = useSafeAreaInsets()
  return (
    <View style={[styles.full, containerStyle]}>
      <StatusBar barStyle="light-content" />
      <Suspense fallback={null}>
        {/* Other pictures are another gallery, with its own place and zoom. */}
        <ZoomGallery
          key={`${initialIndex} ${images}`}
          images={images}
          initialIndex={initialIndex}
          onClose={onClose}
        />
      </Suspense>
      <CloseButton color="#fff" onPress={onClose} style={[styles.close, { top: Math.max(top, 40) }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1, backgroundColor: '#000' },
  close: {
    position: 'absolute',
    right: 20,
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
})
