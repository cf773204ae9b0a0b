/*
 * Loads the shop's bank account and shows it above a form for the amount, the voucher and the
 * contact fields; until the account is there, the load status stands in for the form. The amount
 * is kept with the currency in which it was entered, and each render derives from it both the text
 * of the field and the amount to credit. A submit checks the fields, stores the contact fields,
 * waits for the exchange rate and the converted amount, and then sends the application. After a
 * success the button stays disabled, and the alert leads back.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useState, type ReactNode } from 'react'
import { Platform, StyleSheet, View, type TextInputProps } from 'react-native'

import { parseFlag } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { tpx } from '@/base/scale'
import { requireSameSession } from '@/base/session'
import { CopyButton } from '@/components/CopyButton'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { CosUpload } from '@/components/upload/CosUpload'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { routeText } from '@/pages/order/routeText'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrencyRate, useShortCurrency } from '@/utils/currency'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { validateNumber } from '@/utils/validateNumber'
import { showSubmitResult } from '@/utils/showSubmitResult'

import {
  createQuotes,
  submitApplication,
  loadBankTransfer,
  rechargeAmounts,
  type BankTransfer,
  type PaymentInfo,
} from './bankTransfer'

/**
 * The contact fields are stored under these keys at each submit and fill the form the next time. A
 * renamed key would lose what members have entered before.
 */
const emailKey = 'offlineRechargeEmail'
const companyKey = 'offlineRechargeCompanyIdCard'

const openRecords = () => navigationService.navigate('OfflineApplyRecord')

/** Submits a bank transfer that tops up the balance. */
export default function OfflineRecharge({ route }: ScreenProps<'OfflineRecharge'>) {
  const { data: transfer, loading, error, reload } = useLoad(loadBankTransfer)
  // `Application` mounts only when `transfer` is there, because its state initializers run once:
  // `createQuotes` has to get the real account currency at the first render.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        border
        title={$t('offline.offlinePayment')}
        rightText={transfer && $t('offline.submitRecords')}
        rightWidth={110}
        onRightClick={openRecords}
      />
      {transfer ? (
        <Application transfer={transfer} amount={routeText(route.params?.amount)} />
      ) : (
        <LoadStatus loading={loading} error={error} onRetry={reload} />
      )}
    </View>
  )
}

/**
 * State of the amount field. The amount is in the display currency if there is an exchange rate, and else in the shop's
 * currency.
 */
function useAmount(amount: string, isConvertible: boolean) {
  const { nowCurrencyCode: shop } = useShortCurrency()
  const { selectedCurrencyCode, convertCurrencyAmount, hasCurrencyRate } = useCurrencyRate()
  // The amount from the previous screen counts as the shop's currency. With 32 TWD to 1 USD, "320"
  // from there appears as "10" in a USD field. If the member then types "12", the state holds "12"
  // with USD, and 384 TWD are credited.
  const [entered, setEntered] = useState({ text: amount, currency: shop })
  // Both conditions are needed: `isConvertible` is about the rates fetched with the account, the
  // other check about this pair of currencies. If either fails, the field falls back to the shop's
  // currency.
  const hasRate = isConvertible && hasCurrencyRate(shop, selectedCurrencyCode)
  const currency = hasRate ? selectedCurrencyCode : shop
  const { shown, rechargeAmount } = rechargeAmounts(entered, shop, currency, convertCurrencyAmount)
  // Without a rate `rechargeCurrencyAmount` is empty, because the field then shows the shop's
  // currency and `rechargeAmount` says it all.
  return {
    currency,
    shown,
    // Stores the text untouched with the currency that the field has now. If the display currency
    // changes later, the amount is converted, rather than the same digits being read as another
    // currency.
    change: (text: string) => setEntered({ text, currency }),
    amounts: { rechargeAmount, rechargeCurrencyAmount: hasRate ? shown : '' },
  }
}

