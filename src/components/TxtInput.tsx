import { use, useEffect, useImperativeHandle, useRef, useState, type Ref } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native'

import { plainNumber } from '@/base/decimal'
import { hasDecimalComma } from '@/i18n/deviceLocale'

import { FormBusyContext } from './form/FormBusyContext'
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

const isWeb = Platform.OS === 'web'
const numberKeyboards = ['number-pad', 'decimal-pad', 'numeric', 'decimal']
const phoneKeyboards = ['phone-pad', 'tel']

/** Screens hear numbers as computers write them, however the member does. */
export function TxtInput({
  ref,
  style,
  label,
  digits,
  editable = true,
  value,
  autoFocus = false,
  onChangeText,
  ...props
}: TxtInputProps) {
  const isLocked = use(FormBusyContext)
  const field = useRef<TextInput>(null)
  useImperativeHandle(ref, () => field.current!, [])
  useEffect(() => {
    // While its screen or sheet slides in, a browser would scroll the whole page sideways to show the field.
    if (isWeb && autoFocus) (field.current as unknown as HTMLElement).focus({ preventScroll: true })
    // eslint-disable-next-line react-hooks/exhaustive-deps -- as it appears
  }, [])
  const keyboard = props.keyboardType ?? props.inputMode ?? ''
  // A comma may yet turn out to part thousands: until then the field shows what was typed.
  const [open, setOpen] = useState({ typed: '', told: '' })

  const hear = (text: string) => {
    // Chinese and Japanese keyboards write digits as wide as their signs: １２ is 12.
    const typed = text.normalize('NFKC')
    if (digits) return onChangeText?.(typed.replace(/[^\w+]/g, '').slice(0, digits))
    if (phoneKeyboards.includes(keyboard)) return onChangeText?.(typed)
    const told = plainNumber(typed, hasDecimalComma())
    setOpen({ typed: told.length === typed.length ? typed : told, told })
    onChangeText?.(told)
  }
  const isNumber = digits || [...numberKeyboards, ...phoneKeyboards].includes(keyboard)
  return (
    <TextInput
      ref={field}
      autoFocus={autoFocus && !isWeb}
      allowFontScaling={false}
      placeholderTextColor={colors.placeholder}
      aria-label={label ?? props.placeholder}
      style={[styles.field, style]}
      editable={editable && !isLocked}
      value={value !== undefined && value === open.told ? open.typed : value}
      onChangeText={isNumber ? hear : onChangeText}
      // A numeric keyboard has a decimal point, on iPhones' web pages only if it is asked for by this name.
      inputMode={isWeb && props.keyboardType === 'numeric' ? 'decimal' : undefined}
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
    ...(isWeb && { outlineStyle: 'solid', outlineWidth: 0, textOverflow: 'ellipsis' }),
  },
})
