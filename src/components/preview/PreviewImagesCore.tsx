import { lazy, Suspense } from 'react'
import { StatusBar, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { retryImport } from '@/base/retryImport'

import { CloseButton } from '../CloseButton'
import type { PreviewImagesCoreProps } from './previewImagesCoreProps'

// Loaded on first use: the gesture library would slow down the start of the app.
const ZoomGallery = lazy(() => retryImport(() => import('./ZoomGallery')))

/** Image viewer: swipe sideways for the next image, pinch or double tap to zoom, swipe down to close. */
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
        {/* The key resets position and zoom when other images are shown. */}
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
