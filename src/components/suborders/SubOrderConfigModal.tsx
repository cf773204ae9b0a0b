/*
 * Shows a sheet in which a member enters a number of pieces, turns it into a table of sub-orders
 * and edits the rows. The props are copied into local state when the sheet is shown, and the edits
 * reach the caller only through `onConfirm`. The sheet has two stages: first the quantity can be
 * typed, then the table is shown and the quantity is locked and follows the number of rows. Reset
 * leads back to the first stage. The caller controls the closing through `visible`, after
 * `onClose` or `onConfirm`.
 */
import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance, type TextInputInstance } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'
import { showAlert, showToast } from '@/utils/messages'

import { ButtonRow } from '../ButtonRow'
import { FormScroll } from '../form/FormScroll'
import type { PopupHandle } from '../overlays/popupHandle'
import { SimplePopupModal } from '../overlays/SimplePopupModal'
import { Press } from '../Press'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import { TxtInput } from '../TxtInput'
import { useOnValueChange } from '../useOnValueChange'
import { emptyRow, fillDown, maxPieces, parseCount, rowsFor, withoutRow, type SubOrderRow } from './subOrders'

export interface SubOrderConfigModalProps {
  ref?: Ref<PopupHandle>
  visible: boolean
  /**
   * Called only after the member has confirmed the question about closing. The caller then has to
   * set `visible` to false, since the confirmation itself does not close the sheet.
   */
  onClose?: () => void
  /**
   * Receives the quantity as text along with the rows. The sheet stays open until the caller
   * changes `visible`.
   */
  onConfirm?: (count: string, rows: SubOrderRow[]) => void
  /**
   * With more than one row, the sheet starts with the table. With one or none, it starts with the
   * quantity.
   */
  dataList?: SubOrderRow[]
  /**
   * The waybill from which one-click input derives the numbers of the rows.
   */
  firstWaybillNo?: string
  totalQty?: string
}

