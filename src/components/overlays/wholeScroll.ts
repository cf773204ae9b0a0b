import type { ViewStyle } from 'react-native'

/** For browsers: in a low window, a sheet that holds more than it can show scrolls with all that stands in it. */
export const wholeScroll = { overflowX: 'hidden', overflowY: 'auto' } as ViewStyle
