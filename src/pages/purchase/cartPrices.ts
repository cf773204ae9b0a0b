import { addition, multiplication, type Amount } from '@/base/decimal'
import { groupByShop, type PurchaseLine } from '@/pages/goods/lines'
import type { PriceByPieces } from '@/pages/goods/market'
import type { OrderPreview } from '@/pages/goods/preview'

export interface PricedShop {
  entry: NonNullable<OrderPreview['renderItemList']>[number]
  goods: { line: PurchaseLine; quantity?: Amount }[]
}

const isSame = (one: unknown, other: unknown) => String(one) === String(other)

/** The preview's shops with the ticked lines that each of them prices, and the lines that none does. */
export function pricesByShop({ renderItemList = [] }: OrderPreview, lines: PurchaseLine[]) {
  const unpriced = new Set(lines)
  const shops = renderItemList.map((entry): PricedShop => {
    const goods = (entry.itemPriceInfos ?? []).flatMap(({ skuId, quantity }) => {
      // Several items may have the SKU "0": the shop's own one comes first, then one without a price so far.
      const candidates = lines.filter(({ itemSkuId }) => isSame(itemSkuId, skuId))
      const open = candidates.filter((line) => unpriced.has(line))
      const line = open.find(({ itemId }) => isSame(itemId, entry.itemId)) ?? open[0] ?? candidates[0]
      if (!line) return []
      unpriced.delete(line)
      return { line, quantity }
    })
    return { entry, goods }
  })
  return { shops, unpriced: [...unpriced] }
}

/** Of goods that cost less the more are bought, by item; none on a marketplace without such goods. */
export type PieceRates = Record<string, PriceByPieces>

/** Fen for one piece of a line that is bought together with others; nothing while that is not known. */
export function unitPrice(line: PurchaseLine, together: PurchaseLine[], rates?: PieceRates) {
  const { price = 0 } = line
  if (!rates) return price
  const pieces = together
    .filter(({ itemId }) => isSame(itemId, line.itemId))
    .reduce((sum, { quantity }) => sum + quantity, 0)
  const rate = rates[line.itemId]
  return rate && (rate(pieces) || price)
}

/** What the lines cost by their own prices, for shops that show no others. */
export function ownPrices(lines: PurchaseLine[], rates?: PieceRates): OrderPreview {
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
        quantity: line.quantity,
        discountPrice: priceOf(line),
        originPrice: priceOf(line),
      })),
    })),
  }
}
