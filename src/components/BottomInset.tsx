import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight } from '@/base/scale'

/** As high as the phone's own bar on the lower edge: stands at the end of what would reach beneath it. */
export function BottomInset() {
  const height = transSafeBottomHeight(useSafeAreaInsets().bottom)
  return height ? <View style={{ height }} /> : null
}
