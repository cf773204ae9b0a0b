import { multiplication } from '@/base/decimal'
import type { Id } from '@/services/mainApi/types'
import type { GoodsProperty, TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'

/** What one piece costs, in fen, when at least so many are bought. */
export interface PriceTier {
  from: number
  price: number
}

export interface OfferSku extends TbGlobalSku {
  tiers?: PriceTier[]
}

/** An offer in the form of any marketplace item, with what only wholesale goods have. */
export interface OfferDetail extends TbGlobalItemDetail {
  tiers: PriceTier[]
  /** The word for a piece. */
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
  const tiers = listOf(list).map((entry, place) => {
    const { startQuantity, price } = fieldsOf(entry)
    return { from: countOf(startQuantity) || (place ? 0 : 1), price: multiplication(countOf(price), 100) }
  })
  return tiers.filter(({ from, price }) => from && price).sort((one, other) => one.from - other.from)
}

/** The highest tier that the quantity reaches; below all of them the first. */
export const tierPrice = (tiers: PriceTier[], quantity: number): number =>
  (tiers.findLast(({ from }) => from <= quantity) ?? tiers[0])?.price ?? 0

/**
 * Reads the marketplace's answer about an offer, whatever comes: what cannot be read is missing. Nothing for an answer
 * without an offer.
 */
export function parseOffer(answer: unknown): OfferDetail | undefined {
  const offer = fieldsOf(answer)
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
    // The cart shows no line without a shop.
    shopId: idOf(offer.shopId) ?? idOf(offer.sellerOpenId) ?? itemId,
    shopName: textOf(offer.shopName),
    properties: listOf(offer.properties).map(fieldsOf) as GoodsProperty[],
    // Deleting from the cart names the SKU alone: an offer without variants needs an id of its own there.
    skuList: skus.length ? skus : [{ skuId: itemId, properties: [], tiers }],
  }
}
