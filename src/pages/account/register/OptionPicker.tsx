/*
 * Shows a field that opens a sheet where the member searches for an option and picks it. The
 * caller owns the options, their loading status and the selected value; this component keeps only
 * the search text and the handle of the sheet. A pick goes out through `onChange`, and the field
 * changes once the caller passes the new `value` back.
 */
import { useRef, useState, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { Chevron } from '@/components/Chevron'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { minListHeight } from '@/components/overlays/scrollsAsWhole'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { OptionList } from '@/components/select/OptionList'
import { OptionRow } from '@/components/select/OptionRow'
import { OptionSearch } from '@/components/select/OptionSearch'
import { space, touchTarget } from '@/components/style'
import { $t } from '@/i18n/language'

import type { LoadedOptions, Option } from './registration'

/**
 * `options` and `status` come from `LoadedOptions`, so a caller can spread a loaded list straight
 * into the picker.
 */
interface OptionPickerProps extends LoadedOptions {
  /** Accessible label of the field, and title of the list. */
  title: string
  value: string
  onChange: (option: Option) => void
  /** Reloads options that failed to load. */
  retry?: () => void
  /** Translates the label of an option. */
  translate?: (label: string) => string
  /** Renders the field itself, with the label of the selected option. */
  children: (selected: string | undefined) => ReactNode
  /**
   * Lets the field take the free width of its row.
   */
  fill?: boolean
}

/** Select field with a searchable list. The search matches original and translated labels. */
export function OptionPicker({
  title,
  options,
  status,
  value,
  onChange,
  retry,
  translate = (label) => label,
  children,
  fill,
}: OptionPickerProps) {
  const sheet = useRef<PopupHandle>(null)
  const [searchText, setSearchText] = useState('')
  // Is `undefined` if no option has this value, for instance before the options have loaded.
  // `children` then gets `undefined` and has to render something in place of a label.
  const selected = options.find((option) => option.value === value)

  const open = () => {
    // Opening the list after a failed load tries again at once, without a press on the retry
    // button in the sheet. The search text is cleared too, so that a former search doesn't hide
    // options.
    if (status === 'failed') retry?.()
    setSearchText('')
    sheet.current?.open()
  }
  const select = (option: Option) => {
    sheet.current?.close()
    onChange(option)
  }
  // A blank search becomes an empty string, which every label includes, so the whole list shows.
  const query = searchText.trim().toLowerCase()
  // Both labels are joined into one text to search: an option "Japan" translated as "日本" is found
  // by "jap" as well as by "日本".
  const found = options.filter(({ label }) => `${label} ${translate(label)}`.toLowerCase().includes(query))
  // Decides what stands in for an empty list: the load error with a retry, or the text for no
  // data, which also serves a search without a match.
  const failed = status === 'failed'
  return (
    <>
      <Press role="combobox" label={title} onPress={open} style={[styles.closed, fill && styles.fill]}>
        {children(selected && translate(selected.label))}
        <Chevron to="down" />
      </Press>
      <TitledSheet ref={sheet} title={title} height="75%" showCloseButton>
        <OptionSearch value={searchText} onChangeText={setSearchText} placeholder={$t('actions.search')} />
        <OptionList
          options={found}
          keyOf={({ label }) => label}
          renderOption={(option) => (
            <OptionRow
              label={translate(option.label)}
              isSelected={option === selected}
              onPress={() => select(option)}
            />
          )}
          empty={
            <LoadStatus
              loading={status === 'loading'}
              text={$t(failed ? 'common.loadError' : 'messages.noData')}
              onRetry={failed ? retry : undefined}
            />
          }
          style={styles.list}
        />
      </TitledSheet>
    </>
  )
}

const styles = StyleSheet.create({
  closed: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  fill: { flex: 1 },
  list: { flex: 1, ...minListHeight },
})
