import type { MarketplaceCode } from '@/config/marketplaceTable'

import type { MessageParser, ItemFields, ItemSku } from './itemRules'

export interface ItemFieldRow {
  name: keyof ItemFields
  label: string
  placeholder: string
  kind?: 'amount' | 'long'
}

/**
 * A marketplace whose items members can request by their link. Texts are translation keys, or plain Chinese if the
 * screen is not translated.
 */
export interface ItemMarket {
  /** The marketplace's code in the back end. */
  orderSource: MarketplaceCode
  domains: string[]
  script: string
  userAgent: string
  parseMessage: MessageParser
  /** Extracts the link to this marketplace from a pasted text. Returns an empty string if the text has no such link. */
  findLink: (text: string) => string
  showTimeout: (link: string) => void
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
