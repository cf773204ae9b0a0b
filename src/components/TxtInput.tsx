import { use, type Ref } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native'

import { FormLock } from './form/FormLock'
import { colors, type } from './style'

export interface TxtInputProps extends TextInputProps {
  ref?: Ref<TextInput>
  /** What a screen reader says; without it the placeholder. */
  label?: string
  /**
   * The longest number that fits, in place of `maxLength`: blanks and dashes come along when one is pasted, and must
   * not push its last digits out.
   */
  digits?: number
}

/** For a code that came by message or e-mail. */
export const codeField = {
  keyboardType: 'number-pad',
  digits: 6,
  autoComplete: 'one-time-code',
  textContentType: 'oneTimeCode',
} as const

const numberKeyboards = ['number-pad', 'decimal-pad', 'numeric', 'phone-pad', 'decimal', 'tel']

/** Chinese and Japanese keyboards write digits as wide as their signs: １２ is 12. */
const narrow = (text: string) => text.normalize('NFKC')

/** Members write 1,000, which no form could read. A comma that parts no thousands may mean anything, and stays. */
const withoutThousands = (text: string) =>
  /^[1-9]\d*(,\d{3})+(\.\d*)?$/.test(text) ? text.replaceAll(',', '') : text

export function TxtInput({ style, label, digits, editable = true, onChangeText, ...props }: TxtInputProps) {
  const isLocked = use(FormLock)
  const isNumber = numberKeyboards.includes(props.keyboardType ?? props.inputMode ?? '')
  const clean = (text: string) =>
    digits
      ? narrow(text)
          .replace(/[\s()-]/g, '')
          .slice(0, digits)
      : withoutThousands(narrow(text))
  return (
    <TextInput
      allowFontScaling={false}
      placeholderTextColor={colors.placeholder}
      aria-label={label ?? props.placeholder}
      style={[styles.field, style]}
      editable={editable && !isLocked}
      onChangeText={isNumber ? (text) => onChangeText?.(clean(text)) : onChangeText}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  field: {
    color: colors.text,
    fontSize: type.body.fontSize,
    // Android's own inner space would push single lines off the middle.
    padding: 0,
    // The caret shows where the member types; the browser's frame would cut into the design. Phones shorten a long
    // placeholder by themselves.
    ...(Platform.OS === 'web' && { outlineStyle: 'solid', outlineWidth: 0, textOverflow: 'ellipsis' }),
  },
})
