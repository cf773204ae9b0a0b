import { division } from '../src/base/decimal'
import type { Db } from './db'

const symbols: Record<string, string> = { TWD: 'NT$', USD: 'US$', CNY: '¥', JPY: 'JP¥', HKD: 'HK$' }

export const shopSymbol = (db: Db) => symbols[db.shop.defaultCurrencyCode] ?? ''

/** Exchange rate: units of `to` per unit of `from`. The shop only stores rates from yuan. */
export function currencyRate(db: Db, from: string, to: string): number {
  if (from === to) return 1
  const rate = (code: string) => db.rates.find(({ toCurrencyCode }) => toCurrencyCode === code)?.exchangeRate
  if (from === 'CNY') return rate(to) ?? 1
  return division(rate(to) ?? 1, rate(from) ?? 1) as number
}
