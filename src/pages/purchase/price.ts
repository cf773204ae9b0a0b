import { convertAmount, effectiveCurrency, symbolOfCurrency } from '@/base/currencyMath'
import { division } from '@/base/decimal'
import { inThisSession } from '@/base/session'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { currencyRateNow, renewRates } from '@/utils/currency'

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
 * The last look before a payment. Gives with what it finds how amounts read by now to somebody who has `seen` a price: at
 * the rates of today, and in yuan where these are not known.
 */
export async function lookAgain<Found>(seen: Price, look: Promise<Found>) {
  const renewal = seen.currency === 'CNY' ? [] : renewRates(look)
  const [found, rates] = await inThisSession(Promise.all([look, renewal]))
  return [found, (fen: number) => priceIn(seen.currency, fen, rates)] as const
}

/** Whether the member has to be asked first: also where the two cannot be compared. */
export const isDearer = (due: Price, seen: Price) =>
  due.currency !== seen.currency || due.amount > seen.amount