/** Splits the waybill of a forecast into several sub-orders. The caller receives them when the member presses "OK". */
export function SubOrderConfigModal({
  ref,
  visible,
  onClose,
  onConfirm,
  dataList = [],
  firstWaybillNo = '',
  totalQty = '1',
}: SubOrderConfigModalProps) {
  const sheet = useRef<PopupHandle>(null)
  // Needed to put the cursor back into the quantity after a reset.
  const countField = useRef<TextInputInstance>(null)
  // The header cannot be scrolled by hand. The rows move it through this ref, so that its columns
  // stay above theirs.
  const header = useRef<ScrollViewInstance>(null)
  // Kept as text while the member types, so it may be empty or no number for a while. Leaving the
  // field normalises it, for example "007" to "7".
  const [count, setCount] = useState(totalQty)
  const [rows, setRows] = useState<SubOrderRow[]>([])
  // Whether the rows are shown. While they are, the quantity and both buttons that generate rows
  // are locked, so that existing entries cannot be overwritten without a reset.
  const [isTable, setIsTable] = useState(false)

  // These only move the sheet. The rows are loaded by the callback below, which depends on
  // `visible` and the data.
  useImperativeHandle(
    ref,
    () => ({ open: () => sheet.current?.open(), close: () => sheet.current?.close() }),
    [],
  )
  // Showing the sheet discards what was left from the previous time and starts again from the
  // props. The rows are copied, so the state does not share its objects with the caller. Hiding
  // only closes the sheet and leaves the state as it is until the next time.
  useOnValueChange({ visible, dataList, totalQty }, () => {
    if (!visible) return sheet.current?.close()
    setCount(totalQty)
    setRows(dataList.map((row) => ({ ...row })))
    setIsTable(dataList.length > 1)
    sheet.current?.open()
  })

  // Builds the table from the typed quantity. With "3" and the waybill "SF123", the rows are
  // numbered SF123-1 to SF123-3. Without a waybill, the numbers stay empty for manual input.
  const generate = (waybill?: string) => {
    const pieces = Number(count)
    // Written as a negation so that NaN is caught too: a text such as "abc" gives NaN, for which
    // `pieces <= 1` would be false. One piece needs no split, so nothing happens then either.
    if (!(pieces > 1)) return
    // Stops before any row is created, because each row renders two inputs and a mistyped number
    // could ask for thousands.
    if (pieces > maxPieces) return showToast(`${$t('subOrderConfig.totalQuantity')} ≤ ${maxPieces}`)
    setRows(rowsFor(Math.floor(pieces), waybill))
    setIsTable(true)
  }
  // For changes that can affect the number of rows, so that the locked quantity stays equal to it.
  // Adding to three rows gives "4". Deleting one of two only clears it, so the quantity remains
  // "2". Editing and filling down keep the number of rows and set them directly.
  const updateRows = (next: SubOrderRow[]) => {
    setRows(next)
    setCount(String(next.length))
  }
  // Replaces only the row at `index` and merges the changed field into it, so a new remark keeps
  // the number of the sub-order.
  const edit = (index: number, change: Partial<SubOrderRow>) =>
    setRows(rows.map((row, at) => (at === index ? { ...row, ...change } : row)))

  const reset = () =>
    showAlert($t('subOrderConfig.messages.clearSubOrderList'), '', [
      { text: $t('actions.close'), style: 'cancel' },
      {
        text: $t('actions.sure'),
        // Returns to the first stage with a quantity of 1 and a single blank row. Leaving the
        // table also makes the quantity editable again, which the delayed focus below relies on.
        onPress: () => {
          setIsTable(false)
          setCount('1')
          setRows([emptyRow()])
          // The alert restores the focus when it closes: only then can the field be focused.
          setTimeout(() => countField.current?.focus(), alertClosingMs)
        },
      },
    ])
  // Asks before entries are lost. Used by the sheet's own closing and by the button in the footer.
  const confirmClose = () => {
    showAlert($t('subOrderConfig.messages.confirmClose'), '', [
      { text: $t('actions.close'), style: 'cancel' },
      { text: $t('actions.confirm'), onPress: onClose },
    ])
    // The answer comes later through the alert, so the sheet is told at once not to close. If the
    // member confirms, `onClose` leads to the closing.
    return false
  }

  // The order of the children in the form matters: the card is 0, the section title 1 and the
  // table header 2, which is the one that sticks. A new element before the header requires a
  // change of `headerIndex`. The header lies outside of the horizontal scroll view of the rows,
  // because it has to stick to the form's vertical scrolling. That is why its horizontal position
  // is copied on each scroll event.
  return (
    <SimplePopupModal
      ref={sheet}
      height="80%"
      borderRadius={tpx(16)}
      modelBgClickToClose={false}
      canClose={confirmClose}
      label={$t('subOrderConfig.title')}
      contentWrapperStyle={styles.sheet}
    >
      <Txt role="heading" style={styles.title}>
        {$t('subOrderConfig.title')}
      </Txt>
      <FormScroll
        stickyHeaderIndices={isTable ? [headerIndex] : undefined}
        contentContainerStyle={styles.content}
      >
        <View style={styles.card}>
          <View style={styles.line}>
            <Txt style={type.body}>{$t('subOrderConfig.totalQuantity')}</Txt>
            <TxtInput
              ref={countField}
              label={$t('subOrderConfig.totalQuantity')}
              value={count}
              onChangeText={setCount}
              onBlur={() => setCount(parseCount(count))}
              editable={!isTable}
              keyboardType="number-pad"
              placeholder={$t('subOrderConfig.placeholder.enterQuantity')}
              placeholderTextColor={colors.placeholder}
              style={[styles.count, isTable && styles.readOnly]}
            />
          </View>
          <View style={styles.actions}>
            <Action disabled={isTable} onPress={() => generate(firstWaybillNo)}>
              {$t('subOrderConfig.actions.oneClickInput')}
            </Action>
            <Action disabled={isTable} onPress={() => generate()}>
              {$t('subOrderConfig.actions.manualInput')}
            </Action>
            <Action warning onPress={reset}>
              {$t('subOrderConfig.actions.reset')}
            </Action>
          </View>
        </View>

        {isTable ? <Txt style={styles.section}>{$t('text.baseInfo')}</Txt> : null}
        {isTable ? (
          <View style={styles.head}>
            <View style={styles.row}>
              <ScrollView
                ref={header}
                horizontal
                scrollEnabled={false}
                contentContainerStyle={[styles.table, styles.header]}
              >
                <Txt style={[styles.headText, widths.serial]}>{$t('subOrderConfig.serialNumber')}</Txt>
                <Txt style={[styles.headText, widths.number]}>{$t('subOrderConfig.subOrderNumber')}</Txt>
                <Txt style={[styles.headText, widths.remark]}>{$t('subOrderConfig.remark')}</Txt>
              </ScrollView>
              <Press
                label={$t('actions.addPackage')}
                small
                onPress={() => updateRows([...rows, emptyRow()])}
                style={styles.add}
              >
                <Txt style={styles.addText}>{$t('subOrderConfig.actions.add')}</Txt>
              </Press>
            </View>
          </View>
        ) : null}
        {isTable ? (
          <ScrollView
            horizontal
            keyboardShouldPersistTaps="handled"
            onScroll={({ nativeEvent }) =>
              header.current?.scrollTo({ x: nativeEvent.contentOffset.x, animated: false })
            }
            scrollEventThrottle={16}
            style={styles.body}
          >
            <View style={styles.table}>
              {rows.map((row, index) => (
                <View key={index} style={styles.row}>
                  <Txt style={[type.body, widths.serial]}>{index + 1}</Txt>
                  <View style={widths.number}>
                    <TxtInput
                      label={`${$t('subOrderConfig.subOrderNumber')} ${index + 1}`}
                      value={row.subOrderNo ?? ''}
                      onChangeText={(subOrderNo) => edit(index, { subOrderNo })}
                      placeholder={$t('subOrderConfig.placeholder.enterSubOrderNumber')}
                      placeholderTextColor={colors.placeholder}
                      style={styles.cell}
                    />
                  </View>
                  <View style={[widths.remark, styles.line]}>
                    <TxtInput
                      label={`${$t('subOrderConfig.remark')} ${index + 1}`}
                      value={row.remark ?? ''}
                      onChangeText={(remark) => edit(index, { remark })}
                      placeholder={$t('subOrderConfig.placeholder.enterRemark')}
                      placeholderTextColor={colors.placeholder}
                      style={[styles.cell, styles.grow]}
                    />
                    <Press small onPress={() => setRows(fillDown(rows, index))}>
                      <Txt style={styles.link}>{$t('subOrderConfig.actions.fillDown')}</Txt>
                    </Press>
                  </View>
                  <View style={widths.action}>
                    <Action warning onPress={() => updateRows(withoutRow(rows, index))}>
                      {$t('subOrderConfig.actions.delete')}
                    </Action>
                  </View>
                </View>
              ))}
            </View>
          </ScrollView>
        ) : null}
      </FormScroll>
      <View style={styles.footer}>
        <ButtonRow
          buttons={[
            { text: $t('actions.close'), onPress: confirmClose },
            { text: $t('actions.sure'), isPrimary: true, onPress: () => onConfirm?.(count, rows) },
          ]}
        />
      </View>
    </SimplePopupModal>
  )
}

