/*
 * Shows a form prefilled from a transfer in a sheet, and replaces it with a notice once the
 * corrected transfer has been accepted. The outer component holds the record, the busy flag and
 * the sent transfer, while the form holds the edited values. The gold amount comes from the record
 * as long as the amount of money is unchanged, and from a conversion otherwise. Confirming runs in
 * a fixed order: check the fields, get the gold amount, store the bank card if selected, send the
 * transfer. A failure at one of these steps ends the run and leaves the form open.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { Platform, StyleSheet } from 'react-native'

import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { requireSameSession } from '@/base/session'
import { FormScroll } from '@/components/form/FormScroll'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Checkbox } from '@/components/Checkbox'
import { Txt } from '@/components/Txt'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { isUnauthorized } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { RechargeRecord } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'
import { errorText, isAlreadyShown, showError } from '@/utils/errors'
import { showAlert } from '@/utils/messages'

import { storeCard } from './bankCard'
import { DatePickerModal } from './DatePickerModal'
import { FreshSheet } from './FreshSheet'
import { amountOf, amountText, payerOf, resendTransfer } from './rechargeRecord'
import { DateRow, SubmittedNotice, TransferFoot, TransferRow, Vouchers } from './transferParts'
import { useConvertedAmount } from './useConvertedAmount'

export interface RecordEditHandle {
  open: (record: RechargeRecord) => void
  close: () => void
}

interface RecordEditProps {
  ref?: Ref<RecordEditHandle>
  /** Called when the transfer has been submitted again. */
  onSuccess: () => void
}

/** Corrects a rejected bank transfer and submits it for review again. */
export function RechargeRecordEditModal({ ref, onSuccess }: RecordEditProps) {
  const sheet = useRef<PopupHandle>(null)
  const [record, setRecord] = useState<RechargeRecord>({})
  // Holds the transfer as it was sent. Its presence switches the sheet from the form to the
  // notice.
  const [submitted, setSubmitted] = useState<RechargeRecord>()
  // The sheet and the form share this flag: the sheet refuses to close while it is set, so a
  // running submit keeps its form.
  const [busy, run] = useBusy()
  const close = () => sheet.current?.close()
  const open = (next: RechargeRecord) => {
    setRecord(next)
    // Without this reset, opening the sheet after a successful submit would show the former notice
    // instead of the form.
    setSubmitted(undefined)
    sheet.current?.open()
  }
  useImperativeHandle(ref, () => ({ open, close }))

  return (
    <FreshSheet
      ref={sheet}
      title={submitted ? '' : $t('goldRecharge.editOfflineRecharge')}
      label={$t('goldRecharge.editOfflineRecharge')}
      height={tpx(600)}
      canClose={() => !busy}
    >
      {submitted ? (
        <SubmittedNotice
          amount={`${record.currencyChar ?? ''}${submitted.denomination}=${submitted.rmb}¥`}
          button={$t('actions.confirm')}
          onPress={close}
        />
      ) : (
        <RecordForm
          record={record}
          busy={busy}
          onSend={(send) => void run(send)}
          onSubmitted={(sent) => {
            // The sent transfer has no currency sign, so the notice takes the sign from the opened
            // record: "$" with 1000 and 223.57 reads "$1000=223.57¥".
            setSubmitted(sent)
            onSuccess()
          }}
          onCancel={close}
        />
      )}
    </FreshSheet>
  )
}

/** Returns the currency of the transfer. Defaults to Taiwan dollars, if there is an exchange rate for them. */
function useSourceCurrency({ fromCurrencyCode, currencyCode }: RechargeRecord) {
  // An empty string counts as no currency here, as `||` moves on to the next value.
  const storedCurrency = fromCurrencyCode || currencyCode
  // The rate list is requested only for a record without a currency. For others the loader yields
  // nothing.
  const rates = useLoad(() =>
    storedCurrency
      ? undefined
      : mallApi.queryAllRateConfListByPage({ param: { pageNo: 0, pageSize: 10000 } }),
  )
  // Only the presence of a TWD rate matters. The rate itself is not used, because the server
  // calculates the amount. Without such a rate the source stays undefined and no conversion is
  // requested.
  const first = rates.data?.dataList?.find((rate) => rate.fromCurrencyCode === 'TWD')
  return { source: storedCurrency || first?.fromCurrencyCode, rates }
}

interface FormProps {
  record: RechargeRecord
  busy: boolean
  /**
   * Takes the whole submit as a function, so that the parent can run it under the busy flag that
   * it shares with the sheet.
   */
  onSend: (send: () => Promise<void>) => void
  onSubmitted: (sent: RechargeRecord) => void
  onCancel: () => void
}

/**
 * The state below is filled from `record` on mount only. A later change of the prop does not reach
 * the fields, so another record needs a newly mounted form.
 */
