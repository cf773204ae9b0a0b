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
  /** Screen reader label; needed if the content has no text. */
  label?: string
  /**
   * For icons: extends the touch target by 13 points, or only above and below if there are other buttons beside it
   * ("tall").
   */
  small?: boolean | 'tall'
  /** For large areas and rows that must not dim while pressed. The default with `frame`. */
  still?: boolean
  /** For an area around other buttons: only for touches, since one of these buttons does the same. */
  frame?: boolean
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

const isWeb = Platform.OS === 'web'
const outOfFocus = { accessible: false, tabIndex: -1 } as const
// Also while disabled: a button whose `tabIndex` changes loses the focus.
const tabIndex = 0
const reach = 13
const tall = { top: reach, bottom: reach }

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
      {/* Browsers: `hitSlop` has no effect. This view behind the content extends the target instead. */}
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
