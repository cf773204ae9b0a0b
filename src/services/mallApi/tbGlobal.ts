/*
 * Supplies the requests for goods, cart, purchase orders, refunds and logistics on Taobao and
 * Tmall. Goods requests send the member's language, and the replies are rebuilt so that translated
 * titles and properties replace the originals when they match that language. An item's detail is
 * tried with the full query first and then with a simpler one. Order lists pass through two
 * translation steps, one for sellers' texts and one for status names. Plain and "process" orders
 * have separate endpoints for creating, paying and refunding. Writes that affect orders or gold
 * mark the matching caches as outdated through `stale`.
 */
import { makeBase64CacheKey } from '@/base/cacheKey'
import { localStorage } from '@/base/storage'
import { qzTokenKey } from '@/config/site'
import { currentLanguage, type NonChineseLanguage } from '@/i18n/language'

import type { CacheTag } from '../cacheTags'
import type { ApiResponse, PageList, PageListRequest, PageListResult } from '../response'
import type { Id } from '../mainApi/types'
import { pageFrom1, type RequestOptions } from '../operation'
import { transferKeysConfigToSetMap } from '../translation'
import { goodsSearch } from './goodsSearch'
import { cacheTags, inDisplayCurrency, post, withoutToast, unwrapped } from './rows'
import type {
  CreatedPurchaseOrders,
  ExpireCheck,
  MallCartAddItem,
  MallCartLine,
  PackageTbOrder,
  PurchaseOrderDetails,
  PurchaseOrderPayment,
  PurchaseOrderQuery,
  TbGlobalGoodsItem,
  TbGlobalGoodsQuery,
  TbGlobalItemDetail,
  TbGlobalLogisticsDetail,
  TbGlobalOrderRender,
  TbGlobalOrderRenderQuery,
  TbGlobalPurchaseOrder,
  TbGlobalPurchaseOrderCancel,
  TbGlobalPurchaseOrderRequest,
  TbGlobalRefundListRow,
  TbGlobalRefundRequest,
  TbGlobalSku,
} from './types'

/**
 * Maps the app's language codes to those of the goods endpoints; both 'ja' and 'jp' give 'ja'. The
 * first half of the type makes the compiler demand an entry for each `NonChineseLanguage`, and the
 * second allows a lookup by other codes.
 */
const goodsLanguages: Record<NonChineseLanguage, string> & Record<string, string> = {
  en: 'en',
  ja: 'ja',
  jp: 'ja',
  vi: 'vi',
}
/**
 * Reads the language at each call, so a change takes effect with the next request. For a language
 * without an entry the result is undefined, and comparisons with it must allow for that.
 */
const goodsLanguage = () => goodsLanguages[currentLanguage()] as string | undefined

/**
 * Sets the content type and nothing more: the body is not encoded here.
 */
const asForm = () => ({ 'Content-Type': 'application/x-www-form-urlencoded' })

// Goods

type GoodsSearch = TbGlobalGoodsQuery & { param?: TbGlobalGoodsQuery }

/**
 * Builds the request body and, through `makeBase64CacheKey`, also the key in the URL. Both calls
 * must give the same result for the same query, so keep random or time-dependent values out of it.
 * Example: `{ param: { pageNo: 0, pageSize: 20 } }` becomes `pageNo` 1 and `pageSize` 20, both at
 * the top level and inside `param`, plus the language.
 */
function goodsSearchBody(query: GoodsSearch = {}): GoodsSearch {
  // Works on a copy, as the next line changes the page number and the caller's object must keep
  // its own.
  const param = query.param && { ...query.param }
  // `Number` makes the text '0' count as page 0, too. A missing page number gives NaN and is left
  // out of the correction.
  if (param && Number(param.pageNo) === 0) param.pageNo = 1
  // Later spreads win: a field given at the top level beats the one from `param`, and the
  // corrected copy then replaces the original `param`. Without a `param`, no such key is added.
  return { ...param, ...query, ...(param && { param }), language: goodsLanguage() }
}

