import { View, type ViewProps } from 'react-native'

/**
 * Container whose changes are announced by screen readers. Browsers: with this `role`, they read the whole region.
 * Android: needs `collapsable={false}`, since views that only group others are removed.
 * For a single text, set `accessibilityLiveRegion` on the text instead.
 */
export const LiveRegion = (props: ViewProps) => (
  <View role="status" aria-live="polite" collapsable={false} {...props} />
)
