import { View } from 'react-native'

import type { BlurViewProps } from './blurViewProps'

/** Android and web: no blur, as it would be too slow. The caller's background colour is enough. */
export function BlurView({
  blurAmount: _amount,
  blurType: _type,
  blurEnabled: _enabled,
  reducedTransparencyFallbackColor: _fallback,
  ...props
}: BlurViewProps) {
  return <View {...props} />
}
