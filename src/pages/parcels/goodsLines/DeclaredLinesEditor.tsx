/*
 * Renders one card of text fields per declared line, plus a button that adds a blank line. It
 * keeps no state: the parent owns the list, and each edit, deletion or addition passes a complete
 * new list to `onChange`. The parent must hand that list back as `lines` for the change to appear.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { FieldRow, FormCard } from '../forecast/ForecastForm'
import { emptyLine, type DeclaredLine } from './declaredLines'

interface DeclaredLinesEditorProps {
  /**
   * May be empty, in which case just the button for adding a line is shown.
   */
  lines: DeclaredLine[]
  /**
   * Receives a new array; neither the old array nor its lines are modified.
   */
  onChange: (lines: DeclaredLine[]) => void
  /** Translation key of the placeholders. The text field's label is passed as the parameter `text`. */
  placeholderKey?: string
  /**
   * Lets the caller add a currency, as the edit dialog does.
   */
  priceLabel?: string
}

/** Form for the declared goods of a parcel, with a card for each type of goods. */
export function DeclaredLinesEditor({
  lines,
  onChange,
  placeholderKey = 'messages.pleaseInput',
  priceLabel = $t('goods.unitPrice'),
}: DeclaredLinesEditorProps) {
  // One entry per text field, in display order. `as const` keeps the names as literal types, so
  // that `line[name]` is known to be a string. The numeric keyboard is merely a hint: values
  // remain the typed text, and incomplete input such as "2." reaches `onChange` unchanged.
  const fields = [
    { name: 'itemName', label: $t('parcel.productName') },
    { name: 'itemEnName', label: $t('parcel.productEnName') },
    { name: 'itemQty', label: $t('parcel.productQuantity'), keyboardType: 'numeric' },
    { name: 'itemPrice', label: priceLabel, keyboardType: 'numeric' },
  ] as const
  // Lines have no id, so cards are keyed and edited by position. The button appends the shared
  // `emptyLine` object itself, which stays blank because an edit copies the line before changing
  // it.
  return (
    <>
      {lines.map((line, index) => {
        // Numbers follow the position: after the first of three lines is deleted, the others
        // become 1 and 2. The title is also part of the delete button's label, which tells these
        // buttons apart for screen readers.
        const title = `${$t('parcel.productType')}${index + 1}`
        return (
          <FormCard key={index}>
            <View style={styles.head}>
              <Txt role="heading" style={type.subtitle}>
                {title}
              </Txt>
              <Press
                small
                label={`${$t('actions.delete')} ${title}`}
                onPress={() => onChange(lines.filter((_, at) => at !== index))}
              >
                <Picture
                  source={loadImage('delete')}
                  fit="contain"
                  tint={colors.danger}
                  style={styles.icon}
                />
              </Press>
            </View>
            {fields.map(({ name, label, ...field }) => (
              <FieldRow
                key={name}
                label={label}
                placeholder={$t(placeholderKey, { text: label })}
                value={line[name]}
                onChangeText={(text) =>
                  onChange(lines.map((one, at) => (at === index ? { ...one, [name]: text } : one)))
                }
                {...field}
              />
            ))}
          </FormCard>
        )
      })}
      <Press onPress={() => onChange([...lines, emptyLine])} style={styles.add}>
        <Txt style={styles.addText}>{`+ ${$t('parcel.addProductType')}`}</Txt>
      </Press>
    </>
  )
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: tpx(12) },
  icon: { width: tpx(16), height: tpx(16) },
  add: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  addText: { ...type.body, color: colors.accent },
})
