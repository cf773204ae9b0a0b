/*
 * Lays out an optional currency symbol, a text input and any children in one row. The input's
 * defaults come before the spread of the caller's props, so a caller can replace the keyboard, the
 * return key, the submit handler or the style. A passed `style` takes the place of `styles.input`
 * instead of adding to it.
 */
import type { ReactNode } from 'react'
import { Keyboard, Platform, StyleSheet, View } from 'react-native'

import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'

interface AmountFieldProps extends TxtInputProps {
  /** Currency symbol. Empty string for shops that show none. */
  symbol: string
  /** Elements after the input. */
  children?: ReactNode
}

/** Field for an amount, with its currency symbol. */
export const AmountField = ({ symbol, children, ...input }: AmountFieldProps) => (
  <View style={styles.field}>
    {symbol ? <Txt style={type.subtitle}>{symbol}</Txt> : null}
    <TxtInput
      keyboardType={Platform.OS === 'ios' ? 'decimal-pad' : 'numeric'}
      returnKeyType="done"
      onSubmitEditing={Keyboard.dismiss}
      style={styles.input}
      {...input}
    />
    {children}
  </View>
)

/**
 * `minWidth: 0` lets the input shrink, so that children keep their place in the row. On native
 * platforms the web condition is false, and spreading false adds nothing.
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
