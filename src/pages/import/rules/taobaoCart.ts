import { parseFlag } from '@/base/json'
import { parseImageUrl } from '@/components/webview/webViewMessage'
import type { MallCartAddItem } from '@/services/mallApi/types'

import type { ImportRules } from './imports'
import {
  fenOf,
  idAt,
  isCartResponse,
  nestedRecords,
  parseAnswers,
  textAt,
  type Fields,
  type NestedRecord,
} from './shapes'

/** A line of the member's cart at Taobao. */
export interface TaobaoCartLine {
  /** The line in the format of the app's cart. */
  item: MallCartAddItem
  /** Whether the item is unavailable. */
  isGone: boolean
}

interface Shop {
  /** Shop and seller ids. Items refer to their shop by one of them. */
  ids: string[]
  name: string
}

const validFlags = ['valid', 'isValid']
const invalidFlags = ['invalid', 'isInvalid', 'expired', 'soldOut']
const isGone = (record: Fields) =>
  validFlags.some((name) => record[name] != null && !parseFlag(record[name])) ||
  invalidFlags.some((name) => parseFlag(record[name]))

const itemIdOf = (record: Fields) => idAt(record, 'itemId', 'item_id', 'item.itemId')
const shopIdsOf = (record: Fields) =>
  ['shopId', 'shop.shopId', 'sellerId'].map((path) => textAt(record, path)).filter(Boolean)

function parseShop({ name, record }: NestedRecord): Shop | undefined {
  const ids = shopIdsOf(record)
  const title = textAt(record, 'shopName', 'title', 'name', 'seller')
  const isShop = (ids.length > 0 || name.startsWith('shop')) && title && !itemIdOf(record)
  return isShop ? { ids, name: title } : undefined
}

function parseItem(record: Fields): Omit<MallCartAddItem, 'shopId' | 'shopNick'> | undefined {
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

function findLines(response: unknown): TaobaoCartLine[] {
  const records = [...nestedRecords(response)]
  const shops = records.flatMap((nested) => parseShop(nested) ?? [])
  let lastShop: Shop | undefined
  return records.flatMap((nested) => {
    lastShop = parseShop(nested) ?? lastShop
    const { record } = nested
    const item = parseItem(record)
    if (!item) return []
    const ids = shopIdsOf(record)
    // Without ids to compare, an item belongs to the last shop above it.
    const shopAbove = ids.length && lastShop?.ids.length ? undefined : lastShop
    const shop = shops.find((one) => one.ids.some((id) => ids.includes(id))) ?? shopAbove
    // The app's cart does not show lines without a shop.
    const [shopId = '0'] = [...(shop?.ids ?? []), ...ids]
    return { item: { ...item, shopId, shopNick: shop?.name ?? '淘宝' }, isGone: isGone(record) }
  })
}

/** Whether this is a successful response of the cart API. The cart may be empty. */
const isCartSuccess = (response: unknown) =>
  isCartResponse(response) && String(response.ret).startsWith('SUCCESS')

/** Rules for importing the member's Taobao cart into the app's cart. `keyOf` returns the id of a line. */
export const cartRules = (
  keyOf: (item: MallCartAddItem) => string,
): ImportRules<TaobaoCartLine, MallCartAddItem> => ({
  covers: 'anyList',
  readsAll: true,
  loadsDetail: false,
  canSelectAll: true,
  canSelect: (line) => !line.isGone,
  keyOf: ({ item }) => keyOf(item),
  read: ({ answers, isFinish }) => {
    const responses = parseAnswers(answers)
    const lines = responses.flatMap(findLines)
    return {
      entries: lines.length || responses.some(isCartSuccess) ? lines : undefined,
      isEnd: isFinish === true,
    }
  },
  records: ({ item }) => [item],
})
