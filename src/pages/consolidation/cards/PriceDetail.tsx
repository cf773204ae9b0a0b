import { useRef, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { formatKg } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { CouponItem } from '@/components/coupons/CouponItem'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { CustomerPicker } from '@/components/select/CustomerPicker'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Tip } from '@/components/Tip'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { explainPackageFee, isOnParcels, payFirst, surchargesOf } from '@/pages/parcels/shippingOrder'
import type { Amount, Id, UserCoupon } from '@/services/mainApi/types'
import { useAppState } from '@/store/useAppState'

import { useFeeSheets } from '../fees/useFeeSheets'
import type { ConsolidationForm } from '../form/controller'
import type { FormState } from '../types'
import { Arrow, FormCard, FormChoices, FormRow } from './FormCard'
import { useTranslations } from './useTranslations'

interface PriceDetailProps {
  state: FormState
  form: ConsolidationForm
}

const pleaseInput = (field: string) =>
  $t('common.formCheck.pleaseInput{field}', { field: $t(`text.${field}`) })

/** What changes the price besides the route, and what the price is made of. */
export const PriceDetail = (props: PriceDetailProps) => (
  <>
    <AmountCard {...props} />
    <FeeCard {...props} />
  </>
)

function AmountCard({ state, form }: PriceDetailProps) {
  const { formData, taxProductId, compensationProductId, destinationCountry } = state
  const shopTexts = useAppState(({ app }) => app.shopInfor.offiaccountFollowData?.otherJson)
  const { currencyName, currencyCode } = destinationCountry
  const translate = useTranslations([currencyName])
  return (
    <FormCard>
      <View style={styles.collection}>
        <Txt style={styles.labelText}>{$t('text.collectionPayment')}</Txt>
        <Txt style={type.caption}>{[translate(currencyName), currencyCode].filter(Boolean).join(' / ')}</Txt>
      </View>
      <TxtInput
        value={formData.collectionPrice}
        onChangeText={(collectionPrice) => form.onUpdateFormData({ collectionPrice })}
        onBlur={form.onUpdateAmountDetail}
        placeholder={pleaseInput('collectionPaymentAmount')}
        style={styles.collectionInput}
      />
      {shopTexts?.collectionPrice_Illustrate ? (
        <Tip text={shopTexts.collectionPrice_Illustrate} width={tpx(327)} />
      ) : null}
      {shopTexts?.collectionPriceTitleTipText ? (
        <Tip gray text={shopTexts.collectionPriceTitleTipText} width={tpx(327)} />
      ) : null}
      {taxProductId ? (
        <FormRow label={$t('text.taxIncluded')}>
          <FormChoices
            style={styles.choices}
            options={[
              { value: '1', text: $t('text.yes') },
              { value: '0', text: $t('text.no') },
            ]}
            value={formData.taxMode}
            onChange={(taxMode) => {
              form.onUpdateFormData({ taxMode })
              form.onUpdateAmountDetail()
            }}
          />
        </FormRow>
      ) : null}
      {compensationProductId ? (
        <FormRow label={$t('text.insured')}>
          <TxtInput
            value={formData.compensationPrice}
            onChangeText={(compensationPrice) => form.onUpdateFormData({ compensationPrice })}
            onBlur={form.onUpdateAmountDetail}
            placeholder={pleaseInput('insuredAmount')}
            inputMode="decimal"
            style={styles.input}
          />
        </FormRow>
      ) : null}
    </FormCard>
  )
}

/** Back ends send amounts as texts, too: "0.00" counts as an amount. */
const isSet = (value: unknown) => Boolean(value)

