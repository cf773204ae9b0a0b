import { View, type ViewProps } from 'react-native'

/**
 * Screen readers tell what changes in here. Phones make no view of their own for what only groups others, and Android's
 * reader would hear nothing of it. A text that changes takes `accessibilityLiveRegion` itself.
 */
export const LiveRegion = (props: ViewProps) => <View aria-live="polite" collapsable={false} {...props} />
