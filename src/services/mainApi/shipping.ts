/*
 * Declares the requests for shipping orders, their payment, the quotations and the routes with the
 * rules of their countries. Most are plain declarations, but some replies need more work. An
 * order's details are loaded first and then translated in separate groups, and creating an order
 * starts a background task that loads it again and stores its goods as interests through
 * `frontOperations`. Payments of the second version share a builder that rewrites one message of
 * the back end. The shop id is read when a request is made, so paths and bodies that contain it
 * are functions.
 */
import { parseJson } from '@/base/json'
import { getShopId } from '@/config/site'
import { $t } from '@/i18n/language'

import type { ApiResponse, PageList, PageListResult } from '../response'
import type { RequestOptions } from '../operation'
import { transferKeysConfigToSetMap } from '../translation'
import { frontOperations } from './front'
import { cacheTags, post } from './rows'
import type {
  CreatedOrderInfo,
  CreateOrderData,
  DestinationCountry,
  Id,
  LogisticService,
  MemberSummary,
  OrderLineSnapshot,
  OrderQuery,
  OrderStatistics,
  ParcelOrder,
  PayResponseData,
  PaySnapshot,
  PurchaseOrderPayRequest,
  Quotation,
  QuoteQuery,
  QuoteRequest,
  RouteChoice,
  RouteQuote,
  ServiceAttrOption,
  ServiceCountry,
  ServiceProduct,
  ShippingOrderPayRequest,
  UserCoupon,
  WaybillTrajectory,
} from './types'

/**
 * Has no `translate` option, because the order needs two groups of translations with different
 * settings plus the fees, which are JSON text. `getParceOrderDetailInfo` does that work after
 * loading.
 */
const loadOrder = post<{ id: Id }, ParcelOrder>('/qzUserOrder/queryOrderById?untransfer=true', {
  read: true,
})
/**
 * `as const` keeps the type of `isSystemText` at the literal 1 instead of widening it to `number`.
 */
const orderTexts = {
  transferKeysConfig: [
    ['data.orderStatusName'],
    ['data.payTypeName'],
    ['data.declarationCurrencyName'],
    ['data.logisticsName'],
    ['data.lastTrajectoryDesc'],
    ['data.freightType'],
    ['data.cargoType'],
    // The shop's own texts.
    ['data.userCouponName'],
    ['data.marketingActivityName'],
    ['data.destDivisionName'],
  ],
  isSystemText: 1 as const,
}
/**
 * Kept apart from `orderTexts` because these names go to the translator without the system flag,
 * which applies to a whole group. In a pair, `data.details` is the list of order lines and the
 * second part a field of each line.
 */
const orderedGoods = {
  transferKeysConfig: [['data.itemName'], ['data.details', 'itemName'], ['data.details', 'warehouseName']],
}

/**
 * Resolves to the reply as loaded, once the order's texts and goods have been through the
 * translator. The translations of the fees may still be under way at that point.
 */
async function getParceOrderDetailInfo(
  input?: { id: Id },
  settings?: RequestOptions,
): Promise<ApiResponse<ParcelOrder>> {
  const reply = await loadOrder(input, settings)
  // Leaves before the fees, too, so an untranslated load starts no translation work at all.
  if (settings?.untranslated) return reply
  // The fees arrive as JSON text inside the order. They are parsed and put under `data` so that
  // paths such as `['data', 'productName']` fit them. Orders without fees skip this step.
  if (reply?.data?.freightFeeDetail) {
    const fields = ['waybillNoList', 'productName', 'feeCalStrategyName', 'feeCalModeName']
    // Not awaited, since the screen shows the fees collapsed at first.
    transferKeysConfigToSetMap(
      { transferKeysConfig: fields.map((field) => ['data', field]), isSystemText: 1 },
      { data: parseJson(reply.data.freightFeeDetail) },
    )
  }
  // The two groups do not depend on each other and run side by side. If either rejects, so does
  // the whole call, although the order itself was loaded.
  await Promise.all([orderTexts, orderedGoods].map((texts) => transferKeysConfigToSetMap(texts, reply)))
  return reply
}

