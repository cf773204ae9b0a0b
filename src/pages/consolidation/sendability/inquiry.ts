import { parseList, parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { withoutChina } from '@/pages/address/regionName'
import { mainApi } from '@/services/mainApi'
import type { RouteQuote, ServiceCountry } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { countryName } from '../quotes/quotes'

const itemKey = 'checkSendPackageItem'
const routesKey = 'checkSendPackageGoodsInfo'

export interface Inquiry {
  name?: string
  type: number
  dest?: string
}

export interface GoodsRow {
  id?: number | string
  itemId?: string
  itemBasicInfo?: { pictUrl?: string; title?: string; categoryId?: number | string; categoryName?: string }
  pricePromotionInfo?: { zkFinalPrice?: number | string; finalPromotionPrice?: number | string }
}

/** Converts a country to an option with its translated name, without "中国" in front of regions. */
export function destinationOption(row: ServiceCountry) {
  // If nothing remains of the shortened name, the full alias is used, and after that the country
  // field.
  const short = withoutChina(row.aliasName)
  const label = countryName(getTransfersTextByKey(short || row.aliasName || row.country))
  return { ...row, label, value: String(row.code || row.country || '') }
}

export const storeInquiry = (inquiry: Inquiry) => memberStorage.setItem(itemKey, JSON.stringify(inquiry))

/**
 * With nothing stored, the inquiry is an empty object, so callers can read its fields without a
 * check.
 */
export const readInquiry = (): { routes: RouteQuote[]; inquiry: Partial<Inquiry> } => ({
  routes: parseList(memberStorage.getItem(routesKey)),
  inquiry: parseRecord<Inquiry>(memberStorage.getItem(itemKey)) ?? {},
})

/**
 * The category from the search result saves a request; the goods' details are loaded only if it is
 * missing.
 */
async function categoryOf(goods: GoodsRow): Promise<{ id: number | string; name?: string }> {
  const { categoryId, categoryName } = goods.itemBasicInfo ?? {}
  if (categoryId) return { id: categoryId, name: categoryName }
  const view: any = await mainApi.getQqlAllDetail({ itemid: goods.id ?? '' })
  const { cid, cname } = view?.model?.tpCatalog ?? {}
  if (!cid) throw new Error('The goods have no category')
  return { id: cid, name: cname }
}

/** Loads the routes for goods of this category, and stores them for the result screen. */
export async function findRoutes(goods: GoodsRow, countryCode: string) {
  const category = await categoryOf(goods)
  // Only the first part of a category path is sent: "A/B" becomes "A".
  const reply = await mainApi.goodsPostCalList({
    cargoTypeCode: '',
    countryCode,
    warehouseCode: '',
    weight: '1',
    goodType: (category.name ?? '').split('/')[0],
    goodCode: String(category.id),
  })
  // Throwing here leaves the stored routes unchanged and tells the caller that there is no route.
  if (!reply?.data?.[0]) throw new Error('No route for these goods')
  memberStorage.setItem(routesKey, JSON.stringify(reply.data))
}
