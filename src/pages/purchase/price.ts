import { convertAmount, effectiveCurrency, symbolOfCurrency } from '@/base/currencyMath'
import { division } from '@/base/decimal'
import { requireSameSession } from '@/base/session'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { loadExchangeRates, currencyRateNow, storeRates } from '@/utils/currency'

/** A price as the member sees it. */
export interface Price {
  amount: number
  currency: string
}

function priceIn(selectedCurrency: string, fen: number, rates: ShopCurrencyRate[]): Price {
  const currency = effectiveCurrency(selectedCurrency, rates)
  return { amount: convertAmount(division(fen, 100), currency, rates), currency }
}

/** Converts an amount in fen to the price that screens show at the moment. */
export function shownPrice(fen: number): Price {
  const { selectedCurrencyCode, currencyList } = currencyRateNow()
  return priceIn(selectedCurrencyCode, fen, currencyList)
}

export const priceText = ({ amount, currency }: Price) => symbolOfCurrency(currency) + amount

/**
 * Loads the current exchange rates, to compare amounts with the price that the member has `seen`. Call it before the
 * last check of an order: between that check and the payment, nothing else may be awaited.
 */
export async function loadPriceConverter(seen: Price) {
  const rates = seen.currency === 'CNY' ? undefined : await requireSameSession(loadExchangeRates())
  return {
    priceOf: (fen: number) => priceIn(seen.currency, fen, rates ?? []),
    /**
     * Shows the new rates on all screens. Call it only when the result of the check is shown, so that no price changes
     * without an explanation.
     */
    show: () => rates && storeRates(rates),
  }
}

/** Whether the member has to confirm the price: it is higher, or in another currency. */
export const isPriceHigher = (due: Price, seen: Price) =>
  due.currency !== seen.currency || due.amount > seen.amount