/** Stores the goods of a new order as the member's interests. */
async function storeInterests(orderId: Id) {
  // The caller does not wait for this function, so an error that escaped it would be an unhandled
  // rejection.
  try {
    // Loading the order also loads its translations, which the member needs next.
    const { data: order } = await getParceOrderDetailInfo({ id: orderId })
    // Lines without a name are left out: "Cup", "" and "Hat" are sent as "Cup;Hat". If no name
    // remains, nothing is sent.
    const names = order?.details?.map((line) => line.itemName).filter(Boolean)
    if (!order || !names?.length) return
    await frontOperations.userLikesBind({
      memberCode: order.creatorCode,
      orderCode: order.deliveryOrderCode,
      goodsItems: names.join(';'),
    })
  } catch (error) {
    // A warning is enough, since the order already exists and its creation must not look failed
    // because of the interests.
    console.warn('Failed to store the interests of a member:', String(error))
  }
}

const createOrder = post<CreateOrderData, CreatedOrderInfo>('/qzUserOrder/createOrder/v2', {
  body: 'shop',
  stale: cacheTags.orders,
})

/**
 * Returns the reply of the creation unchanged.
 */
async function createQzUserOrderV2(input?: CreateOrderData, settings?: RequestOptions) {
  const reply = await createOrder(input, settings)
  // Not awaited, so the member gets the new order without waiting for a second load and the
  // storing of interests. A failed creation has no order id and starts nothing.
  if (reply?.data?.orderId) storeInterests(reply.data.orderId)
  return reply
}

/** Replaces the message "this order is being paid" by a text that asks the member to wait. */
function explainRunningPayment(reply: ApiResponse): ApiResponse {
  // `String` turns a missing reply or message into "undefined", which does not contain the phrase,
  // so such replies pass through without an exception.
  const isRunning = String(reply?.msg).includes('正在支付中')
  // Copies the reply and replaces only its message; `success` and `data` stay as the back end sent
  // them.
  return isRunning ? { ...reply, msg: $t('messages.payingWaitAMomoent') } : reply
}

/**
 * Builds a payment request with the shop's body and the reworded message. A `stale` argument
 * replaces the default instead of extending it, which is why the purchase payment lists
 * `cacheTags.orders` again beside its own tags. `payQzUserOrder` does not use this builder and
 * keeps the original message.
 */
const payment = <Body extends object>(path: string, stale = cacheTags.orders) =>
  post<Body, PayResponseData>(path, {
    body: 'shop',
    complete: explainRunningPayment,
    translate: [['msg']],
    systemText: 1,
    stale,
  })

const loadCountryRules = post<{ param?: { country?: string } }, DestinationCountry>(
  '/portal/destCountryConfig/queryByName',
  {
    read: true,
    cache: 'destCountryConfigQueryByName',
    flags: ['usePostCodeFlag'],
    // The shop id goes in at the top level and, if there is a `param`, inside that as well: `{
    // param: { country: 'X' } }` gets `dealerShopId` in both places. Without `param`, none is
    // created. An id passed by the caller is replaced.
    body: (input) => ({
      ...input,
      ...(input?.param && { param: { ...input.param, dealerShopId: getShopId() } }),
      dealerShopId: getShopId(),
    }),
  },
)

/**
 * Loads the rules of a country, then the translations of the explanations for its declaration
 * fields. The reply itself keeps `declarationInfoRule` as JSON text, so callers that need the
 * rules have to parse it themselves.
 */
async function getSettlementDestCountryConfig(
  input?: { param?: { country?: string } },
  settings?: RequestOptions,
): Promise<ApiResponse<DestinationCountry>> {
  const reply = await loadCountryRules(input, settings)
  if (settings?.untranslated) return reply
  // Each name becomes a key of the parsed rules: "ItemQt" gives `declarationItemQt_Illustrate`.
  // The parsed object is passed without a `data` wrapper, so these paths have no "data" prefix.
  const explained = ['ItemQt', 'ItemPrice', 'ItemName', 'ItemNameEn']
  await transferKeysConfigToSetMap(
    { transferKeysConfig: explained.map((field) => [`declaration${field}_Illustrate`]), isSystemText: 1 },
    parseJson(reply?.data?.declarationInfoRule),
  )
  return reply
}

/**
 * Orders options by `userDef1` as plain text, independent of the language: "10" comes before "2",
 * and capitals before small letters. An undefined name counts as empty and comes first. Equal
 * names give 0, which leaves them in the order received.
 */
