import { use, type ReactNode, type Ref } from 'react'
import {
  Platform,
  Pressable,
  StyleSheet,
  View,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native'

import { FormBusyContext } from './form/FormBusyContext'
import { pressByKey } from './pressByKey'
import { useKeptFocus } from './useKeptFocus'

export interface PressProps extends Omit<PressableProps, 'style' | 'children' | 'hitSlop'> {
  ref?: Ref<View>
  /** What a screen reader says; needed where the content holds no text. */
  label?: string
  /** For icons: the target reaches 13 points beyond what is drawn, or above and below only where it has neighbours. */
  small?: boolean | 'tall'
  /** Large areas and rows that must not dim under the finger. Frames dim only where this is `false`. */
  still?: boolean
  /** For frames around other things to press: it only takes the taps beside them, and one of them does the same. */
  frame?: boolean
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

const isWeb = Platform.OS === 'web'
const outOfFocus = { accessible: false, tabIndex: -1 } as const
// Also while it is disabled: a button whose index changes then loses the focus at once.
const tabIndex = 0
const reach = 13
const tall = { top: reach, bottom: reach }

/** Everything that can be pressed. */
export function Press({
  label,
  small,
  frame,
  still = frame,
  style,
  children,
  disabled,
  role = frame ? 'none' : 'button',
  'aria-selected': selected,
  onPress,
  ...props
}: PressProps) {
  const isOff = use(FormBusyContext) || disabled
  useKeptFocus(isOff)
  return (
    <Pressable
      role={role}
      aria-label={label}
      {...(isWeb && role === 'button'
        ? { 'aria-current': selected, tabIndex }
        : { 'aria-selected': selected })}
      {...(frame && outOfFocus)}
      disabled={isOff}
      onPress={onPress}
      {...(!isOff && pressByKey(role, onPress))}
      hitSlop={small === 'tall' ? tall : small ? reach : undefined}
      style={({ pressed }) => [style, pressed && !still && styles.pressed, disabled && styles.disabled]}
      {...props}
    >
      {/* Browsers know no hit slop. It lies behind the content. */}
      {small && isWeb ? <View style={[styles.reach, small === 'tall' && styles.tall]} /> : null}
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
  reach: { position: 'absolute', top: -reach, right: -reach, bottom: -reach, left: -reach },
  tall: { left: 0, right: 0 },
})
