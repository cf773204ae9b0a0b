import { effectiveCurrency, symbolOfCurrency } from '@/base/currencyMath'
import type { Amount } from '@/base/decimal'
import type { currencyRateNow } from '@/utils/currency'

/** Stands for an amount that no rate of the shop's leads to. */
const notConverted = '--'

/**
 * Amounts as page designs want them. These write one sign, that of the chosen currency, before converted yuan and before
 * the member's balance: what lacks a rate must not pass for either.
 */
export function designRates(rates: ReturnType<typeof currencyRateNow>) {
  const { selectedCurrencyCode: chosen, currencyList } = rates
  const hasYuanRate = effectiveCurrency(chosen, currencyList) === chosen
  return {
    getCurrencySymbol: () => symbolOfCurrency(chosen),
    /** A yuan amount in the chosen currency. */
    convertAmount: (amount: Amount) => (hasYuanRate ? rates.convertAmount(amount) : notConverted),
    convertCurrencyAmount: (from: string, to: string, amount: Amount) =>
      rates.hasCurrencyRate(from, to) ? rates.convertCurrencyAmount(from, to, amount) : notConverted,
  }
}
