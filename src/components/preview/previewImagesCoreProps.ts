import type { StyleProp, ViewStyle } from 'react-native'

export interface PreviewImagesCoreProps {
  images: string[]
  /** Position of the picture that shows first. */
  initialIndex?: number
  onClose: () => void
  containerStyle?: StyleProp<ViewStyle>
}
