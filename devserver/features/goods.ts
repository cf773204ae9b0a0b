import type { AffiliateSearchRow, FavoriteItem } from '../../src/services/mallApi/types'
import { Answer, ok, pageOf, refuse, type Call, type Feature, type Routes } from '../backend'
import { nextId } from '../dates'
import { goodsPictures, marketItem, searchMarket, type MarketItem } from '../seeds/goods'
import { addVocabulary, inLanguageOf } from '../translate'

export const seedGoods = () => ({
  favorites: [] as FavoriteItem[],
  /** Uploaded photos by which goods can be searched. */
  searchPhotos: [] as string[],
})

/** More than anybody scrolls through. */
const total = 2000

const pictureOf = ({ origin }: Call, { picture }: MarketItem) => `${origin}/storage${picture}`

/** The title in the member's language; keyword, page and place show where the row comes from. */
function found(call: Call, keyword: string, page: unknown, size: unknown) {
  const pageNo = Number(page) || 1
  const language = call.headers.locale === 'jp' ? 'ja' : call.headers.locale
  // What the client asks for where a member has searched nothing.
  const word = keyword === '热销商品' ? inLanguageOf(call, keyword) : keyword
  return searchMarket(keyword, pageNo, Number(size) || 20).map((item, index) => {
    const mark = ` · ${word} ${pageNo}-${index + 1}`
    const own = language === 'en' || language === 'ja' ? item.titles[language] : item.title
    return { ...item, mark, title: own + mark, image: pictureOf(call, item) }
  })
}

function searchGlobal(call: Call) {
  const { keyword = '', pageNo, pageSize, language } = call.body
  const rows = found(call, keyword, pageNo, pageSize).map(({ id, mark, image, ...item }) => ({
    itemId: id,
    title: marketItem(id).title + mark,
    mainImageUrl: image,
    price: item.price.toFixed(2),
    inventory: item.sales,
    shopId: item.shopId,
    shopName: item.shopName,
    ...((language === 'en' || language === 'ja') && {
      multiLanguageInfo: { language, title: item.titles[language as 'en' | 'ja'] + mark },
    }),
  }))
  return ok({ data: rows, totalRecord: total })
}

const rebate = (price: number) => (price * 0.08).toFixed(2)

function affiliateRows(call: Call, keyword: string, page: unknown, size: unknown): AffiliateSearchRow[] {
  return found(call, keyword, page, size).map(({ id, title, image, price, sales, shopName, category }) => ({
    id,
    itemId: id,
    itemBasicInfo: {
      title,
      pictUrl: image,
      shopTitle: shopName,
      volume: sales,
      categoryId: category.id,
      categoryName: category.name,
    },
    publishInfo: { incomeInfo: { commissionAmount: rebate(price) } },
    pricePromotionInfo: {
      zkFinalPrice: price.toFixed(2),
      finalPromotionPrice: (price - (price > 50 ? 10 : 0)).toFixed(2),
      finalPromotionPathList: price > 50 ? [{ promotionFee: '10' }] : [],
    },
  }))
}

const pddGoods = (call: Call) =>
  found(call, call.body.keyword ?? '', call.body.pageNo, call.body.pageSize).map((item) => ({
    id: item.id,
    itemId: `sign-${item.id}`,
    type: 'pdd',
    place: 2,
    title: item.title,
    pictUrl: item.image,
    shopName: item.shopName,
    monthSales: item.sales,
    couponAmount: '5',
    couponPrice: (item.price - 5).toFixed(2),
    zkFinalPrice: item.price.toFixed(2),
    estimCommissAmount: rebate(item.price),
  }))

/** Offers of the wholesale marketplace. */
const offers = (call: Call, keyword: string) =>
  found(call, keyword, call.param.beginPage, call.param.pageSize).map((item) => ({
    offerId: item.id,
    subject: item.title,
    imageUrl: item.image,
    monthSold: item.sales,
    priceInfo: { price: (item.price / 2).toFixed(2), consignPrice: (item.price / 2 + 1).toFixed(2) },
  }))

