import { Platform, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

/** Web: a sheet or screen that is taller than the window scrolls as a whole. */
export const scrollsAsWhole = { overflowX: 'hidden', overflowY: 'auto' } as ViewStyle

/** Web: minimum height of a list inside `scrollsAsWhole`, which would otherwise shrink to nothing in a low window. */
export const minListHeight: ViewStyle = { minHeight: Platform.OS === 'web' ? tpx(150) : 0 }

/** Web: a footer inside `scrollsAsWhole` that stays visible while the rest scrolls. */
export const stickyFooter = { position: 'sticky', bottom: 0 } as object

/** Web: for a scrolling view with a `stickyFooter`. Keeps elements with keyboard focus above the footer. */
export const aboveStickyFooter = { scrollPaddingBottom: tpx(120) } as object
