import { convertAmount, effectiveCurrency, symbolOfCurrency } from '@/base/currencyMath'
import { division } from '@/base/decimal'
import { requireSameSession } from '@/base/session'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { loadExchangeRates, currencyRateNow, showRates } from '@/utils/currency'

/** What a purchase costs, as a member reads it. */
export interface Price {
  amount: number
  currency: string
}

function priceIn(chosen: string, fen: number, rates: ShopCurrencyRate[]): Price {
  const currency = effectiveCurrency(chosen, rates)
  return { amount: convertAmount(division(fen, 100), currency, rates), currency }
}

/** As screens show it at this moment. */
export function shownPrice(fen: number): Price {
  const { selectedCurrencyCode, currencyList } = currencyRateNow()
  return priceIn(selectedCurrencyCode, fen, currencyList)
}

export const priceText = ({ amount, currency }: Price) => symbolOfCurrency(currency) + amount

/**
 * How amounts read today to somebody who has `seen` a price: in yuan where the rates are not known. Asked for before the
 * last look at what is paid: whatever is waited for after that is time in which the same is paid elsewhere.
 */
export async function loadPriceConverter(seen: Price) {
  const rates = seen.currency === 'CNY' ? undefined : await requireSameSession(loadExchangeRates())
  return {
    priceOf: (fen: number) => priceIn(seen.currency, fen, rates ?? []),
    /**
     * Lets screens show them, together with what that look has found: an amount that changed by itself would pass for one
     * that the member has agreed to.
     */
    show: () => rates && showRates(rates),
  }
}

/** Whether the member has to be asked first: also where the two cannot be compared. */
export const isPriceHigher = (due: Price, seen: Price) =>
  due.currency !== seen.currency || due.amount > seen.amount
