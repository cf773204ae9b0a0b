import { use, type ReactNode, type Ref } from 'react'
import {
  Platform,
  Pressable,
  StyleSheet,
  View,
  type PressableProps,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native'

import { FormBusyContext } from './form/FormBusyContext'
import { pressByKey } from './pressByKey'
import { useKeptFocus } from './useKeptFocus'

export interface PressProps extends Omit<PressableProps, 'style' | 'children' | 'hitSlop'> {
  ref?: Ref<ViewInstance>
  /** Screen reader label; needed if the content has no text. */
  label?: string
  /**
   * For icons: extends the touch target by 13 points. "tall" extends it only above and below, for icons side by side.
   */
  small?: boolean | 'tall'
  /** For large areas and rows that must not dim while pressed. The default with `frame`. */
  still?: boolean
  /**
   * For an area that contains buttons. Keyboards and screen readers skip the area, since one of its buttons does the
   * same.
   */
  frame?: boolean
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

const isWeb = Platform.OS === 'web'
const notFocusable = { accessible: false, tabIndex: -1 } as const
// Also set on disabled buttons: a button whose `tabIndex` changes loses the focus.
const tabIndex = 0
const touchMargin = 13
const tall = { top: touchMargin, bottom: touchMargin }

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
  const isDisabled = use(FormBusyContext) || disabled
  useKeptFocus(isDisabled)
  return (
    <Pressable
      role={role}
      aria-label={label}
      {...(isWeb && role === 'button'
        ? { 'aria-current': selected, tabIndex }
        : { 'aria-selected': selected })}
      {...(frame && notFocusable)}
      disabled={isDisabled}
      onPress={onPress}
      {...(!isDisabled && pressByKey(role, onPress))}
      hitSlop={small === 'tall' ? tall : small ? touchMargin : undefined}
      style={({ pressed }) => [style, pressed && !still && styles.pressed, disabled && styles.disabled]}
      {...props}
    >
      {/* Browsers: `hitSlop` has no effect. This view behind the content extends the touch target instead. */}
      {small && isWeb ? <View style={[styles.touchMargin, small === 'tall' && styles.tall]} /> : null}
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
  touchMargin: {
    position: 'absolute',
    top: -touchMargin,
    right: -touchMargin,
    bottom: -touchMargin,
    left: -touchMargin,
  },
  tall: { left: 0, right: 0 },
})
