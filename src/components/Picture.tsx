import { Image } from 'expo-image'
import { useRef } from 'react'
import { Image as PlainImage, Platform, StyleSheet, View, type ImageURISource } from 'react-native'

import { retryWhenOnline } from '@/platform/retryWhenOnline'
import { toHttps } from '@/platform/toHttps'

import type { PictureProps } from './pictureProps'

/**
 * iOS: screen readers read the label of an image only if the image is `accessible`. Android: they read it anyway, but
 * `accessible` would remove it from the label of the button around the image.
 */
const needsAccessible = Platform.OS === 'ios'

/** Image with a disk cache. */
export function Picture({
  source,
  style,
  fit = 'cover',
  tint,
  captured,
  label,
  onLoad,
  onError,
}: PictureProps) {
  const view = useRef<Image>(null)
  const original = (typeof source === 'string' ? { uri: source } : source) as
    ImageURISource | null | undefined
  const picture = original?.uri ? { ...original, uri: toHttps(original.uri) } : original
  if (captured) {
    // Android: images of `expo-image` can't be captured, since they are stored in graphics memory.
    return (
      <View style={[styles.frame, style]}>
        <PlainImage
          source={picture ?? undefined}
          style={[styles.picture, tint ? { tintColor: tint } : undefined]}
          resizeMode={fit === 'fill' ? 'stretch' : fit}
          // Android: images fade in by default, and a capture would catch them half transparent.
          fadeDuration={0}
          accessible={needsAccessible && Boolean(label)}
          accessibilityLabel={label}
          onLoad={onLoad && (({ nativeEvent }) => onLoad(nativeEvent.source))}
          onError={onError && (() => onError())}
        />
      </View>
    )
  }
  return (
    <View style={[styles.frame, style]}>
      <Image
        ref={view}
        source={picture}
        // A recycled list row must not show the image of its former entry.
        recyclingKey={picture?.uri ?? null}
        style={styles.picture}
        contentFit={fit}
        tintColor={tint}
        accessible={needsAccessible && Boolean(label)}
        accessibilityLabel={label}
        onLoad={onLoad && ((event) => onLoad({ width: event.source.width, height: event.source.height }))}
        onError={() => {
          onError?.()
          void retryWhenOnline(() => void view.current?.reloadAsync())
        }}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
})
