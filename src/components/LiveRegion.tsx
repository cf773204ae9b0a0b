import { View, type ViewProps } from 'react-native'

/**
 * Container whose changes are announced by screen readers: browsers read all of it because of its role. Android: needs
 * `collapsable={false}`, since views that only group others are removed.
 * For a single text, set `accessibilityLiveRegion` on the text instead.
 */
export const LiveRegion = (props: ViewProps) => (
  <View role="status" aria-live="polite" collapsable={false} {...props} />
)
