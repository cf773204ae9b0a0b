/*
 * Wraps a text input so that its owner receives just digits and points, with an optional currency
 * symbol in front. The text isn't checked as a number: "1,234.5" becomes "1234.5", but "1.2.3"
 * passes unchanged.
 */
import { Keyboard, Platform, StyleSheet, View } from 'react-native'

import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'

/**
 * Both change handlers are omitted because the remaining props are spread over the input last: an
 * `onChangeText` among them would replace the one that filters the text.
 */
interface AmountFieldProps extends Omit<TxtInputProps, 'onChange' | 'onChangeText'> {
  symbol?: string
  value: string
  onChange: (amount: string) => void
}

/** An amount to withdraw. It keeps the digits and points of what is typed. */
export const AmountField = ({ symbol, onChange, style, ...props }: AmountFieldProps) => (
  <View style={[styles.row, style]}>
    {symbol ? <Txt style={type.title}>{symbol}</Txt> : null}
    <TxtInput
      keyboardType={Platform.OS === 'ios' ? 'decimal-pad' : 'numeric'}
      returnKeyType="done"
      onSubmitEditing={Keyboard.dismiss}
      onChangeText={(text) => onChange(text.replace(/[^\d.]/g, ''))}
      style={styles.field}
      {...props}
    />
  </View>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  field: { flex: 1, minWidth: 0, height: touchTarget + 8, ...type.title, lineHeight: undefined },
})
