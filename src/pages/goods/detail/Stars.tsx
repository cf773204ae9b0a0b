/*
 * Draws five grey stars and lays an orange copy over each, cut off at the filled share of its
 * width.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { loadImage } from '@/config/images'

const size = tpx(12)

/** A rating of up to 5 stars, rounded to half stars. */
export const Stars = ({ rating }: { rating: number }) => (
  <View style={styles.row} aria-hidden>
    {[0, 1, 2, 3, 4].map((index) => {
      // For a rating of 4.3, star 3 gets 1.5, limited to 1, and star 4 gets round(0.6) / 2 = 0.5.
      const fill = Math.min(1, Math.max(0, Math.round((rating - index) * 2) / 2))
      return (
        <View key={index} style={styles.star}>
          <Picture source={loadImage('starFilled')} fit="contain" tint="#E0E0E0" style={styles.star} />
          <View style={[styles.filled, { width: size * fill }]}>
            <Picture source={loadImage('starFilled')} fit="contain" tint="#FF6B35" style={styles.star} />
          </View>
        </View>
      )
    })}
  </View>
)

/**
 * `filled` clips its picture, which keeps the full star size, so a half star is cut rather than
 * squeezed.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: tpx(1) },
  star: { width: size, height: size },
  filled: { position: 'absolute', top: 0, left: 0, height: size, overflow: 'hidden' },
})
