/*
 * Shows the quote as a list of fees, then the coupon, the points and the promotion with their
 * deductions, and a closing summary. The amounts come from `quotation` and are only formatted
 * here, not added up. Choices go to the form controller, and new amounts come back through
 * `state`. The detail sheets belong to `useFeeSheets`: a fee line calls one of its open functions,
 * and the `sheets` element has to be rendered with the card. While a quote is loading, the last
 * figures stay in place, dimmed.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { formatKg } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { explainPackageFee, isOnParcels, payFirst, surchargesOf } from '@/pages/parcels/shippingOrder'
import type { Amount } from '@/services/mainApi/types'

import { useFeeSheets } from '../fees/useFeeSheets'
import type { ConsolidationForm } from '../form/controller'
import type { FormState } from '../types'
import { AmountCard } from './AmountCard'
import { CouponLine } from './CouponLine'
import { FormCard } from './FormCard'
import { useTranslations } from '@/components/useTranslations'

interface PriceDetailProps {
  state: FormState
  form: ConsolidationForm
}

/** Two cards: the options that change the price, and the fees. */
export const PriceDetail = (props: PriceDetailProps) => (
  <>
    <AmountCard {...props} />
    <FeeCard {...props} />
  </>
)

/** Whether the quote contains a fee. The string "0.00" counts as a fee, the number 0 doesn't. */
const isSet = (value: unknown) => Boolean(value)

/**
 * The freight line is shown even without an amount, the other fees only if the quote contains
 * them. Tax and insurance also need their product id in `state`, so an amount in the quote isn't
 * enough to show them.
 */
function FeeCard({ state, form }: PriceDetailProps) {
  // While `usablePoints` is undefined, the points field has "--" in its placeholder and no length
  // limit. With 1500 points, it takes at most four characters.
  const { formData, quotation, shop, coupons, usablePoints, parcels, isLoading } = state
  const { openDetailList, openOverAmountDetail, sheets } = useFeeSheets()
  // Empty while the currency is unknown, which makes `money` return dashes instead of a number
  // without a unit.
  const symbol = shop.defaultCurrencySymbol ?? ''
  // Fees are unknown without a quote or a currency.
  const emptyAmount = quotation.productId ? 0 : '--'
  // `||` replaces undefined, an empty string and the number 0, but keeps the string "0.00". With
  // the symbol "$", 12.5 gives "$12.5"; no value gives "$0" if there is a quote and "$--" if there
  // is none.
  const money = (value?: Amount) => (symbol ? `${symbol}${value || emptyAmount}` : '--')

  // For fees that need no note, button or detail sheet. `label` is a key under `text.`.
  const simpleFee = (label: string, value?: Amount) =>
    isSet(value) ? <FeeLine label={$t(`text.${label}`)}>{money(value)}</FeeLine> : null
  // The remark about the address surcharge takes precedence over the general one. Either is shown
  // only below the line for `destDivisionAmount`, so without that amount it stays hidden.
  const remark = quotation.customerAddressSurchargeFeeRemark || quotation.remark
  // Lists the texts that are passed to `translate` below. Another text from the quote that needs
  // translating belongs here, too.
  const translate = useTranslations([remark, quotation.destDivisionName, quotation.marketingActivityName])

  // `collapsable={false}` keeps the native view on Android, which could otherwise be flattened
  // away while it has no style and be created again for the dimming. Dimming doesn't block
  // presses. The sheets are outside this view, so they aren't dimmed with it.
  return (
    <FormCard title={$t('text.priceDetails')}>
      <View collapsable={false} style={isLoading && styles.outdated}>
        <FeeLine
          label={$t('text.carrierBilling')}
          note={$t('text.unittotalKG', { field: formatKg(quotation.feeWeight, '0') })}
          onPress={() => openDetailList(quotation.freightFeeDetail)}
        >
          {money(quotation.freightAmount)}
        </FeeLine>
        {isSet(quotation.destDivisionAmount) ? (
          <>
            <FeeLine label={$t('text.remoteBilling')}>
              {`${translate(quotation.destDivisionName) || '-'} ${$t('text.addressSurcharge')}: ${money(quotation.destDivisionAmount)}`}
            </FeeLine>
            {remark ? <Txt style={styles.remark}>{translate(remark)}</Txt> : null}
          </>
        ) : null}
        {state.taxProductId ? simpleFee('taxServiceFee', quotation.taxPremiumAmount) : null}
        {state.compensationProductId
          ? simpleFee('insuranceServiceFee', quotation.compensationPremiumAmount)
          : null}
        {isSet(quotation.packageAmount) ? (
          <FeeLine
            label={$t('text.packageFee')}
            after={
              <Press small onPress={() => explainPackageFee(quotation, symbol)}>
                <Txt style={styles.link}>{$t('actions.view')}</Txt>
              </Press>
            }
          >
            {money(quotation.packageAmount)}
          </FeeLine>
        ) : null}
        {surchargesOf(quotation).map((fee) =>
          isSet(fee.amount) ? (
            <FeeLine
              key={fee.key}
              label={$t(`text.${fee.key}`)}
              onPress={isOnParcels(fee) ? () => openOverAmountDetail(fee.detail) : undefined}
            >
              {money(fee.amount)}
            </FeeLine>
          ) : null,
        )}

        <CouponLine
          coupons={coupons}
          selectedId={formData.userCouponId}
          deduction={<Deduction value={quotation.userCouponFee} symbol={symbol} />}
          onSelect={(userCouponId) => {
            // The choice is stored before the update is requested, so that the update can take it
            // into account.
            form.edit({ userCouponId })
            // A coupon is a finished choice, so the amounts are updated at once. Points are typed
            // digit by digit and wait for the blur event.
            form.onUpdateAmountDetail()
          }}
        />
        <View style={styles.line}>
          <Txt style={styles.label}>{$t('text.pointsDeduction')}</Txt>
          <TxtInput
            value={formData.integral}
            onChangeText={(integral) => form.edit({ integral })}
            onBlur={form.onPointsBlur}
            placeholder={$t('text.unittotalPoints', { field: usablePoints ?? '--' })}
            label={$t('text.pointsDeduction')}
            inputMode="numeric"
            maxLength={usablePoints === undefined ? undefined : String(usablePoints).length}
            style={styles.points}
          />
          <Deduction value={quotation.integralFee} symbol={symbol} />
        </View>
        {isSet(quotation.marketingActivityId) ? (
          <View style={styles.line}>
            <Txt style={styles.label}>{$t('text.promotion')}</Txt>
            <Txt numberOfLines={1} style={styles.tag}>
              {translate(quotation.marketingActivityName)}
            </Txt>
            <Deduction value={quotation.marketingActivityDiscountAmount} symbol={symbol} />
          </View>
        ) : null}
        <Txt style={styles.summary}>
          {$t('text.unittotalPackages', { field: parcels.length })}
          {formData.orderProcessed === payFirst ? (
            <>
              {`, ${$t('text.total')} `}
              <Txt style={styles.total}>{money(quotation.price)}</Txt>
            </>
          ) : null}
        </Txt>
      </View>
      {sheets}
    </FormCard>
  )
}

