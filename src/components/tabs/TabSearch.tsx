/*
 * Shows the tabs of a row as wrapping chips in a popup, filtered by the text typed above them. The
 * caller opens the popup through the ref it passes in, and the same ref closes it here after a
 * choice. Only the query is kept as state; the selection belongs to the caller and comes back as
 * `current`.
 */
import { useState, type RefObject } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import type { PopupHandle } from '../overlays/popupHandle'
import { SimplePopupModal } from '../overlays/SimplePopupModal'
import { Press } from '../Press'
import { filterOptions, searchRules } from '../select/filterOptions'
import { Txt } from '../Txt'
import { TxtInput } from '../TxtInput'
import type { TabOption } from './BarTab'

interface TabSearchProps<Value> {
  /**
   * Owned by the caller and filled by the popup. It is also read here, so the component needs a
   * real ref object.
   */
  ref: RefObject<PopupHandle | null>
  options: TabOption<Value>[]
  current?: Value
  onChoose: (value: Value) => void
}

/** Searchable list of all tabs, for rows that are wider than the screen. */
export function TabSearch<Value>({ ref, options, current, onChoose }: TabSearchProps<Value>) {
  const [query, setQuery] = useState('')

  // Reports the value, closes the popup and clears the query, so that the next search starts with
  // an empty field. This component stays mounted while the popup is closed, so the query wouldn't
  // reset by itself.
  const choose = (value: Value) => {
    onChoose(value)
    ref.current?.close()
    setQuery('')
  }

  return (
    <SimplePopupModal
      ref={ref}
      height={tpx(500)}
      borderRadius={tpx(10)}
      showCloseButton
      closeButtonStyle={styles.close}
      label={$t('actions.search')}
    >
      <TxtInput
        value={query}
        onChangeText={setQuery}
        placeholder="Search..."
        placeholderTextColor="#999"
        label={$t('actions.search')}
        style={styles.field}
      />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.chips}>
        {filterOptions(options, query, searchRules.tabs).map((option, index) => {
          // Strict comparison, as in the row itself: an option whose value is an object is marked
          // only if `current` is the same instance.
          const isCurrent = option.value === current
          return (
            <Press
              key={`${index}-${option.label}`}
              aria-selected={isCurrent}
              onPress={() => choose(option.value)}
              style={[styles.chip, isCurrent && styles.chosen]}
            >
              <Txt style={{ color: isCurrent ? '#FC6F34' : '#333' }}>{option.label}</Txt>
            </Press>
          )
        })}
      </ScrollView>
    </SimplePopupModal>
  )
}

const styles = StyleSheet.create({
  field: {
    height: tpx(40),
    marginRight: tpx(35),
    borderRadius: tpx(8),
    paddingHorizontal: tpx(16),
    backgroundColor: '#f5f5f5',
  },
  close: { top: tpx(25) },
  chips: { flexDirection: 'row', flexWrap: 'wrap', paddingTop: tpx(16) },
  chip: {
    padding: tpx(8),
    borderRadius: tpx(8),
    marginRight: tpx(12),
    marginBottom: tpx(12),
    backgroundColor: '#f5f5f5',
  },
  chosen: { backgroundColor: 'rgba(255, 165, 102, 0.2)' },
})
