/*
 * Answers keyword and photo searches for two marketplaces with generated goods, and serves their
 * pictures. Keyword searches go through searchResults, which pages, translates and marks the items
 * before globalRow or offers gives them the shape of the marketplace. Uploaded photos are kept in
 * db.searchPhotos, and a later photo search refers to them by position.
 */
import { CustomResponse, ok, pageOf, fail, type Call, type Feature } from '../backend'
import {
  goodsPictures,
  marketItem,
  itemsOfKind,
  filterMarket,
  searchMarket,
  type MarketItem,
} from '../seeds/goods'
import { addVocabulary } from '../translate'

/**
 * A photo's id is its position counted from 1, so entries must not be removed or reordered.
 */
export const seedGoods = () => ({
  /** Photos that members have uploaded for a photo search. */
  searchPhotos: [] as string[],
})

/** Number of results of every search: more than anybody scrolls through. */
export const totalResults = 2000

const pictureOf = ({ origin }: Call, { picture }: MarketItem) => `${origin}/storage${picture}`

/** The title of an item in the member's language. */
export function titleOf({ headers }: Call, { title, titles }: MarketItem): string {
  // The client's locale jp corresponds to the key ja. Locales other than English and Japanese get
  // the original title.
  const language = headers.locale === 'jp' ? 'ja' : headers.locale
  return language === 'en' || language === 'ja' ? titles[language] : title
}

/**
 * Matches the default keywords, which the client sends if the member has neither searched nor selected any interests.
 */
const defaultKeywords = /^$|热销|热卖|爆款|熱銷|人気商品|ホット商品|^Hot( Products)?$/
/**
 * A keyword found among the interests of any member also counts as no search, so its results carry
 * no suffix.
 */
const isSearch = ({ db }: Call, keyword: string) =>
  !defaultKeywords.test(keyword) && !db.likes.some(({ likeTypes }) => likeTypes?.split(',').includes(keyword))

/** Adds the keyword, the page and the position to the titles of search results, so that tests can recognise them. */
export function searchResults(
  call: Call,
  keyword: string,
  page: unknown,
  size: unknown,
  filteredItems?: MarketItem[],
) {
  // A missing, zero or non-numeric page becomes 1.
  const pageNo = Number(page) || 1
  // A filtered list is complete and has to be cut into pages here, while searchMarket delivers
  // just the requested page.
  const items = filteredItems
    ? pageOf(filteredItems, pageNo, size || 20, 1)
    : searchMarket(keyword, pageNo, Number(size) || 20)
  const isSearched = isSearch(call, keyword)
  return items.map((item, index) => {
    // The third result on page 2 for 杯子 gets " · 杯子 2-3".
    const suffix = isSearched ? ` · ${keyword} ${pageNo}-${index + 1}` : ''
    // Spreads into a new object so that the market item keeps its own title. The suffix is also
    // returned separately for globalRow.
    return { ...item, suffix, title: titleOf(call, item) + suffix, image: pictureOf(call, item) }
  })
}

/**
 * Looks the original title up again by id, because searchResults has already translated and marked
 * item.title; using that would add the suffix twice. The translation goes into multiLanguageInfo,
 * chosen by the language in the body instead of the locale header.
 */
function globalRow(call: Call, item: MarketItem, suffix: string) {
  const { language } = call.body
  return {
    itemId: item.id,
    title: marketItem(item.id).title + suffix,
    mainImageUrl: pictureOf(call, item),
    price: item.price.toFixed(2),
    inventory: item.sales,
    shopId: item.shopId,
    shopName: item.shopName,
    ...((language === 'en' || language === 'ja') && {
      multiLanguageInfo: { language, title: item.titles[language as 'en' | 'ja'] + suffix },
    }),
  }
}

