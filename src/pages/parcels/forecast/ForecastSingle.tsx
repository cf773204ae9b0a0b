/*
 * Collects the data of one parcel and turns it into forecasts on submit. The fields form one
 * object that is kept by `useStoredForm` and changed only by merging into its latest value. The
 * pieces are edited in a modal and written back together with the waybill they belong to.
 * Submitting checks the input step by step, then hands the sender a function that builds the
 * forecasts once the warehouse is known. After saving, the form starts again from its empty state.
 */
import { useRef, useState, type ReactNode } from 'react'
import { StyleSheet, View, type TextInputInstance } from 'react-native'

import { normalizeNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { parseWaybills } from '@/base/waybills'
import { Chevron } from '@/components/Chevron'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { CategoriesPopupSelect } from '@/components/select/CategoriesPopupSelect'
import { colors, space, type } from '@/components/style'
import { SubOrderConfigModal } from '@/components/suborders/SubOrderConfigModal'
import type { SubOrderRow } from '@/components/suborders/subOrders'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { showToast } from '@/utils/messages'
import { validateNumber } from '@/utils/validateNumber'

import {
  asEnglish,
  currentPieces,
  emptySingle,
  hasChinese,
  newLine,
  singleForecasts,
  type GoodsLine,
  type SingleForm,
} from './forecast'
import { ForecastForm, FormCard, formStyles, FormRow, GrowingRow, TotalRow } from './ForecastForm'
import { declaredValue } from '../model'
import type { ForecastSender } from './useSendForecasts'
import { useStoredForm } from './useStoredForm'

interface ForecastSingleProps {
  header: ReactNode
  /**
   * Comes from the parent, so its busy state isn't tied to this form being mounted.
   */
  sender: ForecastSender
}

/**
 * Used for placeholders and for the messages about missing input, so both have the same wording.
 */
const pleaseInput = (label: string) => $t('common.formCheck.pleaseInput{field}', { field: label })

/** Form to forecast one parcel with several types of goods. The seller may send the parcel in several pieces. */
export function ForecastSingle({ header, sender }: ForecastSingleProps) {
  // Lets `openPieces` move the focus to the waybill field if the number is missing.
  const numberField = useRef<TextInputInstance>(null)
  const [form, setForm] = useStoredForm('singleForecast', emptySingle)
  const [isPiecesOpen, setPiecesOpen] = useState(false)
  const { firstWaybillNo, totalQty, detailList, pieces } = form
  // Merges into the latest form, not the rendered one. Two changes in one event, such as a blur
  // and an edit, would otherwise overwrite each other.
  const change = (next: Partial<SingleForm>) => setForm((latest) => ({ ...latest, ...next }))
  // Replaces only the line at the given index and keeps the other line objects as they are. An
  // index without a line changes nothing.
  const changeLine = (at: number, next: Partial<GoodsLine>) =>
    setForm((latest) => ({
      ...latest,
      detailList: latest.detailList.map((line, index) => (index === at ? { ...line, ...next } : line)),
    }))
  const numberLabel = $t('parcel.firstWaybillNo')
  // Judged by the parsed numbers rather than the raw text, so text that yields no waybill counts
  // as missing.
  const hasNumber = parseWaybills(firstWaybillNo).length > 0

  // The waybill is required first, because the numbers of the pieces can be derived from it.
  const openPieces = () => {
    if (hasNumber) return setPiecesOpen(true)
    showToast(pleaseInput(numberLabel))
    numberField.current?.focus()
  }
  // Count, rows and waybill are stored in one change, as they are only valid together.
  // `piecesWaybill` remembers the number the rows were saved for, so `currentPieces` can follow a
  // later correction: rows saved for "SF9900" turn "SF9900-1" into "SF9901-1" once the field reads
  // "SF9901".
  const savePieces = (count: string, rows: SubOrderRow[]) => {
    // The modal returns text. "3" gives 3, while "", "0", "2.5" and "abc" all fall back to 1.
    const whole = Number(count)
    change({
      totalQty: Number.isInteger(whole) && whole > 0 ? whole : 1,
      pieces: rows,
      piecesWaybill: firstWaybillNo,
    })
    setPiecesOpen(false)
    showToast($t('messages.saveSuccess'))
  }
  // The first failed check shows its message and stops, so the member sees one problem at a time
  // and nothing is sent.
  const submit = () => {
    if (!hasNumber) return showToast(pleaseInput(numberLabel))
    if (hasChinese(firstWaybillNo)) {
      return showToast($t('common.formCheck.domesticWaybillNoCannotContainChinese'))
    }
    // A split parcel is sent as one forecast per piece, with the number of rows as its total, so
    // count and rows must agree. A count of 3 with 2 rows opens the modal again. A count of 1 is
    // not compared.
    if (totalQty > 1 && totalQty !== pieces.length) {
      setPiecesOpen(true)
      return showToast(pleaseInput($t('common.pieces')))
    }
    // The values are normalised here as well, because a field that still has focus hasn't done so
    // yet. Quantity comes before price in each line, so the message is about the first problem in
    // the order on screen.
    const problem = detailList
      .flatMap(({ itemQty, itemPrice }) => [
        validateNumber('parcel.productQuantity', normalizeNumber(itemQty)),
        validateNumber('goods.productUnitPrice', normalizeNumber(itemPrice)),
      ])
      .find(Boolean)
    if (problem) return showToast(problem)
    // The promise isn't awaited, since `send` catches errors and shows them itself.
    void sender.send({
      // Runs only after the warehouse has been found, but uses the form as it was when submit was
      // pressed.
      build: (warehouse) => singleForecasts(form, warehouse),
      failureKey: 'common.formCheck.modifyFailed',
      // Resets everything, including the pieces and their waybill: one line of goods with quantity
      // "1" and price "10" remains.
      onSaved: () => setForm(emptySingle),
    })
  }

  // The first line of goods has no delete button, so the list never becomes empty. Lines can be
  // keyed by index because their texts come from the form. An English name is cleaned on blur, so
  // typing isn't interrupted. The remark card appears only with a single piece, since split pieces
  // carry their own remarks and `singleForecasts` ignores the shared one. The modal gets
  // `currentPieces`, so it opens with numbers that match a corrected waybill.
  return (
    <ForecastForm header={header} busy={sender.busy} onSubmit={submit}>
      <FormCard>
        <Txt style={styles.title}>{$t('common.basicInfo')}</Txt>
        <FormRow label={numberLabel}>
          <TxtInput
            ref={numberField}
            label={numberLabel}
            placeholder={pleaseInput(numberLabel)}
            value={firstWaybillNo}
            autoCapitalize="characters"
            autoCorrect={false}
            onChangeText={(text) => change({ firstWaybillNo: text })}
            style={formStyles.field}
          />
        </FormRow>
        <FormRow label={$t('common.totalpieces')}>
          <Txt style={styles.count}>{totalQty}</Txt>
          <Press small onPress={openPieces} style={styles.link}>
            <Txt style={styles.linkText}>{$t('common.enterSubOrders')}</Txt>
            <Chevron size={16} color={colors.accent} />
          </Press>
        </FormRow>
        <TotalRow label={`${$t('goods.productTotalPrice')}(¥)`} total={declaredValue(detailList)} />
      </FormCard>

      {detailList.map((line, index) => (
        <FormCard key={index}>
          <View style={styles.lineHead}>
            <Txt style={styles.title}>
              {$t('goods.productDetailedInfo') + (detailList.length > 1 ? `(${index + 1})` : '')}
            </Txt>
            {index > 0 ? (
              <Press
                small
                label={`${$t('actions.delete')} ${index + 1}`}
                onPress={() => change({ detailList: detailList.filter((_, at) => at !== index) })}
              >
                <Picture
                  source={loadImage('delete')}
                  fit="contain"
                  tint={colors.danger}
                  style={styles.icon}
                />
              </Press>
            ) : null}
          </View>
          <FormRow label={$t('parcel.productType')}>
            <View style={styles.category}>
              <CategoriesPopupSelect
                value={line.category}
                placeholder={pleaseInput($t('parcel.productType'))}
                onValueChange={(category) => changeLine(index, { category })}
              />
            </View>
          </FormRow>
          <GrowingRow
            label={$t('parcel.productName')}
            placeholder={pleaseInput($t('parcel.productName'))}
            value={line.itemName}
            onChangeText={(itemName) => changeLine(index, { itemName })}
          />
          <GrowingRow
            label={$t('parcel.productEnName')}
            placeholder={pleaseInput($t('parcel.productEnName'))}
            value={line.itemEnName}
            onChangeText={(itemEnName) => changeLine(index, { itemEnName })}
            onBlur={() => changeLine(index, { itemEnName: asEnglish(line.itemEnName) })}
          />
          <NumberRow
            label={$t('parcel.productQuantity')}
            value={line.itemQty}
            onChange={(itemQty) => changeLine(index, { itemQty })}
          />
          <NumberRow
            label={`${$t('goods.productUnitPrice')}(¥)`}
            value={line.itemPrice}
            onChange={(itemPrice) => changeLine(index, { itemPrice })}
          />
        </FormCard>
      ))}
      <Press onPress={() => change({ detailList: [...detailList, newLine] })} style={styles.add}>
        <Txt style={styles.linkText}>{`+ ${$t('parcel.addProductType')}`}</Txt>
      </Press>
      {pieces.length === 1 ? (
        <FormCard>
          <GrowingRow
            isFirst
            label={$t('common.remark')}
            placeholder={pleaseInput($t('common.remark'))}
            value={form.remark}
            maxHeight={tpx(80)}
            onChangeText={(remark) => change({ remark })}
          />
        </FormCard>
      ) : null}
      <SubOrderConfigModal
        visible={isPiecesOpen}
        firstWaybillNo={firstWaybillNo}
        totalQty={String(totalQty)}
        dataList={currentPieces(form)}
        onClose={() => setPiecesOpen(false)}
        onConfirm={savePieces}
      />
    </ForecastForm>
  )
}

/** A row with a number field. The number is normalised when the field loses focus. */
const NumberRow = ({
  label,
  value,
  onChange,
}: {
  label: string
  /**
   * Kept as text, so unfinished input such as "1." can stand while the member is typing.
   */
  value: string
  /**
   * Receives the raw text on each keystroke and the normalised text on blur.
   */
  onChange: (text: string) => void
}) => (
  <FormRow label={label}>
    <TxtInput
      label={label}
      placeholder={pleaseInput(label)}
      value={value}
      keyboardType="numeric"
      onChangeText={onChange}
      onBlur={() => onChange(normalizeNumber(value))}
      style={formStyles.field}
    />
  </FormRow>
)

/**
 * `count` takes up the free width, which keeps the link to the pieces at the end of the row.
 */
const styles = StyleSheet.create({
  title: { ...type.subtitle, marginBottom: space.m },
  count: { ...type.strong, flex: 1, textAlign: 'right' },
  link: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  linkText: { ...type.body, color: colors.accent },
  icon: { width: tpx(16), height: tpx(16) },
  lineHead: { flexDirection: 'row', justifyContent: 'space-between' },
  category: { flex: 1 },
  add: { alignItems: 'center', paddingVertical: space.m },
})
