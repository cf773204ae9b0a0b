import type { WebViewMessage } from '@/components/webview/webViewMessage'

export interface ItemSku {
  id: string
  text: string
  /** Yuan; empty when none is given. */
  price: string
  dealPrice?: string
  /** Some can neither be bought nor are they sold out. */
  stock: 'free' | 'soldOut' | 'closed'
}

/** An item as a marketplace's page describes it. */
export interface Item {
  itemId: string
  pictures: string[]
  skus: ItemSku[]
}

/** What the member may correct before the request goes out. */
export interface ItemFields {
  name: string
  /** Yuan, as this and the next one were read or typed. */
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

/** What a message of a page comes to. Without an item it ends the recognition. */
export interface ParsedMessage {
  /** For the member: the name of a text, or the text itself. */
  say: string
  item?: Item
  skuId?: string
  fields?: Partial<ItemFields>
}

/** Reads the messages of one marketplace's pages; nothing for those that change nothing. */
export type MessageParser = (message: WebViewMessage, known?: Item) => ParsedMessage | undefined

/** Lines for whoever buys the item; those without a value are left out. */
export const summaryOf = (lines: [name: string, value: string, unit?: string][]) =>
  lines.map(([name, value, unit = '']) => (value ? `${name}：${value}${unit}\n` : '')).join('')
