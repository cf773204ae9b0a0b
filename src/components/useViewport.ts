import { Platform, useWindowDimensions } from 'react-native'

import { columnWidth, tpx } from '@/base/scale'

const isWeb = Platform.OS === 'web'

/**
 * Size of the app: the window, or on the web the column in its middle. `isLow` is true on laptops and phones in
 * landscape, where everything above and below a list has to scroll with it. It may change while the member types, as
 * the keyboard makes the window lower: use it for styles, not to add or remove elements.
 */
export function useViewport() {
  const { width, height } = useWindowDimensions()
  return { width: isWeb ? Math.min(width, columnWidth) : width, height, isLow: isWeb && height < tpx(625) }
}
