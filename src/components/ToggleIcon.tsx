import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { Box } from './Box'
import { Picture } from './Picture'
import type { PictureProps } from './pictureProps'

type Look = Pick<PictureProps, 'source' | 'tint'>

interface ToggleIconProps {
  isOn: boolean
  on: Look
  off: Look
  /** Sets the size of the icon. */
  style?: StyleProp<ViewStyle>
}

/**
 * Icon with two states. Renders both images, one of them transparent, so that the second is already loaded when the
 * icon is tapped.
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
