import { parseAmount, type Amount } from '@/base/decimal'
import type { MallFundInfo, PeriodSummary, UserProfitSummary } from '@/services/mallApi/types'

/** Stands for a figure that is not known yet. */
export const unknown = '--'

/** The amount in what a member types. What parts its digits stays: without that, 1-5 and 1。5 would be paid out as 15. */
export const amountIn = (text: string) => text.replace(/^[^\d.]+|[^\d.,、。'’\s/~-]/g, '')

/** Income with its fraction, as it was sent: 12 reads 12.0. */
export function incomeText(amount: Amount): string {
  const [whole, fraction] = String(amount || 0).split('.')
  return `${whole}.${fraction || 0}`
}

/** A summary counts where it has a total, which may be the text "0.00" before anything was paid out. */
export const earned = (summary?: UserProfitSummary) => (summary?.allProfit ? summary : undefined)

/** Orders, estimated and settled income of a period. */
export const periodFigures = (period?: PeriodSummary) =>
  [period?.numOfMyOrder, period?.totalEstProfit, period?.totalSettleProfit].map((figure) =>
    String(figure || 0),
  )

/** The text that says why an amount cannot be paid out. */
export function validateWithdrawal(typed: string, fund: MallFundInfo): string | undefined {
  const amount = parseAmount(typed)
  if (!amount || amount <= 1) return 'wallets.pleaseInputRightWithdrawalNumber'
  if (amount > Number(fund.fundBalance || 0)) return 'wallets.canWithdrawalNumberUnRight'
  if (!fund.userAlipayAccount) return 'wallets.fundBabindAliPayTiplance'
}
