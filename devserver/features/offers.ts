import type { GoodsProperty, TbGlobalSku } from '../../src/services/mallApi/types'
import { ok, type Call, type Feature } from '../backend'
import { marketItem, filterMarket } from '../seeds/goods'
import { addVocabulary, translateFor } from '../translate'
import { offers as offerRows } from './goods'

/** The details of a 1688 offer. */
export interface OfferRecord {
  offerId: number | string
  subject: string
  productImage?: { images?: string[] }
  /** Price per piece in yuan, by quantity. */
  productSaleInfo?: { priceRangeList?: { startQuantity?: number; price?: string }[]; unit?: string }
  minOrderQuantity?: number
  description?: string
  sellerOpenId?: string
  shopId?: number | string
  shopName?: string
  properties?: GoodsProperty[]
  skuList?: TbGlobalSku[]
}

/** 1688 offers. Offers that are not in this list are computed from their id. */
export const seedOffers = () => ({ offers: [] as OfferRecord[] })

const maxResults = 2000
const colours = ['砖红', '雾蓝']

function computedOffer(id: number, call: Pick<Call, 'headers' | 'origin'>): OfferRecord {
  const { title, titles, price, category, picture, shopId, shopName } = marketItem(id)
  const inLanguage = (text: string) => translateFor(call, text)
  const language = call.headers.locale === 'jp' ? 'ja' : call.headers.locale
  const priceFrom = (startQuantity: number, share: number) => ({
    startQuantity,
    price: (price * share).toFixed(2),
  })
  const image = `${call.origin}/storage${picture}`
  return {
    offerId: id,
    subject: language === 'en' || language === 'ja' ? titles[language] : title,
    productImage: { images: [image] },
    productSaleInfo: {
      priceRangeList: [priceFrom(1, 0.5), priceFrom(10, 0.45), priceFrom(100, 0.4)],
      unit: inLanguage('件'),
    },
    minOrderQuantity: 1,
    description: `<p><img src="${image}" width="790"></p>`,
    sellerOpenId: `seller-${shopId}`,
    shopId,
    shopName,
    properties: [
      { propId: 1, propName: inLanguage('品牌'), valueName: inLanguage(shopName) },
      { propId: 2, propName: inLanguage('产地'), valueName: inLanguage('中国') },
      { propId: 3, propName: inLanguage('类目'), valueName: inLanguage(category.name) },
    ],
    skuList: colours.map((colour, place) => ({
      skuId: id * 10 + place,
      quantity: 500,
      properties: [
        { propId: 1, propName: inLanguage('颜色'), valueId: place + 1, valueName: inLanguage(colour) },
      ],
    })),
  }
}

export const offerOf = (call: Call, offerId: unknown): OfferRecord =>
  call.db.offers.find((offer) => String(offer.offerId) === String(offerId)) ??
  computedOffer(Number(offerId), call)

function searchSellerOffers(call: Call) {
  const { shopId, keyword = '' } = call.param
  const found = filterMarket(keyword, maxResults, { shopId })
  return ok({ data: offerRows(call, keyword, found), totalRecords: found.length })
}

export const offers: Feature = {
  mall: {
    '/admin/alibabaGoods/productSearchQueryProductDetail': (call) => ok(offerOf(call, call.param.offerId)),
    '/admin/alibabaGoods/productSearchQuerySellerOfferList': searchSellerOffers,
  },
}

addVocabulary({ 件: ['pcs', '点'], 类目: ['Category', 'カテゴリ'] })