interface ActionProps {
  children: ReactNode
  onPress: () => void
  disabled?: boolean
  warning?: boolean
}

/**
 * Small pill button for the card and the rows. `warning` switches to the red colours, used for
 * reset and delete.
 */
function Action({ children, onPress, disabled, warning }: ActionProps) {
  return (
    <Press
      disabled={disabled}
      onPress={onPress}
      style={[styles.action, warning && { backgroundColor: colors.dangerSoft }]}
    >
      <Txt style={[type.caption, { color: warning ? colors.danger : colors.accent }]}>{children}</Txt>
    </Press>
  )
}

/**
 * Has to outlast the closing of the alert. With a shorter delay, the alert could take the focus
 * away from the quantity again.
 */
const alertClosingMs = 400
/** Index of the table header, which stays visible while the rows scroll. */
const headerIndex = 2

/**
 * Shared by the header and the rows, so that the columns line up. The last column has no title in
 * the header. Together they take 560 units before scaling, less than the table's minimum width of
 * 600.
 */
const widths = StyleSheet.create({
  serial: { width: tpx(60), textAlign: 'center' },
  number: { width: tpx(150), paddingRight: tpx(8) },
  remark: { width: tpx(250), paddingRight: tpx(8) },
  action: { width: tpx(100), alignItems: 'center' },
})

/**
 * The negative margin of `body` cancels the gap that `content` puts between its children, so that
 * the rows follow the header directly. `head` has a background of its own, since the rows pass
 * beneath it when it sticks.
 */
const styles = StyleSheet.create({
  sheet: { padding: 0 },
  title: { ...type.subtitle, textAlign: 'center', paddingVertical: space.l },
  content: { padding: space.l, paddingTop: 0, gap: space.m },
  card: { padding: space.l, gap: space.m, borderRadius: radius.l, backgroundColor: colors.page },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  count: {
    flex: 1,
    ...type.body,
    height: tpx(40),
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  readOnly: { color: colors.textFaint },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  action: {
    paddingHorizontal: space.m,
    paddingVertical: tpx(7),
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  section: type.strong,
  table: { minWidth: tpx(600) },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: tpx(48),
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  head: { backgroundColor: colors.page },
  header: { alignItems: 'center' },
  body: { marginTop: -space.m },
  headText: { ...type.caption, color: colors.textSoft },
  cell: {
    ...type.body,
    height: tpx(36),
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    backgroundColor: colors.field,
  },
  grow: { flex: 1 },
  link: { ...type.caption, color: colors.accent, textDecorationLine: 'underline' },
  add: {
    marginHorizontal: space.m,
    width: tpx(24),
    height: tpx(24),
    borderRadius: tpx(12),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  addText: { color: colors.onAccent, fontSize: tpx(16), lineHeight: tpx(20) },
  footer: {
    flexDirection: 'row',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
})
