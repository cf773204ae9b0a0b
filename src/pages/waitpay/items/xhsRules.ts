/*
 * Turns the messages of the Xiaohongshu page script into items and form fields. A detail message
 * comes first and yields the item with at most one variant. The variant message follows and
 * replaces that list, which is why it needs the item known so far. Responses are untrusted in
 * shape, so each level is checked before it is read, and a missing part becomes an empty text or a
 * default instead of an exception.
 */
import { isRecord } from '@/base/json'
import { parseImageUrl, recordsOf, textOf } from '@/components/webview/webViewMessage'

import type { ParsedMessage, MessageParser, Item, ItemFields, ItemSku } from './itemRules'

type Fields = Record<string, unknown>
/**
 * Gives an empty record for a missing or malformed component, so callers can read its properties
 * without further checks.
 */
const componentOf = (components: Fields, name: string): Fields => {
  const component = components[name]
  return isRecord(component) ? component : {}
}
/**
 * Compares strictly, so the text '1' is 'closed' and not 'free'.
 */
const stockOf = (status: unknown): ItemSku['stock'] =>
  status === 1 ? 'free' : status === 0 ? 'soldOut' : 'closed'
/**
 * An empty text counts as 0 too, so both '' and '0.00' become ''. '1,280.50' is not a number to
 * `Number` and is kept as it is, with its comma.
 */
const amountOf = (value: unknown) => (Number(textOf(value)) === 0 ? '' : textOf(value))

const entriesOf = (response: unknown): unknown[] => {
  const data = isRecord(response) ? response.data : undefined
  const entries = isRecord(data) ? data.template_data : undefined
  return Array.isArray(entries) ? entries : []
}

function readDetail(response: unknown): ParsedMessage {
  const [goods] = entriesOf(response)
  // An empty list means that there is no item. An entry that exists but is not a record, such as
  // null, is a parse error instead.
  if (goods === undefined) return { message: 'xhs.noData' }
  if (!isRecord(goods)) return { message: 'xhs.parseError' }
  const description = componentOf(goods, goods.descriptionH5 ? 'descriptionH5' : 'descriptionMain')
  const carousel = componentOf(goods, 'carouselH5')
  const selected = componentOf(goods, 'selectedH5')
  const price = componentOf(goods, 'priceH5')
  const { tags } = componentOf(goods, 'profitBarV1')
  // Takes the first id that is not empty, in this order. Without one, the item gets no variants,
  // though its fields are still filled.
  const skuId = [carousel, selected, description].map((one) => textOf(one.skuId)).find(Boolean) ?? ''
  const skuText = textOf(selected.text)
  const dealPrice = amountOf(componentOf(price, 'dealPrice').price)
  // A missing stock status counts as 1 here, so the variant is free. In `readVariants` a missing
  // status counts as 0, which is sold out.
  const sku: ItemSku = {
    id: skuId,
    text: skuText,
    price: amountOf(price.highlightPrice),
    dealPrice,
    stock: stockOf(carousel.stockStatus ?? 1),
  }
  return {
    message: 'xhs.parseSuccess',
    item: {
      itemId: '',
      pictures: (recordsOf(carousel.images) ?? []).map(({ url }) => parseImageUrl(url)).filter(Boolean),
      skus: skuId ? [sku] : [],
    },
    skuId,
    fields: {
      name: textOf(description.name) || '未知商品',
      price: textOf(price.highlightPrice) || '0',
      dealPrice,
      skuText,
      description: textOf(componentOf(goods, 'graphicDetailsV4').description),
      shopName: textOf(componentOf(goods, 'sellerH5').name),
      couponInfo: Array.isArray(tags) ? tags.map(textOf).filter(Boolean).join(', ') : '',
    },
  }
}

/** Reads all variants, and the one that is selected on the site. */
function readVariants(response: unknown, known: Item | undefined): ParsedMessage | undefined {
  const entries = entriesOf(response)
  // Without a known item there is nothing to attach the variants to, and an empty list would wipe
  // out the variant from the detail message.
  if (!entries.length || !known) return undefined
  const variants = entries.filter(isRecord).filter(({ contentE1 }) => isRecord(contentE1))
  const skus = variants.map((variant): ItemSku => {
    const { id, variants: values, price, stockStatus } = componentOf(variant, 'contentE1')
    return {
      id: textOf(id),
      text: (recordsOf(values) ?? [])
        .map(({ value }) => textOf(value))
        .filter(Boolean)
        .join(' '),
      price: amountOf(price),
      dealPrice: amountOf(componentOf(variant, 'headerV4').dealPrice),
      stock: stockOf(stockStatus ?? 0),
    }
  })
  // The index is -1 if no variant is marked as selected, and `Math.max` below then picks the
  // first. If no entry has a usable `contentE1`, `selectedSku` is undefined and the fields stay as
  // they are.
  const selectedIndex = variants.findLastIndex(
    (variant) => componentOf(variant, 'contentE1').selected === true,
  )
  const selectedSku = skus[Math.max(selectedIndex, 0)]
  return {
    message: `已加载${skus.length}个规格`,
    item: { ...known, skus },
    ...(selectedSku && { skuId: selectedSku.id, fields: fieldsOfXhsSku(selectedSku) }),
  }
}

/**
 * Returns only the fields that depend on the variant, so name, description and shop survive a
 * change of variant. A missing price becomes '0', a missing deal price ''.
 */
export const fieldsOfXhsSku = ({ text, price, dealPrice = '' }: ItemSku): Partial<ItemFields> => ({
  price: price || '0',
  dealPrice,
  skuText: text,
})

/**
 * Errors are handled before the `success` check because the page script posts them without that
 * flag. Other types, such as `scriptInjected`, give undefined.
 */
export const parseXhsMessage: MessageParser = ({ type, success, data }, known) => {
  if (type === 'error') return { message: 'xhs.parseError' }
  if (success !== true) return undefined
  if (type === 'xhsProductData') return readDetail(data)
  if (type === 'xhsVariantData') return readVariants(data, known)
}
