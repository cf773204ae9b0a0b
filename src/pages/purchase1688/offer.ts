import { multiplication } from '@/base/decimal'
import type { Id } from '@/services/mainApi/types'
import type { GoodsProperty, TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'

/** The unit price in fen if at least `from` pieces are bought. */
export interface PriceTier {
  from: number
  price: number
}

export interface OfferSku extends TbGlobalSku {
  tiers?: PriceTier[]
}

/** An offer in the format that all marketplaces share, with additional fields for wholesale goods. */
export interface OfferDetail extends TbGlobalItemDetail {
  tiers: PriceTier[]
  /** The unit in which quantities are counted, such as "piece". */
  unit: string
  sellerOpenId?: Id
  skuList: OfferSku[]
}

type Fields = Record<string, unknown>

const fieldsOf = (value: unknown) => (value && typeof value === 'object' ? value : {}) as Fields
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
const textOf = (value: unknown) => (typeof value === 'string' ? value : '')
const idOf = (value: unknown): Id | undefined =>
  (typeof value === 'string' && value) || typeof value === 'number' ? (value as Id) : undefined
const countOf = (value: unknown) => (Number(value) > 0 && Number.isFinite(Number(value)) ? Number(value) : 0)

function readTiers(list: unknown): PriceTier[] {
  const tiers = listOf(list).map((entry, index) => {
    const { startQuantity, price } = fieldsOf(entry)
    return { from: countOf(startQuantity) || (index ? 0 : 1), price: multiplication(countOf(price), 100) }
  })
  return tiers.filter(({ from, price }) => from && price).sort((one, other) => one.from - other.from)
}

/** Returns the unit price in fen for a quantity. The first tier also applies to smaller quantities. */
export const tierPrice = (tiers: PriceTier[], quantity: number): number =>
  (tiers.findLast(({ from }) => from <= quantity) ?? tiers[0])?.price ?? 0

/**
 * Reads an offer from a response of any shape. Fields that can't be read are left out; without an id, returns
 * `undefined`.
 */
export function parseOffer(data: unknown): OfferDetail | undefined {
  const offer = fieldsOf(data)
  const itemId = idOf(offer.offerId)
  if (!itemId) return undefined
  const sale = fieldsOf(offer.productSaleInfo)
  const tiers = readTiers(sale.priceRangeList)
  const skus = listOf(offer.skuList).map((sku) => ({ ...(fieldsOf(sku) as OfferSku), tiers }))
  return {
    itemId,
    title: textOf(offer.subject),
    picUrls: listOf(fieldsOf(offer.productImage).images).filter((url) => typeof url === 'string'),
    promotionPrice: tiers[0]?.price,
    tiers,
    unit: textOf(sale.unit),
    minOrderQuantity: countOf(offer.minOrderQuantity) || undefined,
    description: textOf(offer.description),
    sellerOpenId: idOf(offer.sellerOpenId),
    // The cart doesn't show lines without a shop.
    shopId: idOf(offer.shopId) ?? idOf(offer.sellerOpenId) ?? itemId,
    shopName: textOf(offer.shopName),
    properties: listOf(offer.properties).map(fieldsOf) as GoodsProperty[],
    // The cart deletes lines by SKU only, so an offer without variants needs a SKU id of its own.
    skuList: skus.length ? skus : [{ skuId: itemId, properties: [], tiers }],
  }
}
