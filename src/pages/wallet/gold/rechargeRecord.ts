import { multiplication, parseAmount, type Amount } from '@/base/decimal'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallFundInfo, RateConfig, RechargeRecord } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getTransfersTextByKey } from '@/services/translation'
import { transferLocaleTextFn } from '@/utils/localeText'

import { containsValues } from './bankCard'

/** The review states of bank transfers, shown as tabs above their list. */
export const recordStates = [
  { value: '', label: 'goldRecharge.statusAll' },
  { value: '0', label: 'goldRecharge.statusPending' },
  { value: '1', label: 'goldRecharge.statusSuccess' },
  { value: '2', label: 'goldRecharge.statusFailed' },
]

/** Returns the review status for the member. The back end sends a code or a text. */
export function stateText({ status }: RechargeRecord): string {
  const known = recordStates.find(({ value }) => value && value === String(status))
  return known ? $t(known.label) : transferLocaleTextFn(String(status ?? ''))
}

/**
 * Whether a transfer was rejected and can be corrected. Rejected transfers have a reason, and no code or text for
 * "successful".
 */
export const isRejected = ({ reason, status }: RechargeRecord) =>
  Boolean(reason) && !['1', '充值成功', $t('goldRecharge.statusSuccess')].includes(String(status))

/** Converts an amount to gold, rounded down to cents. */
export const convertToGold = (amount: Amount, rate: Amount) =>
  Math.trunc(multiplication(multiplication(amount, rate), 100)) / 100

export const labelOf = (pair: RateConfig) =>
  `${getTransfersTextByKey(pair.fromCurrencyName)} ${pair.fromCurrencyCode?.trim() ?? ''}->` +
  `${getTransfersTextByKey(pair.currencyName)} ${pair.currencyCode?.trim() ?? ''}`

/** Returns the new text of an amount field. An empty field becomes 0, which the next digit replaces. */
export function amountText(before: string, typed: string): string {
  if (typed === '') return '0'
  const digit = before === '0' && /^(?:0(\d)|(\d)0)$/.exec(typed)
  return digit ? (digit[1] ?? digit[2]) : typed
}

export const amountOf = (text: string) => parseAmount(text) ?? 0

/**
 * Returns the bank card from a transfer. Leaves out a missing bank branch, so that the member's record keeps the stored
 * branch.
 */
export const payerOf = (record: RechargeRecord): MallFundInfo => ({
  userBankName: record.userBankName,
  userBankAccount: record.userBankAccount,
  userBankingInstitutionName: record.userBankingInstitutionName,
  ...(record.userBankingInstitutionSubbranchName && {
    userBankingInstitutionSubbranchName: record.userBankingInstitutionSubbranchName,
  }),
})

const withoutToast = { quiet: true }

async function loadLatestRecords(status: string) {
  const param = { pageNo: 0, pageSize: 10, status }
  const options = { ...withoutToast, untranslated: true }
  return unwrapData(await mallApi.queryAllRechargeRecordListByPage({ param }, options))?.dataList ?? []
}

/** If one of these fields has changed, the next submit is a corrected transfer, not a retry. */
type TransferInput = Pick<
  RechargeRecord,
  'denomination' | 'fromCurrencyCode' | 'rechargeTime' | 'evidenceLink'
>

const addRecord = createIdempotentSubmit({
  key: 'gold transfer',
  ...newEntryRules({
    list: (_: TransferInput) => loadLatestRecords(''),
    idOf: ({ id }) => id,
    // Each uploaded voucher has a URL of its own.
    find: (added, { evidenceLink }) => added.find((record) => record.evidenceLink === evidenceLink),
  }),
})

/** Submits a transfer for review, without duplicates after a lost response. */
export function submitTransfer(record: RechargeRecord) {
  const { denomination, fromCurrencyCode, rechargeTime, evidenceLink } = record
  return addRecord({ denomination, fromCurrencyCode, rechargeTime, evidenceLink }, () =>
    mallApi.createRechargeRecord({ param: record }, withoutToast),
  )
}

/** Submits a corrected transfer for review again. */
export function resendTransfer(sent: RechargeRecord) {
  const { denomination, rmb, status, userId, ...typed } = sent
  return sendOrVerify(
    () => mallApi.rechargeRecordModify({ param: sent }, withoutToast),
    async () =>
      (await loadLatestRecords('0')).some(
        (record) => Number(record.denomination) === Number(denomination) && containsValues(record, typed),
      ),
  )
}
