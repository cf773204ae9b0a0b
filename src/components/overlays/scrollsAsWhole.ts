import type { ViewStyle } from 'react-native'

/** Web: a sheet that is taller than the window scrolls as a whole. */
export const scrollsAsWhole = { overflowX: 'hidden', overflowY: 'auto' } as ViewStyle