const byName = (one: ServiceAttrOption, other: ServiceAttrOption) => {
  const [name = '', otherName = ''] = [one.userDef1, other.userDef1]
  return name < otherName ? -1 : Number(name > otherName)
}

/**
 * Includes the "?", so it must follow a path without a query. Shop "7" gives
 * "?shopId=7&untransfer=true"; without a shop, only the second parameter is left.
 */
const ofShop = () => (getShopId() ? `?shopId=${getShopId()}&untransfer=true` : '?untransfer=true')

/**
 * Takes a function instead of a string so that the shop id in the path is read for each quotation.
 * Both kinds of quotation return the same rows and therefore share their translations.
 */
const quotes = (path: () => string) =>
  post<QuoteQuery, RouteQuote[]>(path, {
    read: true,
    translate: [
      ['data', 'carrierList', 'name'],
      ['data', 'freightType'],
      ['data', 'productName'],
    ],
    systemText: 1,
  })

/**
 * Requests that create, pay, cancel or finish an order name the caches they make stale; a new one
 * that changes orders must do so, too. `queryOrdersOnPageByH5` and `queryOrdersOnPageByH5List`
 * take the same query, but only the first lists fields to translate and only the second names a
 * cache.
 */
export const shippingOperations = {
  // Shipping orders
  createQzUserOrderV2,
  createQzUserOrder: post<CreateOrderData, CreatedOrderInfo>('/qzUserOrder/createOrder?untransfer=true', {
    body: 'shop',
    stale: cacheTags.orders,
  }),
  payQzUserOrderV2: payment<ShippingOrderPayRequest>('/qzUserOrder/pay/v2?untransfer=true'),
  payQzUserOrder: post<ShippingOrderPayRequest, PayResponseData>('/qzUserOrder/pay?untransfer=true', {
    body: 'shop',
    stale: cacheTags.orders,
  }),
  payQzUserPurchaseMallOrderV2: payment<PurchaseOrderPayRequest>(
    '/qzUserOrder/purchasepay/v2?untransfer=true',
    [...cacheTags.orders, ...cacheTags.purchases, ...cacheTags.gold],
  ),
  cancelQzUserOrder: post<{ orderCode: string }>('/qzUserOrder/cancel?untransfer=true', {
    body: 'shop',
    stale: cacheTags.orders,
  }),
  finishOrder: post<{ id: Id }>('/qzUserOrder/finishOrder', { stale: cacheTags.orders }),
  customerVerify: post<
    { param: { name?: string; id?: string; tel?: string; countryName?: string } },
    { isSuc?: boolean }
  >('/qzUserOrder/customerVerify'),
  getParceOrderDetailInfo,
  queryOrderLine: post<{ orderCode: string }, OrderLineSnapshot>('/qzUserOrder/queryOrderLine', {
    read: true,
    translate: [['data.productName'], ['data.carrierName'], ['data.cargoType'], ['data.freightType']],
    systemText: 1,
  }),
  queryTrajectoryByTailWaybillNoList: post<{ tailWaybillNoList: string[] }, WaybillTrajectory[]>(
    '/qzUserOrder/queryTrajectoryByTailWaybillNoList?untransfer=true',
    { read: true, translate: [['data', 'infoResDTOS', 'outerOpDesc']], systemText: 1 },
  ),
  querySnapshotByOrderCode: post<{ orderCode: string; payType?: string; param?: object }, PaySnapshot>(
    '/qzUserOrder/querySnapshotByOrderCode?untransfer=true',
    { read: true },
  ),
  queryPurchaseOrderByCode: post('/qzUserOrder/queryPurchaseOrderByCode?untransfer=true', { read: true }),
  queryOrderPayAmountV2: post<QuoteRequest, Quotation>('/qzUserOrder/queryOrderPayAmount/v2', {
    read: true,
    body: 'shop',
    cache: 'queryOrderPayAmountV2',
  }),
  queryOrderPayAmountByOrderCodeV2: post<QuoteRequest & { orderCode?: string }, Quotation>(
    '/qzUserOrder/queryOrderPayAmount/v2/byOrderCode',
    { read: true, body: 'shop' },
  ),
  queryOrdersOnPageByH5: post<OrderQuery, PageList<ParcelOrder>>('/qzUserOrder/queryOrdersOnPageByH5', {
    read: true,
    translate: [
      ['data.list', 'logisticsName'],
      ['data.list', 'lastTrajectoryDesc'],
      ['data.list', 'warehouseName'],
    ],
  }),
  queryOrdersOnPageByH5List: post<OrderQuery, PageList<ParcelOrder>>(
    '/qzUserOrder/queryOrdersOnPageByH5?list=true',
    {
      read: true,
      cache: 'queryOrdersOnPageByH5List',
    },
  ),
  queryOrdersOnPage: post<OrderQuery, PageList<ParcelOrder & Record<string, unknown>>>(
    '/qzUserOrder/queryOrdersOnPage',
    {
      read: true,
    },
  ),
  queryOrdersStatisticsByH5: post<object, OrderStatistics>('/qzUserOrder/queryOrdersStatisticsByH5', {
    read: true,
  }),
  queryUnpaidOrderStats: post<object, { totalQty?: number | string }>('/qzUserOrder/queryUnpaidOrderStats', {
    read: true,
    cache: 'queryUnpaidOrderStats',
  }),
  queryIndexInfoByH5: post<object, MemberSummary>('/qzUserOrder/queryIndexInfoByH5?d=', {
    read: true,
    cache: 'queryIndexInfoByH5',
  }),
  queryOrderProcessedList: post<{ param: { country?: string } }, { name?: string; code?: number | string }[]>(
    '/qzUserOrder/queryOrderProcessedList',
    { read: true, cache: 'queryOrderProcessedList' },
  ),
  queryDestCountryConfig: post<
    { param: { country?: string; hideToastTip?: boolean | 1 } },
    { showWarehouseWeightFlag?: boolean }
  >('/qzUserOrder/queryDestCountryConfig', { read: true, flags: ['showWarehouseWeightFlag'] }),
  queryUserCouponList: post<{ weight?: number | string; totalAmount?: number | string }, UserCoupon[]>(
    '/qzUserOrder/queryUserCouponList',
    { read: true },
  ),
  queryUserIntegral: post<object, { integral?: number | string }>('/qzUserOrder/queryUserIntegral', {
    read: true,
  }),

  // Routes, their products and the rules of their countries
  getDealerShopServiceProduct: post<{ id: Id }, ServiceProduct>('/dealerShopServiceProduct/queryById', {
    read: true,
    translate: [
      ['data.productName'],
      ['data.transportModeList', 'transportModeName'],
      ['data.customsTypeList', 'customsTypeName'],
      ['data.countryList', 'countryName'],
      ['data.carrierList', 'carrierName'],
    ],
    systemText: 1,
  }),
  queryCalList: quotes(() => `/dealerShopServiceProduct/calList${ofShop()}`),
  goodsPostCalList: quotes(
    () => `/dealerShopServiceProduct/goodsPostCalList${getShopId() && `?shopId=${getShopId()}`}`,
  ),
  dealerShopServiceProductQueryCountryList: post<object, ServiceCountry[]>(
    () => `/dealerShopServiceProduct/queryCountryList${ofShop()}`,
    {
      read: true,
      translate: [
        ['data', 'aliasName'],
        ['data', 'country'],
      ],
    },
  ),
  queryProducts: post<RouteChoice, ServiceProduct[]>('/dealerShopServiceProduct/queryProductList', {
    read: true,
    body: 'shop',
    cache: 'queryShopServiceProductList',
    translate: [['data', 'productName']],
    systemText: 1,
  }),
  /** The consolidation form selects the first option of each level by default. */
  querySelectList: post<RouteChoice, ServiceAttrOption[]>(
    '/dealerShopServiceProduct/querySelectList?untransfer=true',
    {
      read: true,
      // Sorts a copy, since `sort` would reorder the array of the received reply in place. Replies
      // whose data is not an array, such as errors without data, pass through unchanged.
      complete: (reply) =>
        Array.isArray(reply?.data) ? { ...reply, data: [...reply.data].sort(byName) } : reply,
    },
  ),
  logisticServiceQueryPageList: post<{ param: Record<string, unknown> }, PageListResult<LogisticService>>(
    '/logisticService/queryPageList?untransfer=true',
    { read: true, translate: [['data.dataList', 'name']], systemText: 1 },
  ),
  getSettlementDestCountryConfig,
}
