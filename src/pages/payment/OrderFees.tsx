/*
 * Turns a loaded order and its quotation into rows, from the chosen options through the single
 * fees to the total and the sum already paid. Descriptions come mostly from `order` and amounts
 * mostly from `due`, so both must belong to the same order. Small local helpers shape each amount
 * into the props that `FeeRow` takes, and the names in the data pass through `translate` before
 * they are shown. The component keeps no state of its own and reports a press on the freight row
 * to its parent.
 */
import type { Amount } from '@/base/decimal'
import { formatKg } from '@/base/decimal'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import { explainPackageFee, surchargesOf } from '@/pages/parcels/shippingOrder'

import { priceOf } from './amountDue'
import { FeeRow } from './FeeRow'
import type { UnpaidOrder } from './useUnpaidOrder'

interface OrderFeesProps extends Pick<UnpaidOrder, 'shop' | 'country'> {
  /**
   * Both may be missing in `UnpaidOrder`, so the parent has to check them before it renders the
   * rows. The quotation may be newer than the loaded one, since the page prefers the one held by
   * its payment flow.
   */
  due: NonNullable<UnpaidOrder['due']>
  order: NonNullable<UnpaidOrder['order']>
  /** Opens the breakdown of the freight fee. */
  onShowFreight: (freightFeeDetail?: string) => void
}

/** The options and costs of a shipping order, read-only. */
export function OrderFees({ order, shop, country, due, onShowFreight }: OrderFeesProps) {
  const remark = order.customerAddressSurchargeFeeRemark
  const { currencyName } = country
  const { userCouponName, marketingActivityName, destDivisionName } = due
  // Lists each text that is passed to `translate` below. A new translated text has to be added
  // here too.
  const translate = useTranslations([
    remark,
    currencyName,
    userCouponName,
    marketingActivityName,
    destDivisionName,
  ])
  // Empty if the shop has no symbol; `trim` in `money` then removes the space that would be left
  // after the number.
  const symbol = shop.defaultCurrencySymbol ?? ''
  // Uses `||` so that an empty string also becomes 0: with the symbol "NT$", '' gives "0 NT$" and
  // '12.50' gives "12.50 NT$".
  const money = (amount?: Amount) => `${amount || '0'} ${symbol}`.trim()
  // The keys are spread into `FeeRow`, so they have to match its props. "0.00", an empty string
  // and undefined all count as zero, and so does text that is no number, because NaN is falsy.
  const cost = (amount?: Amount) => ({ amount: money(amount), isZero: !Number(amount) })
  // An empty part is dropped together with its slash: a name and a code give "Yen / JPY", a code
  // alone gives "JPY".
  const currency = [translate(currencyName), country.currencyCode].filter(Boolean).join(' / ')
  // Gives an empty string for a zero or missing amount, which is what lets the collection row fall
  // back to "-" through `||`.
  const withCurrency = (amount: Amount) => (Number(amount) ? `${amount} ${currency}` : '')
  // Shared by the coupon, points and promotion rows. Their amounts are shown as they arrive, with
  // no minus sign added, so this label is what marks them as deductions.
  const deduction = $t('text.deduction')
  // Leaves out the system service fee, which has its own line, even if it is 0.
  const surcharges = surchargesOf(due).filter(({ key }) => key !== 'systemServiceFee')

  return (
    <>
      {order.taxProductId ? (
        <FeeRow
          label={$t('text.taxIncluded')}
          value={$t(String(order.taxMode) === '1' ? 'text.yes' : 'text.no')}
          amountLabel={$t('text.serviceFeeFix')}
          {...cost(due.taxPremiumAmount)}
        />
      ) : (
        <FeeRow
          label={$t('text.taxIncluded')}
          value={$t('messages.noMatchingTaxFeeQuoteConfiguration')}
          isUnavailable
        />
      )}
      {order.compensationProductId ? (
        <FeeRow
          label={$t('text.insuredAmount')}
          value={withCurrency(order.compensationPrice)}
          amountLabel={$t('text.serviceFeeFix')}
          {...cost(due.compensationPremiumAmount)}
        />
      ) : (
        <FeeRow
          label={$t('text.insuredAmount')}
          value={$t('messages.noMatchingCompensationFeeQuoteConfiguration')}
          isUnavailable
        />
      )}
      <FeeRow label={$t('text.collectionPayment')} value={withCurrency(order.collectionPrice) || '-'} />
      <FeeRow
        label={$t('text.coupon')}
        value={translate(userCouponName)}
        amountLabel={deduction}
        {...cost(due.userCouponFee)}
      />
      <FeeRow
        label={$t('text.pointsDeduction')}
        value={Number(order.integral) || undefined}
        amountLabel={deduction}
        {...cost(due.integralFee)}
      />
      {due.marketingActivityId ? (
        <FeeRow
          label={$t('text.promotion')}
          value={translate(marketingActivityName)}
          isPromotion
          amountLabel={deduction}
          {...cost(due.marketingActivityDiscountAmount)}
        />
      ) : null}
      <FeeRow
        label={$t('text.carrierBilling')}
        value={$t('common.unit.feeWeightKG ', { field: formatKg(due.feeWeight, '0') })}
        amountLabel={$t('orderDetail.shippingFee')}
        {...cost(due.freightAmount)}
        onDetail={() => onShowFreight(order.freightFeeDetail)}
      />
      <FeeRow
        label={$t('text.remoteBilling')}
        value={translate(destDivisionName) || '--'}
        amountLabel={$t('text.addressSurcharge')}
        {...cost(due.destDivisionAmount)}
        note={translate(remark)}
      />
      <FeeRow label={$t('text.orderAdditionalFee')} {...cost(due.surchargeAmount)} />
      {surcharges.map(({ key, amount }) =>
        Number(amount) ? <FeeRow key={key} label={$t(`text.${key}`)} {...cost(amount)} /> : null,
      )}
      <FeeRow label={$t('text.systemServiceFee')} {...cost(due.systemServiceAmount)} />
      <FeeRow
        label={$t('text.packageFee')}
        {...cost(due.packageAmount)}
        onDetail={() => explainPackageFee(order, symbol)}
      />
      <FeeRow amountLabel={$t('text.total')} amount={money(priceOf(due))} strong />
      {Number(order.gotAmount) > 0 ? (
        <FeeRow amountLabel={$t('text.paidAmount')} amount={money(order.gotAmount)} strong />
      ) : null}
    </>
  )
}
