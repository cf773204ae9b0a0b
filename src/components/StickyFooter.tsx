import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight } from '@/base/scale'

import { colors, shadow, space } from './style'

interface StickyFooterProps {
  children: ReactNode
  /** `false` if another bar below fills the safe area. */
  isLowest?: boolean
  style?: StyleProp<ViewStyle>
}

/** Bar below a scrolling screen, with its main button and the total. */
export function StickyFooter({ children, isLowest = true, style }: StickyFooterProps) {
  const { bottom } = useSafeAreaInsets()
  const safeAreaHeight = isLowest ? transSafeBottomHeight(bottom) : 0
  return <View style={[styles.foot, { paddingBottom: space.m + safeAreaHeight }, style]}>{children}</View>
}

const styles = StyleSheet.create({
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.surface,
    ...shadow.up,
  },
})
