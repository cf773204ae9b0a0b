import { multiplication, parseAmount, type Amount } from '@/base/decimal'
import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'
import type { MallFundInfo, RateConfig, RechargeRecord } from '@/services/mallApi/types'
import { createSendOnce } from '@/services/sendOrLook'
import { getTransfersTextByKey } from '@/services/translation'

/** The review states as the tabs of the records offer them. */
export const recordStates = [
  { value: '', label: 'goldRecharge.statusAll' },
  { value: '0', label: 'goldRecharge.statusPending' },
  { value: '1', label: 'goldRecharge.statusSuccess' },
  { value: '2', label: 'goldRecharge.statusFailed' },
]

/** The back end sends a code, or the text itself. */
export function stateText({ status }: RechargeRecord): string {
  const known = recordStates.find(({ value }) => value && value === String(status))
  return known ? $t(known.label) : String(status ?? '')
}

/** A refused record says why, and may be sent again. */
export const isRefused = (record: RechargeRecord) =>
  Boolean(record.reason) && stateText(record) !== $t('goldRecharge.statusSuccess')

/** What an amount buys at a rate, cut to cents. */
export const goldFor = (amount: Amount, rate: Amount) =>
  Math.trunc(multiplication(multiplication(amount, rate), 100)) / 100

export const labelOf = (pair: RateConfig) =>
  `${getTransfersTextByKey(pair.fromCurrencyName)} ${pair.fromCurrencyCode?.trim() ?? ''}->` +
  `${getTransfersTextByKey(pair.currencyName)} ${pair.currencyCode?.trim() ?? ''}`

/** What an amount field shows after a keystroke: cleared it holds 0, and the next digit takes its place. */
export function amountText(before: string, typed: string): string {
  if (typed === '') return '0'
  const digit = before === '0' && /^(?:0(\d)|(\d)0)$/.exec(typed)
  return digit ? (digit[1] ?? digit[2]) : typed
}

export const amountOf = (text: string) => parseAmount(text) ?? 0

/** The member's bank card as a record of a transfer states it. A branch that it does not name stays as it is. */
export const payerOf = (record: RechargeRecord): MallFundInfo => ({
  userBankName: record.userBankName,
  userBankAccount: record.userBankAccount,
  userBankingInstitutionName: record.userBankingInstitutionName,
  ...(record.userBankingInstitutionSubbranchName && {
    userBankingInstitutionSubbranchName: record.userBankingInstitutionSubbranchName,
  }),
})

const sameText = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/** The uploaded voucher belongs to one transfer only. */
const isSame = (record: RechargeRecord, sent: RechargeRecord) =>
  sameText(record.evidenceLink, sent.evidenceLink) &&
  Number(record.denomination) === Number(sent.denomination) &&
  (!sent.id || sameText(record.id, sent.id))

async function isUnderReview(sent: RechargeRecord) {
  const { success, data } = await mallApi.queryAllRechargeRecordListByPage({
    param: { pageNo: 0, pageSize: 10, status: '0' },
  })
  if (!success) throw new Error('The records did not load')
  return (data?.dataList ?? []).some((record) => isSame(record, sent))
}

/**
 * Files transfers for review, each once. A lost reply is a success if the record stands among those under review;
 * the next try looks there first.
 */
export function createFiling(send: (record: RechargeRecord) => Promise<ApiResponse>) {
  const sendOnce = createSendOnce()
  return (record: RechargeRecord) =>
    sendOnce(
      () => send(record),
      () => isUnderReview(record),
    )
}
