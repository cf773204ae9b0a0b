/*
 * Shows a card's image at a fixed size, or a dimmed icon centred in a box of the same size.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { radius } from '@/components/style'
import { loadImage } from '@/config/images'

/** Image of a small card, or a pale placeholder. */
export function CardPicture({ source, label }: { source?: string; label?: string }) {
  // An empty string counts as no image too.
  if (source) return <Picture source={source} label={label} style={styles.picture} />
  return (
    <View style={[styles.picture, styles.none]}>
      <Picture source={loadImage('imgPlaceholder')} label={label} fit="contain" style={styles.icon} />
    </View>
  )
}

/**
 * The placeholder box reuses `picture`, so the card's layout doesn't shift between an item with an
 * image and one without.
 */
const styles = StyleSheet.create({
  picture: { width: tpx(52), height: tpx(52), borderRadius: radius.m, backgroundColor: '#f5f5f5' },
  none: { alignItems: 'center', justifyContent: 'center' },
  icon: { width: tpx(32), height: tpx(32), opacity: 0.5 },
})
