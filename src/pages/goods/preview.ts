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

// What some lines cost, delivered to a warehouse. All amounts are fen.

/** Empty when the back end has no price. */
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

/** The commission stands beside the converted amounts when the back end adds one. */
export function parsePreview({ success, data }: ApiResponse<TbGlobalOrderRender>): OrderPreview {
  if (success === false || !data) return {}
  const preview = data.convertData ?? data
  if (!data.originalData) return preview
  const { amountItems, appCurrencyCode, commissionFee, commissionRate, exchangeRate } = data
  return { ...preview, amountItems, appCurrencyCode, commissionFee, commissionRate, exchangeRate }
}

const amountOf = (money: Money | Amount): Amount =>
  money && typeof money === 'object' ? money.amount : money

/** The commission and its rate in percent; nothing when the preview names none. */
export function commissionOf({ commissionFee, commissionRate }: OrderPreview) {
  const fee = amountOf(commissionFee)
  if (fee == null || commissionRate == null) return undefined
  return { fee: addition(fee, 0), rate: Number(commissionRate) }
}

/** What the member pays: goods, domestic shipping and commission. */
export const totalOf = ({ totalRealPayPrice, commissionFee }: OrderPreview) =>
  addition(totalRealPayPrice?.amount, amountOf(commissionFee))

/** Whether all of it has a price. Goods that cannot be had are not free. */
export const isPriced = ({ totalRealPayPrice }: OrderPreview) => Number(totalRealPayPrice?.amount ?? 0) !== 0

/** Some previews name other item ids than the lines. */
function priceInfoOf({ renderItemList = [] }: OrderPreview, line: PricedLine) {
  const prices = renderItemList.flatMap(({ itemId, itemPriceInfos = [] }) =>
    itemPriceInfos
      .filter(({ skuId }) => String(skuId) === String(line.itemSkuId))
      .map((price) => ({ ...price, isOwn: String(itemId) === String(line.itemId) })),
  )
  return prices.findLast(({ isOwn }) => isOwn) ?? prices.at(-1)
}

/** The unit price of a line, 0 when the preview has none. */
export function unitPriceOf(preview: OrderPreview, line: PricedLine): number {
  const price = priceInfoOf(preview, line)
  return Number(price?.discountPrice?.amount) || Number(price?.originPrice?.amount) || 0
}

/** The line costs less than usual. */
export const isDiscounted = (preview: OrderPreview, line: PricedLine): boolean =>
  unitPriceOf(preview, line) < Number(priceInfoOf(preview, line)?.originPrice?.amount ?? 0)
