/*
 * Provides the rows from which the purchase request form is built. `FormLine` sets the common
 * layout, a label of fixed width beside the value, and both the text fields and the address row
 * are placed inside it. The rows hold no form values of their own: they show what they are given
 * and report input through callbacks.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import type { Warehouse } from '@/components/warehouse/warehouse'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useAppSelector } from '@/store/hooks'

import { translatedShipTo } from './shipTo'

/** A row of the purchase request form, with its label on the left. */
export const FormLine = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.row}>
    <Txt style={styles.label}>{label}</Txt>
    <View style={styles.value}>{children}</View>
  </View>
)

/**
 * `style` is left out because the field sets its own. `value` is redeclared as required, so the
 * input is controlled and shows a change only once the parent passes it back.
 */
interface FormFieldProps extends Omit<TextInputProps, 'style' | 'value'> {
  /**
   * Shown on the left, passed to the input as its label and inserted into the default placeholder.
   */
  label: string
  value: string
  /** Unit after the input, such as "¥". */
  unit?: string
  /** Minimum height of a multiline field, in lines. */
  minLines?: number
}

/** A text field. Multiline fields grow with their text. */
export function FormField({ label, unit, multiline, minLines = 1, ...field }: FormFieldProps) {
  // Only a default: `field` is spread last below, so a placeholder from the caller replaces it.
  const placeholder = $t('common.messages.pleaseInput', { text: label })
  // `minLines` counts only for multiline fields. With a line height of 20, for example, 2 lines
  // give a minimum height of 40.
  return (
    <FormLine label={label}>
      {multiline ? (
        <AutoHeightTextInput
          label={label}
          placeholder={placeholder}
          minHeight={minLines * type.body.lineHeight}
          maxHeight={tpx(160)}
          style={styles.text}
          {...field}
        />
      ) : (
        <TxtInput label={label} placeholder={placeholder} style={styles.text} {...field} />
      )}
      {unit ? <Txt style={styles.unit}>{unit}</Txt> : null}
    </FormLine>
  )
}

/** Arrow at the end of a row that opens a selection. */
export const ChoiceArrow = () => (
  <Picture source={loadImage('arrowDown')} fit="contain" tint={colors.textFaint} style={styles.arrow} />
)

/** Shows the delivery address. Tapping it opens the warehouse selection. */
export function ShipToLine({ warehouse, onPress }: { warehouse?: Warehouse; onPress: () => void }) {
  const memberCode = useAppSelector(({ user }) => user.memberCode)
  const label = $t('waitPay.deliveryWarehouse')
  // Holds either the address or the request to select one. The same text goes into the label of
  // the pressable row, so both stay in step.
  const shown = warehouse
    ? translatedShipTo(warehouse, memberCode)
    : $t('common.messages.pleaseSelect', { text: label })
  return (
    <FormLine label={label}>
      <Press label={`${label} ${shown}`} onPress={onPress} style={styles.choice}>
        <Txt style={[styles.text, !warehouse && styles.placeholder]}>{shown}</Txt>
        <ChoiceArrow />
      </Press>
    </FormLine>
  )
}

/**
 * The fixed label width lines up the values of all rows. `minWidth: 0` lets long text shrink to
 * the space left over.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: space.s,
    paddingVertical: space.m,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.line,
  },
  label: { ...type.body, width: tpx(113), color: colors.textSoft },
  value: { flex: 1, flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  text: { ...type.body, flex: 1, minWidth: 0, color: colors.text },
  placeholder: { color: colors.placeholder },
  unit: { ...type.body, color: colors.textSoft },
  choice: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  arrow: { width: tpx(14), height: tpx(14) },
})
