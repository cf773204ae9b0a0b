import { parseJson } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { Id } from '@/services/mainApi/types'
import type { MallCartAddItem, MallCartLine } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import type { Market } from './market'

/** One SKU to buy and how many of it. Lines of the cart and of former orders bring further fields along. */
export interface PurchaseLine extends MallCartAddItem {
  /** In stock, where that is known. */
  inventory?: number
  [field: string]: unknown
}

/** What the cart gives back, with its numbers as such. */
export const parseCartLine = (line: MallCartLine, { origin }: Market): PurchaseLine => ({
  ...line,
  origin,
  // Nobody has none of something in the cart.
  quantity: Number(line.quantity) || 1,
  price: Number(line.price ?? 0),
  inventory: Number(line.inventory ?? 0) || undefined,
})

/** Items without SKUs all have the SKU "0": only item and SKU together tell a line. */
export const lineKey = ({ itemId, itemSkuId }: Pick<MallCartAddItem, 'itemId' | 'itemSkuId'>) =>
  `${itemId}:${itemSkuId}`

/** The chosen variant as members read it. */
export function specText(specsInfo: string | undefined): string {
  const specs = parseJson(specsInfo)
  // Most lines hold plain text.
  return specs && typeof specs === 'object' ? Object.values(specs).join(',') : (specsInfo ?? '')
}

export interface CartShopGroup<Line extends MallCartAddItem = PurchaseLine> {
  id: Id
  name?: string
  goods: (Line & { specsInfoText: string })[]
}

/** By number: ids are longer than what a number holds exactly. */
function compareIds(one: Id, other: Id): number {
  const [a, b] = [String(one), String(other)]
  return a.length - b.length || (a < b ? -1 : Number(a > b))
}

/** The lines by shop, in the order in which the shops come up. A line without a shop has no place there. */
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

/** Under this key lies the text of the hand-over whose lines were ordered last. */
const orderedKey = ({ confirmation }: Market) => `${confirmation.key}Ordered`

/** Says that the lines of the newest hand-over lay in the cart. */
const fromCartKey = ({ confirmation }: Market) => `${confirmation.key}FromCart`

/** Leads the member on to the confirmation of these lines. */
export function openCheckout(lines: MallCartAddItem[], market: Market, { isFromCart = false } = {}) {
  const { confirmation, origin } = market
  memberStorage.removeItem(orderedKey(market))
  if (isFromCart) memberStorage.setItem(fromCartKey(market), '1')
  else memberStorage.removeItem(fromCartKey(market))
  memberStorage.setItem(confirmation.key, JSON.stringify(lines.map((line) => ({ ...line, origin }))))
  navigationService.navigate(confirmation.route, { isMallShoppingCart: 0 })
}

/** The lines handed to the confirmation; nothing when they cannot be read. */
function handedLines({ confirmation }: Market): PurchaseLine[] | undefined {
  const text = memberStorage.getItem(confirmation.key)
  if (!text) return []
  const lines = parseJson(text)
  return Array.isArray(lines) ? lines : undefined
}

/**
 * The hand-over that a confirmation was opened with. Once its lines are ordered, neither a reloaded page nor the same
 * confirmation in another tab of the browser orders them again.
 */
export function readCheckout(market: Market) {
  const { key } = market.confirmation
  const text = memberStorage.getItem(key)
  return {
    lines: handedLines(market),
    isFromCart: memberStorage.getItem(fromCartKey(market)) !== null,
    isOrdered() {
      const ordered = memberStorage.getItem(orderedKey(market))
      return ordered !== null && (text === null || text === ordered)
    },
    setOrdered() {
      if (text !== null) memberStorage.setItem(orderedKey(market), text)
      if (memberStorage.getItem(key) === text) memberStorage.removeItem(key)
    },
  }
}

/** Picture hosts serve a smaller copy under such an address. */
export const thumbnail = (image: string | undefined, size = 200) =>
  image && `${image}?imageMogr2/thumbnail/${size}x${size}/auto-orient`
