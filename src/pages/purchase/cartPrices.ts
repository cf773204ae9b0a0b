import { addition, multiplication, type Amount } from '@/base/decimal'
import { groupByShop, type PurchaseLine } from '@/pages/goods/lines'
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

/** What the lines cost by their own prices, for shops that show no others. */
export function ownPrices(lines: PurchaseLine[]): OrderPreview {
  const priceOf = ({ price = 0, quantity }: PurchaseLine) => ({
    amount: multiplication(price, quantity),
    currency: 'CNY',
  })
  return {
    totalRealPayPrice: {
      amount: lines.reduce((sum, line) => addition(sum, priceOf(line).amount), 0),
      currency: 'CNY',
    },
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