interface FeeLineProps {
  label: string
  /** Shown below the label. */
  note?: string
  /**
   * Placed between the label and the amount, such as the button that explains the package fee.
   */
  after?: ReactNode
  /**
   * Makes the whole line pressable and adds a chevron at its end.
   */
  onPress?: () => void
  /**
   * The finished text of the amount, with its currency symbol.
   */
  children: string
}

function FeeLine({ label, note, after, onPress, children }: FeeLineProps) {
  // Shared by both wrappers below, so that lines with and without a press handler have the same
  // layout.
  const content = (
    <>
      <View style={styles.label}>
        <Txt style={styles.labelText}>{label}</Txt>
        {note ? <Txt style={styles.note}>{note}</Txt> : null}
      </View>
      {after}
      <Txt style={styles.value}>{children}</Txt>
      {onPress ? <Chevron size={16} /> : null}
    </>
  )
  // Without a handler, the line is a plain view, so that it neither reacts to touch nor appears as
  // a button.
  if (!onPress) return <View style={styles.line}>{content}</View>
  return (
    <Press onPress={onPress} style={styles.line}>
      {content}
    </Press>
  )
}

/**
 * Used by the coupon, the points and the promotion. With the symbol "$", a value of 5 gives "-$5"
 * in the danger colour, and a value that isn't set gives "$0" in the normal one. The minus sign is
 * added here, so `value` has to come without one.
 */
const Deduction = ({ value, symbol }: { value?: Amount; symbol: string }) => (
  <Txt style={styles.deduction}>
    {`${$t('text.deduction')}: `}
    {isSet(value) ? <Txt style={styles.deducted}>{`-${symbol}${value}`}</Txt> : `${symbol}0`}
  </Txt>
)

/**
 * In a fee line, the label keeps its width and the amount takes the rest, aligned right, so a long
 * amount wraps and the label doesn't.
 */
const styles = StyleSheet.create({
  outdated: { opacity: 0.5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touchTarget },
  label: { ...type.body, color: colors.textSoft, flexShrink: 0 },
  labelText: { ...type.body, color: colors.textSoft },
  note: { ...type.caption, color: colors.textFaint },
  value: { ...type.body, flex: 1, textAlign: 'right' },
  link: { ...type.caption, color: colors.accent },
  remark: {
    ...type.caption,
    padding: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  points: { ...type.caption, flex: 1, minWidth: tpx(60), minHeight: touchTarget, textAlign: 'right' },
  tag: {
    ...type.caption,
    flexShrink: 1,
    marginLeft: 'auto',
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    color: colors.danger,
    backgroundColor: colors.dangerSoft,
  },
  deduction: type.body,
  deducted: { ...type.body, color: colors.danger },
  summary: { ...type.body, paddingVertical: space.m, textAlign: 'right' },
  total: { ...type.subtitle, color: colors.price },
})