/**
 * Shortens a price text in two steps: '12.50' becomes '12.5', and '12.00' first becomes '12.' and
 * then '12'. The first pattern needs a decimal point, so '100' keeps its zeros. Null and undefined
 * give an empty text.
 */
const withoutTrailingZeros = (price: unknown) =>
  String(price ?? '')
    .replace(/(\.\d*?)0+$/, '$1')
    .replace(/\.$/, '')

/**
 * Turns a search row into the common goods format. It expects the price to be shortened already,
 * because `couponPrice` copies it as it is.
 */
function toGoodsItem(row: TbGlobalGoodsItem): TbGlobalGoodsItem {
  // If the row has no translations and the language has no entry, both sides are undefined and
  // compare as equal. The title is then undefined as well, so the original title is still used
  // below.
  const translated =
    row.multiLanguageInfo?.language === goodsLanguage() ? row.multiLanguageInfo?.title : undefined
  return {
    ...row,
    title: translated || row.title,
    couponPrice: row.price,
    pictUrl: row.mainImageUrl,
    image: row.mainImageUrl,
    sales: row.inventory,
    tbGlobal: true,
  }
}

/** Pages are counted from 1. Page 0 returns the first page, too. */
const globalTbGoodsItemList = goodsSearch(
  post<GoodsSearch>(
    (query) =>
      '/admin/overSeasTaoBao/traffic-item-search?transfertw=true&___nf1dkey=' +
      makeBase64CacheKey(goodsSearchBody(query)),
    { read: true, cache: 'traffic-item-search', body: goodsSearchBody },
  ),
  (data): PageListResult<TbGlobalGoodsItem> => {
    // If nothing was found, the list may be missing.
    if (!data.data) return { dataList: [], totalRecord: 0 }
    // A total of 0 counts as missing here and becomes 10,000; the case without results has
    // returned its 0 above.
    const totalRecord = data.totalRecord || 10_000
    // Rows that already have the common format are passed on, and just the total is filled in.
    if (data.dataList) return { ...data, totalRecord }
    // Prices are shortened before the conversion, so that `data` and `dataList` show the same
    // text.
    const rows = data.data.map((row: TbGlobalGoodsItem) => ({
      ...row,
      price: withoutTrailingZeros(row.price),
    }))
    return { ...data, data: rows, dataList: rows.map(toGoodsItem), totalRecord }
  },
)

/**
 * The full detail query. Its error toast is suppressed because `globalTbGoodsItemDetail` can still
 * succeed with the simpler query.
 */
const fetchDetail = post<object, TbGlobalItemDetail>(
  '/admin/overSeasTaoBao/traffic-item-get?transfertw=true',
  {
    read: true,
    // `withoutToast` replaces the caller's whole `param`, so values needed by this endpoint have
    // to be at the top level of the input.
    body: (input) => ({ ...withoutToast(input), language: goodsLanguage() }),
  },
)

/** Replaces title, properties and SKUs by the seller's translations into the member's language. */
function inGoodsLanguage(detail: TbGlobalItemDetail): TbGlobalItemDetail {
  const { language, title, properties, skuProperties } = detail.multiLanguageInfo ?? {}
  // The test for a missing language is needed on its own: for a member whose language has no
  // entry, undefined would equal undefined and untagged texts would pass as translations.
  if (!language || language !== goodsLanguage()) return detail
  // Keys are converted to text because an id may be a number in one list and a text in the other:
  // 12 and '12' must meet. Without `skuProperties` the map is empty.
  const translated = new Map(skuProperties?.map((sku) => [String(sku.sku_id), sku.properties]))
  // Falls back field by field, so a partial translation is enough: an empty title, an empty
  // property list or a SKU missing from the map keeps the original.
  return {
    ...detail,
    title: title || detail.title,
    properties: properties?.length ? properties : detail.properties,
    skuList: detail.skuList?.map((sku) => ({
      ...sku,
      properties: translated.get(String(sku.sku_id)) ?? sku.properties,
    })),
  }
}

