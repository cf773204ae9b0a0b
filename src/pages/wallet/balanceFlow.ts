import { $t } from '@/i18n/language'
import type { BalanceFlow } from '@/services/mainApi/types'

export type FlowKind = 'recharge' | 'pay' | 'change'

/** What moved the balance, from the remark as the back end stores it. */
export function flowKind({ orderDetailRemark }: BalanceFlow): FlowKind {
  if (orderDetailRemark?.includes('充值')) return 'recharge'
  return orderDetailRemark?.includes('支付') ? 'pay' : 'change'
}

export type FlowEntry = { month: string } | BalanceFlow

/** The flows under their months, the newest month first; those without a time come last. */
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

/** The amount in the currency in which the member paid: Taiwan dollars if the record has none. */
export const paidText = ({ snapshotTotalAmount, currency }: BalanceFlow) =>
  `${snapshotTotalAmount ?? '--'}${currency || 'TWD'}`

/** Fee, rate and the balance after a movement. */
export function balanceText(flow: BalanceFlow, symbol: string): string {
  const fee = isSet(flow.serviceChargeFee) ? `${$t('text.serviceFeeFix')}: ${flow.serviceChargeFee}CNY\n` : ''
  const rate = isSet(flow.exchangeRate)
    ? `${$t('common.exchangeRate')}: (1:${flow.exchangeRate}), ${paidText(flow)}, `
    : ''
  const balance = `${$t('wallets.accountBalance')}: ${flow.finalFundBalanceAmount ?? ''}`
  return fee + rate + balance + (symbol && `(${symbol})`)
}
