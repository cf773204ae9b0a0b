import { useCurrencyRate } from '@/utils/currency'

import type { GoodsItem } from './goodsItem'

/** Adds a "+" above 100 ("150+"), as marketplaces round large numbers down. */
function salesText(sales: GoodsItem['sales']): string {
  if (!sales || Number(sales) === 0) return ''
  return parseInt(String(sales), 10) > 100 ? `${sales}+` : String(sales)
}

/** Returns price and sales of an item for its card, in the member's currency. */
export function useGoodsFigures({ price, sales }: GoodsItem) {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  return { symbol: getCurrencySymbol(), amount: convertAmount(price ?? ''), sales: salesText(sales) }
}
