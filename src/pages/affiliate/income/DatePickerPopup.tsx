/*
 * Puts a date picker above a cancel and a confirm button. Choices in the picker change a draft
 * kept here, and the owner receives it on confirmation. The draft starts as `initialDate`, so
 * confirming without a choice returns that date unchanged, and an empty draft isn't passed on.
 * Closing the sheet is left to the two callbacks.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { ButtonRow } from '@/components/ButtonRow'
import { space } from '@/components/style'
import { $t } from '@/i18n/language'

import { DatePicker } from './DatePicker'

interface DatePickerPopupProps {
  initialDate?: string
  haveMonth?: boolean
  haveDay?: boolean
  onCancel: () => void
  onDateSelect: (date: string) => void
}

/** Date picker for a sheet. `onDateSelect` is only called when the member confirms the date. */
export function DatePickerPopup({
  initialDate = '',
  onCancel,
  onDateSelect,
  ...columns
}: DatePickerPopupProps) {
  const [date, setDate] = useState(initialDate)
  return (
    <View style={styles.content}>
      <DatePicker initialDate={initialDate} onDateChange={setDate} {...columns} />
      <View style={styles.buttons}>
        <ButtonRow
          buttons={[
            { text: $t('actions.cancel'), onPress: onCancel },
            { text: $t('actions.confirm'), onPress: () => date && onDateSelect(date), isPrimary: true },
          ]}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  buttons: { flexDirection: 'row', padding: space.l, paddingBottom: 0 },
})
