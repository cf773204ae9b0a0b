import { addition, type Amount } from '@/base/decimal'
import type { ApiResponse } from '@/services/response'
import type {
  MallCartAddItem,
  Money,
  TbGlobalOrderRender,
  TbGlobalOrderRenderQuery,
  TbGlobalRenderData,
} from '@/services/mallApi/types'

import type { PurchaseWarehouseAddress } from './address'

// Prices of goods, delivered to a warehouse. All amounts are in fen.

/** An empty object if the back end has no price. */
export type OrderPreview = TbGlobalRenderData

type PricedLine = Pick<MallCartAddItem, 'itemId' | 'itemSkuId' | 'quantity'>

export const previewQuery = (
  lines: PricedLine[],
  address: PurchaseWarehouseAddress,
): TbGlobalOrderRenderQuery => ({
  needSupplychainService: false,
  renderItemList: lines.map(({ itemId, quantity, itemSkuId }) => ({ itemId, quantity, skuId: itemSkuId })),
  warehouseAddress: address,
  receiverAddress: address,
  appCurrencyCode: 'CNY',
})

/**
 * Reads a price preview. If the back end has converted the amounts, they are in `convertData`, but the commission
 * isn't.
 */
export function parsePreview({ success, data }: ApiResponse<TbGlobalOrderRender>): OrderPreview {
  if (success === false || !data) return {}
  const preview = data.convertData ?? data
  if (!data.originalData) return preview
  const { amountItems, appCurrencyCode, commissionFee, commissionRate, exchangeRate } = data
  return { ...preview, amountItems, appCurrencyCode, commissionFee, commissionRate, exchangeRate }
}

const amountOf = (money: Money | Amount): Amount =>
  money && typeof money === 'object' ? money.amount : money

/** Returns the commission in fen and its rate in percent, or `undefined` if the preview contains none. */
export function commissionOf({ commissionFee, commissionRate }: OrderPreview) {
  const fee = amountOf(commissionFee)
  if (fee == null || commissionRate == null) return undefined
  return { fee: addition(fee, 0), rate: Number(commissionRate) }
}

/** The amount due in fen: goods, domestic shipping and commission. */
export const totalOf = ({ totalRealPayPrice, commissionFee }: OrderPreview) =>
  addition(totalRealPayPrice?.amount, amountOf(commissionFee))

/** Whether the preview contains a price. Goods that are unavailable have the total 0, but aren't free. */
export const isPriced = ({ totalRealPayPrice }: OrderPreview) => Number(totalRealPayPrice?.amount ?? 0) !== 0

/**
 * Finds the price of a line by item and SKU, or else by SKU only: some previews have other item ids than the lines. An
 * entry contains all goods of a shop, so its `itemId` may be that of another item.
 */
function priceInfoOf({ renderItemList = [] }: OrderPreview, line: PricedLine) {
  const isLineItem = (id: unknown) => String(id) === String(line.itemId)
  const prices = renderItemList.flatMap(({ itemId, itemPriceInfos = [] }) =>
    itemPriceInfos
      .filter(({ skuId }) => String(skuId) === String(line.itemSkuId))
      .map((price) => ({ ...price, itemId })),
  )
  return (
    prices.findLast(({ mpId }) => isLineItem(mpId)) ??
    prices.findLast(({ itemId }) => isLineItem(itemId)) ??
    prices.at(-1)
  )
}

/** Returns the unit price of a line in fen; 0 if the preview has none. */
export function unitPriceOf(preview: OrderPreview, line: PricedLine): number {
  const price = priceInfoOf(preview, line)
  return Number(price?.discountPrice?.amount) || Number(price?.originPrice?.amount) || 0
}

/** Whether the line costs less than usual. */
export const isDiscounted = (preview: OrderPreview, line: PricedLine): boolean =>
  unitPriceOf(preview, line) < Number(priceInfoOf(preview, line)?.originPrice?.amount ?? 0)
