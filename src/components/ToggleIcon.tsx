import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { Box } from './Box'
import { Picture } from './Picture'
import type { PictureProps } from './pictureProps'

type IconState = Pick<PictureProps, 'source' | 'tint'>

interface ToggleIconProps {
  isOn: boolean
  on: IconState
  off: IconState
  /** Sets the size of the icon. */
  style?: StyleProp<ViewStyle>
}

/**
 * Icon with two states. Renders both images, one of them transparent, so that the second is already loaded when the
 * icon is tapped.
 */
export const ToggleIcon = ({ isOn, on, off, style }: ToggleIconProps) => (
  <Box style={style}>
    <Picture {...off} fit="contain" style={[styles.icon, isOn && styles.transparent]} />
    <Picture {...on} fit="contain" style={[styles.icon, !isOn && styles.transparent]} />
  </Box>
)

const styles = StyleSheet.create({
  icon: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  transparent: { opacity: 0 },
})
