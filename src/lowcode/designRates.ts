import { effectiveCurrency, symbolOfCurrency } from '@/base/currencyMath'
import type { Amount } from '@/base/decimal'
import type { currencyRateNow } from '@/utils/currency'

/** Shown instead of an amount that can't be converted. */
const notConverted = '--'

/**
 * Currency functions for page designs. Designs put the symbol of the selected currency before every amount, so amounts
 * without an exchange rate must not be shown unconverted.
 */
export function designRates(rates: ReturnType<typeof currencyRateNow>) {
  const { selectedCurrencyCode: selectedCode, currencyList } = rates
  const hasYuanRate = effectiveCurrency(selectedCode, currencyList) === selectedCode
  return {
    getCurrencySymbol: () => symbolOfCurrency(selectedCode),
    /** Converts yuan to the selected currency. */
    convertAmount: (amount: Amount) => (hasYuanRate ? rates.convertAmount(amount) : notConverted),
    convertCurrencyAmount: (from: string, to: string, amount: Amount) =>
      rates.hasCurrencyRate(from, to) ? rates.convertCurrencyAmount(from, to, amount) : notConverted,
  }
}
