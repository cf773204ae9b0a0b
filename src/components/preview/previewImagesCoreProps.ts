import type { StyleProp, ViewStyle } from 'react-native'

export interface PreviewImagesCoreProps {
  images: string[]
  /** Index of the image shown first. */
  initialIndex?: number
  onClose: () => void
  containerStyle?: StyleProp<ViewStyle>
}
