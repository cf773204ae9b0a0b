/*
 * Connects a picker, which keeps its state outside React, to a field and a sheet. The picker is
 * created once and holds the choices, page, loaded options and search. The component subscribes to
 * it and hands it the current props after each render. A press on a default row goes to the
 * picker, whose `report` calls the listeners of the parent. Closing the sheet raises a counter,
 * and an effect then resets the picker after a delay.
 */
import { useEffect, useRef, useState, useSyncExternalStore, type ReactElement, type ReactNode } from 'react'
import { StyleSheet, type FlatListInstance, type StyleProp, type TextStyle } from 'react-native'

import { removeLeadingParticle } from '@/base/text'
import { $t } from '@/i18n/language'

import { LoadStatus } from '../LoadStatus'
import type { PopupHandle } from '../overlays/popupHandle'
import { minListHeight } from '../overlays/scrollsAsWhole'
import { TitledSheet } from '../overlays/TitledSheet'
import { Press } from '../Press'
import { touchTarget } from '../style'
import { FieldText } from './FieldText'
import { textOf } from './filterOptions'
import { OptionList } from './OptionList'
import {
  createOptionPicker,
  optionsShown,
  type OptionSource,
  type PickerSettings,
  type SearchData,
} from './optionPicker'
import { OptionRow } from './OptionRow'
import { OptionSearch } from './OptionSearch'
import { Pagination } from './Pagination'
import { isChosen, labelsOf, type Picking } from './selection'

interface PickerProps<Option> extends OptionSource<Option> {
  /** Renders a search form above the list. `submit` loads the options for the current search data. */
  renderSearchForm?: (
    searchData: SearchData,
    submit: () => void,
    setSearchData: (data: SearchData) => void,
  ) => ReactNode
  /** Fixed list, used without `fetchApi`. */
  options?: Option[]
  /**
   * Name of the property shown in the default rows.
   */
  labelKey?: string
  /**
   * Name of the property that identifies an option, as row key and for the mark of chosen rows.
   */
  valueKey?: string
  pagination?: boolean
  /** Number of options per page. Later changes of this prop have no effect. */
  pageSize?: number
  /** Whether a fixed list has a search field. */
  search?: boolean
  disabled?: boolean
  /** Hides the labels of the default rows. */
  customerRow?: boolean
  /**
   * Shown in the empty field, and also the title of the sheet.
   */
  placeholder?: string
  inputClass?: StyleProp<TextStyle>
  /** Replaces the text of the field. */
  children?: ReactNode
  /** Renders a row, which has to handle its own presses. */
  renderOption?: (option: Option, values: unknown[]) => ReactElement
}
export type FetchOptionProps<Option extends object, Value = string> = PickerProps<Option> &
  Picking<Option, Value> & {
    /** Called before `onChange`, with the same arguments. */
    onCustomerPickerChange?: Picking<Option, Value>['onChange']
  }

/**
 * Shared by all renders, so that a missing prop doesn't turn into a new array each time.
 */
const none: never[] = []
const resetDelayMs = 500

/**
 * Common form of both callbacks, whose value is a list or a single one depending on `mutiple`.
 */
type Listener<Option> = ((value: unknown, option: Option) => void) | undefined

