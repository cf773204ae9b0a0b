import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight } from '@/base/scale'

/** Fills the bottom safe area. Place it at the end of a screen. */
export function BottomInset() {
  const height = transSafeBottomHeight(useSafeAreaInsets().bottom)
  return height ? <View style={{ height }} /> : null
}
