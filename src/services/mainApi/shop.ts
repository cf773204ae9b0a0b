/*
 * Collects the requests about the shop, its goods orders and the member's balance, points and
 * coupons in one object. Most entries are built by `post` from an address and settings, while the
 * configuration and the upload credentials go through `plainOnNative`. An address given as a
 * function is worked out from the input or the current site, and `body` reshapes what the caller
 * passed. On the way back, `complete` receives the reply and returns the one to hand on, as the
 * helpers above the object do for currency symbols and months. Entries that change money or orders
 * name the cached data they make outdated in `stale`.
 */
import { Platform } from 'react-native'

import { makeBase64CacheKey } from '@/base/cacheKey'
import { symbolOfCurrency } from '@/base/currencyMath'
import {
  appConfigUrl,
  collectionBaseURL,
  getShopId,
  joinUrl,
  requestConfigUrl,
  tokenServiceUrl,
} from '@/config/site'
import type { RemoteConfig, ShopCurrencyRate, ShopInfor, SiteInfo } from '@/config/stateTypes'

import { orEmptyRecord, type ApiResponse, type PageListRequest, type PageListResult } from '../response'
import { get, plainGet, plainHeaders } from '../mainRequest'
import { apiBase, cutPath, serverAddress, shopAddress } from './addresses'
import { cacheTags, getPlain, post } from './rows'
import type {
  ActivePage,
  ActivePageQuery,
  Amount,
  AppShare,
  BalanceFlow,
  CollectionFundInfo,
  ConfirmedOrder,
  Id,
  MallPaymentRequest,
  Notice,
  OfflineRechargeApply,
  OssUploadCredentials,
  PayResponseData,
  PointsFlow,
  PricedRechargeLine,
  RechargeGoodsDetail,
  RechargeOrderLine,
  ShopPaymentConfig,
  UserCoupon,
  WithdrawalApply,
} from './types'

/**
 * Decides two things that must agree: which GET `plainOnNative` uses, and from which server
 * `getOssToken` fetches the credentials.
 */
const isWeb = Platform.OS === 'web'

/** Adds a cache key for CDNs: equal queries get equal URLs. */
const keyOf = (body: object) => `___nf5mkey=${makeBase64CacheKey(body)}`
/**
 * The page service lies beside the mall API, so its base is derived from `apiBase()` at each call
 * and not stored. Callers pass a path that starts with a slash and already includes its query.
 */
const pageService = (path: string) => joinUrl(cutPath(apiBase(), '/mall'), `/cmsadmin/platform${path}`)

/**
 * Cuts the month out of the time, so that rows can be grouped by it: "2026-05-01 09:30:00" gives
 * "2026-05". A missing time, or one that doesn't start with four digits, a hyphen and two digits,
 * gives "--", so `monthDate` is set in either case. The row itself is not changed.
 */
const withMonth = (row: BalanceFlow): BalanceFlow => ({
  ...row,
  monthDate: /^\d{4}-\d{2}/.exec(row.changeTime ?? '')?.[0] ?? '--',
})

/** Sends a GET, in native apps without a token. */
const plainOnNative = <Reply>(address: string) =>
  (isWeb ? get(address) : plainGet(address, plainHeaders)) as Promise<Reply>

/** Adds the shop's currency symbol, which some back ends leave out. Without a currency code, the symbol is ¥. */
const withCurrencySymbol = (reply: ApiResponse<ShopInfor>): ApiResponse<ShopInfor> => {
  // The empty object keeps the destructuring from throwing when the reply or its `data` is
  // missing.
  const { defaultCurrencyCode, defaultCurrencySymbol } = reply?.data ?? {}
  // `||` and not `??`, because an empty string must count as missing, too. With the code "USD" and
  // the symbol "", the symbol is looked up for "USD"; a symbol that the back end did send wins
  // over the lookup.
  const symbol = defaultCurrencySymbol || symbolOfCurrency(defaultCurrencyCode || 'CNY')
  // A reply without `data` is returned as it is, so a failed request doesn't seem to have shop
  // data. Otherwise both levels are copied and the received reply stays unchanged.
  return reply?.data ? { ...reply, data: { ...reply.data, defaultCurrencySymbol: symbol } } : reply
}

/**
 * Passed as a function, so the address is read when it is called and not when the object below is
 * built.
 */
const onCollectionSite = () => collectionBaseURL

/**
 * `read: true` marks requests that may be repeated: after a lost connection, a read is sent a
 * second time, but a write is not. An entry that creates, pays or confirms something must
 * therefore not get this mark, or one tap could have its effect twice.
 */
