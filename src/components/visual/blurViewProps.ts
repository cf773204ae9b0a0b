import type { ViewProps } from 'react-native'

export interface BlurViewProps extends ViewProps {
  /** From 1 to 100. */
  blurAmount?: number
  blurType?: 'light' | 'dark' | 'xlight' | 'regular' | 'prominent'
  blurEnabled?: boolean
  /** Background if the member has turned on "Reduce transparency" in the system settings. */
  reducedTransparencyFallbackColor?: string
}
