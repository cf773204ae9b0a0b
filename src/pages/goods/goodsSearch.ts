import type { GoodsItem } from '@/components/goods/goodsItem'
import { $t } from '@/i18n/language'

export const sortOptions = () => [
  { label: $t('goods.comprehensive'), value: '' },
  { label: $t('goods.priceLow'), value: 'PRICE_ASC' },
  { label: $t('goods.priceHigh'), value: 'PRICE_DESC' },
  { label: $t('goods.sales'), value: 'SALE_QTY_DESC' },
]

/** In which order results come, and between which prices in the member's currency. */
export interface SearchFilters {
  sort: string
  least: string
  most: string
  /** Stays on when the prices are emptied by hand: only clearing ends it. */
  isFiltered: boolean
}
export const noSearchFilters: SearchFilters = { sort: '', least: '', most: '', isFiltered: false }

/** As the search takes them. Prices count in whole yuan. */
export function filterQuery(
  { sort, least, most, isFiltered }: SearchFilters,
  toYuan: (amount: string) => number,
): { sort: string; filters?: string[] } {
  if (!isFiltered) return { sort }
  const bound = (name: string, price: string) => (price ? [`${name}:${Math.trunc(toYuan(price)) * 100}`] : [])
  return { sort, filters: [...bound('min_price', least), ...bound('max_price', most)] }
}

const firstOf = (row: Record<string, any>, names: string[], otherwise?: string) => {
  // An empty text counts as zero, too.
  const name = names.find((one) => row[one] != null && Number(row[one]) !== 0)
  return name ? row[name] : otherwise
}

/** A row that was found for a photo: each source names its fields in its own way. */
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