function FeeCard({ state, form }: PriceDetailProps) {
  const { formData, quotation, shop, coupons, usablePoints, parcels, isLoading } = state
  const { openDetailList, openOverAmountDetail, sheets } = useFeeSheets()
  const symbol = shop.defaultCurrencySymbol ?? ''
  // Without a quote nobody knows what anything costs.
  const nothing = quotation.productId ? 0 : '--'
  const money = (value?: Amount) => `${symbol}${value || nothing}`

  const plain = (label: string, value?: Amount) =>
    isSet(value) ? <FeeLine label={$t(`text.${label}`)}>{money(value)}</FeeLine> : null
  const remark = quotation.customerAddressSurchargeFeeRemark || quotation.remark
  const translate = useTranslations([remark])

  return (
    <FormCard title={$t('text.priceDetails')}>
      <View style={isLoading && styles.outdated}>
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
              {`${quotation.destDivisionName || '-'} ${$t('text.addressSurcharge')}: ${money(quotation.destDivisionAmount)}`}
            </FeeLine>
            {remark ? <Txt style={styles.remark}>{translate(remark)}</Txt> : null}
          </>
        ) : null}
        {state.taxProductId ? plain('taxServiceFee', quotation.taxPremiumAmount) : null}
        {state.compensationProductId
          ? plain('insuranceServiceFee', quotation.compensationPremiumAmount)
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
          chosen={formData.userCouponId}
          deduction={<Deduction value={quotation.userCouponFee} symbol={symbol} />}
          onChoose={(userCouponId) => {
            form.onUpdateFormData({ userCouponId })
            form.onUpdateAmountDetail()
          }}
        />
        <View style={styles.line}>
          <Txt style={styles.label}>{$t('text.pointsDeduction')}</Txt>
          <TxtInput
            value={formData.integral}
            onChangeText={(integral) => form.onUpdateFormData({ integral })}
            onBlur={form.onLeavePoints}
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
              {quotation.marketingActivityName}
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
  /** Stands under the label. */
  note?: string
  after?: ReactNode
  onPress?: () => void
  children: string
}

function FeeLine({ label, note, after, onPress, children }: FeeLineProps) {
  const content = (
    <>
      <View style={styles.label}>
        <Txt style={styles.labelText}>{label}</Txt>
        {note ? <Txt style={styles.note}>{note}</Txt> : null}
      </View>
      {after}
      <Txt style={styles.value}>{children}</Txt>
      {onPress ? <Arrow /> : null}
    </>
  )
  if (!onPress) return <View style={styles.line}>{content}</View>
  return (
    <Press onPress={onPress} style={styles.line}>
      {content}
    </Press>
  )
}

const Deduction = ({ value, symbol }: { value?: Amount; symbol: string }) => (
  <Txt style={styles.deduction}>
    {`${$t('text.deduction')}: `}
    {isSet(value) ? <Txt style={styles.deducted}>{`-${symbol}${value}`}</Txt> : `${symbol}0`}
  </Txt>
)

interface CouponLineProps {
  coupons?: UserCoupon[]
  chosen: Id
  deduction: ReactNode
  onChoose: (id: Id) => void
}

function summaryOf(coupons: UserCoupon[] | undefined, chosen?: UserCoupon) {
  if (!coupons) return '--'
  if (!coupons.length) return $t('text.noAvailableCoupons')
  return chosen ? chosen.name : $t('text.unittotalAvailable', { field: coupons.length })
}

function CouponLine({ coupons: known, chosen, deduction, onChoose }: CouponLineProps) {
  const coupons = known ?? []
  const picker = useRef<PopupHandle>(null)
  const coupon = coupons.find(({ id }) => String(id) === String(chosen))
  return (
    <View style={styles.line}>
      <Txt style={styles.label}>{$t('text.coupon')}</Txt>
      <View style={styles.picker}>
        <CustomerPicker<UserCoupon, Id>
          ref={picker}
          mutiple={false}
          options={coupons}
          labelKey="name"
          valueKey="id"
          value={chosen}
          placeholder={$t('text.coupon')}
          emptyTip={$t('text.noAvailableCoupons')}
          onChange={onChoose}
          renderSelected={() => (
            <Txt numberOfLines={1} style={styles.couponSummary}>
              {summaryOf(known, coupon)}
            </Txt>
          )}
          renderOption={(option, isChosen) => (
            <View style={styles.coupon}>
              <Picture
                source={loadImage(isChosen ? 'cycleChecked' : 'cycleUnchecked')}
                tint={colors.accent}
                fit="contain"
                style={styles.circle}
              />
              <View style={styles.couponCard}>
                <CouponItem data={option} disabledPress />
              </View>
            </View>
          )}
        />
      </View>
      <Press
        still={!coupons.length}
        onPress={() => coupons.length && picker.current?.open()}
        style={styles.opener}
      >
        {deduction}
        <Arrow />
      </Press>
    </View>
  )
}

const styles = StyleSheet.create({
  collection: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.s,
  },
  collectionInput: {
    ...type.body,
    fontSize: tpx(13),
    minHeight: touchTarget,
    marginBottom: space.xs,
    paddingHorizontal: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  input: { ...type.body, fontSize: tpx(13), minHeight: touchTarget, textAlign: 'right' },
  choices: { justifyContent: 'flex-end' },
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
  picker: { flex: 1 },
  couponSummary: { ...type.caption, textAlign: 'right' },
  opener: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  coupon: { flexDirection: 'row', alignItems: 'center', gap: space.s, padding: space.s },
  couponCard: { flex: 1 },
  circle: { width: tpx(20), height: tpx(20) },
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