/**
 * Brings the SKUs of the simple query to the field names of the full one. Existing underscore
 * names win, and the camel-case ones fill in when those are empty or 0. The original fields stay
 * in the result.
 */
const withFullSku = (sku: TbGlobalSku): TbGlobalSku => ({
  ...sku,
  sku_id: sku.sku_id || sku.skuId,
  promotion_price: sku.promotion_price || sku.promotionPrice,
  properties: sku.properties?.map((property) => ({ ...property, valueDesc: property.valueName })),
})

/**
 * Makes the simple reply usable where the full detail is expected, and marks it with
 * `simpleDetail`. If the reply has no data, the result still contains an object with just that
 * mark, so test `success` and not `data`.
 */
function completeSimpleDetail(reply: ApiResponse<TbGlobalItemDetail>): ApiResponse<TbGlobalItemDetail> {
  // A new object, so the assignments below do not alter `reply.data`.
  const detail = { ...reply.data, simpleDetail: true } as TbGlobalItemDetail
  // A detail that brings its own `picUrls`, even an empty list, keeps its SKUs as they are.
  if (!detail.picUrls && detail.skuList) {
    // One entry per SKU in the same order, with an empty text for a missing picture, so that
    // picture 2 still belongs to SKU 2.
    detail.picUrls = detail.skuList.map((sku) => sku.picUrl ?? '')
    detail.skuList = detail.skuList.map(withFullSku)
  }
  return { ...reply, data: detail }
}

/**
 * Serves both as an operation of its own and as the second attempt of `globalTbGoodsItemDetail`.
 */
const tbGlobalProductGet = post<object, TbGlobalItemDetail>('/admin/overSeasTaoBao/product-get', {
  read: true,
  headers: asForm,
  complete: completeSimpleDetail,
})

/**
 * Loads an item with the full query and falls back to the simple one on an error response or a
 * rejection. Callers can tell the two results apart by `simpleDetail`.
 */
async function globalTbGoodsItemDetail(
  input: { itemId: Id; itemResource?: string; param?: { hideToastTip?: boolean } },
  settings?: RequestOptions,
): Promise<ApiResponse<TbGlobalItemDetail>> {
  try {
    const reply = await fetchDetail(input, settings)
    // Success without data is returned as it is and does not trigger the second query. The
    // translation runs inside the `try`, so an exception there leads to the fallback, too.
    if (reply.success) return { ...reply, data: reply.data && inGoodsLanguage(reply.data) }
    // An error response does not throw, so it is logged here before the code goes on to the simple
    // query.
    console.warn('The full goods detail failed to load:', reply.msg)
  } catch {
    // The request layer has logged the error. The simpler query may still work.
  }
  // Outside the `try`: if this request fails as well, the caller gets its error. The input is
  // passed on unchanged, so the caller's own `hideToastTip` applies to this attempt.
  return tbGlobalProductGet(input, settings)
}

// Purchase orders

/**
 * Loads pages of purchase orders. Sellers' texts and the back end's own vocabulary are translated by separate requests.
 */
