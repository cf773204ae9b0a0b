import { StyleSheet, View } from 'react-native'

import type { ListFrameProps } from './listFrameProps'

/** Container of a list; the web needs its own version. */
export const ListFrame = ({ children, style }: ListFrameProps) => (
  <View style={[styles.frame, style]}>{children}</View>
)

/** View around each row. */
export const ListCell = View

const styles = StyleSheet.create({ frame: { flex: 1 } })
