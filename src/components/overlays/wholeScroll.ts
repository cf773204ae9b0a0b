import type { ViewStyle } from 'react-native'

/** Web: in a low window, a sheet that is too high scrolls as a whole. */
export const wholeScroll = { overflowX: 'hidden', overflowY: 'auto' } as ViewStyle
