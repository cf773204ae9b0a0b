/*
 * Lays the image of an item and a placeholder on top of each other in a frame of fixed height, so
 * the layout doesn't move when the image arrives. The state keeps the last URL that loaded or
 * failed together with its result.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from '../Picture'
import { colors } from '../style'

/** Image of an item, or a placeholder while the image is loading or if it fails to load. */
export function GoodsPicture({ image, height }: { image?: string; height: number }) {
  const [settled, setSettled] = useState({ image: '', loaded: false })
  // A result counts only for its own URL. If "a" has loaded and the card then gets "b", both flags
  // are false, so "b" loads under the placeholder without a reset. A missing image counts as
  // failed at once.
  const loaded = settled.loaded && settled.image === image
  const failed = !image || (!settled.loaded && settled.image === image)
  return (
    <View style={[styles.frame, { height }]}>
      {failed ? null : (
        <Picture
          source={image}
          style={styles.full}
          onLoad={() => setSettled({ image, loaded: true })}
          onError={() => setSettled({ image, loaded: false })}
        />
      )}
      {loaded ? null : (
        <View style={[styles.full, styles.cover]}>
          <Picture source={loadImage('imgPlaceholder')} fit="contain" style={styles.placeholder} />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { backgroundColor: colors.field },
  full: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  cover: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.field },
  placeholder: { width: tpx(60), height: tpx(60), opacity: 0.6 },
})
