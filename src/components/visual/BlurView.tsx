import { View } from 'react-native'

import type { BlurViewProps } from './blurViewProps'

/** Android and the page have no blur that is worth its cost: the given background stands alone. */
export function BlurView({
  blurAmount: _amount,
  blurType: _type,
  blurEnabled: _enabled,
  reducedTransparencyFallbackColor: _fallback,
  ...props
}: BlurViewProps) {
  return <View {...props} />
}
