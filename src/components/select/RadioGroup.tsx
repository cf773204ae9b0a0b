/*
 * Shows a few options as small bordered buttons of which one can be active. The group keeps no
 * selection itself: a press reports the option's value, and the highlight moves once the caller
 * passes it back as `value`. Size and theme are looked up in fixed tables, and the caller's styles
 * are laid over them.
 */
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { Press } from '../Press'
import { type } from '../style'
import { Txt } from '../Txt'

export interface RadioOption<Value = string> {
  text: string
  /**
   * Needs a distinct string form within the group, as that is the React key: 1 and '1' would
   * clash.
   */
  value: Value
  disabled?: boolean
}

export interface RadioGroupProps<Value> {
  options: RadioOption<Value>[]
  value?: Value | null
  /**
   * Also called when the active option is pressed again.
   */
  onChange: (value: Value) => void
  direction?: 'horizontal' | 'vertical'
  /** In design points, scaled with `tpx`. */
  gap?: number
  size?: keyof typeof sizes
  theme?: keyof typeof themes
  disabled?: boolean
  style?: StyleProp<ViewStyle>
  optionStyle?: StyleProp<ViewStyle>
  activeOptionStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  activeTextStyle?: StyleProp<TextStyle>
}

/**
 * Scaled once, when the module loads.
 */
const sizes = {
  small: { paddingHorizontal: tpx(6), paddingVertical: tpx(1), borderRadius: tpx(3) },
  medium: { paddingHorizontal: tpx(8), paddingVertical: tpx(2), borderRadius: tpx(4) },
  large: { paddingHorizontal: tpx(12), paddingVertical: tpx(4), borderRadius: tpx(6) },
}
const themes = {
  default: '#007aff',
  primary: '#007aff',
  success: '#52c41a',
  warning: '#faad14',
  danger: '#ff4d4f',
}

export function RadioGroup<Value>({
  options,
  value,
  onChange,
  direction = 'horizontal',
  gap = 12,
  size = 'medium',
  theme = 'default',
  disabled = false,
  style,
  optionStyle,
  activeOptionStyle,
  textStyle,
  activeTextStyle,
}: RadioGroupProps<Value>) {
  // Falls back to the default for a name that isn't in the table, which the types can't rule out
  // at run time. The size below does the same with `medium`.
  const color = themes[theme] ?? themes.default
  return (
    <View
      role="radiogroup"
      style={[styles.group, direction === 'horizontal' && styles.row, { gap: tpx(gap) }, style]}
    >
      {options.map((option) => {
        // Strict comparison: 1 doesn't match '1', and objects match only by identity. With `value`
        // undefined or null, no option is active unless it has that very value.
        const active = option.value === value
        return (
          <Press
            key={String(option.value)}
            small
            role="radio"
            aria-checked={active}
            disabled={disabled || option.disabled}
            onPress={() => onChange(option.value)}
            style={[
              styles.option,
              sizes[size] ?? sizes.medium,
              optionStyle,
              active && [{ borderColor: color }, activeOptionStyle],
            ]}
          >
            <Txt style={[styles.text, textStyle, active && [{ color }, activeTextStyle]]}>{option.text}</Txt>
          </Press>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  group: { alignItems: 'flex-start' },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  option: {
    minWidth: tpx(60),
    alignItems: 'center',
    borderWidth: 1,
    borderColor: '#dddddd',
    backgroundColor: '#fafafa',
  },
  text: { ...type.body, color: '#333333', textAlign: 'center' },
})
