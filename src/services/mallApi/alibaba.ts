/*
 * Supplies the requests for finding goods on 1688 and for previewing, placing, paying, cancelling
 * and refunding purchase orders there. The goods searches go through `search`, which joins a
 * request with a function that turns the raw offers into the common row format; `goodsSearch`
 * wraps both, so a failure ends in an empty page instead of a rejection. Order lists and the
 * second versions of the preview and the detail show amounts in the display currency and name the
 * texts to translate. Writes mark cached purchases as outdated, and paying or cancelling marks the
 * gold balance, too.
 */
import type { PageListRequest, PageListResult } from '../response'
import type { Amount, Id } from '../mainApi/types'
import { goodsSearch } from './goodsSearch'
import { cacheTags, inDisplayCurrency, post } from './rows'
import type {
  AlibabaOrderRequest,
  AlibabaPurchaseOrder,
  AlibabaRefundRequest,
  AlibabaSearchQuery,
  AlibabaSearchRow,
} from './types'

// Goods

interface Offer {
  /**
   * The searches name the same things differently, so every field is optional. The id may come in
   * one of three fields, and the row builders below decide which one wins.
   */
  id?: Id
  itemId?: Id
  offerId?: Id
  subject?: string
  title?: string
  imageUrl?: string
  pictUrl?: string
  mainImageUrl?: string
  monthSold?: Amount
  price?: Amount
  /**
   * `price` feeds the keyword, recommendation and seller rows, `consignPrice` the image search
   * rows.
   */
  priceInfo?: { price?: Amount; consignPrice?: Amount }
}

/**
 * Renames an offer's fields to those of the common goods rows. The offer is spread first, so the
 * renamed fields replace equal names in it: `title` comes from `subject` and `pictUrl` from
 * `imageUrl`. An offer with `itemId` 7, `subject` 'Cup' and a price of '3.5' becomes a row with
 * `id` 7, `title` 'Cup' and `couponPrice` '3.5'. `scrollId` belongs to the page and is copied to
 * its rows.
 */
const toSearchRow = (offer: Offer, scrollId?: string): AlibabaSearchRow => ({
  ...offer,
  id: offer.id || offer.itemId,
  scrollId,
  openType: '1688',
  title: offer.subject,
  pictUrl: offer.imageUrl,
  monthSales: offer.monthSold,
  couponPrice: offer.priceInfo?.price,
})

/**
 * Used for keyword results and recommendations. Do not pass it directly to `map`: the index would
 * arrive as `scrollId`. That is why the recommendations, which have no `scrollId`, wrap it in an
 * arrow function.
 */
const toKeywordRow = (offer: Offer, scrollId?: string) => ({ ...toSearchRow(offer, scrollId), place: 5 })

/**
 * The price has to follow the spread, because `toSearchRow` has already set `couponPrice` from the
 * other price field.
 */
const toImageRow = (offer: Offer, scrollId?: string) => ({
  ...toSearchRow(offer, scrollId),
  couponPrice: offer.priceInfo?.consignPrice,
})

/**
 * Seller offers vary more in their field names, so this builder has fallbacks where `toSearchRow`
 * reads one field. It takes a single parameter and can be given to `map` as it is.
 */
function toSellerRow(offer: Offer): AlibabaSearchRow {
  // `||` also skips 0 and empty text. The winner is written to both `id` and `itemId`, so the two
  // agree in the finished row.
  const id = offer.offerId || offer.id || offer.itemId
  // Prefers `imageUrl`, whereas `pictUrl` below prefers the offer's own `pictUrl`. With `pictUrl`
  // 'a' and `imageUrl` 'b', the row has `pictUrl` 'a' and `image` 'b'.
  const image = offer.imageUrl || offer.pictUrl || offer.mainImageUrl
  return {
    ...offer,
    id,
    itemId: id,
    openType: '1688',
    title: offer.subject || offer.title,
    pictUrl: offer.pictUrl || offer.imageUrl || offer.mainImageUrl,
    imageUrl: image,
    image,
    monthSales: offer.monthSold,
    couponPrice: offer.priceInfo?.price || offer.price,
  }
}

/**
 * `name` is the last part of the path. `toPage` receives the reply's `data` when there is some,
 * and returns `undefined` for a format it does not handle, which leads to an empty page. If it
 * throws, the result is an empty page as well, without `success`.
 */
const search = (name: string, toPage: (data: any) => PageListResult<AlibabaSearchRow> | undefined) =>
  goodsSearch(post<AlibabaSearchQuery>(`/admin/alibabaGoods/${name}?transfertw=true`, { read: true }), toPage)

/**
 * Tells unconverted offers from a page that already has a `dataList`. An empty `data` array counts
 * as raw, too, and gives a page with no rows. `data` itself needs no null check, as `goodsSearch`
 * does not call the converters without it.
 */
const isRawPage = (data: any) => data.data && !data.dataList

// Purchase orders

/** Returns the paths of the sellers' texts in an order, or in the orders of a list, at the path `place`. */
const orderTexts = (place: string) => [
  [place, 'detailResults', 'title'],
  [place, 'detailResults', 'spec'],
  [place, 'warehouseName'],
]
/**
 * Shared by both order lists. Each of them adds a cache name of its own, so that their replies are
 * kept apart.
 */
const listRow = { read: true, complete: inDisplayCurrency, translate: orderTexts('data.dataList') }

