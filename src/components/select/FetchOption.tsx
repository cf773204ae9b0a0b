import { useEffect, useEffectEvent, useRef, useState, type ReactElement, type ReactNode } from 'react'
import { StyleSheet, type FlatList, type StyleProp, type TextStyle } from 'react-native'

import { $t } from '@/i18n/language'

import { LoadNote } from '../LoadNote'
import type { PopupHandle } from '../overlays/popupHandle'
import { TitledSheet } from '../overlays/TitledSheet'
import { Press } from '../Press'
import { touchTarget } from '../style'
import { FieldText } from './FieldText'
import { filterOptions, searchRules, textOf } from './filterOptions'
import { pageOf } from './localPages'
import { OptionList } from './OptionList'
import { OptionRow } from './OptionRow'
import { OptionSearch } from './OptionSearch'
import { Pagination } from './Pagination'
import { choicesOf, isChosen, labelsOf, toggleChoice, type Choice, type Picking } from './selection'
import { useOptionPages, type OptionSource, type SearchData } from './useOptionPages'

interface OwnProps<Option> extends OptionSource<Option> {
  /** Turns an empty record into the query for the option that the form opens with; false skips it. */
  initFetchDataFilter?: (query: SearchData) => SearchData | false | null | undefined
  /** Draws a form above the list. `submit` loads with the search data of that moment. */
  renderSearchForm?: (
    searchData: SearchData,
    submit: () => void,
    setSearchData: (data: SearchData) => void,
  ) => ReactNode
  /** A fixed list, used without `fetchApi`. */
  options?: Option[]
  labelKey?: string
  valueKey?: string
  pagination?: boolean
  /** Read once. */
  pageSize?: number
  /** A search field for a fixed list. */
  search?: boolean
  disabled?: boolean
  /** The rows show their mark alone. */
  customerRow?: boolean
  placeholder?: string
  inputClass?: StyleProp<TextStyle>
  /** Stands in place of the field's text. */
  children?: ReactNode
  /** Draws a row and takes its taps. */
  renderOption?: (option: Option, values: unknown[]) => ReactElement
}
export type FetchOptionProps<Option extends object, Value = string> = OwnProps<Option> &
  Picking<Option, Value> & {
    /** Called before `onChange`, with the same two arguments. */
    onCustomerPickerChange?: Picking<Option, Value>['onChange']
  }

const none: never[] = []
const startOverDelay = 500

type Listener<Option> = ((value: unknown, option: Option) => void) | undefined

/** A field whose sheet loads its options page by page. */
export function FetchOption<Option extends object, Value = string>(props: FetchOptionProps<Option, Value>) {
  const {
    fetchApi,
    initFetchDataFilter = (query) => query,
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
  const sheet = useRef<PopupHandle>(null)
  const list = useRef<FlatList<Option>>(null)
  const [pageSize] = useState(props.pageSize ?? 50)
  const remote = useOptionPages<Option>(props, pageSize)
  const { page, loading } = remote
  const [typed, setTyped] = useState('')
  const [applied, setApplied] = useState('')
  const [choices, setChoices] = useState(() =>
    fetchApi ? [] : choicesOf(value, options, labelKey, valueKey),
  )
  const chosenByMember = useRef(false)
  const [closings, setClosings] = useState(0)

  const choiceOf = (option: Option): Choice => ({
    value: (option as Record<string, unknown>)[valueKey],
    label: textOf(option, labelKey),
  })
  const report = (reported: unknown, option: Option) => {
    const listeners = [props.onCustomerPickerChange, props.onChange] as Listener<Option>[]
    listeners.forEach((listener) => listener?.(reported, option))
  }
  const choose = (option: Option) => {
    chosenByMember.current = true
    const choice = choiceOf(option)
    if (mutiple) {
      const next = toggleChoice(choices, choice)
      setChoices(next)
      report(
        next.map((one) => one.value),
        option,
      )
      return
    }
    setChoices([choice])
    report(choice.value || '', option)
    sheet.current?.close()
    setClosings(closings + 1)
  }

  const showFirst = useEffectEvent((option?: Option) => {
    // A slow reply must not undo what the member has chosen meanwhile.
    if (!option || chosenByMember.current) return
    setChoices([choiceOf(option)])
    report(choiceOf(option).value, option)
  })
  const showValue = useEffectEvent(() => {
    const values = chosenByMember.current ? choices.map((one) => one.value) : value
    setChoices(choicesOf(values, options, labelKey, valueKey))
  })
  const preselect = useEffectEvent(() => {
    if (!fetchApi) return showValue()
    const query = initFetchDataFilter({})
    if (!query) return
    remote.findFirst(query).then(
      (option) => showFirst(option),
      (error) => {
        console.warn('Failed to init select item:', String(error))
        showValue()
      },
    )
  })
  const loadFirstPage = useEffectEvent(() => void remote.turnTo(1))
  useEffect(() => loadFirstPage(), [])
  useEffect(() => preselect(), [options.length])
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [remote.options])

  // A closed sheet starts over, once it is out of sight.
  const startOver = useEffectEvent(() => {
    setTyped('')
    setApplied('')
    if (page !== 1) void remote.turnTo(1)
  })
  useEffect(() => {
    if (!closings) return
    const timer = setTimeout(() => startOver(), startOverDelay)
    return () => clearTimeout(timer)
  }, [closings])

  const applySearch = () => {
    if (typed === applied) return
    setApplied(typed)
    void remote.turnTo(1)
  }
  const found = fetchApi ? remote.options : filterOptions(options, applied, searchRules.picker, { labelKey })
  const shown = pagination && !fetchApi ? pageOf(found, page, pageSize) : found
  return (
    <>
      <Press disabled={disabled} onPress={() => sheet.current?.open()} style={styles.field}>
        {children ?? (
          <FieldText text={labelsOf(choices).join(',')} placeholder={placeholder} style={inputClass} />
        )}
      </Press>
      <TitledSheet
        ref={sheet}
        title={placeholder}
        height="70%"
        showCloseButton
        onRequestClose={() => setClosings(closings + 1)}
      >
        {renderSearchForm?.(remote.searchData, remote.submit, remote.setSearchData)}
        {search && !fetchApi ? (
          <OptionSearch
            value={typed}
            onChangeText={setTyped}
            onEnter={applySearch}
            placeholder={$t('text.pleaseInput', { text: '', field: '' })}
          />
        ) : null}
        <OptionList
          ref={list}
          options={shown}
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
                chosen={isChosen(choices, textOf(option, valueKey))}
                multiple={mutiple}
                onPress={() => choose(option)}
              />
            )
          }
          empty={
            <LoadNote
              loading={loading}
              text={$t(remote.failed ? 'feedback.loadFailed' : 'text.noData')}
              onRetry={remote.failed ? () => void remote.turnTo(page) : undefined}
            />
          }
          style={[styles.list, loading && styles.waiting]}
        />
        {pagination ? (
          <Pagination
            current={page}
            pageSize={pageSize}
            total={fetchApi ? remote.total : found.length}
            prevText={$t('text.prevPage')}
            nextText={$t('text.nextPage')}
            piecePerPageText={$t('text.piecePerPage')}
            onChange={(_, next) => void remote.turnTo(next)}
          />
        ) : null}
      </TitledSheet>
    </>
  )
}

const styles = StyleSheet.create({
  field: { minHeight: touchTarget, justifyContent: 'center' },
  list: { flex: 1 },
  waiting: { opacity: 0.5 },
})
