import { View, type ViewProps } from 'react-native'

/**
 * Screen readers announce changes in here. Android: only with `collapsable={false}`, since views that only group others
 * are removed. A text that changes takes `accessibilityLiveRegion` itself.
 */
export const LiveRegion = (props: ViewProps) => <View aria-live="polite" collapsable={false} {...props} />
