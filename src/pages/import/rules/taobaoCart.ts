import { parseFlag } from '@/base/json'
import { parseImageUrl } from '@/components/webview/webViewMessage'
import type { MallCartAddItem } from '@/services/mallApi/types'

import type { ImportRules } from './imports'
import { fenOf, idAt, isOfCart, placesIn, parseAnswers, textAt, type Fields, type Place } from './shapes'

/** A line of the member's cart at Taobao. */
export interface TaobaoCartLine {
  /** As our own cart takes it. */
  item: MallCartAddItem
  /** It cannot be bought any more. */
  isGone: boolean
}

interface Shop {
  /** Items name their shop by one of these. */
  ids: string[]
  name: string
}

const saysNo = ['valid', 'isValid']
const saysGone = ['invalid', 'isInvalid', 'expired', 'soldOut']
const isGone = (record: Fields) =>
  saysNo.some((name) => record[name] != null && !parseFlag(record[name])) ||
  saysGone.some((name) => parseFlag(record[name]))

const itemIdOf = (record: Fields) => idAt(record, 'itemId', 'item_id', 'item.itemId')
const shopIdsOf = (record: Fields) =>
  ['shopId', 'shop.shopId', 'sellerId'].map((path) => textAt(record, path)).filter(Boolean)

function shopAt({ name, record }: Place): Shop | undefined {
  const ids = shopIdsOf(record)
  const title = textAt(record, 'shopName', 'title', 'name', 'seller')
  const isShop = (ids.length > 0 || name.startsWith('shop')) && title && !itemIdOf(record)
  return isShop ? { ids, name: title } : undefined
}

function itemAt(record: Fields): Omit<MallCartAddItem, 'shopId' | 'shopNick'> | undefined {
  const itemId = itemIdOf(record)
  const title = textAt(record, 'title', 'itemTitle', 'item.title')
  const quantity = Number(textAt(record, 'quantity.quantity', 'quantity', 'amount'))
  if (!itemId || !title || !Number.isSafeInteger(quantity) || quantity < 1) return undefined
  return {
    itemId,
    itemSkuId: idAt(record, 'sku.skuId', 'skuId', 'sku_id') || '0',
    title,
    image: parseImageUrl(textAt(record, 'pic', 'picUrl', 'image', 'item.pic')),
    specsInfo: textAt(record, 'sku.title', 'skuTitle', 'skuText'),
    quantity,
    price: fenOf(textAt(record, 'pay.now', 'pay.nowTitle', 'price')),
    origin: 1,
  }
}

function linesIn(answer: unknown): TaobaoCartLine[] {
  const places = [...placesIn(answer)]
  const shops = places.flatMap((place) => shopAt(place) ?? [])
  let latest: Shop | undefined
  return places.flatMap((place) => {
    latest = shopAt(place) ?? latest
    const { record } = place
    const item = itemAt(record)
    if (!item) return []
    const ids = shopIdsOf(record)
    // Where nothing else tells, a shop stands before its items.
    const above = ids.length && latest?.ids.length ? undefined : latest
    const shop = shops.find((one) => one.ids.some((id) => ids.includes(id))) ?? above
    // Our own cart shows no line without a shop.
    const [shopId = '0'] = [...(shop?.ids ?? []), ...ids]
    return { item: { ...item, shopId, shopNick: shop?.name ?? '淘宝' }, isGone: isGone(record) }
  })
}

/** An answer about the cart, also about an empty one. */
const isAboutCart = (answer: unknown) => isOfCart(answer) && String(answer.ret).startsWith('SUCCESS')

/** Lines of the member's Taobao cart become lines of ours, where `keyOf` tells one from another. */
export const cartRules = (
  keyOf: (item: MallCartAddItem) => string,
): ImportRules<TaobaoCartLine, MallCartAddItem> => ({
  covers: 'anyList',
  readsAll: true,
  asksForDetail: false,
  canSelectAll: true,
  canSelect: (line) => !line.isGone,
  keyOf: ({ item }) => keyOf(item),
  read: ({ answers, isFinish }) => {
    const heard = parseAnswers(answers)
    const lines = heard.flatMap(linesIn)
    return {
      entries: lines.length || heard.some(isAboutCart) ? lines : undefined,
      isEnd: isFinish === true,
    }
  },
  records: ({ item }) => [item],
})
