import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react'
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import { LoadStatus } from '../LoadStatus'
import { Overlay } from '../overlays/Overlay'
import { Press } from '../Press'
import { colors, radius, shadow, space, touchTarget } from '../style'
import { useOpenAnimation } from '../useOpenAnimation'
import { useSimplified } from '../useSimplified'
import { FieldText } from './FieldText'
import { textOf } from './filterOptions'
import { OptionList } from './OptionList'
import { OptionRow } from './OptionRow'
import { OptionSearch } from './OptionSearch'

export interface SelectPickerHandle<Option> {
  /** The options in the list. */
  options: Option[]
  /** Selects an option as a press on its row does. */
  handleSelect: (option: Option) => void
}

export interface SelectPickerProps<Option extends object, Value = string, Reply = Option[]> {
  ref?: Ref<SelectPickerHandle<Option>>
  /** Fixed list. Without it, `fetchApi` loads the list on mount and after each change of `value`. */
  options?: Option[]
  fetchApi?: () => Promise<Reply>
  /** Returns the options in the response. */
  responseDataFilter?: (reply: Reply) => Option[]
  onLoadOptionsSuccess?: (options: Option[]) => void
  value?: Value | null
  onChange: (value: Value, option: Option) => void
  placeholder?: string
  labelKey?: string
  valueKey?: string
  disabled?: boolean
  showSearch?: boolean
  searchPlaceholder?: string
  searchEmptyPlaceholder?: string
  /** Selects the first option if `value` is `null`. */
  autoSelectFirst?: boolean
  /** Converts the label of an option for the list. */
  textShowFilter?: (label: string) => string
  /** Converts the label or placeholder for the field. */
  textShowRender?: (text: string) => string
  textStyle?: StyleProp<TextStyle>
  /** Styles of the field's text and box. `chosen` is `true` if an option is selected. */
  textDomStyle?: (chosen: boolean) => StyleProp<TextStyle>
  textBoxStyle?: (chosen: boolean) => StyleProp<ViewStyle>
}

/** Field with a small dialog for one option. The caller holds `value`. */
export function SelectPicker<Option extends object, Value = string, Reply = Option[]>({
  ref,
  options,
  fetchApi,
  responseDataFilter,
  onLoadOptionsSuccess,
  value,
  onChange,
  placeholder = '請選擇',
  labelKey = 'label',
  valueKey = 'value',
  disabled = false,
  showSearch = false,
  searchPlaceholder = 'search...',
  searchEmptyPlaceholder = 'no result',
  autoSelectFirst = false,
  textShowFilter = (label) => label,
  textShowRender = (text) => text,
  textStyle,
  textDomStyle,
  textBoxStyle,
}: SelectPickerProps<Option, Value, Reply>) {
  const [loaded, setLoaded] = useState<Option[]>([])
  // Whether the first list is loading. Later loads keep the rows on screen.
  const [loading, setLoading] = useState(!options)
  const [failed, setFailed] = useState(false)
  const [attempts, setAttempts] = useState(0)
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState('')
  const hasSelected = useRef(false)
  const list = options ?? loaded

  const valueOf = (option: Option) => (option as Record<string, unknown>)[valueKey] as Value
  const chosen = list.find((option) => valueOf(option) === value)
  const label = chosen ? textOf(chosen, labelKey) : ''

  const openDialog = () => {
    // Resets the search only now: on closing, the list would change while the dialog fades out.
    if (hasSelected.current) setSearch('')
    hasSelected.current = false
    setOpen(true)
  }
  const choose = (option: Option) => {
    hasSelected.current = true
    setOpen(false)
    onChange(valueOf(option), option)
  }
  useImperativeHandle(ref, () => ({ options: list, handleSelect: choose }))

  const preselect = (from: Option[]) => {
    if (autoSelectFirst && from.length > 0 && value === null) onChange(valueOf(from[0]), from[0])
  }
  const receive = useEffectEvent((reply: Reply) => {
    const found = responseDataFilter ? responseDataFilter(reply) : reply
    if (!Array.isArray(found)) throw new Error('The response has no options')
    setLoaded(found)
    setFailed(false)
    onLoadOptionsSuccess?.(found)
    preselect(found)
  })
  const load = useEffectEvent(() => {
    if (options) return preselect(options)
    fetchApi?.()
      .then((reply) => receive(reply))
      .catch((error) => {
        console.warn('The options failed to load:', String(error))
        setFailed(true)
      })
      .finally(() => setLoading(false))
  })
  useEffect(() => load(), [options, autoSelectFirst, value, valueKey, attempts])

  const simplified = useSimplified(open && showSearch)
  const normalize = (text: string) => simplified(text.toLowerCase())
  /** Members search for the text on the row or for its source text, which is mostly in Chinese. */
  const isFound = (option: Option) => {
    const text = textOf(option, labelKey)
    return [text, textShowFilter(text)].some((name) => normalize(name).includes(normalize(search)))
  }
  const shown = search ? list.filter(isFound) : list
  const retry = () => {
    setLoading(true)
    setAttempts(attempts + 1)
  }
  const emptyContent =
    failed && !list.length ? (
      <LoadStatus text={$t('feedback.loadFailed')} onRetry={retry} />
    ) : (
      <LoadStatus text={search ? searchEmptyPlaceholder : $t('messages.noData')} />
    )
  return (
    <>
      <Press
        disabled={disabled}
        aria-expanded={open}
        onPress={openDialog}
        style={[styles.field, disabled && styles.disabled, textBoxStyle?.(Boolean(label))]}
      >
        <FieldText
          text={label && textShowRender(label)}
          placeholder={textShowRender(placeholder)}
          style={textDomStyle?.(Boolean(label))}
        />
      </Press>
      <Dialog
        open={open}
        searching={Boolean(search)}
        label={placeholder}
        onRequestClose={() => setOpen(false)}
      >
        {showSearch ? (
          <OptionSearch value={search} onChangeText={setSearch} placeholder={searchPlaceholder} />
        ) : null}
        {loading ? (
          <LoadStatus loading />
        ) : (
          <OptionList
            options={shown}
            keyOf={(option) => `${valueOf(option)}-${textOf(option, labelKey)}`}
            renderOption={(option) => (
              <OptionRow
                label={textShowFilter(textOf(option, labelKey))}
                isSelected={valueOf(option) === value}
                icon="none"
                textStyle={textStyle}
                onPress={() => choose(option)}
              />
            )}
            empty={emptyContent}
          />
        )}
      </Dialog>
    </>
  )
}

interface DialogProps {
  open: boolean
  searching: boolean
  label: string
  onRequestClose: () => void
  children: ReactNode
}

function Dialog({ open, searching, label, onRequestClose, children }: DialogProps) {
  const [fullHeight, setFullHeight] = useState<number>()
  const { present, progress } = useOpenAnimation(open, { duration: 200 })
  if (!present) return null
  return (
    <Overlay layer="sheet" label={label} leaving={!open} onRequestClose={onRequestClose} hidesWithScreen>
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <Pressable style={styles.beside} tabIndex={-1} accessible={false} onPress={onRequestClose} />
        {/* The dialog keeps its height during a search: the text field must not move when there are fewer rows. */}
        <View
          onLayout={({ nativeEvent }) => searching || setFullHeight(nativeEvent.layout.height)}
          style={[styles.dialog, searching && { height: fullHeight }]}
        >
          {children}
        </View>
      </Animated.View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  field: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
  disabled: { backgroundColor: colors.field },
  dim: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  beside: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  dialog: {
    width: '80%',
    maxHeight: tpx(400),
    flexShrink: 1,
    paddingVertical: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
})
