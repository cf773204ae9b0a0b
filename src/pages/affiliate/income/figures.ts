import { parseAmount, type Amount } from '@/base/decimal'
import type { MallFundInfo, PeriodSummary, UserProfitSummary } from '@/services/mallApi/types'

/** Shown for figures that have not loaded. */
export const unknownText = '--'

/**
 * Removes everything but digits and separators from the input. Without the separators, "1-5" or "1。5" would become 15.
 */
export const cleanAmount = (text: string) => text.replace(/^[^\d.]+|[^\d.,、。'’\s/~-]/g, '')

/** Formats income with at least one decimal: 12 becomes "12.0". */
export function incomeText(amount: Amount): string {
  const [whole, fraction] = String(amount || 0).split('.')
  return `${whole}.${fraction || 0}`
}

/** Returns the income summary if it has a total, even if the total is "0.00". */
export const summaryWithTotal = (summary?: UserProfitSummary) => (summary?.allProfit ? summary : undefined)

/** Returns the number of orders, the estimated and the settled income of a period. */
export const periodFigures = (period?: PeriodSummary) =>
  [period?.numOfMyOrder, period?.totalEstProfit, period?.totalSettleProfit].map((figure) =>
    String(figure || 0),
  )

/** Returns the translation key of the error, or `undefined` if the amount can be withdrawn. */
export function validateWithdrawal(typed: string, fund: MallFundInfo): string | undefined {
  const amount = parseAmount(typed)
  if (!amount || amount <= 1) return 'wallets.pleaseInputRightWithdrawalNumber'
  if (amount > Number(fund.fundBalance || 0)) return 'wallets.canWithdrawalNumberUnRight'
  if (!fund.userAlipayAccount) return 'wallets.fundBabindAliPayTiplance'
}
