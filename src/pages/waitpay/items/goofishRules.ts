/*
 * Turns the responses that the injected scripts post into the app's own data.
 * `parseGoofishMessage` serves the item request screen and `parseGoofishGoods` the import into an
 * existing form. Both treat the response as unknown and check each level before reading it.
 */
import { division, type Amount } from '@/base/decimal'
import { isRecord } from '@/base/json'
import { parseImageUrl, recordsOf, textOf } from '@/components/webview/webViewMessage'

import type { MessageParser, ItemFields, ItemSku } from './itemRules'

/** Prices above this limit are in fen if they have no decimals, although the field should be in yuan. */
const maxYuan = 10_000

/**
 * Takes the number at the start and drops its thousands separators, so "1,280.50" gives "1280.50".
 * Text that doesn't start with a digit gives "0".
 */
const amountAtStart = (value: unknown) =>
  /^\s*\d[\d,]*(\.\d+)?/.exec(textOf(value))?.[0].replaceAll(',', '') ?? '0'
const yuanOf = (value: unknown) => {
  // Decimals mark an amount as yuan: "12000.00" stays 12000, while 12000 becomes 120. Exactly
  // 10000 is not above the limit and stays as it is.
  const amount = amountAtStart(value)
  return Number(Number(amount) > maxYuan && !amount.includes('.') ? division(amount, 100) : amount)
}
/**
 * Zero becomes an empty string, which stands for an unknown price in `ItemSku`.
 */
const amountText = (amount: Amount) => (Number(amount) ? String(Number(amount)) : '')

function readSku({ skuId, propertyList, priceInCent, price, quantity }: Record<string, unknown>): ItemSku {
  // This amount has a known unit and takes precedence: 1250 gives "12.5". `price` is read only if
  // it is missing or zero.
  const cents = Number(amountAtStart(priceInCent))
  const specs = (recordsOf(propertyList) ?? []).map(({ propertyText, actualValueText, valueText }) => {
    const value = textOf(actualValueText) || textOf(valueText)
    const name = textOf(propertyText)
    // A value without a name stands alone, and an entry without a value is filtered out below.
    return value && name ? `${name}:${value}` : value
  })
  return {
    id: textOf(skuId),
    text: specs.filter(Boolean).join(' '),
    price: amountText(cents ? division(cents, 100) : yuanOf(price)),
    stock: Number(textOf(quantity)) > 0 ? 'free' : 'soldOut',
  }
}

/**
 * Replaces an unknown price with "0", so that the price of the option chosen before doesn't remain
 * in the field.
 */
export const fieldsOfGoofishSku = ({ text, price }: ItemSku): Partial<ItemFields> => ({
  price: price || '0',
  skuText: text,
})

/** Parses only the first item that arrives, since the injected script may post the same item several times. */
export const parseGoofishMessage: MessageParser = ({ type, success, data: response }, known) => {
  if (type === 'error') return { message: '解析失败' }
  if (type !== 'goofishProductData' || success !== true || known) return undefined
  const content = isRecord(response) && isRecord(response.data) ? response.data : {}
  // A message without an item ends the recognition but doesn't block a later one that has it,
  // since `known` is still unset.
  if (!isRecord(content.itemDO)) return { message: '未获取到商品数据' }
  const { itemDO: item, sellerDO: seller } = content
  const skus = (recordsOf(item.skuList) ?? []).map(readSku)
  // The first option is preselected, but the price comes from the item: `soldPrice`, or `minPrice`
  // if that is empty.
  return {
    message: '解析成功',
    item: {
      itemId: textOf(item.itemId),
      pictures: (recordsOf(item.imageInfos) ?? []).map(({ url }) => parseImageUrl(url)).filter(Boolean),
      skus,
    },
    skuId: skus[0]?.id ?? '',
    fields: {
      name: textOf(item.title) || '未知商品',
      price: String(yuanOf(textOf(item.soldPrice) || item.minPrice)),
      skuText: skus[0]?.text ?? '',
      description: textOf(item.desc),
      shopName: isRecord(seller) ? textOf(seller.nick) : '',
    },
  }
}

/** Converts an item to fields of the purchase request form. Returns `undefined` if the response has no item. */
export function parseGoofishGoods(response: unknown, link: string) {
  if (!isRecord(response)) return undefined
  const { data, result } = response
  // The item may be wrapped in `data` or `result`, or lie directly in the response. The first
  // wrapper that is an object wins, even if it holds no item.
  const content = isRecord(data) ? data : isRecord(result) ? result : response
  const item = isRecord(content.itemDO) ? content.itemDO : {}
  const other = isRecord(content.b2cItemDO) ? content.b2cItemDO : {}
  // Either record is enough. `b2cItemDO` contributes only a title, so without `itemDO` the id,
  // price and picture have no source.
  if (!(isRecord(content.itemDO) || isRecord(content.b2cItemDO))) return undefined
  const title = textOf(item.title) || textOf(other.title)
  return {
    itemId: item.itemId,
    title,
    price: textOf(item.soldPrice),
    itemPic: parseImageUrl(recordsOf(item.imageInfos)?.[0]?.url),
    waitPayPicLink: title,
    itemLink: link,
    waitPayLink: link,
  }
}