function orderPages(path: string, cache: CacheTag) {
  // Each of the two order lists passes its own cache tag, so their pages are stored separately.
  const fetchPage = post<PurchaseOrderQuery, PageListResult<TbGlobalPurchaseOrder>>(path, {
    read: true,
    cache,
    // Copies the fields of `param` to the top level, where those of the query itself win. The page
    // comes from `query.pageNo` and moves from counting from 0 to counting from 1: 0 is sent as 1.
    // Without it null is sent, even if `param` has a page number.
    body: (query) => ({
      ...query?.param,
      ...query,
      pageNo: query?.pageNo === undefined ? null : query.pageNo + 1,
    }),
    complete: inDisplayCurrency,
    translate: [
      ['data.dataList', 'detailResults', 'title'],
      ['data.dataList', 'detailResults', 'spec'],
      ['data.dataList', 'shopName'],
      ['data.dataList', 'remark'],
    ],
  })
  // Kept apart from the paths above because these names are the back end's vocabulary: the
  // system-text flag holds for a whole translation request and must not cover sellers' texts.
  const statusNames = [
    ['data.dataList', 'orderStatusName'],
    ['data.dataList', 'statusName'],
  ]
  // The page has to arrive before its status names can be translated. With `untranslated`, the
  // second step gets an empty list of paths, and `settings` also goes to `fetchPage`.
  return async (query?: PurchaseOrderQuery, settings?: RequestOptions) =>
    transferKeysConfigToSetMap(
      { transferKeysConfig: settings?.untranslated ? [] : statusNames, isSystemText: 1 },
      await fetchPage(query, settings),
    )
}

/**
 * Shared by both order detail queries. `withoutToast` overwrites `param`, so the order ids must be
 * at the top level of the input. The paths are generated per address part, for example
 * 'data.purchaseOrders' with 'receiver.city'.
 */
const orderDetailRow = {
  read: true,
  body: withoutToast,
  complete: inDisplayCurrency,
  translate: ['address', 'city', 'country', 'district', 'state'].map((part) => [
    'data.purchaseOrders',
    `receiver.${part}`,
  ]),
  systemText: 1,
} as const

/**
 * For the order previews. Unavailable SKUs can be listed in `data` and again in its `convertData`,
 * so the reasons are translated in both places. The converted amounts are not merged here: callers
 * find them under `convertData`.
 */
const priceRow = {
  read: true,
  translate: ['data', 'data.convertData'].map((place) => [`${place}.unavailableSkuList`, 'reason']),
  systemText: 1,
} as const

/**
 * Shared by the refund forms of plain and process orders. A path with one part, such as
 * 'data.itemTitle', names a text directly, while two parts name a list and the field in its rows.
 */
const refundTemplateRow = {
  read: true,
  translate: [['data.reasons', 'name'], ['data.itemTitle'], ['data.feeTip']],
}

/**
 * Returns a function, since the currency is known only when the request is made. 'USD' gives
 * `?appCurrencyCode=USD`, and a missing currency leaves the value empty. `path` must not contain a
 * query string of its own, because the question mark is added here.
 */
const inCurrency = (path: string) => (input?: { appCurrencyCode?: string }) =>
  `${path}?appCurrencyCode=${input?.appCurrencyCode ?? ''}`

