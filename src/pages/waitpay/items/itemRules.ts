import type { WebViewMessage } from '@/components/webview/webViewMessage'

export interface ItemSku {
  id: string
  text: string
  /** In yuan, or an empty string if unknown. */
  price: string
  dealPrice?: string
  /** "closed": not sold out, but can't be bought either. */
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
  /** In yuan, like `dealPrice`, as read or entered. */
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

/** Result of a message from the marketplace site. Without an item, loading has failed. */
export interface ParsedMessage {
  /** Text for the member, or its translation key. */
  message: string
  item?: Item
  skuId?: string
  fields?: Partial<ItemFields>
}

/** Parses the messages of a marketplace site. Returns `undefined` for those to ignore. */
export type MessageParser = (message: WebViewMessage, known?: Item) => ParsedMessage | undefined

/** Returns the item's data as lines for the buyer. Lines without a value are left out. */
export const summaryOf = (lines: [name: string, value: string, unit?: string][]) =>
  lines.map(([name, value, unit = '']) => (value ? `${name}：${value}${unit}\n` : '')).join('')
