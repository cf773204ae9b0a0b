import { View, type ViewProps } from 'react-native'

/**
 * View without events, ref and accessibility props. On the web it renders much faster: for screens with hundreds of
 * views.
 */
export const Box = ({ style, children }: Pick<ViewProps, 'style' | 'children'>) => (
  <View style={style}>{children}</View>
)
