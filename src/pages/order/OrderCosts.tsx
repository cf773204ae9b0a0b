import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { division, type Amount } from '@/base/decimal'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import { useFeeSheets } from '@/pages/consolidation/fees/useFeeSheets'
import { explainPackageFee, isOnParcels, surchargesOf } from '@/pages/parcels/shippingOrder'
import type { ParcelOrder } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'
import { useLocaleTextTransfer } from '@/utils/localeText'
import { showAlert } from '@/utils/messages'

/** Whether an amount is charged. Amounts may be strings, such as "0.00". */
const isCharged = (amount?: Amount) => Boolean(Number(amount))

/** The costs of a shipping order, with the parcels that caused each fee. */
export function OrderCosts({ order }: { order: Partial<ParcelOrder> }) {
  const { transferLocaleText } = useLocaleTextTransfer()
  const { openDetailList, openOverAmountDetail, sheets } = useFeeSheets({
    onNoSurcharges: () => showAlert($t('text.noData')),
  })
  const { nowCurrencySymbol = '' } = useCurrency()
  const remark = order.customerAddressSurchargeFeeRemark
  const translate = useTranslations([remark])
  const symbol = order.currencySymbol || nowCurrencySymbol
  const money = (amount?: Amount) => `${amount || 0}${symbol}`
  const serviceFee = (amount: Amount) => `${$t('common.serviceFee')}：${money(amount)}`
  const deduction = (amount: Amount) => `${$t('common.deduction')}：${money(amount)}`

  const translateName = (text?: string) => getTransfersTextByKey(transferLocaleText(text))
  const currency = [translateName(order.destCountryCurrencyName), order.destCountryCurrencyCode]
  const { totalAmount, collectionPrice, preferentialAmount } = order
  const hasParts = [totalAmount, collectionPrice, preferentialAmount].some(isCharged)

  return (
    <View style={styles.section}>
      <Txt role="heading" style={styles.title}>
        {$t('parcelOrderDetail.costInformation')}
      </Txt>
      <Card style={styles.card}>
        {isCharged(totalAmount) ? (
          <>
            <Cost label={$t('common.totalFee')}>{money(totalAmount)}</Cost>
            {String(order.taxMode) === '1' ? (
              <Cost label={$t('common.taxIncluded')} detail={$t('common.yes')}>
                {serviceFee(order.taxPremiumAmount)}
              </Cost>
            ) : null}
            {isCharged(order.compensationPrice) || isCharged(order.compensationPremiumAmount) ? (
              <Cost
                label={$t('common.insurance')}
                detail={isCharged(order.compensationPrice) && money(order.compensationPrice)}
              >
                {isCharged(order.compensationPremiumAmount) && serviceFee(order.compensationPremiumAmount)}
              </Cost>
            ) : null}
            {isCharged(order.destDivisionAmount) ? (
              <Cost
                label={$t('common.remoteBilling')}
                detail={translateName(order.destDivisionName)}
                note={translate(remark)}
              >
                {`${$t('common.addressSurcharge')}: ${money(order.destDivisionAmount)}`}
              </Cost>
            ) : null}
            {isCharged(order.surchargeAmount) ? (
              <Cost label={$t('common.orderSurcharge')}>{money(order.surchargeAmount)}</Cost>
            ) : null}
            {isCharged(order.feeWeight) || isCharged(order.freight) ? (
              <Cost
                label={$t('common.carrierBilling')}
                detail={
                  isCharged(order.feeWeight) &&
                  $t('common.unit.feeWeightKG ', { field: division(order.feeWeight, 1000) })
                }
                before={`${$t('common.shippingFee')}：`}
                onPress={() => openDetailList(order.freightFeeDetail)}
              >
                {isCharged(order.freight) && money(order.freight)}
              </Cost>
            ) : null}
            {surchargesOf(order).map((fee) =>
              isCharged(fee.amount) ? (
                <Cost
                  key={fee.key}
                  label={$t(`common.${fee.key}`)}
                  onPress={isOnParcels(fee) ? () => openOverAmountDetail(fee.detail) : undefined}
                >
                  {money(fee.amount)}
                </Cost>
              ) : null,
            )}
            {isCharged(order.packageAmount) ? (
              <Cost label={$t('text.packageFee')} onPress={() => explainPackageFee(order, symbol)}>
                {money(order.packageAmount)}
              </Cost>
            ) : null}
          </>
        ) : null}
        {isCharged(collectionPrice) ? (
          <Cost label={$t('common.codPayment')}>
            {`${collectionPrice} ${currency.filter(Boolean).join('/')}`}
          </Cost>
        ) : null}
        {isCharged(preferentialAmount) ? (
          <>
            <Cost label={$t('common.totalDeduction')}>{money(preferentialAmount)}</Cost>
            <View style={styles.rule} />
            <Cost label={$t('common.coupons')} detail={translateName(order.userCouponName)}>
              {deduction(order.userCouponFee)}
            </Cost>
            <Cost label={$t('common.usePoints')} detail={String(order.integral || 0)}>
              {deduction(order.integralFee)}
            </Cost>
            <Cost label={$t('common.promotion')} detail={translateName(order.marketingActivityName)}>
              {deduction(order.marketingActivityDiscountAmount)}
            </Cost>
          </>
        ) : null}
        {hasParts ? <View style={styles.rule} /> : null}
        <Cost label={$t('common.totalReceivable')}>{money(order.arAmount)}</Cost>
        <Cost label={$t('common.paidAmount')} isPaid>
          {money(order.gotAmount)}
        </Cost>
        <Cost label={$t('common.receivablePayment')}>{money(order.codPrice)}</Cost>
      </Card>
      {sheets}
    </View>
  )
}

interface CostProps {
  label: string
  /** The purpose of the amount, shown above it. */
  detail?: string | false
  before?: string
  children?: string | false
  note?: string
  isPaid?: boolean
  /** Opens the details of the amount. */
  onPress?: () => void
}

function Cost({ label, detail, before = '', children, note, isPaid, onPress }: CostProps) {
  const amount: ReactNode = children ? (
    <Txt style={styles.value}>
      {before}
      <Txt style={[isPaid && styles.paid, onPress && styles.link]}>{children}</Txt>
    </Txt>
  ) : null
  return (
    <LabelRow label={label}>
      <View style={styles.values}>
        {detail ? <Txt style={styles.value}>{detail}</Txt> : null}
        {amount && onPress ? (
          <Press small onPress={onPress}>
            {amount}
          </Press>
        ) : (
          amount
        )}
        {note ? <Txt style={styles.note}>{note}</Txt> : null}
      </View>
    </LabelRow>
  )
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m },
  section: { gap: space.s },
  title: { ...type.subtitle, paddingHorizontal: space.m },
  rule: { height: 1, marginVertical: space.s, backgroundColor: colors.line },
  values: { flexShrink: 1, alignItems: 'flex-end', gap: space.xs },
  value: { ...type.body, textAlign: 'right' },
  paid: { ...type.strong, color: colors.price },
  link: { color: colors.accent, textDecorationLine: 'underline' },
  note: { ...type.caption, textAlign: 'right', color: colors.textFaint },
})
