/*
 * Collects the date and vouchers for a transfer whose amount is already fixed, submits them and
 * then replaces the form with a notice inside the same sheet. The dialog holds what outlives the
 * form: whether the transfer was submitted and whether a request is running. `TransferForm` holds
 * the input and hands its `confirm` function up through `onSend`, so that it runs under the
 * dialog's busy state. That state keeps the sheet from being closed midway and is passed back down
 * to the form and its footer.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'

import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { space } from '@/components/style'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import type { MallFundInfo, RateConfig } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { DatePickerModal } from './DatePickerModal'
import { FreshSheet } from './FreshSheet'
import { submitTransfer, convertToGold } from './rechargeRecord'
import { DateRow, SubmittedNotice, TransferFoot, TransferRow, Vouchers } from './transferParts'

/**
 * The amounts are fixed before the dialog opens, and nothing in it changes them.
 */
interface Transfer {
  selectCurrency: RateConfig
  /** The member's gold record, which contains their bank account. */
  fundInfo: MallFundInfo
  /** Amount in the currency of the transfer. */
  money: number
  /** Gold that the back end credits for `money`. */
  transferMoney: number
}

/** Asks for date and voucher of a bank transfer, and submits it for review. */
export function OfflineRechargeDialog({ ref, ...transfer }: Transfer & { ref?: Ref<PopupHandle> }) {
  const sheet = useRef<PopupHandle>(null)
  const [isSubmitted, setIsSubmitted] = useState(false)
  // Lives in the dialog and not in the form, because `canClose` of the sheet needs it too.
  const [busy, run] = useBusy()
  const close = () => sheet.current?.close()
  // Resets the flag first. Otherwise a second transfer would open on the notice of the previous
  // one, as the dialog stays mounted between openings.
  const open = () => {
    setIsSubmitted(false)
    sheet.current?.open()
  }
  useImperativeHandle(ref, () => ({ open, close }))

  const { selectCurrency: pair, money } = transfer
  // Closes the sheet before navigating, so it does not stay open over the list of records. Used by
  // the button of the notice and also handed to `showSubmitResult` as its way to the records.
  const showRecords = () => {
    close()
    navigationService.navigate('GoldRechargeList')
  }
  // After submission the title becomes empty, while `label` keeps naming the sheet. Switching to
  // the notice unmounts `TransferForm`, and the date and vouchers go with it.
  return (
    <FreshSheet
      ref={sheet}
      title={isSubmitted ? '' : $t('goldRecharge.editOfflineRecharge')}
      label={$t('goldRecharge.editOfflineRecharge')}
      height={tpx(500)}
      canClose={() => !busy}
    >
      {isSubmitted ? (
        <SubmittedNotice
          amount={`${pair.fromCurrencyChar ?? ''}${money}=${convertToGold(money, pair.rate)}${pair.currencyChar ?? ''}`}
          button={$t('common.rechargeRecords')}
          onPress={showRecords}
        />
      ) : (
        <TransferForm
          {...transfer}
          busy={busy}
          onSend={(send) => void run(send)}
          onSubmitted={() => setIsSubmitted(true)}
          onShowRecords={showRecords}
          onCancel={close}
        />
      )}
    </FreshSheet>
  )
}

interface FormProps extends Transfer {
  busy: boolean
  /**
   * Takes the function, not a promise already under way, so the dialog can start it through `run`.
   */
  onSend: (send: () => Promise<void>) => void
  onSubmitted: () => void
  onShowRecords: () => void
  onCancel: () => void
}

function TransferForm({
  selectCurrency: pair,
  fundInfo,
  money,
  transferMoney,
  busy,
  onSend,
  onSubmitted,
  onShowRecords,
  onCancel,
}: FormProps) {
  const [date, setDate] = useState('')
  const [vouchers, setVouchers] = useState<string[]>([])
  // Reported by `Vouchers` and passed to the footer, which thus knows about an upload still in
  // progress.
  const [uploading, setUploading] = useState(false)
  const picker = useRef<PopupHandle>(null)

  // Sends nothing until a date and at least one voucher are present. The amount goes out as the
  // number `money`, the converted figure as text, and the vouchers as one string: ['a', 'b']
  // becomes 'a,b'.
  const confirm = async () => {
    // Gives the key of the first missing item, or false if both are there. With neither date nor
    // voucher, the member is asked for the date first and for the voucher on the next try.
    const missingField =
      (!date && 'goldRecharge.selectOfflineTransferDate') ||
      (!vouchers.length && 'goldRecharge.uploadVoucherRequired')
    if (missingField) return showAlert($t('common.tip'), $t(missingField))
    const result = await submitTransfer({
      userBankName: fundInfo.userBankName,
      userBankAccount: fundInfo.userBankAccount,
      userBankingInstitutionName: fundInfo.userBankingInstitutionName,
      denomination: money,
      rmb: String(transferMoney),
      evidenceLink: vouchers.join(','),
      rechargeTime: date,
      fromCurrencyCode: pair.fromCurrencyCode,
      currencyCode: pair.currencyCode,
      currencyRate: pair.rate,
    })
    // Handles the message for a failure and returns whether the submission succeeded.
    const hasWorked = showSubmitResult(result, {
      errorKey: 'common.messages.submitFailed',
      openRecords: onShowRecords,
    })
    // Without success the form stays mounted, so the date and vouchers are still there for another
    // attempt.
    if (hasWorked) onSubmitted()
  }

  return (
    <>
      <FormScroll busy={busy} contentContainerStyle={{ paddingHorizontal: space.l }}>
        <TransferRow icon="bankAccount" name="goldRecharge.accountName">
          {fundInfo.userBankName ?? ''}
        </TransferRow>
        <TransferRow icon="bankCard" name="goldRecharge.bank">
          {fundInfo.userBankingInstitutionName ?? ''}
        </TransferRow>
        <TransferRow icon="bankNum" name="goldRecharge.accountNumber">
          {fundInfo.userBankAccount ?? ''}
        </TransferRow>
        <TransferRow icon="bankGold" name="goldRecharge.rechargeAmount">
          {`${pair.fromCurrencyChar ?? ''}${money}`}
        </TransferRow>
        <DateRow date={date} onPress={() => picker.current?.open()} />
        <Vouchers onChange={setVouchers} onUploading={setUploading} />
      </FormScroll>
      <TransferFoot
        busy={busy}
        uploading={uploading}
        confirm="actions.confirm"
        onCancel={onCancel}
        onConfirm={() => onSend(confirm)}
      />
      <DatePickerModal ref={picker} initialDate={date} onDateSelect={setDate} />
    </>
  )
}
