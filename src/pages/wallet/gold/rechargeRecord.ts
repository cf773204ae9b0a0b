import { multiplication, parseAmount, type Amount } from '@/base/decimal'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { MallFundInfo, RateConfig, RechargeRecord } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getTransfersTextByKey } from '@/services/translation'
import { transferLocaleTextFn } from '@/utils/localeText'

import { holds } from './bankCard'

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
  return known ? $t(known.label) : transferLocaleTextFn(String(status ?? ''))
}

/** A refused record says why, and may be sent again. A credited one has a code, or a text in any language. */
export const isRefused = ({ reason, status }: RechargeRecord) =>
  Boolean(reason) && !['1', '充值成功', $t('goldRecharge.statusSuccess')].includes(String(status))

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

const quietly = { quiet: true }

async function newestRecords(status: string) {
  const param = { pageNo: 0, pageSize: 10, status }
  return unwrapData(await mallApi.queryAllRechargeRecordListByPage({ param }, quietly))?.dataList ?? []
}

/** What tells one transfer from a corrected one. */
type Typed = Pick<RechargeRecord, 'denomination' | 'fromCurrencyCode' | 'rechargeTime' | 'evidenceLink'>

const addRecord = createIdempotentSubmit({
  key: 'gold transfer',
  ...newEntryRules({
    list: (_: Typed) => newestRecords(''),
    idOf: ({ id }) => id,
    // Each voucher is a file of its own.
    find: (added, { evidenceLink }) => added.find((record) => record.evidenceLink === evidenceLink),
  }),
})

/** Files a transfer for review, once. */
export function fileTransfer(record: RechargeRecord) {
  const { denomination, fromCurrencyCode, rechargeTime, evidenceLink } = record
  return addRecord({ denomination, fromCurrencyCode, rechargeTime, evidenceLink }, () =>
    mallApi.createRechargeRecord({ param: record }, quietly),
  )
}

/** Sends a refused transfer, as it was corrected, to the review again. */
export function resendTransfer(sent: RechargeRecord) {
  const { denomination, rmb, status, userId, ...typed } = sent
  return sendOrVerify(
    () => mallApi.rechargeRecordModify({ param: sent }, quietly),
    async () =>
      (await newestRecords('0')).some(
        (record) => Number(record.denomination) === Number(denomination) && holds(record, typed),
      ),
  )
}
