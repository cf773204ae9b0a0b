import type { ImageSourcePropType, StyleProp, ViewStyle } from 'react-native'

export interface PictureProps {
  /** An address, or what `loadImage` gives for a picture of the client's own. */
  source: string | ImageSourcePropType | null | undefined
  /** Holds the size. */
  style?: StyleProp<ViewStyle>
  fit?: 'cover' | 'contain' | 'fill'
  /** Draws the picture's shape in this colour. */
  tint?: string
  /** The view that holds it can be saved as a picture. */
  captured?: boolean
  /** What a screen reader says; pictures without it are decoration. */
  label?: string
  onLoad?: (size: { width: number; height: number }) => void
  onError?: () => void
}