/** Goods, cart and purchase orders on Taobao and Tmall. */
export const tbGlobalOperations = {
  globalTbGoodsItemList,
  globalTbGoodsItemDetail,
  tbGlobalProductGet,
  tbGlobalUploadImage: post<{ base64Image: string }, string>('/admin/overSeasTaoBao/upload-image', {
    headers: asForm,
  }),
  tbGlobalSearchByImage: post<{ imageId: string }, any[]>(
    '/admin/overSeasTaoBao/traffic-item-img-search?transfertw=true',
    { read: true },
  ),
  tbGlobalCheckProductExpire: post<Id[], ExpireCheck>('/admin/overSeasTaoBao/check-product-expire', {
    read: true,
    translate: [
      ['data.successProductList', 'categoryPath'],
      ['data.successProductList', 'categoryName'],
      ['data.successProductList', 'shopName'],
      ['data.errorProductList', 'errorMessage'],
    ],
  }),

  tbGlobalItemsToCartList: post<
    { param: { pageNo: number; origin: 1 | 2; pageSize: number | string } },
    PageListResult<MallCartLine>
  >('/admin/mallShoppingCart/list', { read: true, translate: [['data.dataList', 'shopNick']] }),
  tbGlobalAddItemsToCart: post<{ param: MallCartAddItem[] }>('/admin/mallShoppingCart/add'),
  tbGlobalItemsInCartModify: post<{ param: { dealerItemSkuId: Id; quantity: number } }>(
    '/admin/mallShoppingCart/modify',
  ),
  tbGlobalItemsInCartDelete: post<{ param: { itemSkuId: Id }[] }>('/admin/mallShoppingCart/delete'),

  tbGlobalPurchaseOrderRender: post<Partial<TbGlobalOrderRenderQuery>, TbGlobalOrderRender>(
    '/admin/overSeasTaoBao/purchase-order-render',
    priceRow,
  ),
  tbGlobalPurchaseOrderRender2: post<TbGlobalOrderRenderQuery, TbGlobalOrderRender>(
    inCurrency('/admin/overSeasTaoBao/purchase-order-render2'),
    priceRow,
  ),
  createGlobalTbGoodsOrder: post<TbGlobalPurchaseOrderRequest, CreatedPurchaseOrders>(
    '/admin/overSeasTaoBao/purchase-order-create',
    { stale: cacheTags.purchases },
  ),
  createGlobalTbGoodsOrder2: post<TbGlobalPurchaseOrderRequest, CreatedPurchaseOrders>(
    inCurrency('/admin/overSeasTaoBao/purchase-order-create2'),
    { stale: cacheTags.purchases },
  ),
  // For orders whose preview or record has `process: "true"`.
  createGlobalTbGoodsOrderProcess: post<TbGlobalPurchaseOrderRequest, CreatedPurchaseOrders | Id[]>(
    '/admin/overSeasTaoBao/process-purchase-order-create',
    { stale: cacheTags.purchases },
  ),
  createGlobalTbGoodsOrderProcess2: post<TbGlobalPurchaseOrderRequest, CreatedPurchaseOrders | Id[]>(
    inCurrency('/admin/overSeasTaoBao/process-purchase-order-create2'),
    { stale: cacheTags.purchases },
  ),
  tbGlobalPurchaseOrderBatchPay: post<PurchaseOrderPayment>('/admin/overSeasTaoBao/purchase-order-batchPay', {
    body: withoutToast,
    translate: [['msg']],
    systemText: 1,
    stale: [...cacheTags.purchases, ...cacheTags.gold],
  }),
  tbGlobalPurchaseOrderBatchPayProcess: post<PurchaseOrderPayment>(
    '/admin/overSeasTaoBao/process-purchase-order-batchPay',
    { stale: [...cacheTags.purchases, ...cacheTags.gold] },
  ),
  cancelGlobalTbGoodsOrder: post<TbGlobalPurchaseOrderCancel>('/admin/overSeasTaoBao/purchase-order-cancel', {
    stale: [...cacheTags.purchases, ...cacheTags.gold],
  }),

  getGlobalTbGoodsOrderList: orderPages(
    '/admin/overSeasTaoBao/overseas-order-query?untransfer=true',
    'overseasOrderQueryPlain',
  ),
  getGlobalTbGoodsOrderList2: orderPages(
    '/admin/overSeasTaoBao/overseas-order-query2?untransfer=true',
    'overseasOrderQuery',
  ),
  getTbOrgDetailData: post<object, PurchaseOrderDetails>(
    '/admin/overSeasTaoBao/purchase-order-query',
    orderDetailRow,
  ),
  getTbOrgDetailData2: post<{ outerPurchaseId?: Id; purchase_ids?: Id | Id[] }, PurchaseOrderDetails>(
    '/admin/overSeasTaoBao/purchase-order-query2',
    orderDetailRow,
  ),
  getPackageTbOrderList: post<PageListRequest, PageList<PackageTbOrder>>(
    '/admin/overSeasTaoBao/overSeasOrderPackagePageList',
    {
      read: true,
      cache: 'getPackageListCacheData',
      // Reads the token when the body is built, not when the module loads, so a sign-in in between
      // is taken into account. It follows the spread and thus replaces an `authorization` field in
      // the query.
      body: (query) => ({ ...pageFrom1(query), authorization: localStorage.getItem(qzTokenKey) }),
      translate: [
        ['data.list', 'detailResults', 'title'],
        ['data.list', 'detailResults', 'spec'],
        ['data.list', 'shopName'],
      ],
    },
  ),
  getLogisticsDetail: post<{ purchaseOrderLineId: Id }, { pnmLogisticsDetails?: TbGlobalLogisticsDetail[] }>(
    '/admin/overSeasTaoBao/purchase-order-getLogisticsDetail',
    {
      read: true,
      translate: [
        ['data.pnmLogisticsDetails', 'logisticsDesc'],
        ['data.pnmLogisticsDetails', 'logisticsGoods', 'title'],
        ['data.pnmLogisticsDetails', 'logisticsGoods', 'property'],
        ['data.pnmLogisticsDetails', 'logisticsPartner', 'company'],
        ['data.pnmLogisticsDetails', 'logisticsTraces', 'standerdDesc'],
        ['data.pnmLogisticsDetails', 'logisticsTraces', 'facilityName'],
        ['data.pnmLogisticsDetails', 'logisticsTraces', 'statusDesc'],
      ],
    },
  ),
  queryOrderStatistics: post<void, Record<string, any>>('/admin/overSeasTaoBao/order-statistics', {
    read: true,
  }),

  getGlobalTbGoodsRefundRender: post('/admin/overSeasTaoBao/refund-order-render', refundTemplateRow),
  getGlobalTbProcessRefundOrderRender: post(
    '/admin/overSeasTaoBao/process-refund-order-render',
    refundTemplateRow,
  ),
  submitGlobalTbGoodsRefundOrder: post<TbGlobalRefundRequest>('/admin/overSeasTaoBao/refund-order-submit', {
    stale: cacheTags.purchases,
  }),
  submitGlobalTbGoodsProcessRefundOrder: post<TbGlobalRefundRequest>(
    '/admin/overSeasTaoBao/process-refund-order-submit',
    { stale: cacheTags.purchases },
  ),
  getGlobalTbGoodsRefundList: post<
    PageListRequest<{ status?: string }>,
    PageListResult<TbGlobalRefundListRow>
  >('/admin/overSeasTaoBao/refund-order-queryList', {
    read: true,
    body: unwrapped,
    translate: [
      ['data.dataList', 'itemTitle'],
      ['data.dataList', 'supplierNick'],
      ['data.dataList', 'remark'],
    ],
  }),
  getGlobalTbGoodsRefundDetail: post<{ refundId: Id }>('/admin/overSeasTaoBao/refund-order-query', {
    read: true,
    translate: [['data.itemTitle'], ['data.supplierNick'], ['data.refundReason'], ['data.remark']],
  }),
  modifyGlobalTbGoodsRefund: post('/admin/overSeasTaoBao/refund-order-modify', {
    stale: cacheTags.purchases,
  }),
  cancelGlobalTbGoodsRefund: post('/admin/overSeasTaoBao/refund-order-cancel', {
    stale: cacheTags.purchases,
  }),
  getGlobalTbStoreRefundMessageList: post('/admin/overSeasTaoBao/refund-message-query', { read: true }),
  submitGlobalTbStoreRefundMessage: post('/admin/overSeasTaoBao/refund-message-submit'),
  queryGlobalTbLogisticsOrderRender: post('/admin/overSeasTaoBao/logistics-order-render', {
    read: true,
    translate: [['data.companies', 'name']],
  }),
  submitGlobalTbLogisticsOrder: post<{ refundId: Id; companyId?: string; trackingNumber: string }>(
    '/admin/overSeasTaoBao/logistics-order-submit',
    { stale: cacheTags.purchases },
  ),
}
