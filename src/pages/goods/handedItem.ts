import { localStorage } from '@/base/storage'
import type { GoodsItem } from '@/components/goods/goodsItem'
import type { Id } from '@/services/mainApi/types'

const key = 'fastGoodsItemData'

/** What the card that the member tapped already knew of this item. A record of another one is left alone. */
export function handedItem(id: Id | undefined): GoodsItem | undefined {
  try {
    const item: GoodsItem | null = JSON.parse(localStorage.getItem(key) ?? 'null')
    if (item && id && String(item.offerId || item.itemId || item.id) === String(id)) return item
  } catch (error) {
    console.warn('The tapped item cannot be read:', String(error))
  }
}

export const forgetHandedItem = () => localStorage.removeItem(key)