function Application({
  transfer: { info, payCurrencyCode, isConvertible },
  amount,
}: {
  transfer: BankTransfer
  amount: string
}) {
  const navigation = useNavigation()
  const isScreenActive = useScreenActiveCheck()
  const { currency, shown, change, amounts } = useAmount(amount, isConvertible)
  const [vouchers, setVouchers] = useState<string[]>([])
  const [email, setEmail] = useState(() => memberStorage.getItem(emailKey) ?? '')
  const [companyIdCard, setCompanyIdCard] = useState(() => memberStorage.getItem(companyKey) ?? '')
  // Kept in state for the life of the form, because the cache lives inside it. A new object at
  // each render would lose the cached quotes and restart the effect below every time.
  const [quotes] = useState(() => createQuotes(payCurrencyCode))
  const [busy, run] = useBusy()
  const [isSubmitted, setIsSubmitted] = useState(false)
  const { rechargeAmount } = amounts
  const needsEmail = parseFlag(info.isRequiredEmail)
  const needsCompanyId = parseFlag(info.isRequiredCompanyIdCard)

  // The result is dropped on purpose: it stays in the cache of `quotes`, where `send` asks for the
  // same amount. `quote` turns failed requests into a fallback value, so they don't reject this
  // unawaited promise.
  useEffect(() => {
    if (!rechargeAmount) return
    // Prefetches the quote while the member fills in the form, so that the submit need not wait for it.
    const timer = setTimeout(() => void quotes.quote(rechargeAmount), 500)
    // Each change of the amount cancels the pending timer. Typing "1", "15" and "150" in quick
    // succession requests a quote for "150" only.
    return () => clearTimeout(timer)
  }, [quotes, rechargeAmount])

  const leave = () => saveGetback(navigation)
  const send = async () => {
    memberStorage.setItem(emailKey, email)
    memberStorage.setItem(companyKey, companyIdCard)
    // `quote` needs the rate id too, but both calls share the cached request for it. A failed
    // request for the rate or the amount does not stop the submit: it yields an empty string or
    // "0", which is sent along.
    const quote = await requireSameSession(
      Promise.all([quotes.findRate(), quotes.quote(rechargeAmount)]),
    ).catch((error) => showError(error))
    // Reached without a value when the wait was rejected and the error has been shown. This relies
    // on `showError` returning nothing.
    if (!quote) return
    const [shopCurrencyRateId, toCurrentValue] = quote
    // `rechargeTime` differs at each try, yet a retry is still recognised, since
    // `submitApplication` compares only the amount, the voucher, the e-mail and the company id.
    const result = await submitApplication({
      ...amounts,
      rechargeApplierBankPayVoucherno: '',
      rechargeAttachment: null,
      rechargeTime: Date.now(),
      rechargeImageUrl: vouchers[0],
      rechargeRemarks: null,
      shopCurrencyRateId,
      toCurrentValue,
      formCurrentValue: null,
      email,
      companyIdCard,
    })
    // Returns with `isSubmitted` still false, so the member can correct the form and submit again.
    if (!showSubmitResult(result, { errorKey: 'common.messages.submitFailed', openRecords })) return
    setIsSubmitted(true)
    // The button of the alert navigates back. If the member has moved on to another screen, that
    // would take them away from it, so a toast has to do.
    if (!isScreenActive()) return showToast($t('common.prompt.submitSuccess'))
    showAlert(
      $t('common.alert.prompt'),
      $t('common.prompt.submitSuccess'),
      [{ text: $t('actions.confirm'), onPress: leave }],
      { cancelable: false },
    )
  }
  const submit = () => {
    // Checks the text in the field, in the currency that the member sees, and not the converted
    // amount.
    const validationError = validateNumber('offline.amount', shown)
    if (validationError) return showToast(validationError)
    const showMissing = (field: string) => showToast($t('common.formCheck.pleaseInput{field}', { field }))
    if (!vouchers.length) return showToast($t('message.uploadPaymentVoucher'))
    if (needsEmail && !email) return showMissing('E-mail')
    if (needsCompanyId && !companyIdCard) return showMissing($t('text.companyIdCard'))
    // Validation stays outside `run`, so a rejected form never enters the busy state.
    void run(send)
  }

  const company = $t('text.companyIdCard')
  // Goes into the placeholder, while a required field is marked by the star at its label.
  const optional = needsCompanyId ? '' : `(${$t('common.formCheck.nonRequired')})`
  return (
    <>
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <Account info={info} />
        <Card>
          <Field
            label={`${$t('offline.enterRechargeAmount')}:`}
            keyboardType={Platform.OS === 'ios' ? 'decimal-pad' : 'numeric'}
            value={shown}
            onChangeText={change}
            style={styles.amount}
            after={<Txt style={type.strong}>{currency}</Txt>}
          />
          <View style={styles.row}>
            <Txt style={styles.label}>{`${$t('offline.uploadPaymentVoucher')}:`}</Txt>
            <CosUpload selectNum={1} onImageUrlsChange={setVouchers} />
          </View>
          <Field
            label="E-mail:"
            required={needsEmail}
            keyboardType="email-address"
            autoCapitalize="none"
            placeholder={info.emailPlaceholder || $t('common.messages.pleaseInput', { text: 'E-mail' })}
            value={email}
            onChangeText={setEmail}
          />
          <Field
            label={`${company}:`}
            required={needsCompanyId}
            placeholder={$t('common.messages.pleaseInput', { text: company + optional })}
            value={companyIdCard}
            onChangeText={setCompanyIdCard}
          />
        </Card>
      </FormScroll>
      <StickyFooter>
        <PrimaryButton
          text={$t('offline.submitRecharge')}
          busyText={$t('common.submitting')}
          busy={busy}
          disabled={isSubmitted}
          onPress={submit}
          style={styles.submit}
        />
      </StickyFooter>
    </>
  )
}

