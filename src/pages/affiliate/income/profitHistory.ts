import { addition } from '@/base/decimal'
import type { Id } from '@/services/mainApi/types'
import type { PeriodProfit, ProfitByPlatform, ProfitHistoryQuery } from '@/services/mallApi/types'

/** Grouping of the income. "0": by day of a month; "1": by month of a year. */
export type Period = ProfitHistoryQuery['param']['period']

/** `date` is "YYYY-MM-DD"; the day is ignored. */
export function historyQuery(period: Period, date: string, userId?: Id): ProfitHistoryQuery {
  const [queryYear, month] = date.split('-')
  const span = period === '1' ? { queryYear } : { queryMonth: `${queryYear}-${month}` }
  return { param: { period, userId, month, ...span } }
}

export interface ProfitEntry extends PeriodProfit {
  date: string
  sort?: number
}

type History = Record<string, PeriodProfit & { date?: string; sort?: number }>

/** Returns the entries with their dates, sorted by `sort` in descending order. Entries without `sort` come last. */
export const historyEntries = (history: History = {}): ProfitEntry[] =>
  Object.entries(history)
    .map(([date, entry]) => ({ date, ...entry }))
    .sort((one, other) => (other.sort ?? -Infinity) - (one.sort ?? -Infinity) || 0)

const platforms = ['TaoBao', 'JD', 'PDD']

/** Adds up the orders and estimated income of the three marketplaces. */
export function sumsOf(orders: ProfitByPlatform = {}) {
  const sum = (field: 'numOfOrder' | 'estProfit') =>
    platforms.reduce((total, name) => addition(total, orders[name]?.[field]), 0)
  return { orders: sum('numOfOrder').toFixed(0), income: sum('estProfit').toFixed(2) }
}
