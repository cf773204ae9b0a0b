import { division } from '@/base/decimal'
import { parseJson, parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import type { DistributionGoodsItem } from '@/services/mallApi/types'

/** What the card that the member tapped already knew of this item. A record of another one is left alone. */
export function readTappedGoods(itemId: Id | undefined): DistributionGoodsItem | undefined {
  const item = parseRecord<DistributionGoodsItem>(memberStorage.getItem('fastDistributionGoodsItemData'))
  return item && itemId && String(item.itemId || item.id) === String(itemId) ? item : undefined
}

/** All pictures of an item; the one of its card where it names no others. */
export function picturesOf({ smallImages, pictUrl }: DistributionGoodsItem): string[] {
  const pictures = parseJson(smallImages)
  // Most lists leave them out.
  if (!Array.isArray(pictures)) return pictUrl ? [pictUrl] : []
  return pictures
}

/** "1.25万": marketplaces count large numbers in ten thousands. */
export function salesText({ volume }: DistributionGoodsItem): string {
  const whole = Math.trunc(Number(volume))
  return whole > 10_000 ? `${division(whole, 10_000)}万` : String(volume || 0)
}

/** What a coupon is worth, in words; empty without one. */
export function couponText({ couponAmount }: DistributionGoodsItem): string {
  const text = String(couponAmount || '')
  if (['', '0', '0.00'].includes(text)) return ''
  return /^\w+$/.test(text) ? text + $t('goods.couponPriceUnit') : text
}

/** The days on which a coupon begins and ends, as pieces of one line. */
export function couponTime({ couponStartTime, couponEndTime }: DistributionGoodsItem): string[] {
  const [start = '', end = ''] = [couponStartTime, couponEndTime].map((time) => time?.split(/\s/)[0])
  if (!start && !end) return []
  return [$t('goods.couponTime'), start, end && $t('common.to'), end].filter(Boolean)
}

/** The mark of the marketplace, by what its addresses look like. */
export function marketIcon({ itemUrl, pictUrl }: DistributionGoodsItem): string {
  if (itemUrl?.includes('jd')) return 'importIconJd'
  return pictUrl?.includes('pddpic') ? 'importIconPdd' : 'importIconTb'
}
