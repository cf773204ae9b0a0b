import { makeBase64CacheKey } from '@/base/cacheKey'
import { parseJson } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id } from '@/services/mainApi/types'
import type { MallCartAddItem, MallCartLine } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import type { Market } from './market'

/** A SKU to buy, and its quantity. Lines from the cart and from earlier orders have further fields. */
export interface PurchaseLine extends MallCartAddItem {
  /** Stock, if known. */
  inventory?: number
  [field: string]: unknown
}

/** Converts a cart line of the back end, which sends numbers as strings. */
export const parseCartLine = (line: MallCartLine, { origin }: Market): PurchaseLine => ({
  ...line,
  origin,
  // Defaults to 1: a line in the cart has at least one piece.
  quantity: Number(line.quantity) || 1,
  price: Number(line.price ?? 0),
  inventory: Number(line.inventory ?? 0) || undefined,
})

/** Returns the key of a line. The SKU id alone isn't unique: items without variants all have the SKU "0". */
export const lineKey = ({ itemId, itemSkuId }: Pick<MallCartAddItem, 'itemId' | 'itemSkuId'>) =>
  `${itemId}:${itemSkuId}`

/** Returns the selected variant as text, such as "red,M". */
export function specText(specsInfo: string | undefined): string {
  const specs = parseJson(specsInfo)
  // Most lines contain plain text instead of JSON.
  return specs && typeof specs === 'object' ? Object.values(specs).join(',') : (specsInfo ?? '')
}

/**
 * Returns the Chinese texts of a line. Titles and variants are Chinese only in lines of an earlier order, which have a
 * `skuId`; others contain them in the member's language.
 */
export const chineseTexts = ({ shopNick, title, specsInfo, skuId }: PurchaseLine) =>
  skuId === undefined ? [shopNick] : [shopNick, title, specText(specsInfo)]

export interface CartShopGroup<Line extends MallCartAddItem = PurchaseLine> {
  id: Id
  name?: string
  goods: (Line & { specsInfoText: string })[]
}

/** Compares ids by their numeric value. They may exceed `Number.MAX_SAFE_INTEGER`. */
function compareIds(one: Id, other: Id): number {
  const [a, b] = [String(one), String(other)]
  return a.length - b.length || (a < b ? -1 : Number(a > b))
}

/** Groups lines by shop, in the order in which the shops first appear. Lines without a shop are left out. */
export function groupByShop<Line extends MallCartAddItem>(lines: Line[]): CartShopGroup<Line>[] {
  const groups = new Map<string, CartShopGroup<Line>>()
  for (const line of lines) {
    const { shopId, shopNick, specsInfo } = line
    if (!shopId) continue
    const key = JSON.stringify([String(shopId), shopNick])
    const group = groups.get(key) ?? { id: shopId, name: shopNick, goods: [] }
    groups.set(key, group)
    group.goods.push({ ...line, specsInfoText: specText(specsInfo) })
  }
  for (const { goods } of groups.values()) {
    goods.sort((one, other) => compareIds(one.itemSkuId, other.itemSkuId))
  }
  return [...groups.values()]
}

/** Storage key of the lines that were ordered last. */
const orderedKey = ({ confirmation }: Market) => `${confirmation.key}Ordered`

/** Storage key of a flag: whether the lines in the order confirmation come from the cart. */
const fromCartKey = ({ confirmation }: Market) => `${confirmation.key}FromCart`

/** The lines that `openCheckout` has just stored, until the order confirmation reads them. */
let justStored: string | undefined

/** Opens the order confirmation with these lines. */
export function openCheckout(lines: MallCartAddItem[], market: Market, { isFromCart = false } = {}) {
  const { confirmation, origin } = market
  const text = JSON.stringify(lines.map((line) => ({ ...line, origin })))
  memberStorage.removeItem(orderedKey(market))
  if (isFromCart) memberStorage.setItem(fromCartKey(market), '1')
  else memberStorage.removeItem(fromCartKey(market))
  memberStorage.setItem(confirmation.key, text)
  justStored = text
  navigationService.navigate(confirmation.route, { isMallShoppingCart: 0, picked: makeBase64CacheKey(text) })
}

/** Returns the lines that were passed to the order confirmation, or `undefined` if they can't be parsed. */
function parseLines(text: string | null): PurchaseLine[] | undefined {
  if (!text) return []
  const lines = parseJson(text)
  return Array.isArray(lines) ? lines : undefined
}

/**
 * Reads the lines with which the order confirmation was opened. Browser tabs share them: `picked`, a hash in the URL,
 * prevents a reloaded tab from ordering the goods of another one. `isOrdered` prevents duplicate orders from a reloaded
 * browser tab, or from a second tab with the same lines.
 */
export function readCheckout(market: Market, picked?: string) {
  const { key } = market.confirmation
  const readOwn = (name: string) => {
    const text = memberStorage.getItem(name)
    return picked && text !== null && picked !== makeBase64CacheKey(text) ? null : text
  }
  const text = readOwn(key)
  const isReopened = text !== justStored
  justStored = undefined
  return {
    lines: parseLines(text),
    isFromCart: memberStorage.getItem(fromCartKey(market)) !== null,
    /** Whether the screen was opened again, by a reload or in the browser history: the cart may have changed since. */
    isReopened,
    isOrdered() {
      const ordered = readOwn(orderedKey(market))
      return ordered !== null && (text === null || text === ordered)
    },
    setOrdered() {
      if (text !== null) memberStorage.setItem(orderedKey(market), text)
      if (memberStorage.getItem(key) === text) memberStorage.removeItem(key)
    },
  }
}

/** Returns the URL of a smaller version of an image. The image host resizes the image. */
export const thumbnail = (image: string | undefined, size = 200) =>
  image && `${image}?imageMogr2/thumbnail/${size}x${size}/auto-orient`
