import { Image } from 'expo-image'
import { useRef } from 'react'
import { Image as PlainImage, Platform, StyleSheet, View, type ImageURISource } from 'react-native'

import { retryWhenOnline } from '@/platform/retryWhenOnline'
import { toHttps } from '@/platform/toHttps'

import type { PictureProps } from './pictureProps'

/**
 * Only iOS must be told to stop at a labelled picture. Android does so anyway, and told to, it leaves the picture out of
 * what the button around it says.
 */
const needsStop = Platform.OS === 'ios'

/** Any picture, kept on the device once it was shown. */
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
  const given = (typeof source === 'string' ? { uri: source } : source) as ImageURISource | null | undefined
  const picture = given?.uri ? { ...given, uri: toHttps(given.uri) } : given
  if (captured) {
    // Android cannot copy pictures that lie in the memory of the graphics chip, where the other kind keeps its own.
    return (
      <View style={[styles.frame, style]}>
        <PlainImage
          source={picture ?? undefined}
          style={[styles.picture, tint ? { tintColor: tint } : undefined]}
          resizeMode={fit === 'fill' ? 'stretch' : fit}
          // Android would let it fade in, and a capture would catch it half way.
          fadeDuration={0}
          accessible={needsStop && Boolean(label)}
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
        // A reused list row must not show the picture of its last entry.
        recyclingKey={picture?.uri ?? null}
        style={styles.picture}
        contentFit={fit}
        tintColor={tint}
        accessible={needsStop && Boolean(label)}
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
