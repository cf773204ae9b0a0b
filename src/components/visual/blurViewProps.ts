import type { ViewProps } from 'react-native'

export interface BlurViewProps extends ViewProps {
  /** From 1 to 100. */
  blurAmount?: number
  blurType?: 'light' | 'dark' | 'xlight' | 'regular' | 'prominent'
  blurEnabled?: boolean
  /** The ground for members who have asked their phone for less transparency. */
  reducedTransparencyFallbackColor?: string
}
