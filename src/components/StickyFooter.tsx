import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight } from '@/base/scale'

import { colors, shadow, space } from './style'

interface StickyFooterProps {
  children: ReactNode
  /** False where something else stands between this bar and the phone's own. */
  isLowest?: boolean
  style?: StyleProp<ViewStyle>
}

/** Stays in reach below a page that scrolls: the way on, and what it costs. */
export function StickyFooter({ children, isLowest = true, style }: StickyFooterProps) {
  const { bottom } = useSafeAreaInsets()
  const free = isLowest ? transSafeBottomHeight(bottom) : 0
  return <View style={[styles.foot, { paddingBottom: space.m + free }, style]}>{children}</View>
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
