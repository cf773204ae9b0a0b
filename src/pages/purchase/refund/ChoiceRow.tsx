/*
 * Shows a labelled row with the name of the selected option, and opens a searchable sheet to pick
 * another. The caller owns the selection: a pick only reports its id through `onSelect`, and the
 * row changes once the new `selectedId` comes back.
 */
import { useRef } from 'react'
import { StyleSheet } from 'react-native'

import { Chevron } from '@/components/Chevron'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { LabelRow } from '@/components/rows/LabelRow'
import { FieldText } from '@/components/select/FieldText'
import { SearchableOptionSheet } from '@/components/select/SearchableOptionSheet'
import { touchTarget } from '@/components/style'
import { getTransfersTextByKey } from '@/services/translation'

import type { Named } from './refundRecords'

interface ChoiceRowProps {
  label: string
  placeholder?: string
  options: Named[]
  /**
   * If it is missing or not among `options`, the row's text is empty.
   */
  selectedId?: string
  onSelect: (id: string) => void
}

/** A form row whose options open in a sheet. */
export function ChoiceRow({ label, placeholder, options, selectedId, onSelect }: ChoiceRowProps) {
  const sheet = useRef<PopupHandle>(null)
  // The row and the sheet share these translated names, so both show the same text for an option.
  const named = options.map(({ id, name }) => ({ value: id, label: getTransfersTextByKey(name) }))
  const value = named.find((option) => option.value === selectedId)?.label ?? ''
  return (
    <>
      <Press still onPress={() => sheet.current?.open()}>
        <LabelRow label={label} style={styles.row} after={<Chevron size={10} />}>
          <FieldText text={value} placeholder={placeholder} style={styles.value} />
        </LabelRow>
      </Press>
      <SearchableOptionSheet
        ref={sheet}
        title={label}
        height={380}
        options={named}
        selectedValue={selectedId}
        onSelect={(option) => onSelect(option.value)}
      />
    </>
  )
}

/**
 * `flexShrink` lets a long name shrink beside the label, which React Native views don't do by
 * default.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', minHeight: touchTarget },
  value: { flexShrink: 1, textAlign: 'right' },
})
