import { useCurrencyRate } from '@/utils/currency'

import type { GoodsItem } from './goodsItem'

/** "150+": marketplaces round larger numbers down. */
function salesText(sales: GoodsItem['sales']): string {
  if (!sales || Number(sales) === 0) return ''
  return parseInt(String(sales), 10) > 100 ? `${sales}+` : String(sales)
}

/** Price and sales of an item as its card shows them, in the member's currency. */
export function useGoodsFigures({ price, sales }: GoodsItem) {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  return { symbol: getCurrencySymbol(), amount: convertAmount(price ?? ''), sales: salesText(sales) }
}
