import { StyleSheet, View, type ViewProps } from 'react-native'

/** The room of a list on the screen. */
export const ListFrame = ({ children, style }: Pick<ViewProps, 'children' | 'style'>) => (
  <View style={[styles.frame, style]}>{children}</View>
)

/** The view of a row. */
export const ListCell = View

const styles = StyleSheet.create({ frame: { flex: 1 } })
