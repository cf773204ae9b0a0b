/*
 * Offers a list of options in a bottom sheet, with a search field if wanted. The parent opens it
 * through the `ref`, and a press on a row reports the option and closes the sheet. The selection
 * stays with the parent, while the search text is kept here and filters the rows on each render.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'

import { LoadStatus } from '../LoadStatus'
import type { PopupHandle } from '../overlays/popupHandle'
import { TitledSheet } from '../overlays/TitledSheet'
import { filterOptions, searchRules } from './filterOptions'
import { OptionList } from './OptionList'
import { OptionRow } from './OptionRow'
import { OptionSearch } from './OptionSearch'

export interface SheetOption<Value = string> {
  label: string
  value: Value
}

export interface SearchableOptionSheetProps<Option extends SheetOption<unknown>> {
  ref?: Ref<PopupHandle>
  options: Option[]
  /**
   * Compared with `===`, so object values have to be the same instance to be marked.
   */
  selectedValue?: Option['value'] | null
  onSelect: (option: Option) => void
  title?: string
  /** In design points, scaled with `tpx`. */
  height?: number
  borderRadius?: number
  showCloseButton?: boolean
  searchable?: boolean
  searchPlaceholder?: string
}

/** Bottom sheet for one option, opened by its `ref`. */
export function SearchableOptionSheet<Option extends SheetOption<unknown>>({
  ref,
  options,
  selectedValue,
  onSelect,
  title,
  height = 500,
  borderRadius = 20,
  showCloseButton = true,
  searchable = false,
  searchPlaceholder = '搜索...',
}: SearchableOptionSheetProps<Option>) {
  const sheet = useRef<PopupHandle>(null)
  const [search, setSearch] = useState('')
  // Clears the search on opening, so the sheet starts with the full list. Doing it on closing
  // would change the rows while the sheet may still be visible.
  const open = () => {
    setSearch('')
    sheet.current?.open()
  }
  const close = () => sheet.current?.close()
  // The parent gets this `open`, not the one of the inner sheet, which would skip the reset of the
  // search.
  useImperativeHandle(ref, () => ({ open, close }))

  // Reports the option before closing, and does so for the selected one as well.
  const choose = (option: Option) => {
    onSelect(option)
    close()
  }
  return (
    <TitledSheet
      ref={sheet}
      title={title}
      height={tpx(height)}
      borderRadius={tpx(borderRadius)}
      showCloseButton={showCloseButton}
    >
      {searchable ? (
        <OptionSearch value={search} onChangeText={setSearch} placeholder={searchPlaceholder} />
      ) : null}
      <OptionList
        options={searchable ? filterOptions(options, search, searchRules.optionSheet) : options}
        keyOf={(option) => String(option.value)}
        renderOption={(option) => (
          <OptionRow
            label={option.label}
            isSelected={option.value === selectedValue}
            onPress={() => choose(option)}
          />
        )}
        empty={<LoadStatus text={search.trim() && '未找到匹配项'} />}
        style={styles.list}
      />
    </TitledSheet>
  )
}

/**
 * Fills the height left in the sheet, which is fixed, so it doesn't depend on how many rows a
 * search leaves.
 */
const styles = StyleSheet.create({ list: { flex: 1 } })
