import type { ExpireCheck, TbGlobalItemDetail, TbGlobalSku } from '../../src/services/mallApi/types'
import { isSameId, ok, type Call, type Feature } from '../backend'
import type { Db } from '../db'
import { computedItem, translateProperties } from '../seeds/itemDetails'
import { soldGoods } from '../seeds/purchases'
import { filters } from '../seeds/taobaoCart'
import { addVocabulary, translate } from '../translate'

/** Item details. Items that are not in this list are computed from their id. */
export const seedItems = () => ({
  goods: [...soldGoods(), filters] as (TbGlobalItemDetail & { memberId?: number })[],
})

/** Title and variants of an item as translated by the marketplace; `undefined` for unknown titles. */
function translated({ title = '', skuList = [] }: TbGlobalItemDetail, language: string) {
  const name = translate(title, language)
  if (name === title || name.startsWith('[')) return
  const skuProperties = skuList.map((sku) => ({
    sku_id: skuIdOf(sku),
    properties: translateProperties(sku.properties ?? [], language),
  }))
  return { multiLanguageInfo: { language, title: name, skuProperties } }
}

export function itemOf(db: Db, itemId: unknown, language?: string): TbGlobalItemDetail {
  const existing = db.goods.find((item) => isSameId(item.itemId ?? item.id, itemId))
  if (!existing) return computedItem(Number(itemId), language)
  const { memberId, ...item } = existing
  return {
    ...item,
    itemId: item.itemId ?? item.id!,
    ...((language === 'en' || language === 'ja') && translated(item, language)),
  }
}

export const skuIdOf = ({ skuId, sku_id }: TbGlobalSku) => skuId ?? sku_id

export interface Offer {
  item: TbGlobalItemDetail
  sku: TbGlobalSku
  /** Price per piece in fen. */
  price: number
}

/** The current offer for an order line, or the reason why it is not available. */
export function offerOf(
  db: Db,
  { itemId, skuId, quantity }: { itemId?: unknown; skuId?: unknown; quantity?: unknown },
): Offer | string {
  const item = itemOf(db, itemId)
  const priced = ({ promotionPrice, promotion_price }: TbGlobalSku) =>
    Number(promotionPrice ?? promotion_price ?? item.promotionPrice ?? item.price ?? 0)
  // Items without variants are ordered with the SKU "0".
  const sku = item.skuList?.length
    ? item.skuList.find((one) => isSameId(skuIdOf(one), skuId))
    : ({ skuId: '0' } as TbGlobalSku)
  if (!sku) return '商品规格已失效'
  if (!(Number(quantity) > 0) || Number(quantity) > Number(sku.quantity ?? 10_000)) return '库存不足'
  return { item, sku, price: priced(sku) }
}

const detail = ({ db, body }: Call) => ok(itemOf(db, body.itemId, body.language))

function checkExpired({ db, body }: Call) {
  const itemIds: unknown[] = Array.isArray(body) ? body : []
  const successProductList = itemIds.map((itemId) => {
    const { title, shopName, categoryName, categoryPath, skuList } = itemOf(db, itemId)
    return {
      itemId: String(itemId),
      title,
      shopName,
      categoryName,
      categoryPath,
      skuList: skuList?.map((sku) => ({ mpSkuId: skuIdOf(sku), properties: sku.properties })),
    }
  })
  return ok({ successProductList, errorProductList: [] } as ExpireCheck)
}

export const items: Feature = {
  mall: {
    '/admin/overSeasTaoBao/traffic-item-get': detail,
    '/admin/overSeasTaoBao/product-get': detail,
    '/admin/overSeasTaoBao/check-product-expire': checkExpired,
  },
}

addVocabulary({
  库存不足: ['Not enough in stock', '在庫不足'],
  商品规格已失效: ['This variant is no longer sold', 'この種類は販売終了しました'],
})
