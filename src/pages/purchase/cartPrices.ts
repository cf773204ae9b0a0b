import { addition, multiplication, type Amount } from '@/base/decimal'
import { groupByShop, type PurchaseLine } from '@/pages/goods/lines'
import type { PriceByPieces } from '@/pages/goods/market'
import type { OrderPreview } from '@/pages/goods/preview'

export interface PricedShop {
  entry: NonNullable<OrderPreview['renderItemList']>[number]
  goods: { line: PurchaseLine; quantity?: Amount }[]
}

const isSame = (one: unknown, other: unknown) => String(one) === String(other)

/** Matches the prices in the preview with the selected lines, and returns the lines without a price separately. */
export function pricesByShop({ renderItemList = [] }: OrderPreview, lines: PurchaseLine[]) {
  const unpriced = new Set(lines)
  const shops = renderItemList.map((entry): PricedShop => {
    const goods = (entry.itemPriceInfos ?? []).flatMap(({ skuId, mpId, quantity }) => {
      // Several items may have the SKU "0": prefer the item of this price, then that of the entry, then one that has no
      // price yet.
      const candidates = lines.filter(({ itemSkuId }) => isSame(itemSkuId, skuId))
      const unmatched = candidates.filter((line) => unpriced.has(line))
      const line =
        unmatched.find(({ itemId }) => isSame(itemId, mpId)) ??
        unmatched.find(({ itemId }) => isSame(itemId, entry.itemId)) ??
        unmatched[0] ??
        candidates[0]
      if (!line) return []
      unpriced.delete(line)
      return { line, quantity }
    })
    return { entry, goods }
  })
  return { shops, unpriced: [...unpriced] }
}

/** Quantity discounts by item id. `undefined` on marketplaces without such discounts. */
export type PieceRates = Record<string, PriceByPieces>

/**
 * Returns the unit price of a line in fen if it is bought `together` with these lines, or `undefined` while its
 * quantity discount is unknown.
 */
export function unitPrice(line: PurchaseLine, together: PurchaseLine[], rates?: PieceRates) {
  const { price = 0 } = line
  if (!rates) return price
  const pieces = together
    .filter(({ itemId }) => isSame(itemId, line.itemId))
    .reduce((sum, { quantity }) => sum + quantity, 0)
  const rate = rates[line.itemId]
  return rate && (rate(pieces) || price)
}

/** Calculates the price from the lines themselves, for shops without price previews. */
export function calculatePrices(lines: PurchaseLine[], rates?: PieceRates): OrderPreview {
  const priceOf = (line: PurchaseLine) => ({
    amount: multiplication(unitPrice(line, lines, rates), line.quantity),
    currency: 'CNY',
  })
  const isKnown = lines.every((line) => unitPrice(line, lines, rates) !== undefined)
  return {
    totalRealPayPrice: isKnown
      ? { amount: lines.reduce((sum, line) => addition(sum, priceOf(line).amount), 0), currency: 'CNY' }
      : undefined,
    renderItemList: groupByShop(lines).map(({ name, goods }) => ({
      nick: name,
      itemPriceInfos: goods.map((line) => ({
        skuId: line.itemSkuId,
        mpId: line.itemId,
        quantity: line.quantity,
        discountPrice: priceOf(line),
        originPrice: priceOf(line),
      })),
    })),
  }
}
