import type { ImageSourcePropType, StyleProp, ViewStyle } from 'react-native'

export interface PictureProps {
  /** URL, or the result of `loadImage` for an image of the app itself. */
  source: string | ImageSourcePropType | null | undefined
  /** Sets the size of the image. */
  style?: StyleProp<ViewStyle>
  fit?: 'cover' | 'contain' | 'fill'
  /** Fills the image's shape with this colour. */
  tint?: string
  /** Whether the view around the image can be saved as a picture. */
  captured?: boolean
  /** Screen reader label; images without one are decorative. */
  label?: string
  onLoad?: (size: { width: number; height: number }) => void
  onError?: () => void
}
