import { parseRecord } from '@/base/json'
import { localStorage } from '@/base/storage'
import type { GoodsItem } from '@/components/goods/goodsItem'
import type { Id } from '@/services/mainApi/types'

const key = 'fastGoodsItemData'

/** Returns the data of the card that the member has tapped, or `undefined` if it belongs to another item. */
export function readTappedItem(id: Id | undefined): GoodsItem | undefined {
  const item = parseRecord<GoodsItem>(localStorage.getItem(key))
  return item && id && String(item.offerId || item.itemId || item.id) === String(id) ? item : undefined
}

export const removeTappedItem = () => localStorage.removeItem(key)
