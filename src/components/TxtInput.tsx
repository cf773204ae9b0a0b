import { use, useEffect, useImperativeHandle, useRef, useState, type Ref } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputInstance, type TextInputProps } from 'react-native'

import { normalizeNumberInput } from '@/base/decimal'
import { hasDecimalComma } from '@/i18n/deviceLocale'

import { FormBusyContext } from './form/FormBusyContext'
import { colors, type } from './style'

export interface TxtInputProps extends TextInputProps {
  ref?: Ref<TextInputInstance>
  /** Screen reader label; defaults to the placeholder. */
  label?: string
  /**
   * Maximum number of digits. Replaces `maxLength`, which would count the spaces and dashes of a pasted number and cut
   * off its last digits.
   */
  digits?: number
}

/** Props of a field for a verification code from an SMS or e-mail. */
export const codeField = {
  keyboardType: 'number-pad',
  digits: 6,
  autoComplete: 'one-time-code',
  textContentType: 'oneTimeCode',
} as const

const isWeb = Platform.OS === 'web'
const numberKeyboards = ['number-pad', 'decimal-pad', 'numeric', 'decimal']
const phoneKeyboards = ['phone-pad', 'tel']

/** Text field. However members type a number, `onChangeText` receives it in plain notation: 1234.5. */
export function TxtInput({
  ref,
  style,
  label,
  digits,
  editable = true,
  value,
  autoFocus = false,
  onChange,
  onChangeText,
  ...props
}: TxtInputProps) {
  const isLocked = use(FormBusyContext)
  const field = useRef<TextInputInstance>(null)
  useImperativeHandle(ref, () => field.current!, [])
  useEffect(() => {
    // Browsers: focusing a field while its screen or sheet slides in would scroll the whole window sideways.
    if (isWeb && autoFocus) (field.current as unknown as HTMLElement).focus({ preventScroll: true })
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only on mount
  }, [])
  const keyboard = props.keyboardType ?? props.inputMode ?? ''
  // A typed comma may be a decimal or a thousands separator, so the field shows the text as typed.
  const [draft, setDraft] = useState({ typed: '', number: '' })
  const isComposing = useRef(false)
  // Browsers: input methods report the composed text again and again, and add it to a text that has changed meanwhile.
  // So the composed text stays in the field until the form changes `value` again.
  const [composed, setComposed] = useState<{ text: string; value?: string }>()
  if (composed && composed.value !== value)
    setComposed(composed.value === undefined ? { ...composed, value } : undefined)
  const shown = composed?.text ?? (value === draft.number ? draft.typed : value)

  const handleChange = (text: string) => {
    setComposed(isComposing.current ? { text } : undefined)
    // Chinese and Japanese keyboards type full-width digits: １２ is 12.
    const typed = text.normalize('NFKC')
    if (digits) return onChangeText?.(typed.replace(/[^\w+]/g, '').slice(0, digits))
    if (phoneKeyboards.includes(keyboard)) return onChangeText?.(typed)
    const number = normalizeNumberInput(typed, hasDecimalComma())
    setDraft({ typed: number.length === typed.length ? typed : number, number })
    onChangeText?.(number)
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
      value={value === undefined ? undefined : shown}
      onChange={(event) => {
        isComposing.current = (event.nativeEvent as { isComposing?: boolean }).isComposing ?? false
        onChange?.(event)
      }}
      onChangeText={isNumber ? handleChange : onChangeText}
      // iOS: browsers show a numeric keyboard with a decimal point only for `inputMode="decimal"`.
      inputMode={isWeb && props.keyboardType === 'numeric' ? 'decimal' : undefined}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  field: {
    color: colors.text,
    fontSize: type.body.fontSize,
    // Android: the default padding would push single lines off centre.
    padding: 0,
    // The caret shows the focus, so browsers need no outline. Long placeholders are shortened as on native.
    ...(isWeb && { outlineStyle: 'solid', outlineWidth: 0, textOverflow: 'ellipsis' }),
  },
})
