import type { ReactNode } from 'react'
import { View, type StyleProp, type ViewStyle } from 'react-native'

export interface BoxProps {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A view that only holds others: nobody presses, measures or names it. Pages with hundreds of them draw it fast. */
export const Box = ({ style, children }: BoxProps) => <View style={style}>{children}</View>