function RecordForm({ record, busy, onSend, onSubmitted, onCancel }: FormProps) {
  const [payer, setPayer] = useState({
    userBankName: record.userBankName ?? '',
    userBankingInstitutionName: record.userBankingInstitutionName ?? '',
    userBankAccount: record.userBankAccount ?? '',
  })
  // Keeps the text as typed instead of a number, so that "1." can stand between "1" and "1.5".
  const [amount, setAmount] = useState(String(record.denomination ?? 0))
  const [rechargeTime, setRechargeTime] = useState(record.rechargeTime ?? '')
  // Splitting an empty string gives one empty entry. The filter drops it, so a record without
  // vouchers starts with an empty list and `confirm` can detect that a voucher is missing.
  const [storedVouchers] = useState(() => (record.evidenceLink ?? '').split(',').filter(Boolean))
  const [vouchers, setVouchers] = useState(storedVouchers)
  const [uploading, setUploading] = useState(false)
  const [updatesBankCard, setUpdatesBankCard] = useState(false)
  const picker = useRef<PopupHandle>(null)
  const userId = useAppSelector((state) => state.user.id)

  const denomination = amountOf(amount)
  const { source, rates } = useSourceCurrency(record)
  // A stored gold amount of 0 counts as present. Only null and undefined do not.
  const hasStoredGold = record.rmb != null && Boolean(record.fromCurrencyCode || record.currencyCode)
  // The stored amount of gold is only valid for the stored amount of money.
  const isAmountUnchanged = hasStoredGold && denomination === Number(record.denomination)
  // Undefined means that there is nothing to convert. For a stored transfer of 100 with its gold,
  // typing 200 requests a conversion of 200, and typing 100 again returns to the stored gold
  // without one.
  const conversion =
    isAmountUnchanged || !denomination || !source
      ? undefined
      : { currentValue: denomination, fromCurrencyCode: source, currencyCode: 'RMB' }
  const { figure: converted, retry } = useConvertedAmount(conversion)
  // A failed rate list has to be loaded again first: as long as the currency is unknown, there is
  // nothing to calculate.
  const retryConversion = rates.failed ? rates.reload : retry
  // An amount of 0 gives 0 gold without a request. Undefined marks gold that is not known yet: the
  // form then shows "-", may offer a retry, and `loadGold` asks the server itself.
  const rmb: Amount = isAmountUnchanged ? record.rmb : denomination ? converted : 0

  /** Returns the amount of gold for the transfer. Requests the amount if it has not loaded yet. */
  const loadGold = async () => {
    // Returns what is already known, which includes the stored gold of an unchanged amount. The
    // request below runs only if the gold is unknown and both the amount and the currency are
    // there.
    if (rmb !== undefined || !conversion) return rmb
    const { success, data } = await mallApi.calculate({ param: conversion })
    return success ? data : undefined
  }

  /**
   * Stores the bank card in the member's record if the member has selected this option. Returns `false` after an error.
   */
  const syncCard = async () => {
    // An unselected option counts as success, so that `confirm` goes on to send the transfer.
    if (!updatesBankCard) return true
    const fund = await mallApi.queryByUserId({ param: {} })
    // Typed values override those of the record, and `payerOf` keeps the status, the reason and
    // the amounts out of the card. If the fund could not be read, its reply takes the place of the
    // store reply, so both failures share the alert below.
    const reply = fund.success
      ? await storeCard({ ...payerOf({ ...record, ...payer }), userId, id: fund.data?.id })
      : fund
    if (!reply.success) showAlert($t('common.tip'), errorText(reply, 'goldRecharge.modifyBankInfoFailed'))
    return reply.success
  }

  const confirm = async () => {
    // Checks in the order of the form and reports only the first gap. An amount of 0 counts as
    // missing. The name of the bank may stay empty.
    const missingField =
      (!payer.userBankName && 'goldRecharge.enterAccountName') ||
      (!payer.userBankAccount && 'goldRecharge.enterAccountNumber') ||
      (!denomination && 'goldRecharge.enterRechargeAmount') ||
      (!rechargeTime && 'goldRecharge.selectTime') ||
      (!vouchers.length && 'goldRecharge.uploadVoucherRequired')
    if (missingField) return showAlert($t('common.tip'), $t(missingField))
    const fail = (error?: unknown) =>
      showAlert($t('common.tip'), errorText(error, 'goldRecharge.modifyFailed'))
    // Session errors and errors that were already shown go to `showError`. Others get the alert of
    // this form: the calculation passes no reason, while the sending passes the error itself.
    const failAfter = (error: unknown, reason?: unknown) =>
      isUnauthorized(error) || isAlreadyShown(error) ? showError(error) : fail(reason)
    let gold: Amount
    try {
      // The gold comes before the card, so that a failed calculation leaves the stored card
      // untouched.
      gold = await requireSameSession(loadGold())
    } catch (error) {
      return failAfter(error)
    }
    // Null stops the submit as well as undefined, so no transfer is sent without a gold amount. If
    // the rate list failed, its error supplies the message.
    if (gold == null) return fail(rates.error)
    try {
      // `syncCard` has already shown an alert when it returns false, so this only has to stop
      // before the transfer is sent.
      if (!(await requireSameSession(syncCard()))) return
    } catch (error) {
      return showError(error, 'common.messages.networkError')
    }
    // Lists the fields one by one instead of spreading the record, which keeps the former
    // rejection reason out. The branch has no input and goes back unchanged. Status 0 makes the
    // transfer pending again. After a lost response, `resendTransfer` looks for these values in
    // the list of pending transfers, apart from the gold, the status and the user.
    const sent: RechargeRecord = {
      id: record.id,
      userBankName: payer.userBankName,
      userBankAccount: payer.userBankAccount,
      userBankingInstitutionSubbranchName: record.userBankingInstitutionSubbranchName,
      userBankingInstitutionName: payer.userBankingInstitutionName,
      denomination,
      rmb: gold,
      evidenceLink: vouchers.join(','),
      status: 0,
      rechargeTime,
      userId,
    }
    try {
      const reply = await resendTransfer(sent)
      // A refusal arrives as a reply and not as an exception, so it needs its own branch. Only an
      // accepted transfer switches to the notice.
      if (reply.success) onSubmitted(sent)
      else fail(reply)
    } catch (error) {
      failAfter(error, error)
    }
  }

  // `name` is both the key in `payer` and the key that is changed, so one helper serves the three
  // payer fields.
  const field = (name: keyof typeof payer, placeholder: string): TxtInputProps => ({
    value: payer[name],
    onChangeText: (text) => setPayer({ ...payer, [name]: text }),
    placeholder: $t(placeholder),
    style: styles.input,
  })

  return (
    <>
      <FormScroll busy={busy} contentContainerStyle={styles.form}>
        <TransferRow editable icon="bankAccount" name="goldRecharge.accountName">
          <TxtInput {...field('userBankName', 'goldRecharge.enterAccountName')} />
        </TransferRow>
        <TransferRow editable icon="bankCard" name="goldRecharge.bank">
          <TxtInput {...field('userBankingInstitutionName', 'goldRecharge.enterBank')} />
        </TransferRow>
        <TransferRow editable icon="bankNum" name="goldRecharge.accountNumber">
          <TxtInput {...field('userBankAccount', 'goldRecharge.enterAccountNumber')} />
        </TransferRow>
        <TransferRow editable icon="bankGold" name="goldRecharge.rechargeAmount">
          <TxtInput
            label={$t('goldRecharge.rechargeAmount')}
            value={amount}
            onChangeText={(text) => setAmount(amountText(amount, text))}
            keyboardType={Platform.OS === 'ios' ? 'decimal-pad' : 'numeric'}
            placeholder={$t('goldRecharge.enterRechargeAmount')}
            style={styles.input}
          />
          <Txt accessibilityLiveRegion="polite" style={type.body}>
            {record.currencyChar}={rmb ?? '-'}¥
          </Txt>
          {rmb === undefined && retryConversion ? (
            <Press small onPress={() => void retryConversion()}>
              <Txt style={styles.retry}>{$t('actions.retry')}</Txt>
            </Press>
          ) : null}
        </TransferRow>
        <DateRow editable date={rechargeTime} onPress={() => picker.current?.open()} />
        <Vouchers initial={storedVouchers} limit={6} onChange={setVouchers} onUploading={setUploading} />
        <Press
          role="checkbox"
          aria-checked={updatesBankCard}
          onPress={() => setUpdatesBankCard(!updatesBankCard)}
          style={styles.sync}
        >
          <Checkbox isSelected={updatesBankCard} />
          <Txt style={type.body}>{$t('goldRecharge.autoSetBankCard')}</Txt>
        </Press>
      </FormScroll>
      <TransferFoot
        busy={busy}
        uploading={uploading}
        confirm="goldRecharge.confirm"
        onCancel={onCancel}
        onConfirm={() => onSend(confirm)}
      />
      <DatePickerModal ref={picker} initialDate={rechargeTime} onDateSelect={setRechargeTime} />
    </>
  )
}

const styles = StyleSheet.create({
  form: { paddingHorizontal: space.l, paddingBottom: space.s },
  input: { flex: 1, minWidth: 0, height: touchTarget, textAlign: 'right' },
  retry: { ...type.strong, color: colors.accent, marginLeft: space.s },
  sync: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touchTarget },
})