function searchGlobal(call: Call) {
  const { keyword = '', pageNo, pageSize, sort, filters = [], shopId } = call.body
  // Filters look like min_price:1500, in hundredths, which gives 15. An absent filter gives
  // undefined.
  const priceLimit = (name: string) => {
    const filter = (filters as string[]).find((one) => one.startsWith(`${name}:`))
    return filter && Number(filter.split(':')[1]) / 100
  }
  const options = { sort, shopId, minPrice: priceLimit('min_price'), maxPrice: priceLimit('max_price') }
  // A price limit of 0 counts as not set.
  const isPlain = !Object.values(options).some(Boolean)
  // With options, the whole filtered list is needed so that totalRecord is its real length;
  // otherwise the fixed total is reported.
  const all = isPlain ? undefined : filterMarket(keyword, totalResults, options)
  const rows = searchResults(call, keyword, pageNo, pageSize, all).map((item) =>
    globalRow(call, item, item.suffix),
  )
  return ok({ data: rows, totalRecord: all ? all.length : totalResults })
}

/** Search results at 1688, where goods cost half as much as at Taobao. */
export const offers = (call: Call, keyword: string, filteredItems?: MarketItem[]) =>
  searchResults(call, keyword, call.param.beginPage, call.param.pageSize, filteredItems).map((item) => ({
    offerId: item.id,
    subject: item.title,
    imageUrl: item.image,
    monthSold: item.sales,
    priceInfo: { price: (item.price / 2).toFixed(2), consignPrice: (item.price / 2 + 1).toFixed(2) },
  }))

function storePhoto({ db, param }: Call) {
  if (!param.imageBase64) return fail('请上传图片')
  // push returns the new length, so the first photo gets id "1"; searchByPhoto subtracts 1 again.
  return ok({ result: { result: String(db.searchPhotos.push(param.imageBase64)) } })
}

function searchByPhoto(call: Call) {
  const { imageId } = call.param
  // An id that is not a number yields no entry either and fails here. The photo only has to exist;
  // its content does not affect these results.
  if (!call.db.searchPhotos[Number(imageId) - 1]) return fail('图片不存在')
  return ok({ data: offers(call, `图片${imageId}`), totalRecords: totalResults })
}

/** Stores a photo. Its length decides which kind of goods the search finds. */
function storeSearchPhoto({ db, body }: Call) {
  if (!body.base64Image) return fail('请上传图片')
  return ok(String(db.searchPhotos.push(body.base64Image)))
}

function searchGlobalByPhoto(call: Call) {
  const photo = call.db.searchPhotos[Number(call.body.imageId) - 1]
  if (!photo) return fail('图片不存在')
  // Returns the items of that kind in one piece, without pages or a total.
  return ok(itemsOfKind(photo.length).map((item) => globalRow(call, item, ` · 图片${call.body.imageId}`)))
}

/**
 * Binds the SVG text when the route is registered and throws it as the response on each request.
 * Clients may cache it for an hour.
 */
function picture(text: string) {
  return () => {
    throw new CustomResponse(200, text, { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' })
  }
}

/**
 * The recommendations use 热卖, one of the default keywords, so their titles stay unmarked.
 */
export const goods: Feature = {
  mall: {
    '/admin/overSeasTaoBao/traffic-item-search': searchGlobal,
    '/admin/overSeasTaoBao/upload-image': storeSearchPhoto,
    '/admin/overSeasTaoBao/traffic-item-img-search': searchGlobalByPhoto,
    '/admin/alibabaGoods/productSearchKeywordQuery': (call) =>
      ok({ data: offers(call, call.param.keyword ?? ''), totalRecords: totalResults }),
    '/admin/alibabaGoods/productSearchOfferRecommend': (call) => ok(offers(call, '热卖')),
    '/admin/alibabaGoods/productImageUpload': storePhoto,
    '/admin/alibabaGoods/productSearchImageQuery': searchByPhoto,
  },
  files: Object.fromEntries(
    Object.entries(goodsPictures).flatMap(([path, text]) => [
      [`GET ${path}`, picture(text)],
      // Thumbnail: marketplaces add its size to the file name.
      [`GET ${path}_400x400q50.jpg`, picture(text)],
    ]),
  ),
}

addVocabulary({ 时效稳定: ['Reliable', '安定した日数'] })
