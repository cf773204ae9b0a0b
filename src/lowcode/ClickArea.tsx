import type { ReactNode } from 'react'
import { Pressable, type StyleProp, type ViewStyle } from 'react-native'

import { Box } from '@/components/Box'
import type { ClickAction } from '@/config/stateTypes'
import { checkClickActionIsAnbled, urlToPage } from '@/utils/linkAction'

export interface ClickAreaProps {
  action?: ClickAction | null
  style?: StyleProp<ViewStyle>
  pressedOpacity?: number
  /** Accessible name, for content without text. Page designs may contain a number here. */
  label?: string
  children?: ReactNode
}

/** Wraps content of a page design that may have a link. Pressable only if the link has a target. */
export function ClickArea({ action, style, pressedOpacity = 0.8, label, children }: ClickAreaProps) {
  if (!checkClickActionIsAnbled(action)) return <Box style={style}>{children}</Box>
  return (
    <Pressable
      role="button"
      aria-label={label?.toString()}
      onPress={() => urlToPage({ type: action?.type, value: action?.value })}
      style={({ pressed }) => [style, pressed && { opacity: pressedOpacity }]}
    >
      {children}
    </Pressable>
  )
}
