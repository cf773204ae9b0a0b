import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

export interface ListFrameProps {
  children: ReactNode
  style?: StyleProp<ViewStyle>
}

/** The room of a list on the screen. */
export const ListFrame = ({ children, style }: ListFrameProps) => (
  <View style={[styles.frame, style]}>{children}</View>
)

/** The view of a row. */
export const ListCell = View

const styles = StyleSheet.create({ frame: { flex: 1 } })
