/*
 * Shows the chosen option in a closed control and opens a sheet with a searchable list to change
 * it. The parent owns the options, their loading status and the current value; only the search
 * word is kept here. Picking an option closes the sheet and reports it through `onChange`, and the
 * display changes once the parent passes the new `value`. When no row is left to show, `Nothing`
 * explains why, based on the status.
 */
import { useRef, useState, type ReactNode } from 'react'
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import type { LoadedOptions, Option } from './registration'

interface OptionPickerProps extends LoadedOptions {
  /** What is chosen here; the heading of the list. */
  title: string
  /**
   * Compared with each option's `value`. If none matches, for example before the list has loaded,
   * nothing is marked as chosen and `children` receives `undefined`.
   */
  value: string
  /**
   * Receives the whole option, not just its `value`, so the parent can also use the label. It is
   * called even if the member picks the current option again.
   */
  onChange: (option: Option) => void
  /** Loads a list again that did not come. */
  retry?: () => void
  /** What the member reads for an option's label. */
  textOf?: (label: string) => string
  /** What the closed picker shows. */
  children: (chosen: string | undefined) => ReactNode
  /**
   * Lets the closed control take the free space of a row, through `flex: 1`.
   */
  fill?: boolean
}

/** A choice from a long list that can be searched. */
export function OptionPicker(props: OptionPickerProps) {
  const { title, options, status, value, onChange, retry, textOf = (label) => label, children, fill } = props
  const sheet = useRef<PopupHandle>(null)
  const [word, setWord] = useState('')
  // Takes the first match. The list compares rows with this object by identity, which works
  // because filtering keeps the same objects; if two options share a value, only the first is
  // highlighted.
  const chosen = options.find((option) => option.value === value)

  const open = () => {
    // Opening the sheet after a failed load also tries again, so the member needn't find the retry
    // button first. The sheet opens without waiting for the result.
    if (status === 'failed') retry?.()
    // The component stays mounted while the sheet is closed, so without this the previous search
    // would still filter the list.
    setWord('')
    sheet.current?.open()
  }
  const pick = (option: Option) => {
    sheet.current?.close()
    onChange(option)
  }
  const wanted = word.trim().toLowerCase()
  // Searches the original label and the displayed text together, so either one finds the option.
  // With the label "Japan" shown as "Nihon", the searched text is "japan nihon", and both " JAP "
  // and "nih" match. An empty word matches every option.
  const found = options.filter(({ label }) => `${label} ${textOf(label)}`.toLowerCase().includes(wanted))

  return (
    <>
      <Press role="combobox" label={title} onPress={open} style={[styles.closed, fill && styles.fill]}>
        {children(chosen && textOf(chosen.label))}
        <Picture source={loadImage('right')} fit="contain" tint={colors.textFaint} style={styles.mark} />
      </Press>
      <SimplePopupModal
        ref={sheet}
        label={title}
        height="75%"
        borderRadius={radius.sheet}
        showCloseButton
        contentWrapperStyle={styles.sheet}
      >
        <Txt role="heading" style={styles.title}>
          {title}
        </Txt>
        <View style={styles.search}>
          <Picture source={loadImage('search')} fit="contain" style={styles.searchIcon} />
          <TxtInput
            value={word}
            onChangeText={setWord}
            placeholder={$t('actions.search')}
            autoCorrect={false}
            returnKeyType="search"
            style={styles.searchField}
          />
        </View>
        <FlatList
          data={found}
          keyExtractor={(option) => `${option.value}-${option.label}`}
          keyboardShouldPersistTaps="handled"
          initialNumToRender={15}
          renderItem={({ item }) => (
            <Press
              role="option"
              aria-selected={item === chosen}
              onPress={() => pick(item)}
              style={styles.option}
            >
              <Txt style={[styles.optionText, item === chosen && styles.chosenText]}>
                {textOf(item.label)}
              </Txt>
            </Press>
          )}
          ListEmptyComponent={<Nothing status={status} retry={retry} />}
        />
      </SimplePopupModal>
    </>
  )
}

/**
 * Stands in for the rows when the filtered list is empty, which can mean a load in progress, a
 * failed load or a search without matches.
 */
function Nothing({ status, retry }: Pick<OptionPickerProps, 'status' | 'retry'>) {
  if (status === 'loading') return <ActivityIndicator color={colors.accent} style={styles.nothing} />
  // Covers both an empty list from the back end and a search word that matches nothing.
  if (status === 'loaded') return <Txt style={[styles.nothing, styles.hint]}>{$t('messages.noData')}</Txt>
  // A status other than loading or loaded counts as a failure and offers the retry button.
  return (
    <View style={styles.nothing}>
      <Txt role="alert" style={styles.hint}>
        {$t('common.loadError')}
      </Txt>
      <Press onPress={retry} style={styles.retry}>
        <Txt style={styles.retryText}>{$t('actions.retry')}</Txt>
      </Press>
    </View>
  )
}

/**
 * `mark` turns the shared `right` picture a quarter turn clockwise, so the closed control needs no
 * picture of its own.
 */
const styles = StyleSheet.create({
  closed: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  fill: { flex: 1 },
  mark: { width: tpx(14), height: tpx(14), transform: [{ rotate: '90deg' }] },
  sheet: { paddingHorizontal: 0, paddingTop: 0 },
  title: { ...type.subtitle, paddingVertical: space.l, textAlign: 'center' },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: touchTarget,
    marginHorizontal: space.l,
    marginBottom: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  searchIcon: { width: tpx(18), height: tpx(18) },
  searchField: { flex: 1, alignSelf: 'stretch' },
  option: { minHeight: tpx(48), justifyContent: 'center', marginHorizontal: space.l },
  optionText: type.body,
  chosenText: { ...type.strong, color: colors.accent },
  nothing: { alignItems: 'center', gap: space.m, padding: space.xxl },
  hint: { ...type.body, color: colors.textFaint, textAlign: 'center' },
  retry: {
    minWidth: tpx(120),
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  retryText: { ...type.button, color: colors.onAccent },
})