/** The bank account to which the member transfers. */
function Account({ info: { bankDetails = {}, qrCode, notes } }: { info: PaymentInfo }) {
  // The defaults cover only `undefined`: without `bankDetails` the card still renders, and the
  // copy button gets a string. A logo replaces the bank name instead of standing beside it.
  const { bankLogo, bankName, accountName, accountNumber = '', branchName } = bankDetails
  return (
    <Card style={styles.account}>
      {bankLogo ? (
        <Picture source={bankLogo} fit="contain" style={styles.logo} />
      ) : (
        <Txt role="heading" style={type.title}>
          {bankName}
        </Txt>
      )}
      {qrCode?.imageURL ? <Picture source={qrCode.imageURL} fit="contain" style={styles.code} /> : null}
      <Txt selectable>{accountName}</Txt>
      <View style={styles.number}>
        <Txt selectable style={type.subtitle}>
          {accountNumber}
        </Txt>
        <CopyButton text={accountNumber} doneKey="common.copySuccess" />
      </View>
      <Txt selectable>{branchName}</Txt>
      <Txt style={styles.notes}>{getTransfersTextByKey(notes) || $t('offline.provideTransferVoucher')}</Txt>
    </Card>
  )
}

interface FieldProps extends TextInputProps {
  label: string
  required?: boolean
  after?: ReactNode
}

/**
 * The label is displayed with its colon, and passed without it to the input. `style` is taken out
 * of the other props and applied after the base style, so a caller can override single values;
 * left in `input`, it would replace the base style altogether.
 */
const Field = ({ label, required, after, style, ...input }: FieldProps) => (
  <View style={styles.row}>
    <Txt style={styles.label}>
      {required ? <Txt style={styles.star}>*</Txt> : null}
      {label}
    </Txt>
    <View style={styles.box}>
      <TxtInput label={label.replace(':', '')} style={[styles.input, style]} {...input} />
      {after}
    </View>
  </View>
)

/**
 * Spreading `false` adds nothing, so native platforms get no `textOverflow`.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  account: { alignItems: 'center', gap: space.s, paddingVertical: space.l },
  logo: { width: tpx(180), height: tpx(48) },
  code: { width: tpx(160), height: tpx(160) },
  number: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  notes: { ...type.body, textAlign: 'center', color: colors.danger },
  row: { gap: space.s, paddingVertical: space.s },
  label: { ...type.body, color: colors.textSoft },
  star: { color: colors.danger },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    // Web only, since native inputs shorten long placeholders by themselves.
    ...(Platform.OS === 'web' && { textOverflow: 'ellipsis' }),
  },
  amount: { ...type.subtitle, height: touchTarget },
  submit: { flex: 1 },
})
