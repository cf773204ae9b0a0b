/*
 * Supplies the account part of the mall requests: sign-in, balance and gold, recharges, purchase
 * requests, warehouses, favourites and browsing records. `post` turns a path, two types and a set
 * of options into a callable operation for the mall back end, and `postToMain` does the same for
 * the main back end. Reads that name a `singleCache` share cached replies, while writes tagged
 * `stale: cacheTags.gold` mark what depends on the gold balance as outdated. Sign-in is the one
 * flow with its own steps: it checks the reply and then announces the member through `setCid`.
 * This table is spread last into `mallApi`, so its entry would win if another table used the same
 * name.
 */
import { makeBase64CacheKey } from '@/base/cacheKey'
import { $emit } from '@/base/events'
import { getShopId } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'

import { orEmptyRecord, type ApiResponse, type PageListRequest, type PageListResult } from '../response'
import { post as postToMain } from '../mainApi/rows'
import type { Amount, Id } from '../mainApi/types'
import { cacheTags, post } from './rows'
import type {
  BalanceMove,
  BrowseRecord,
  FavoriteItem,
  FrontPage,
  GoldFlow,
  MallFundInfo,
  MallUser,
  MallWarehouse,
  RateConfig,
  RechargeRecord,
  WaitPayOrder,
  WaitPayOrderSaveParam,
} from './types'

/** Passes the id of the signed-in mall user to the push module. */
const setCid = (mallUserId: Id) => $emit('mall-member-signed-in', mallUserId)

/**
 * Kept out of the exported table, so that callers sign in through `loginByPhone` and do not miss
 * the check and the event that follow this request.
 */
const signIn = post<Record<string, unknown>, MallUser>('/portal/auth/login')

/**
 * Signs in and resolves only with a reply that names a member. Unlike the plain operations, it
 * rejects on an error response, so callers need a `catch` rather than a test of `success`. The
 * rejected value is the reply itself, not an `Error`: read `msg` from it, and do not expect a
 * stack.
 */
async function loginByPhone(input: Record<string, unknown>): Promise<ApiResponse<MallUser>> {
  // If the request itself rejects, that error passes straight to the caller, so a `catch` there
  // can receive something other than a reply.
  const reply = await signIn(input)
  // A successful reply without a usable id is treated as a failed sign-in as well, because the
  // event below needs the id. The rejected reply can therefore still say `success: true`.
  if (!reply.success || !reply.data?.id) return Promise.reject(reply)
  // Must stay after the check: emitted earlier, the event could carry an undefined id or announce
  // a sign-in that failed.
  setCid(reply.data.id)
  return reply
}

/**
 * The five fields that pick out one favourite when checking or removing it. Adding takes the whole
 * `FavoriteItem`, and the list filters by the first three of them plus paging.
 */
type FavoriteKey = Pick<FavoriteItem, 'memberCode' | 'platformType' | 'collectType' | 'itemId' | 'itemShopId'>

/**
 * The complete request for the shop's rates. `getMallShopRate` also encodes this object into its
 * URL, so two queries that differ in a field, say `pageNo` 1 and 2, get different URLs. The path
 * builder relies on the query being passed: it has no fallback for a missing one.
 */
interface ShopRateQuery {
  param: {
    pageNo: number
    pageSize: number
    activeFlag: boolean
    fromCurrencyCode: string
    dealerShopId: string
  }
}

/**
 * Mall account, gold wallet, purchase requests, and the main back end's records for the mall. `untransfer=true` turns
 * off the conversion to traditional characters: texts that members typed are sent again later, and must stay unchanged.
 */
