/*
 * Lets the member choose from a list that is already in memory, with optional search and paging.
 * The options are first filtered by the applied search text, then cut to one page, and the rows
 * mark what is in `choices`. Pressing a row goes through `choose`, which updates the choices,
 * reports them with `onChange`, and closes the sheet if only one may be chosen. A parent can also
 * open and close the sheet through the ref.
 */
import { useImperativeHandle, useRef, useState, type ReactElement, type ReactNode, type Ref } from 'react'
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { removeLeadingParticle } from '@/base/text'
import { $t } from '@/i18n/language'

import { LoadStatus, type LoadStatusProps } from '../LoadStatus'
import type { PopupHandle } from '../overlays/popupHandle'
import { TitledSheet } from '../overlays/TitledSheet'
import { Press } from '../Press'
import { colors, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'
import { FieldText } from './FieldText'
import { filterOptions, searchRules, textOf } from './filterOptions'
import { pageCount, pageOf } from './localPages'
import { OptionList } from './OptionList'
import { OptionRow } from './OptionRow'
import { OptionSearch } from './OptionSearch'
import { PageStep } from './PageStep'
import { isChosen, labelsOf, toggleChoice, type Picking } from './selection'
import { useChoices } from './useChoices'

interface PickerProps<Option> {
  ref?: Ref<PopupHandle>
  options?: Option[]
  /**
   * Name of the property that is shown, searched and used as the label of a choice.
   */
  labelKey?: string
  /**
   * Name of the property that identifies an option: it is the key of the row and must be unique in
   * the list.
   */
  valueKey?: string
  placeholder?: string
  disabled?: boolean
  search?: boolean
  pagination?: boolean
  /**
   * Has no effect without `pagination`.
   */
  pageSize?: number
  /** Text of the sheet if there are no options. */
  emptyTip?: string
  /** Set while the options are loading or after they failed to load: shown instead of the options. */
  load?: Pick<LoadStatusProps, 'loading' | 'error' | 'onRetry'>
  /** Hides the labels of the default rows. */
  customerRow?: boolean
  /** Renders a row. Buttons in it don't select the option. */
  renderOption?: (option: Option, chosen: boolean, sheet: PopupHandle) => ReactElement
  /** Renders the content of the field. */
  renderSelected?: (labels: string[]) => ReactNode
  /**
   * Style of the default field text, so it is unused with `renderSelected`.
   */
  inputStyle?: StyleProp<TextStyle>
}
export type CustomerPickerProps<Option extends object, Value = string> = PickerProps<Option> &
  Picking<Option, Value>

/**
 * One shared array for missing props. A literal `[]` as default would be a new array in each
 * render and look like a change to hooks that compare it.
 */
const none: never[] = []

/** Field with a bottom sheet for one or several options of a fixed list. */
export function CustomerPicker<Option extends object, Value = string>(
  props: CustomerPickerProps<Option, Value>,
) {
  const {
    ref,
    options = none,
    value = none,
    mutiple = true,
    labelKey = 'label',
    valueKey = 'value',
    placeholder = '',
    disabled = false,
    search = false,
    pagination = false,
    pageSize = 50,
    emptyTip,
    load,
    customerRow = false,
    renderOption,
    renderSelected,
    inputStyle,
  } = props
  const sheet = useRef<PopupHandle>(null)
  const [choices, setChoices] = useChoices(value, options, labelKey, valueKey)
  // Text in the search field. The list follows `applied`, which takes over this text on enter, so
  // typing alone doesn't filter.
  const [typed, setTyped] = useState('')
  const [applied, setApplied] = useState('')
  // Counts from 1.
  const [page, setPage] = useState(1)

  // The check is needed besides the disabled field, because a parent can call this through the
  // ref.
  const open = () => {
    if (!disabled) sheet.current?.open()
  }
  const close = () => sheet.current?.close()
  // Has no dependency list, so the handle is renewed after each render and `open` knows the
  // current `disabled`.
  useImperativeHandle(ref, () => ({ open, close }))

  const applySearch = () => {
    // Pressing enter again with the same text keeps the current page.
    if (typed === applied) return
    setApplied(typed)
    // The new result may be shorter: someone on page 3 could otherwise face an empty page after a
    // search with ten matches.
    setPage(1)
  }
  const choose = (option: Option) => {
    // Keeps the value as it stands in the option, so a number is reported as a number. Only the
    // label is turned into text.
    const choice = { value: (option as Record<string, unknown>)[valueKey], label: textOf(option, labelKey) }
    // A single choice replaces the previous one, and pressing it again keeps it. With several, a
    // press toggles the option.
    const next = props.mutiple === false ? [choice] : toggleChoice(choices, choice)
    setChoices(next)
    // Tests `props` rather than the variable with the default, so that TypeScript can tell which
    // form of `onChange` applies. A missing `mutiple` counts as several.
    if (props.mutiple !== false) {
      props.onChange?.(
        next.map((one) => one.value as Value),
        option,
      )
      // With several choices the sheet stays open for the next one.
      return
    }
    props.onChange?.(choice.value as Value, option)
    close()
  }

  // Filters before paging, so that a search covers all options and not just the visible page. The
  // page bar counts the filtered options for the same reason.
  const found = filterOptions(options, applied, searchRules.picker, { labelKey })
  const shown = pagination ? pageOf(found, page, pageSize) : found
  // The loading state or the empty text is passed only if there are no options at all, not if a
  // search finds nothing. `load` takes precedence over `emptyTip`, so the parent should leave it
  // out once loading is done.
  return (
    <>
      <Press disabled={disabled} onPress={open} style={styles.field}>
        {renderSelected ? (
          renderSelected(labelsOf(choices))
        ) : (
          <FieldText text={labelsOf(choices).join(',')} placeholder={placeholder} style={inputStyle} />
        )}
      </Press>
      <TitledSheet ref={sheet} height={tpx(500)} borderRadius={tpx(20)} label={placeholder}>
        {search ? (
          <OptionSearch
            value={typed}
            onChangeText={setTyped}
            onEnter={applySearch}
            placeholder={removeLeadingParticle($t('text.pleaseInput', { text: '', field: '' }))}
          />
        ) : null}
        <OptionList
          options={shown}
          keyOf={(option) => textOf(option, valueKey)}
          multiple={mutiple}
          renderOption={(option) => {
            // Compares by the text of the value, the same text that serves as the row key.
            const chosen = isChosen(choices, textOf(option, valueKey))
            return (
              <OptionRow
                label={customerRow ? undefined : textOf(option, labelKey)}
                isSelected={chosen}
                multiple={mutiple}
                onPress={() => choose(option)}
              >
                {renderOption?.(option, chosen, { open, close })}
              </OptionRow>
            )
          }}
          empty={
            options.length ? undefined : load ? (
              <LoadStatus {...load} />
            ) : (
              <LoadStatus text={emptyTip || '暂无选项'} />
            )
          }
          style={styles.list}
        />
        {pagination ? (
          <PageBar page={page} pages={pageCount(found.length, pageSize)} onChange={setPage} />
        ) : null}
      </TitledSheet>
    </>
  )
}

/**
 * `page` counts from 1. The bar holds no state: it asks for a page with `onChange` and shows what
 * it is given.
 */
interface PageBarProps {
  page: number
  pages: number
  onChange: (page: number) => void
}

/**
 * The comparisons also cover an empty result: with page 1 of 0, both buttons are disabled.
 */
const PageBar = ({ page, pages, onChange }: PageBarProps) => (
  <View style={styles.bar}>
    <PageStep text="上一页" disabled={page <= 1} onPress={() => onChange(page - 1)} />
    <Txt style={styles.page}>{`${page} / ${pages}`}</Txt>
    <PageStep text="下一页" disabled={page >= pages} onPress={() => onChange(page + 1)} />
  </View>
)

const styles = StyleSheet.create({
  field: { minHeight: touchTarget, justifyContent: 'center' },
  list: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.l },
  page: { ...type.body, color: colors.textSoft },
})
