import { Platform, useWindowDimensions } from 'react-native'

import { columnWidth } from '@/base/scale'

/** The size of what the client fills: the phone's window, and in a browser the column in its middle. */
export function useFrame() {
  const { width, height } = useWindowDimensions()
  return { width: Platform.OS === 'web' ? Math.min(width, columnWidth) : width, height }
}