export const accountOperations = {
  setCid,
  loginByPhone,
  queryCurrentUser: post<object, PageListResult<MallUser>>(
    '/portal/user/queryCurrentUser?uncollection=true&untransfer=true',
    {
      read: true,
      singleCache: 'queryMallCurrentUser',
    },
  ),
  queryByUserId: post<PageListRequest, MallFundInfo>(
    '/admin/fundInfo/queryByUserId?uncollection=true&untransfer=true',
    {
      read: true,
      singleCache: 'queryByUserIdUncollection',
      complete: orEmptyRecord,
    },
  ),
  fundInfoModify: post<{ param: MallFundInfo & { userId: Id } }>('/admin/fundInfo/modify', {
    stale: cacheTags.gold,
  }),

  dailyHistory: post<PageListRequest<{ changeTypes?: string[] }>, PageListResult<GoldFlow>>(
    '/admin/fundInfoFlowManage/queryByUserId',
    { read: true, translate: [['data.dataList', 'orderDetailRemark']], systemText: 1 },
  ),
  fundInfoFlowChangeTypeList: post<
    { param: object },
    { renderParams?: { changeTypeList?: { value: Id; label: string }[] } }
  >('/admin/fundMetaDataGroup/fundInfoFlowChangeTypeList', {
    read: true,
    translate: [['data.renderParams.changeTypeList', 'label']],
    systemText: 1,
  }),
  queryAllRateConfListByPage: post<PageListRequest, PageListResult<RateConfig>>(
    '/admin/rateConf/queryAllRateConfListByPage',
    { read: true },
  ),
  calculate: post<
    { param: { currentValue: number; fromCurrencyCode?: string; currencyCode?: string } },
    Amount
  >('/admin/rateConf/calculate', { read: true }),
  createRechargeRecord: post<{ param: RechargeRecord }>('/admin/rechargeRecord/create'),
  queryAllRechargeRecordListByPage: post<
    PageListRequest<{ status?: string }>,
    PageListResult<RechargeRecord>
  >('/admin/rechargeRecord/queryAllRechargeRecordListByPage?untransfer=true', {
    read: true,
    translate: [['data.dataList', 'reason']],
  }),
  rechargeRecordModify: post<{ param: RechargeRecord }>('/admin/rechargeRecord/modify'),
  /** Moves money from the balance to gold. */
  handleQz2App: post<BalanceMove>('/portal/appBalanceChange/handleQz2App', { stale: cacheTags.gold }),
  /** Moves money from gold to the balance. */
  handleApp2Qz: post<BalanceMove>('/portal/appBalanceChange/handleApp2Qz', { stale: cacheTags.gold }),
  getClientCoupon: post('/admin/manage/coupon/getClientCoupon'),

  saveWaitPayOrder: post<{ param: WaitPayOrderSaveParam }>('/admin/waitPay/saveWaitPayOrder', {
    stale: cacheTags.gold,
  }),
  queryWaitPayOrderList: post<
    PageListRequest<{ status?: Id; orderSource?: string }>,
    PageListResult<WaitPayOrder>
  >('/admin/waitPay/queryWaitPayOrderList?untransfer=true', {
    read: true,
    translate: [['data.dataList', 'reason']],
  }),
  closeWaitPayOrder: post<{ param: WaitPayOrder & { oldStatus: number } }>(
    '/admin/waitPay/closeWaitPayOrder',
    {
      stale: cacheTags.gold,
    },
  ),
  queryWarehoustList: post<PageListRequest<{ thirdPartyType: string }>, MallWarehouse[]>(
    () => `/wareHouseManage/getWareHouseList?shopId=${getShopId()}`,
    {
      read: true,
      translate: [
        ['data', 'warehouseName'],
        ['data', 'province'],
        ['data', 'address'],
        ['data', 'city'],
        ['data', 'country'],
        ['data', 'concatInfos', 'city'],
        ['data', 'concatInfos', 'district'],
        ['data', 'concatInfos', 'province'],
      ],
      systemText: 1,
    },
  ),

  getMallShopRate: postToMain<ShopRateQuery, { currencyRateDTOList?: ShopCurrencyRate[] }>(
    (query) => `/admin/dealerShop/dealerShopDetailByPass?___nf5mkey=${makeBase64CacheKey(query!)}`,
    { read: true },
  ),
  isNewCollect: postToMain<FavoriteKey, { isFavorited?: boolean }>('/frontserver/favorites/check', {
    read: true,
    flags: ['isFavorited'],
    body: 'type',
  }),
  addNewCollect: postToMain<FavoriteItem>('/frontserver/favorites/add', { body: 'type' }),
  cancelNewCollect: postToMain<FavoriteKey>('/frontserver/favorites/remove', { body: 'type' }),
  newCollectList: postToMain<
    Pick<FavoriteItem, 'memberCode' | 'platformType' | 'collectType'> & { page: number; pageSize: number },
    FrontPage<FavoriteItem>
  >('/frontserver/favorites/list', { read: true, body: 'type' }),
  getBehaviorRecentItems: postToMain<
    {
      memberCode: string
      behaviorType: number
      /**
       * The paging fields from here on are optional: a caller can ask with a plain `limit` or go
       * page by page.
       */
      limit?: number
      pageNum?: number
      pageSize?: number
      hasNextPage?: boolean
    },
    FrontPage<BrowseRecord>
  >('/frontserver/behavior/recentItems', { read: true, body: 'type' }),
  bindBehaviorRecord: postToMain<BrowseRecord>('/frontserver/behavior/record', { body: 'type' }),
}
