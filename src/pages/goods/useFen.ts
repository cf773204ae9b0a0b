import { division, type Amount } from '@/base/decimal'
import { useCurrencyRate } from '@/utils/currency'

/** Amounts of goods and purchase orders, which are fen, in the member's currency. */
export function useFen() {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  const symbol = getCurrencySymbol()
  const amount = (fen: Amount) => convertAmount(division(fen, 100))
  return {
    symbol,
    /** The number alone. */
    amount,
    /** "NT$57" */
    money: (fen: Amount) => `${symbol}${amount(fen)}`,
  }
}