/** Goods and purchase orders on 1688. */
export const alibabaOperations = {
  productSearchKeywordQuery: search('productSearchKeywordQuery', (data) =>
    isRawPage(data)
      ? {
          ...data,
          dataList: data.data.map((offer: Offer) => toKeywordRow(offer, data.scrollId)),
          totalRecord: data.totalRecord || data.totalRecords || undefined,
        }
      : undefined,
  ),
  productSearchImageQuery: search('productSearchImageQuery', (data) =>
    isRawPage(data)
      ? {
          ...data,
          dataList: data.data.map((offer: Offer) => toImageRow(offer, data.scrollId)),
          totalRecord: data.totalRecord || data.totalRecords || 10_000,
        }
      : undefined,
  ),
  // The response has the array of offers itself as `data`.
  productSearchOfferRecommend: search('productSearchOfferRecommend', (offers) =>
    Array.isArray(offers)
      ? { dataList: offers.map((offer) => toKeywordRow(offer)), totalRecord: offers.length }
      : undefined,
  ),
  productSearchQuerySellerOfferList: search('productSearchQuerySellerOfferList', (data) =>
    isRawPage(data)
      ? {
          ...data,
          dataList: data.data.map(toSellerRow),
          totalRecord: data.totalRecord || data.totalRecords || 10_000,
        }
      : data,
  ),
  productSearchKeywordSNQuery: post('/admin/alibabaGoods/productSearchKeywordSNQuery', { read: true }),
  get1688ItemsByShopEESrc: post('/admin/alibabaGoods/alibabaCpsSimilarOfferSearch', { read: true }),
  productImageUpload: post<
    { param: { imageBase64: string; outMemberId?: string } },
    { result?: { result?: string } }
  >('/admin/alibabaGoods/productImageUpload?transfertw=true'),
  productSearchQueryProductDetail: post<{
    /**
     * `hideToastTip` belongs inside `param`, next to the offer's id, not at the top level.
     */
    param: { offerId: Id; country: string; outMemberId?: string; hideToastTip?: boolean }
  }>('/admin/alibabaGoods/productSearchQueryProductDetail?transfertw=true', { read: true }),

  createOrderPreview: post('/admin/alibabaGoods/createOrderPreview', { read: true }),
  createOrderPreview2: post<
    { param: { cargoParamList: object[]; addressParam: object } },
    { orderPreviewResuslt?: any }
  >('/admin/alibabaGoods/createOrderPreview2', {
    read: true,
    complete: inDisplayCurrency,
    translate: [['data.orderPreviewResuslt.unavailableSkuList', 'reason']],
    systemText: 1,
  }),
  newCreate1688Order: post('/admin/alibabaGoods/createCrossOrder', { stale: cacheTags.purchases }),
  newCreate1688Order2: post<AlibabaOrderRequest>(
    (order) => `/admin/alibabaGoods/createCrossOrder2?appCurrencyCode=${order?.appCurrencyCode ?? ''}`,
    { stale: cacheTags.purchases },
  ),
  queryQzOrderAlibaba: post<PageListRequest, PageListResult<AlibabaPurchaseOrder>>(
    '/admin/alibabaGoods/queryQzOrderAlibaba',
    { ...listRow, cache: 'queryQzOrderAlibaba' },
  ),
  queryQzOrderAlibaba2: post<PageListRequest, PageListResult<AlibabaPurchaseOrder>>(
    '/admin/alibabaGoods/queryQzOrderAlibaba2',
    { ...listRow, cache: 'queryQzOrderAlibaba2' },
  ),
  alibabaTradeGetBuyerView: post('/admin/alibabaGoods/alibabaTradeGetBuyerView', { read: true }),
  alibabaTradeGetBuyerView2: post<{ param: { orderId: Id; webSite: '1688'; includeFields: null } }>(
    '/admin/alibabaGoods/alibabaTradeGetBuyerView2',
    { read: true, complete: inDisplayCurrency, translate: orderTexts('data') },
  ),
  alibabaTradePayProtocolPayPreparePay: post<{
    /**
     * `payChannel` is typed as null so that callers send the key explicitly: JSON keeps a null
     * field but drops an undefined one.
     */
    param: { orderId: Id; payChannel: null; payAmount?: Amount }
  }>('/admin/alibabaGoods/alibabaTradePayProtocolPayPreparePay', {
    stale: [...cacheTags.purchases, ...cacheTags.gold],
  }),
  alibabaTradeCancel: post<{ param: { webSite: '1688'; tradeID: Id; cancelReason: string; remark: string } }>(
    '/admin/alibabaGoods/alibabaTradeCancel',
    { stale: [...cacheTags.purchases, ...cacheTags.gold] },
  ),
  qzOrderAlibabaCreateRefund: post<{ param: { orderIdAlibaba: Id; buyerRemark: string } }>(
    '/admin/alibabaGoods/qzOrderAlibabaCreateRefund',
    { stale: cacheTags.purchases },
  ),
  qzOrder1688CreateRefund: post<{ param: AlibabaRefundRequest }>('/admin/alibabaGoods/createRefund', {
    stale: cacheTags.purchases,
  }),
  alibabaTradeGetRefundReasonList: post<
    { param: { orderId: Id; orderEntryIds: Id[]; goodsStatus: string } },
    { reasons?: { id: Id; name: string }[] }
  >('/admin/alibabaGoods/alibabaTradeGetRefundReasonList', { read: true }),
}
