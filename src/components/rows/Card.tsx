/*
 * Puts padding, rounded corners, a surface colour and a shadow around its children.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { colors, radius, shadow, space } from '../style'

/**
 * The passed style comes last, so it overrides the defaults of the card.
 */
export const Card = ({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.card, style]}>{children}</View>
)

const styles = StyleSheet.create({
  card: {
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
})