/** Field with a bottom sheet whose options are loaded page by page. */
export function FetchOption<Option extends object, Value = string>(props: FetchOptionProps<Option, Value>) {
  const {
    fetchApi,
    renderSearchForm,
    options = none,
    value = none,
    mutiple = true,
    labelKey = 'label',
    valueKey = 'value',
    pagination = false,
    search = false,
    disabled = false,
    customerRow = false,
    placeholder = '',
    inputClass,
    children,
    renderOption,
  } = props
  // The spread comes first, so the defaults below it replace props that are missing or undefined.
  // `mutiple` is passed on as `isMultiple`.
  const settings: PickerSettings<Option> = {
    ...props,
    options,
    value,
    labelKey,
    valueKey,
    pagination,
    isMultiple: mutiple,
    report(reported, option) {
      // The order matters: `onCustomerPickerChange` has to be called before `onChange`. Either may
      // be missing.
      const listeners = [props.onCustomerPickerChange, props.onChange] as Listener<Option>[]
      listeners.forEach((listener) => listener?.(reported, option))
    },
  }
  const sheet = useRef<PopupHandle>(null)
  const list = useRef<FlatListInstance>(null)
  // State without a setter, which keeps the first page size for the life of the component. The
  // picker and the list thus count with the same size.
  const [pageSize] = useState(props.pageSize ?? 50)
  // The function runs in the first render only, so the picker survives later ones. It learns of
  // later props through `setSettings`.
  const [picker] = useState(() => createOptionPicker(settings, pageSize))
  const state = useSyncExternalStore(picker.subscribe, picker.get, picker.get)
  const { choices, page, loaded, loading, isLoadingInitial, searchData, typed } = state
  const shown = optionsShown(state, settings, pageSize)
  // A counter instead of a flag: going from 1 to 2 starts the effect below again, which setting
  // true twice wouldn't.
  const [closeCount, setCloseCount] = useState(0)

  // Runs after each render, as it has no dependency list. It stands first because effects run in
  // order: the ones below then use the current props.
  useEffect(() => picker.setSettings(settings))
  // Loads the first page on mount, before the sheet is opened. `void` drops the promise, which an
  // effect must not return.
  useEffect(() => void picker.loadPage(1), [picker])
  // Runs again when the number of fixed options changes, for example when a list that was empty at
  // first arrives. The array itself would be a poor dependency, as parents may create it anew in
  // each render.
  useEffect(() => picker.preselect(), [picker, options.length])
  // Starts newly loaded options at the top instead of at the scroll position of the previous ones.
  // The list may not be mounted yet, hence the `?.`.
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [loaded])

  // Resets the search and the page of a closed sheet, once its animation has ended.
  useEffect(() => {
    // 0 means that the sheet was never closed, so nothing is reset on mount.
    if (!closeCount) return
    const timer = setTimeout(picker.reset, resetDelayMs)
    // Another closing within the delay restarts it, and unmounting cancels it.
    return () => clearTimeout(timer)
  }, [picker, closeCount])

  // With several choices the sheet stays open. A single choice closes it from code and counts that
  // closing itself, next to the one counted in `onRequestClose`.
  const choose = (option: Option) => {
    picker.choose(option)
    if (mutiple) return
    sheet.current?.close()
    setCloseCount(closeCount + 1)
  }
  // The search field appears only for a fixed list: with `fetchApi`, searching is left to
  // `renderSearchForm`. Custom rows get the chosen values and no wrapper, so `choose` isn't called
  // for them. After a failed load, the empty list offers a retry that requests the current page
  // again, not the first one.
  return (
    <>
      <Press disabled={disabled} onPress={() => sheet.current?.open()} style={styles.field}>
        {children ?? (
          <FieldText
            text={labelsOf(choices).join(',')}
            placeholder={isLoadingInitial ? $t('messages.loading') : placeholder}
            style={inputClass}
          />
        )}
      </Press>
      <TitledSheet
        ref={sheet}
        title={placeholder}
        height="70%"
        showCloseButton
        onRequestClose={() => setCloseCount(closeCount + 1)}
      >
        {renderSearchForm?.(searchData, picker.submit, picker.setSearchData)}
        {search && !fetchApi ? (
          <OptionSearch
            value={typed}
            onChangeText={picker.type}
            onEnter={picker.applySearch}
            placeholder={removeLeadingParticle($t('text.pleaseInput', { text: '', field: '' }))}
          />
        ) : null}
        <OptionList
          ref={list}
          options={shown.options}
          keyOf={(option) => textOf(option, valueKey)}
          multiple={mutiple}
          renderOption={(option) =>
            renderOption ? (
              renderOption(
                option,
                choices.map((one) => one.value),
              )
            ) : (
              <OptionRow
                label={customerRow ? undefined : textOf(option, labelKey)}
                isSelected={isChosen(choices, textOf(option, valueKey))}
                multiple={mutiple}
                onPress={() => choose(option)}
              />
            )
          }
          empty={
            <LoadStatus
              loading={loading}
              text={$t(loaded.failed ? 'feedback.loadFailed' : 'text.noData')}
              onRetry={loaded.failed ? () => void picker.loadPage(page) : undefined}
            />
          }
          style={[styles.list, loading && styles.waiting]}
        />
        {pagination ? (
          <Pagination
            current={page}
            pageSize={pageSize}
            total={shown.total}
            prevText={$t('text.prevPage')}
            nextText={$t('text.nextPage')}
            piecePerPageText={$t('text.piecePerPage')}
            onChange={(_, next) => void picker.loadPage(next)}
          />
        ) : null}
      </TitledSheet>
    </>
  )
}

/**
 * `waiting` dims the list during loading without hiding it.
 */
const styles = StyleSheet.create({
  field: { minHeight: touchTarget, justifyContent: 'center' },
  list: { flex: 1, ...minListHeight },
  waiting: { opacity: 0.5 },
})
