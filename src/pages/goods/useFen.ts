import { division, type Amount } from '@/base/decimal'
import { useCurrencyRate } from '@/utils/currency'

/** Formats the amounts of goods and purchase orders, which are in fen, in the member's currency. */
export function useFen() {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  const symbol = getCurrencySymbol()
  const amount = (fen: Amount) => convertAmount(division(fen, 100))
  return {
    symbol,
    /** Formatted amount without the currency symbol. */
    amount,
    /** Formatted amount with the currency symbol: "NT$57". */
    money: (fen: Amount) => `${symbol}${amount(fen)}`,
  }
}
