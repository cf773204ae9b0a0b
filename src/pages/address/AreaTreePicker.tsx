/*
 * Shows a region as a field, and opens a sheet to select it level by level or to type it. A tree
 * object holds the selection, the columns, the search and the typed text. The component subscribes
 * to it, renders its state and turns each action of the member into a call on it. Columns and
 * typed form are two views of the same sheet, switched by `isTyping`. Finishing closes the sheet
 * if the tree accepts the input, while dismissing it cancels in the tree.
 */
import {
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
  type Ref,
} from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { minListHeight } from '@/components/overlays/scrollsAsWhole'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { FieldText } from '@/components/select/FieldText'
import { OptionSearch } from '@/components/select/OptionSearch'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { AreaColumn } from './AreaColumn'
import { areaLabel, areaPath, shortRegion } from './areaTexts'
import { createAreaTree, type AreaEntry, type AreaTree, type AreaTreeOptions, type KeyMap } from './areaTree'

export interface AreaTreePickerHandle extends PopupHandle {
  openPopup: () => void
  /** Resets the selection to the `value` prop. */
  reset: () => void
  getValue: () => AreaEntry[]
  setValue: (value: AreaEntry[]) => void
}

/**
 * The props include the options of the tree; those that the component doesn't take out for itself
 * are passed on to it.
 */
export interface AreaTreePickerProps extends AreaTreeOptions {
  ref?: Ref<AreaTreePickerHandle>
  /** Title of the sheet, and placeholder of the field. */
  title?: string
  search?: boolean
  searchPlaceholder?: string
  /** Whether members can type a place that the library lacks. */
  isCanInputText?: boolean
  /**
   * Text of one place in a column.
   */
  nodeRender?: (entry: AreaEntry, keyMap: KeyMap) => string
  /**
   * Text of the field. It receives the joined path of all selected levels, not a single place.
   */
  showInputTextRender?: (text: string) => string
  inputClass?: StyleProp<ViewStyle>
}

const defaultKeyMap: KeyMap = { text: 'label', value: 'value' }

/** Field that opens a sheet to select country, province, city and district. */
export function AreaTreePicker({
  ref,
  title = '',
  search = false,
  searchPlaceholder = $t('actions.search'),
  isCanInputText = false,
  nodeRender = areaLabel,
  showInputTextRender = shortRegion,
  inputClass,
  ...options
}: AreaTreePickerProps) {
  // Both values are read from `options` but stay in it, so the tree receives them, too. The
  // defaults given here serve the rendering; the tree gets the options without them.
  const { keyMap = defaultKeyMap, maxLevel = 4 } = options
  // The initializer runs once, so the tree and its selection survive later renders. Options that
  // change afterwards reach it through `setOptions`.
  const [tree] = useState(() => createAreaTree(options))
  // `tree.get` has to return the same object until something changes, since React compares the
  // snapshots and would otherwise render without end.
  const state = useSyncExternalStore(tree.subscribe, tree.get, tree.get)
  const sheet = useRef<PopupHandle>(null)

  // Has no dependency list on purpose: it runs after each render, so the tree works with the
  // current props and callbacks. As a layout effect, it also runs before `tree.start` below on
  // mount.
  useLayoutEffect(() => tree.setOptions(options))
  useEffect(() => {
    tree.start()
    // Returned as the cleanup, and therefore called without its object. Like the other tree
    // methods passed on this way, it must not depend on `this`.
    return tree.stop
  }, [tree])

  // The tree is prepared before the sheet opens. The handle exposes this function as both `open`
  // and `openPopup`, so a parent can't skip the preparation.
  const openPopup = () => {
    tree.openPopup()
    sheet.current?.open()
  }
  const close = () => sheet.current?.close()
  useImperativeHandle(ref, () => ({
    open: openPopup,
    openPopup,
    close,
    reset: tree.reset,
    getValue: tree.getValue,
    setValue: tree.setValue,
  }))

  // The tree decides whether the input is complete. If it isn't, the sheet stays open behind the
  // alert and the member can add what is missing.
  const confirm = () => {
    if (tree.onConfirmClick()) close()
    else showAlert('提示', $t('common.formCheck.省份和城市为必填'))
  }

  const text = showInputTextRender(areaPath(state.value, keyMap))
  // With two levels selected and the third loading, there are two columns and two indexes, so an
  // empty third column is added. Its position 2 equals the number of indexes, which is how it gets
  // the status and the retry button. Once the third level has loaded, there are three columns and
  // nothing is added.
  const { columns, selectedIndexes, nextLevelStatus, isTyping } = state
  // Adds an empty column for the status of a level that is loading or has failed to load.
  const visibleColumns =
    nextLevelStatus && columns.length <= selectedIndexes.length ? [...columns, []] : columns
  // The link to the typed form needs more than two levels as well as `isCanInputText`; the default
  // of 4 levels meets the first condition.
  return (
    <>
      <Press onPress={openPopup} style={[styles.field, inputClass]}>
        <FieldText text={text} placeholder={title} />
      </Press>
      <TitledSheet ref={sheet} title={title} height="75%" onRequestClose={tree.cancel}>
        {isTyping ? (
          <TypedAreaForm tree={tree} />
        ) : (
          <>
            {search ? (
              <OptionSearch
                value={state.searchText}
                onChangeText={tree.search}
                placeholder={searchPlaceholder}
              />
            ) : null}
            <View style={[styles.part, styles.columns]}>
              {visibleColumns.map((nodes, column) => (
                <AreaColumn
                  // Remounts the column if its places change, so that it starts at the top.
                  key={`${column}-${nodes[0]?.id}`}
                  nodes={nodes}
                  selectedIndex={selectedIndexes[column]}
                  labelOf={(node) => nodeRender(node, keyMap)}
                  onSelect={(index) => tree.bindChange(column, index)}
                  status={column === selectedIndexes.length ? nextLevelStatus : undefined}
                  emptyText={column === 0 && state.searchText ? $t('text.noData') : undefined}
                  onRetry={tree.retry}
                />
              ))}
            </View>
          </>
        )}
        <View style={styles.footer}>
          {maxLevel > 2 && isCanInputText ? (
            <Press onPress={tree.toggleInputForm} style={styles.toggle}>
              <Txt style={styles.toggleText}>
                {isTyping
                  ? $t('text.returnSelectProvinceCityArea')
                  : $t('text.noCorrespondingProvinceCityArea')}
              </Txt>
            </Press>
          ) : null}
          <PrimaryButton text={$t(isTyping ? 'cart.done' : 'actions.finish')} onPress={confirm} />
        </View>
      </TitledSheet>
    </>
  )
}

