import { Platform, useWindowDimensions } from 'react-native'

import { columnWidth, tpx } from '@/base/scale'

const isWeb = Platform.OS === 'web'

/**
 * Size of the app: the window, or on the web the column in its middle. `isLow` is `true` if the window has little
 * height, as on laptops and phones in landscape: everything above and below a list then has to scroll with the list.
 * `isLow` may change when the keyboard opens. Use it for styles, not to add or remove elements.
 */
export function useViewport() {
  const { width, height } = useWindowDimensions()
  return { width: isWeb ? Math.min(width, columnWidth) : width, height, isLow: isWeb && height < tpx(625) }
}