function offer(call: Call) {
  const item = marketItem(Number(call.param.offerId))
  return ok({
    offerId: item.id,
    subject: call.param.country === 'en' ? item.titles.en : item.title,
    productImage: { images: [pictureOf(call, item)] },
    productSaleInfo: { priceRangeList: [{ startQuantity: 1, price: (item.price / 2).toFixed(2) }] },
  })
}

function keepPhoto({ db, param }: Call) {
  if (!param.imageBase64) return refuse('请上传图片')
  return ok({ result: { result: String(db.searchPhotos.push(param.imageBase64)) } })
}

function searchByPhoto(call: Call) {
  const { imageId } = call.param
  if (!call.db.searchPhotos[Number(imageId) - 1]) return refuse('图片不存在')
  return ok({ data: offers(call, `图片${imageId}`), totalRecords: total })
}

const isSame = (one: FavoriteItem, other: FavoriteItem) =>
  one.memberCode === other.memberCode &&
  one.collectType === other.collectType &&
  (one.collectType === 2
    ? String(one.itemShopId) === String(other.itemShopId)
    : String(one.itemId) === String(other.itemId))

const ownFavorites = (call: Call) => {
  const { memberCode } = call.signedIn()
  return call.db.favorites.filter((one) => one.memberCode === memberCode)
}

const favorites: Routes = {
  '/frontserver/favorites/list': (call) => {
    const { collectType, platformType, page, pageSize } = call.body
    const rows = ownFavorites(call).filter(
      (one) => one.collectType === collectType && one.platformType === platformType,
    )
    return ok({ data: pageOf(rows, page, pageSize, 1), total: rows.length })
  },
  '/frontserver/favorites/check': (call) =>
    ok({ isFavorited: ownFavorites(call).some((one) => isSame(one, call.body)) }),
  '/frontserver/favorites/add': (call) => {
    const { memberCode } = call.signedIn()
    const added = { ...call.body, memberCode, id: nextId(), collectNum: 1 }
    if (!call.db.favorites.some((one) => isSame(one, added))) call.db.favorites.unshift(added)
    return ok(true)
  },
  '/frontserver/favorites/remove': (call) => {
    const own = ownFavorites(call)
    call.db.favorites = call.db.favorites.filter((one) => !own.includes(one) || !isSame(one, call.body))
    return ok(true)
  },
}

function picture(text: string) {
  return () => {
    throw new Answer(200, text, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' })
  }
}

export const goods: Feature = {
  main: favorites,
  mall: {
    '/admin/overSeasTaoBao/traffic-item-search': searchGlobal,
    '/admin/qzItem/optimusMaterial': (call) => {
      const { keyword = '', pageNo, pageSize } = call.body
      return ok({ resultList: affiliateRows(call, keyword, pageNo, pageSize), totalRecord: total })
    },
    '/admin/qzItem/tbItemList': (call) => {
      const { keyWord = '', page, pageNo, pageSize } = call.body
      return ok({ resultList: affiliateRows(call, keyWord, page ?? pageNo, pageSize), totalResults: total })
    },
    '/admin/pddGoods/pddDdkGoodsRecommendGet': (call) => ok({ dataList: pddGoods(call), totalRecord: total }),
    '/admin/alibabaGoods/productSearchKeywordQuery': (call) =>
      ok({ data: offers(call, call.param.keyword ?? ''), totalRecords: total }),
    '/admin/alibabaGoods/productSearchOfferRecommend': (call) => ok(offers(call, '热卖')),
    '/admin/alibabaGoods/productSearchQueryProductDetail': offer,
    '/admin/alibabaGoods/productImageUpload': keepPhoto,
    '/admin/alibabaGoods/productSearchImageQuery': searchByPhoto,
  },
  files: Object.fromEntries(
    Object.entries(goodsPictures).flatMap(([path, text]) => [
      [`GET ${path}`, picture(text)],
      // Marketplaces serve smaller copies under such names.
      [`GET ${path}_400x400q50.jpg`, picture(text)],
    ]),
  ),
}

addVocabulary({ 时效稳定: ['Reliable', '安定した日数'], 热销商品: ['Best sellers', '人気商品'] })
