import { StyleSheet, View, type ViewProps } from 'react-native'

/** Container of a list; the web needs its own version. */
export const ListFrame = ({ children, style }: Pick<ViewProps, 'children' | 'style'>) => (
  <View style={[styles.frame, style]}>{children}</View>
)

/** View around each row. */
export const ListCell = View
export const OrderedListCell = View

const styles = StyleSheet.create({ frame: { flex: 1 } })
