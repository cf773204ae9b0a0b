/*
 * Props of an image preview: it needs the images and a way to close, while start index and
 * container style are optional.
 */
import type { StyleProp, ViewStyle } from 'react-native'

export interface PreviewImagesCoreProps {
  images: string[]
  initialIndex?: number
  onClose: () => void
  containerStyle?: StyleProp<ViewStyle>
}
