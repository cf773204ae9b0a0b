import type { MarketplaceCode } from '@/config/marketplaceTable'

import type { MessageParser, ItemFields, ItemSku } from './itemRules'

export interface ItemFieldRow {
  name: keyof ItemFields
  label: string
  placeholder: string
  kind?: 'amount' | 'long'
}

/**
 * One marketplace whose items members ask for by their link. Its texts are names from the tables, or the texts
 * themselves where there is but one language.
 */
export interface ItemMarket {
  /** The marketplace's code in requests. */
  orderSource: MarketplaceCode
  domains: string[]
  script: string
  userAgent: string
  hear: MessageParser
  /** The link in what the member has pasted; empty when it leads elsewhere. */
  findLink: (text: string) => string
  tellTimeOut: (link: string) => void
  fieldsOfSku: (sku: ItemSku) => Partial<ItemFields>
  price: (fields: ItemFields) => string
  summary: (fields: ItemFields) => string
  rows: ItemFieldRow[]
  texts: {
    title: string
    link: string
    linkPlaceholder: string
    noLink: string
    wrongLink: string
    recognise: string
    started: string
    recognising: string
    steps: [string, string, string]
    loadFailed: string
    skus: string
    soldOut: string
  }
}