export const shopOperations = {
  // The shop, its site and its settings
  queryDealerShop: post<object, ShopInfor>(
    () => `/admin/dealerShop/queryDealerShop?untransfer=true&${keyOf({ shopBackUrl: shopAddress() })}`,
    { read: true, body: () => ({ shopBackUrl: shopAddress() }) },
  ),
  getWebsiteHomePageInfo: post<{ currentServer?: string }, SiteInfo>(
    (input) => {
      // Resolved once and used for both the parameter and the cache key. If the key were built
      // from the raw input, requests for the same server could get different URLs.
      const currentServer = serverAddress(input?.currentServer)
      const query = `currentServer=${currentServer}&${keyOf({ currentServer })}`
      return pageService(`/websiteHome/getWebsiteHomePageInfo?${query}`)
    },
    {
      read: true,
      // The server is named in the URL only, so the caller's input is deliberately not sent again
      // here.
      body: () => ({}),
      headers: () => ({ 'Content-Type': 'application/x-www-form-urlencoded;charset=UTF-8' }),
    },
  ),
  /** Page designs are public. They are requested without a token, so that CDNs can cache them. */
  getActivePage: post<ActivePageQuery, PageListResult<ActivePage>>(
    (input) => pageService(`/admin/manage/activityPage/activePageList?untransfer=true&${keyOf(input ?? {})}`),
    { read: true, headers: () => ({ hiddenToken: '1' }) },
  ),
  /** Loads the remote configuration. With `reload`, browsers don't return it from their cache. */
  getAppConfig: ({ reload = false } = {}) => {
    // The current time makes the URL new, so a cached answer can't match it. The separator depends
    // on the configured address: one without a query gets "?d=1700000000000", one that already
    // contains "?" gets "&d=1700000000000".
    const time = `${appConfigUrl.includes('?') ? '&' : '?'}d=${Date.now()}`
    return plainOnNative<ApiResponse<RemoteConfig>>(reload ? appConfigUrl + time : appConfigUrl)
  },
  queryCurrentShopCurrency: post<object, ShopInfor>('/admin/dealerShop/queryCurrentShop', {
    read: true,
    body: 'shop',
    complete: withCurrencySymbol,
  }),
  geyShopPayMode: post<
    PageListRequest<{ payType?: string; country?: string; paymentSceneCode?: number }>,
    PageListResult<ShopPaymentConfig>
  >('/admin/dealerShopPaymentConfig/queryPageList?untransfer=true', {
    read: true,
    translate: [['data.dataList', 'payTypeDisplay']],
    systemText: 1,
  }),
  getShopRate: post<PageListRequest<Record<string, unknown>>, PageListResult<ShopCurrencyRate>>(
    '/portal/dealerShopCurrencyRate/queryPageList',
    { read: true },
  ),
  /** `data` is the converted amount, or a page with the requested exchange rate. */
  getShopRateCalc: post<
    | { param: { id: Id; fromCurrentValue?: number; toCurrentValue: null; activeFlag: 1 } }
    | { fromCurrencyCode: string; toCurrencyCode: string; amount: number }
  >('/portal/dealerShopCurrencyRate/calculate', { read: true, body: 'quiet' }),
  queryArgument: post(() => `/open/sysArgument/queryArgument?shopId=${getShopId()}`, { read: true }),
  queryDealerShopLiveInfoList: post<{ param?: object }, Record<string, any>[]>(
    '/admin/dealerShopLive/queryDealerShopLiveInfoList',
    {
      read: true,
      // `hideToastTip` suppresses the message of an error response. It is set after the caller's
      // fields, so it also overrides a `false` from there. Input without `param` is sent
      // unchanged, and its errors can show a message.
      body: (input) => (input?.param ? { ...input, param: { ...input.param, hideToastTip: true } } : input),
    },
  ),
  getNoticesList: post<
    { param?: object; id?: Id; pageNo?: number; pageSize?: number },
    PageListResult<Notice>
  >('/admin/manage/notices/noticesList?uncollection=true&untransfer=true', {
    read: true,
    // The back end gets the filters at the top level. `{ param: { pageNo: 2 } }` is sent as `{
    // pageNo: 2 }`, and `{ pageNo: 2 }` stays as it is. If `param` is present, fields beside it,
    // such as `id`, are not sent.
    body: (input) => input?.param ?? input,
  }),
  getAppShareList: post<{ pageNo?: number; pageSize?: number }, PageListResult<AppShare>>(
    '/admin/appShare/appShareList',
    { read: true },
  ),
  /** Returns the credentials themselves, without `success` and `data`. */
  getOssToken: () =>
    plainOnNative<OssUploadCredentials>(
      joinUrl(isWeb ? `${requestConfigUrl}/frontserver` : tokenServiceUrl, '/basic/aliyun/getToken'),
    ),

  // Orders of shop goods and their payment
  getRechargeDetail: post<{ param: { dealerInfoId: Id; spItemSpuId: Id } }, RechargeGoodsDetail>(
    '/admin/mallGoods/itemSpuDetail',
    { read: true },
  ),
  confirmOrder: post<{ param: { confirmOrderSkuReqDTOList: RechargeOrderLine[] } }, ConfirmedOrder>(
    '/admin/mallOrder/confirmOrder?untransfer=true',
  ),
  createOrder: post<
    { param: { createOrderSkuReqDTOList: PricedRechargeLine[]; giftCardActivityDetailIdList: Id[] } },
    { payOrderCode?: string }
  >('/admin/mallOrder/createOrder?untransfer=true'),
  paymentOrder: post<MallPaymentRequest, PayResponseData>('/admin/mallOrder/paymentOrder?untransfer=true', {
    stale: cacheTags.funds,
  }),
  /** `data` is 1 once the order is paid. The balance has changed then, too. */
  queryRechargeType: post<{ param: { payOrderCode?: string } }, Amount>(
    '/admin/mallOrder/queryMiniProgramPayOrderByBizTradeId?untransfer=true',
    { read: true, stale: cacheTags.orders },
  ),
  confirmReceive: post<{ param: { dealerOrderPrimaryId: Id } }>('/admin/mallOrder/confirmReceive', {
    stale: cacheTags.orders,
  }),
  payAppconfirmsuccess: post<{ token?: string; payerID?: string }>(
    '/admin/mallOrder/paypal/notify/appconfirmsuccess',
    { stale: cacheTags.orders },
  ),
  getH5weChatPay: getPlain('/admin/mallOrder/getQrCode?untransfer=true'),

  // Balance, points and coupons
  queryByCollectionUserId: post<{ param: object }, CollectionFundInfo>('/admin/fundInfo/queryByUserId', {
    read: true,
    baseURL: onCollectionSite,
    cache: 'queryByCollectionUserIdCacheData',
    complete: orEmptyRecord,
  }),
  getFlowDailyHistory: post<PageListRequest, PageListResult<BalanceFlow>>(
    '/admin/fundInfoFlowManage/dailyHistory',
    {
      read: true,
      baseURL: onCollectionSite,
      // Gives each row its `monthDate`, which the type declares as required. An empty list stays
      // an empty list, and a reply without a list, such as an error, passes through untouched.
      complete: (reply) =>
        reply?.data?.dataList
          ? { ...reply, data: { ...reply.data, dataList: reply.data.dataList.map(withMonth) } }
          : reply,
      translate: [['data.dataList', 'orderDetailRemark']],
      systemText: 1,
    },
  ),
  queryPageCouponList: post<
    { status?: number; pageNo?: number; pageSize?: number; expireTimeBegin?: string },
    PageListResult<UserCoupon>
  >('/admin/userCoupon/queryPageList?untransfer=true', {
    read: true,
    cache: 'queryPageCouponList',
    translate: [['data.dataList', 'name']],
    systemText: 1,
  }),
  queryPagePointsList: post<PageListRequest, PageListResult<PointsFlow>>(
    '/admin/fundIntegral/queryPageList',
    {
      read: true,
      cache: 'queryPagePointsList',
    },
  ),
  queryPagePointsList1: post<PageListRequest, PageListResult<PointsFlow>>(
    '/admin/userIntegralFlow/queryPageList',
    {
      read: true,
      translate: [['data.dataList', 'typeName']],
      systemText: 1,
    },
  ),
  applyOfflineRecharge: post<{ param: OfflineRechargeApply }>('/portal/offlineRecharge/apply', {
    stale: cacheTags.funds,
  }),
  queryOfflineRechargeApplyOnPage: post<
    PageListRequest,
    { dataList?: OfflineRechargeApply[]; totalCount?: number }
  >('/portal/offlineRecharge/queryOfflineRechargeApplyOnPage', {
    read: true,
    translate: [['data.dataList', 'auditComment']],
  }),
  applyToBalance: post<WithdrawalApply>('/user/withdrawalManage/applyToBalance', { stale: cacheTags.funds }),
  withdrawalApply: post<WithdrawalApply>('/user/withdrawalManage/apply', { stale: cacheTags.funds }),
}
