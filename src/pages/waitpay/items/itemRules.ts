import type { WebViewMessage } from '@/components/webview/webViewMessage'

export interface ItemSku {
  id: string
  text: string
  /** In yuan, or an empty string if unknown. */
  price: string
  dealPrice?: string
  /** "free": can be bought. "closed": can't be bought, although it is not sold out. */
  stock: 'free' | 'soldOut' | 'closed'
}

/** An item as described by the marketplace site. */
export interface Item {
  itemId: string
  pictures: string[]
  skus: ItemSku[]
}

/** The fields that members can correct before they submit the request. */
export interface ItemFields {
  name: string
  /** Price in yuan, as read from the site or entered. `dealPrice` is in yuan, too. */
  price: string
  dealPrice: string
  couponInfo: string
  skuText: string
  shopName: string
  description: string
}

export const noFields: ItemFields = {
  name: '',
  price: '',
  dealPrice: '',
  couponInfo: '',
  skuText: '',
  shopName: '',
  description: '',
}

/** Result of parsing a message from the marketplace site. Without `item`, the item failed to load. */
export interface ParsedMessage {
  /** Text for the member, or its translation key. */
  message: string
  item?: Item
  skuId?: string
  fields?: Partial<ItemFields>
}

/** Parses the messages of a marketplace site. Returns `undefined` for messages to ignore. */
export type MessageParser = (message: WebViewMessage, known?: Item) => ParsedMessage | undefined

/** Returns the item's data as lines of text for the shop's buyer. Lines without a value are left out. */
export const summaryOf = (lines: [name: string, value: string, unit?: string][]) =>
  lines.map(([name, value, unit = '']) => (value ? `${name}：${value}${unit}\n` : '')).join('')
