import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { Box } from './Box'
import { Picture } from './Picture'
import type { PictureProps } from './pictureProps'

type Look = Pick<PictureProps, 'source' | 'tint'>

interface ToggleIconProps {
  isOn: boolean
  on: Look
  off: Look
  /** Sets the size. */
  style?: StyleProp<ViewStyle>
}

/**
 * Icon with two states. Both images are rendered, one of them transparent: otherwise the second would load only after
 * the tap.
 */
export const ToggleIcon = ({ isOn, on, off, style }: ToggleIconProps) => (
  <Box style={style}>
    <Picture {...off} fit="contain" style={[styles.look, isOn && styles.unseen]} />
    <Picture {...on} fit="contain" style={[styles.look, !isOn && styles.unseen]} />
  </Box>
)

const styles = StyleSheet.create({
  look: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  unseen: { opacity: 0 },
})
