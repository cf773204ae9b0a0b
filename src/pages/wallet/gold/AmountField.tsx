/*
 * Lays out a currency sign, a text input and optional children in one row; the caller keeps the
 * text and has to parse it, since the keyboard type only suggests digits and doesn't check them.
 */
import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type TextInputProps } from 'react-native'

import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'

/**
 * The keyboard and the style can't be passed, and both are set after the spread, so that each
 * amount field looks and types alike.
 */
interface AmountFieldProps extends Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'placeholder' | 'maxLength' | 'editable'
> {
  sign: string
  /** Behind the typed amount. */
  children?: ReactNode
}

/** An amount to type, behind the sign of its currency. */
export const AmountField = ({ sign, children, ...input }: AmountFieldProps) => (
  <View style={styles.field}>
    <Txt style={type.subtitle}>{sign}</Txt>
    <TxtInput
      {...input}
      keyboardType={Platform.OS === 'ios' ? 'decimal-pad' : 'numeric'}
      style={styles.input}
    />
    {children}
  </View>
)

/**
 * `minWidth: 0` lets the input shrink in the row, so that a long amount doesn't push the children
 * out on the web.
 */
const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: touchTarget + 4,
    ...type.subtitle,
    ...(Platform.OS === 'web' && { textOverflow: 'ellipsis' }),
  },
})
