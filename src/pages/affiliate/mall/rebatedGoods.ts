import { division } from '@/base/decimal'
import { parseJson, parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

/** Returns the data of an item if the tapped card has stored it. */
export function readTappedGoods(itemId: Id | undefined): DistributionGoodsItem | undefined {
  const item = parseRecord<DistributionGoodsItem>(memberStorage.getItem('fastDistributionGoodsItemData'))
  return item && itemId && String(item.itemId || item.id) === String(itemId) ? item : undefined
}

/** Returns all images of an item. Defaults to the image on the item's card. */
export function picturesOf({ smallImages, pictUrl }: DistributionGoodsItem): string[] {
  const pictures = parseJson(smallImages)
  // Most lists of goods leave `smallImages` out.
  if (!Array.isArray(pictures)) return pictUrl ? [pictUrl] : []
  return pictures
}

/** Formats the number of sales. Above 10,000 it is written as "1.25万". */
export function salesText({ volume }: DistributionGoodsItem): string {
  const whole = Math.trunc(Number(volume))
  return whole > 10_000 ? `${division(whole, 10_000)}万` : String(volume || 0)
}

/** Formats the value of a coupon. Empty string without a coupon. */
export function couponText({ couponAmount }: DistributionGoodsItem): string {
  const text = String(couponAmount || '')
  if (['', '0', '0.00'].includes(text)) return ''
  return /^\w+$/.test(text) ? text + $t('goods.couponPriceUnit') : text
}

/** Returns the parts of the text that shows the first and last day of a coupon. */
export function couponTime({ couponStartTime, couponEndTime }: DistributionGoodsItem): string[] {
  const [start = '', end = ''] = [couponStartTime, couponEndTime].map((time) => time?.split(/\s/)[0])
  if (!start && !end) return []
  return [$t('goods.couponTime'), start, end && $t('common.to'), end].filter(Boolean)
}

/** Returns the name of the marketplace's icon, derived from the URLs of the item. */
export function marketIcon({ itemUrl, pictUrl }: DistributionGoodsItem): string {
  if (itemUrl?.includes('jd')) return 'importIconJd'
  return pictUrl?.includes('pddpic') ? 'importIconPdd' : 'importIconTb'
}