/**
 * Reads the tree without subscribing, and relies on the picker to render it again after each
 * change. Memoizing it by its props would freeze the inputs, because `tree` stays the same object.
 */
function TypedAreaForm({ tree }: { tree: AreaTree }) {
  const { typed } = tree.get()
  // Each name is both the key for reading the typed text and the key of the change sent to the
  // tree, so `as const` has to keep them as literals. `required` affects the star and the
  // placeholder; the check itself happens on confirming.
  const fields = [
    { name: 'inputProvince', label: $t('text.province'), required: true },
    { name: 'inputCity', label: $t('text.city'), required: true },
    { name: 'inputDistrict', label: $t('common.formCheck.areaoptional'), required: false },
  ] as const
  // The province can't be edited while the tree has it locked, but it stays visible with its
  // value.
  return (
    <FormScroll style={styles.part} contentContainerStyle={styles.typed}>
      {fields.map(({ name, label, required }) => (
        <View key={name} style={styles.typedRow}>
          <Txt style={styles.typedLabel}>
            {required ? <Txt style={styles.star}>* </Txt> : null}
            {label}
          </Txt>
          <TxtInput
            label={label}
            value={typed[name]}
            onChangeText={(text) => tree.type({ [name]: text })}
            editable={!(name === 'inputProvince' && tree.isProvinceLocked())}
            placeholder={required ? $t('common.formCheck.pleaseInput{field}', { field: label }) : label}
            style={styles.typedInput}
          />
        </View>
      ))}
    </FormScroll>
  )
}

/**
 * `part` is shared by the columns and the typed form, so both fill the same space above the footer
 * when the member switches.
 */
const styles = StyleSheet.create({
  field: { minHeight: touchTarget, justifyContent: 'center' },
  part: { flex: 1, ...minListHeight },
  columns: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: colors.line },
  footer: { gap: space.s, paddingTop: space.m, paddingHorizontal: space.l },
  toggle: { minHeight: touchTarget, justifyContent: 'center' },
  toggleText: { ...type.body, color: colors.accent, textAlign: 'center' },
  typed: { gap: space.m, padding: space.l },
  typedRow: { gap: space.xs },
  typedLabel: { ...type.body, color: colors.textSoft },
  star: { color: colors.danger },
  typedInput: {
    height: tpx(44),
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
