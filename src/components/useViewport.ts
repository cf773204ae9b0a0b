import { Platform, useWindowDimensions } from 'react-native'

import { columnWidth, tpx } from '@/base/scale'

const isWeb = Platform.OS === 'web'

/**
 * The size of what the client fills: the phone's window, and in a browser the column in its middle. On laptops and on
 * phones that lie on their side it is low: what else stands above and below a list there has to scroll with it.
 * Browsers may also make the window low while the member types, so styles may follow it, but not what is drawn.
 */
export function useViewport() {
  const { width, height } = useWindowDimensions()
  return { width: isWeb ? Math.min(width, columnWidth) : width, height, isLow: isWeb && height < tpx(625) }
}
