import { $t } from '@/i18n/language'
import type { BalanceFlow } from '@/services/mainApi/types'

export type FlowKind = 'recharge' | 'pay' | 'change'

/** Words in remarks, each with the type of balance change that it means. The first word found in a remark counts. */
export type KindKeywords = [keyword: string, kind: FlowKind][]

const chineseKeywords: KindKeywords = [
  ['充值', 'recharge'],
  ['支付', 'pay'],
]

/** Returns the type of a balance change, derived from its remark. */
export const flowKind = (
  { orderDetailRemark }: BalanceFlow,
  keywords: KindKeywords = chineseKeywords,
): FlowKind => keywords.find(([keyword]) => orderDetailRemark?.includes(keyword))?.[1] ?? 'change'

export type FlowEntry = { month: string } | BalanceFlow

/** Groups balance changes by month, latest first. Changes without a month come last. */
export function byMonth(flows: BalanceFlow[]): FlowEntry[] {
  const months = new Map<string, BalanceFlow[]>()
  for (const flow of flows) {
    const month = flow.monthDate || '--'
    months.set(month, [...(months.get(month) ?? []), flow])
  }
  const newestFirst = [...months.keys()].sort((a, b) =>
    a === '--' ? 1 : b === '--' ? -1 : b.localeCompare(a),
  )
  return newestFirst.flatMap((month) => [{ month }, ...months.get(month)!])
}

const isSet = (amount: unknown) => Boolean(Number(amount))

/** Formats the amount that the member paid. The currency defaults to Taiwan dollars. */
export const paidText = ({ snapshotTotalAmount, currency }: BalanceFlow) =>
  `${snapshotTotalAmount ?? '--'}${currency || 'TWD'}`

/** Describes the fee, the exchange rate and the balance after a change. */
export function balanceText(flow: BalanceFlow, symbol: string): string {
  const fee = isSet(flow.serviceChargeFee) ? `${$t('text.serviceFeeFix')}: ${flow.serviceChargeFee}CNY\n` : ''
  const rate = isSet(flow.exchangeRate)
    ? `${$t('common.exchangeRate')}: (1:${flow.exchangeRate}), ${paidText(flow)}, `
    : ''
  const balance = `${$t('wallets.accountBalance')}: ${flow.finalFundBalanceAmount ?? ''}`
  return fee + rate + balance + (symbol && `(${symbol})`)
}
