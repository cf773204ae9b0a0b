import { View, type ViewProps } from 'react-native'

/** A view that only holds others: nobody presses, measures or names it. Pages with hundreds of them draw it fast. */
export const Box = ({ style, children }: Pick<ViewProps, 'style' | 'children'>) => (
  <View style={style}>{children}</View>
)
