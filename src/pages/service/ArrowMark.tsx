/*
 * Draws a small square arrow image, tinted in a faint text colour unless the caller passes another
 * `color`.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors } from '@/components/style'
import { loadImage } from '@/config/images'

/** At the end of a row that leads on. */
export const ArrowMark = ({ color = colors.textFaint }: { color?: string }) => (
  <Picture source={loadImage('right')} fit="contain" tint={color} style={styles.arrow} />
)

const styles = StyleSheet.create({ arrow: { width: tpx(14), height: tpx(14) } })
