/*
 * Renders the form for forecasting many parcels and sends it once the required fields pass. The
 * values belong to the parent: each edit goes up as a complete new form and comes back as a prop.
 * Submitting checks the form, then gives the sender a function that builds the forecasts for the
 * warehouse it supplies. After saving, the form is reset through the same onChange.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { showToast } from '@/utils/messages'

import { batchForecasts, batchTotal, emptyBatch, hasChinese, type BatchForm } from './forecast'
import { FieldRow, ForecastForm, FormCard, GrowingRow, TotalRow } from './ForecastForm'
import { ForecastCardHead } from './ForecastCardHead'
import type { ForecastSender } from './useSendForecasts'

/**
 * Applies to each multiline area separately, not to both together.
 */
const maxInputLength = 10_000
const customsCodeLength = 13

/**
 * Returns the message for the first problem found, or undefined when the form may be sent. Waybill
 * numbers come before goods names, so a form with both empty asks for the numbers first. The other
 * fields are not checked here.
 */
function validate({ firstWaybillNos, goodsNames }: BatchForm): string | undefined {
  const pleaseEnter = (key: string) => $t('common.formCheck.pleaseEnter{field}', { field: $t(key) })
  if (!firstWaybillNos) return pleaseEnter('common.domesticWaybillNo')
  if (hasChinese(firstWaybillNos)) return $t('common.formCheck.domesticWaybillNoCannotContainChinese')
  if (!goodsNames) return pleaseEnter('common.goodsName')
}

interface ForecastBatchProps {
  header: ReactNode
  /**
   * Values of the form. The screen keeps them, so that they aren't lost when the member switches to the other form and
   * back.
   */
  form: BatchForm
  /**
   * Expects the whole form, not just the changed fields, because the parent replaces its copy with
   * it.
   */
  onChange: (form: BatchForm) => void
  /**
   * Its busy flag is passed to the form frame, and its send method does the sending.
   */
  sender: ForecastSender
}

/** Form to forecast many parcels at once, with the same details for all. */
export function ForecastBatch({ header, form, onChange, sender }: ForecastBatchProps) {
  // Builds on the form prop of the current render, so fields that change together belong in one
  // call. For the English name, each line break with the whitespace before it is first turned into
  // one space: 'red', a break and 'shoes' become 'red shoes'.
  const change = (next: Partial<BatchForm>) => onChange({ ...form, ...next })
  const submit = () => {
    const problem = validate(form)
    // Returning here keeps an incomplete form from being sent and leaves the entered values as
    // they are.
    if (problem) return showToast(problem)
    // The result of send is dropped on purpose with void; what must happen after saving is passed
    // in as onSaved.
    void sender.send({
      // The warehouse is not part of this form, so building waits until the sender supplies it.
      // The form used is the one from the render in which submit was pressed.
      build: (warehouse) => batchForecasts(form, warehouse),
      failureKey: 'cart.operationFailed',
      // Resets each field, the shared details included, and not only the two areas.
      onSaved: () => onChange(emptyBatch),
    })
  }
  // Strips everything but digits, so '12 34-56' is stored as '123456'. If more than 13 digits
  // remain, the whole edit is ignored and the previous value stays; a long paste is not cut to its
  // first 13 digits. Clearing the field passes, as zero digits are within the limit.
  const changeCustomsCode = (text: string) => {
    const digits = text.replace(/\D/g, '')
    if (digits.length <= customsCodeLength) change({ itemCustomsCode: digits })
  }

  return (
    <ForecastForm header={header} busy={sender.busy} onSubmit={submit}>
      <FormCard>
        <ForecastCardHead title={$t('common.manualAddPackage')} tip={$t('messages.whatIsManualAdd')} />
        <View style={styles.areas}>
          <Area
            label={$t('common.domesticWaybillNo')}
            placeholder={$t('common.enterTrackingNumbers')}
            value={form.firstWaybillNos}
            autoCapitalize="characters"
            autoCorrect={false}
            onChangeText={(firstWaybillNos) => change({ firstWaybillNos })}
          />
          <Area
            label={$t('common.goodsName')}
            placeholder={$t('common.enterGoodsNames')}
            value={form.goodsNames}
            onChangeText={(goodsNames) => change({ goodsNames })}
          />
        </View>
        <GrowingRow
          label={$t('goods.productEnglishName')}
          value={form.itemEnName}
          onChangeText={(itemEnName) => change({ itemEnName: itemEnName.replace(/\s*\n/g, ' ') })}
        />
        <FieldRow
          label={$t('goods.productQuantity')}
          value={form.itemQty}
          keyboardType="numeric"
          onChangeText={(itemQty) => change({ itemQty })}
        />
        <FieldRow
          label={`${$t('goods.productUnitPrice')}(¥)`}
          value={form.itemPrice}
          keyboardType="numeric"
          onChangeText={(itemPrice) => change({ itemPrice })}
        />
        <TotalRow label={`${$t('goods.productTotalPrice')}(¥)`} total={batchTotal(form)} />
        <GrowingRow
          label={$t('goods.productCustomsCode')}
          value={form.itemCustomsCode}
          keyboardType="numeric"
          onChangeText={changeCustomsCode}
        />
        <FieldRow
          label={$t('common.remark')}
          value={form.remark}
          onChangeText={(remark) => change({ remark })}
        />
      </FormCard>
    </ForecastForm>
  )
}

/**
 * Uses one label for the visible caption and for the input itself. The remaining props are spread
 * last, so a caller can override the defaults set before them, such as maxLength or style.
 */
const Area = ({ label, ...field }: TextInputProps & { label: string }) => (
  <View style={styles.area}>
    <Txt style={styles.label}>{label}</Txt>
    <TxtInput multiline maxLength={maxInputLength} label={label} style={styles.areaField} {...field} />
  </View>
)

/**
 * Both areas have flex 1 and so share the row's width equally. Their fixed height and top
 * alignment make entries start at the same level in both columns.
 */
const styles = StyleSheet.create({
  areas: { flexDirection: 'row', gap: space.m, marginTop: space.l, marginBottom: space.m },
  area: { flex: 1, gap: space.s },
  label: { ...type.body, color: colors.textSoft },
  areaField: {
    height: tpx(120),
    padding: space.s,
    lineHeight: tpx(20),
    textAlignVertical: 'top',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
