import type { GoodsItem } from '@/components/goods/goodsItem'
import { $t } from '@/i18n/language'

export const sortOptions = () => [
  { label: $t('goods.comprehensive'), value: '' },
  { label: $t('goods.priceLow'), value: 'PRICE_ASC' },
  { label: $t('goods.priceHigh'), value: 'PRICE_DESC' },
  { label: $t('goods.sales'), value: 'SALE_QTY_DESC' },
]

/** Sort order, and a price range in the member's currency. */
export interface SearchFilters {
  sort: string
  minPrice: string
  maxPrice: string
  /** Whether the price filter is on. Emptying both prices leaves it on; only "Clear" turns it off. */
  isFiltered: boolean
}
export const noSearchFilters: SearchFilters = { sort: '', minPrice: '', maxPrice: '', isFiltered: false }

/** Converts the filters to search parameters. The back end expects prices in fen, rounded down to whole yuan. */
export function filterQuery(
  { sort, minPrice, maxPrice, isFiltered }: SearchFilters,
  toYuan: (amount: string) => number,
): { sort: string; filters?: string[] } {
  if (!isFiltered) return { sort }
  const limit = (name: string, price: string) => (price ? [`${name}:${Math.trunc(toYuan(price)) * 100}`] : [])
  return { sort, filters: [...limit('min_price', minPrice), ...limit('max_price', maxPrice)] }
}

const firstOf = (row: Record<string, any>, names: string[], fallback?: string) => {
  // `Number('')` is 0, so empty strings are skipped, too.
  const name = names.find((one) => row[one] != null && Number(row[one]) !== 0)
  return name ? row[name] : fallback
}

/** Converts a result of a photo search to a goods card. Each source has its own field names. */
export function photoCard(row: Record<string, any>): GoodsItem {
  const id = firstOf(row, ['id', 'itemId', 'item_id'])
  return {
    id,
    itemId: firstOf(row, ['itemId', 'item_id']) ?? id,
    image: firstOf(row, ['image', 'pictUrl', 'mainImageUrl']),
    platform: '',
    title: firstOf(row, ['title', 'shortTitle', 'itemTitle'], ''),
    desc: firstOf(row, ['desc'], ''),
    price: firstOf(
      row,
      ['price', 'zkFinalPrice', 'zk_final_price', 'reservePrice', 'reserve_price', 'salePrice', 'sale_price'],
      '',
    ),
    sales: firstOf(row, ['sales', 'volume', 'monthSales', 'inventory'], ''),
  }
}
