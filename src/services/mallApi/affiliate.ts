/*
 * Supplies the requests for affiliate goods, favourites, fans, withdrawals, income and member
 * levels. Replies from the different shops are reshaped by `complete` hooks: search rows become
 * flat goods items, single items get a uniform image list, and profit reports gain sums over the
 * platforms. `body` hooks work in the other direction and turn the callers' common query, with
 * pages counted from 0, into what the endpoint expects. Two requests go to a third-party service
 * instead of the mall back end, and one of them starts the chain that ends in the HTML of a
 * promoted item.
 */
import { addition } from '@/base/decimal'
import { parseJson } from '@/base/json'
import { affiliateApiUrl, affiliateAppKey } from '@/config/site'

import type { ApiResponse, PageListRequest, PageListResult } from '../response'
import { frontOperations } from '../mainApi/front'
import { get as getFromMain } from '../mainApi/rows'
import type { AppShare, Id } from '../mainApi/types'
import { cacheTags, post, unwrapped } from './rows'
import type {
  AffiliateGoodsQuery,
  AffiliateSearchPage,
  AffiliateSearchRow,
  DistributionGoodsItem,
  DistributionOrder,
  FansCountSummary,
  GoodsCategory,
  InvitedFan,
  LevelTask,
  LevelTaskDetail,
  MaterialQuery,
  MemberLevel,
  PddLinkReply,
  PeriodProfit,
  PeriodSummary,
  PrivilegeLinkQuery,
  ProfitByPlatform,
  ProfitHistoryQuery,
  UserProfitSummary,
  UserWithdrawal,
  WithdrawalApplyRecord,
} from './types'

// Goods

function toGoodsItem(row: AffiliateSearchRow): DistributionGoodsItem {
  // Income, price and basic data sit in separate nested objects of a search row, and each of them
  // may be missing, hence the optional chaining and the empty-string defaults below.
  const income = row.publishInfo?.incomeInfo
  const price = row.pricePromotionInfo
  // The spread order matters: `itemBasicInfo` overrides equal names of the row, and the computed
  // fields override both. For the commission, `find(Number)` takes the first value that is a
  // number other than zero: a user commission of '0.00' and a commission of '1.20' give '1.20',
  // and if neither qualifies the result is ''. The coupon amount comes from the first promotion in
  // the list.
  return {
    ...row,
    ...row.itemBasicInfo,
    estimCommissAmount: [income?.userCommissionAmount, income?.commissionAmount].find(Number) ?? '',
    couponAmount: price?.finalPromotionPathList?.[0]?.promotionFee ?? '',
    couponPrice: price?.finalPromotionPrice ?? '',
    zkFinalPrice: price?.zkFinalPrice ?? '',
  }
}

/**
 * Runs as a `complete` hook and gives search replies the `dataList` that list views of other
 * searches use as well. The original `resultList` stays in the reply.
 */
function withGoodsItems(reply: ApiResponse<AffiliateSearchPage>): ApiResponse<AffiliateSearchPage> {
  const { data } = reply
  // Leaves error replies, replies without results and replies that already have a `dataList`
  // untouched, so applying the function twice does no harm.
  if (!data?.resultList || data.dataList) return reply
  return { ...reply, data: { ...data, dataList: data.resultList.map(toGoodsItem) } }
}

/**
 * The keys are the common query's direction and field joined by one space. `pddSearchBody` builds
 * the same string, so the spelling and the order of the two words must match there.
 */
const pddSortTypes: Record<string, number> = {
  'asc commission_rate': 1,
  'desc commission_rate': 2,
  'asc volume': 6,
  'desc volume': 7,
  'asc zk_final_price': 9,
  'desc zk_final_price': 10,
}

/**
 * Translates the common goods query for the PDD search. For example, page 0 with `sortType` 'desc'
 * and `orderByKey` 'zk_final_price' becomes page 1 with `sortType` 10.
 */
function pddSearchBody(query?: AffiliateGoodsQuery) {
  // Without a query the first page is requested, and the page size is left undefined.
  const param = query?.param ?? { pageNo: 0 }
  // The fields after the spread replace the caller's. The sort code is looked up in `param`,
  // because `orderByKey` is overwritten with a fixed value in the body; combinations missing from
  // the table give 0. A `setPageSize` other than 0 takes precedence over `pageSize`.
  return {
    ...param,
    orderByKey: 'volume',
    sortType: pddSortTypes[`${param.sortType} ${param.orderByKey}`] ?? 0,
    pageNo: param.pageNo + 1,
    pageSize: param.setPageSize || param.pageSize,
  }
}

/**
 * Callers identify an item in this one shape whatever the shop. The `body` hooks of the JD and PDD
 * details rename the field to what those endpoints take.
 */
interface GoodsId {
  itemId: Id
}

/**
 * One shared object is returned for each miss, so callers must not modify it.
 */
const notFound = { data: null, msg: '失败', status: 'error', success: false }

/** Normalises the images of an item to a JSON array of URLs. JD and PDD also send records with a `url`. */
function withImageUrls(goods: DistributionGoodsItem): DistributionGoodsItem {
  // `smallImages` arrives as JSON text. If it does not hold an array, the goods are returned
  // unchanged.
  const pictures = parseJson(goods.smallImages)
  if (!Array.isArray(pictures)) return goods
  // Entries may be plain strings or records with a `url`. Null entries and records without a text
  // `url` are dropped, so the result can be shorter than the input.
  const addresses = pictures
    .map((picture) => picture?.url ?? picture)
    .filter((url) => typeof url === 'string')
  // The parsed originals are kept in `setsmallImages`, since the records may hold more than the
  // address. For example, '[{"url":"a.jpg"},"b.jpg"]' becomes '["a.jpg","b.jpg"]'.
  return { ...goods, setsmallImages: pictures, smallImages: JSON.stringify(addresses) }
}

/**
 * Decides by the presence of the item, not by `reply.success`: a successful reply without an item
 * turns into the failed `notFound`, whose message also replaces the reply's own.
 */
const foundGoods = (
  reply: ApiResponse,
  goods?: DistributionGoodsItem,
): ApiResponse<DistributionGoodsItem | null> => (goods ? { ...reply, data: withImageUrls(goods) } : notFound)

/**
 * Limits the body to the id, so that other fields on the object a caller passes are not sent.
 */
const onlyItemId = (input?: GoodsId) => ({ itemId: input?.itemId })

/**
 * Declared outside the table because `tbBaiyiGoodsCardItem` calls it, too.
 */
const getTbShareGoodsItem = post<GoodsId, DistributionGoodsItem>(
  '/admin/qzItem/queryByItemId?transfertw=true',
  {
    read: true,
    body: onlyItemId,
  },
)

// Profit

function sumOf(orders: ProfitByPlatform | undefined, field: 'numOfOrder' | 'estProfit') {
  // Adds one field over the platforms with the decimal helper, as plain `+` would turn 0.1 and 0.2
  // into 0.30000000000000004. Missing or non-numeric values count as 0, because a single NaN would
  // spoil the whole sum. No orders give 0.
  return Object.values(orders ?? {}).reduce(
    (sum, platform) => addition(sum, Number(platform?.[field]) || 0),
    0,
  )
}

/**
 * Adds totals over the platforms for the member's own orders and the fans' orders, next to the
 * details they are computed from.
 */
function withSums(period?: PeriodProfit): PeriodSummary | undefined {
  // A missing period stays undefined, which lets callers tell "no report" from a report whose sums
  // are 0.
  if (!period) return undefined
  // A period without details still gets its four sums, each of them 0.
  const { myOrder, fansOrder } = period.userProfitDetail ?? {}
  return {
    ...period,
    numOfMyOrder: sumOf(myOrder, 'numOfOrder'),
    myOrderEstProfit: sumOf(myOrder, 'estProfit'),
    numOfFansOrder: sumOf(fansOrder, 'numOfOrder'),
    fansOrderEstProfit: sumOf(fansOrder, 'estProfit'),
  }
}

function withProfitSums(reply: ApiResponse<UserProfitSummary>): ApiResponse<UserProfitSummary> {
  // Error replies without data pass through unchanged, keeping their message.
  if (!reply.data) return reply
  const { daySummary, monthSummary } = reply.data
  return {
    ...reply,
    data: { ...reply.data, daySummary: withSums(daySummary), monthSummary: withSums(monthSummary) },
  }
}

// Requests to a third-party service: the request layer does not send the member's credentials there.

const thirdParty = { baseURL: () => affiliateApiUrl }

/**
 * Asks for a single entry, page 1 with size 1, because only the first item is used.
 */
const fetchPromotedItem = getFromMain<void, { list?: { itemId?: Id }[] }>(
  () => `/dtk_java_views_api/api/tb/activity/promote/bybt?pageId=1&pageSize=1&appKey=${affiliateAppKey}`,
  thirdParty,
)

/** Returns the HTML of today's promoted item, or `undefined`. */
async function tbBaiyiGoodsCardItem() {
  // The steps depend on each other and run in sequence: the item id, then its page address, then
  // the HTML. A gap at one step ends the chain with `undefined`, but a request that rejects makes
  // the whole call reject.
  const itemId = (await fetchPromotedItem()).data?.list?.[0]?.itemId
  const url = itemId && (await getTbShareGoodsItem({ itemId })).data?.itemUrl
  return url ? frontOperations.fetchHtml({ url, delay: 1000 }) : undefined
}

/** Affiliate goods, fans, income and member levels. */
export const affiliateOperations = {
  getAppAllGoods: post<AffiliateGoodsQuery, AffiliateSearchPage>('/admin/qzItem/tbItemList?transfertw=true', {
    read: true,
    // Lifts the fields of `param` to the top level, repeats the keyword as `q`, and turns the page
    // counted from 0 into one counted from 1: `pageNo` 0 is sent as 1, as is a missing one.
    body: (query) => ({ ...query?.param, q: query?.param.keyWord, pageNo: (query?.param.pageNo ?? 0) + 1 }),
    complete: withGoodsItems,
  }),
  getTbItemList: post<{ keyWord: string; page: number; pageSize: number }, AffiliateSearchPage>(
    '/admin/qzItem/tbItemList?transfertw=true',
    { read: true },
  ),
  optimusMaterial: post<MaterialQuery, AffiliateSearchPage>('/admin/qzItem/optimusMaterial', {
    read: true,
    complete: withGoodsItems,
  }),
  dtkTbGetSuperCategory: post<PageListRequest, { data?: GoodsCategory[] }>(
    '/admin/qzItem/dtkGetSuperCategory',
    {
      read: true,
    },
  ),
  getTbShareGoodsItem,
  getGoodDetail: post<GoodsId, DistributionGoodsItem>('/admin/qzItem/queryByItemId', { read: true }),
  shearPlateDistinguish: post<
    { keyWord: string; pageSize: number; pageNo: number },
    PageListResult<DistributionGoodsItem>
  >('/admin/qzItem/shearPlateDistinguish', { read: true }),
  getPrivilegeLink: post<PrivilegeLinkQuery, { tpwd?: string; [field: string]: unknown }>(
    '/admin/tbk/tbkPrivilegeGet',
  ),
  getJdGoodDetail: post<GoodsId, DistributionGoodsItem | null>('/admin/jdGoods/unionOpenGoodsQuery', {
    read: true,
    // The id is sent as a search keyword, so the reply is a list rather than a single item.
    body: (input) => ({ keyWord: input?.itemId }),
    // Takes the first row as the item; an empty list ends in `notFound`.
    complete: (reply) => foundGoods(reply, reply.data?.dataList?.[0]),
  }),
  getJdPrivilegeLink: post<PrivilegeLinkQuery>('/admin/jdGoods/unionOpenGoodsPromotionUrlGet'),
  searchPddGoods: post<AffiliateGoodsQuery, AffiliateSearchPage>(
    '/admin/pddGoods/pddDdkGoodsSearch?transfertw=true',
    { read: true, body: pddSearchBody },
  ),
  pddDdkGoodsRecommendGet: post<
    { channelType: number; pageIndex?: number; pageNo: number; pageSize: number; keyword?: string },
    PageListResult<DistributionGoodsItem>
  >('/admin/pddGoods/pddDdkGoodsRecommendGet', { read: true }),
  getPddGoodDetail: post<GoodsId, DistributionGoodsItem | null>('/admin/pddGoods/pddDdkGoodsDetail', {
    read: true,
    // For PDD goods, the `itemId` that callers hold has to be the goods sign.
    body: (input) => ({ goodsSign: input?.itemId }),
    // Here `data` is the item itself, so no row has to be picked.
    complete: (reply) => foundGoods(reply, reply.data),
  }),
  pddDdkGoodsZsUnitUrlGen: post<{ generateSchemaUrl: true; sourceUrl: string }>(
    '/admin/pddGoods/pddDdkGoodsZsUnitUrlGen',
    { read: true, body: (input) => ({ ...input, param: { hideToastTip: true } }) },
  ) as (input: { generateSchemaUrl: true; sourceUrl: string }) => Promise<PddLinkReply>,
  getPddPrivilegeLink: post<PrivilegeLinkQuery>('/admin/pddGoods/pddDdkGoodsPromotionUrlGenerate'),

  isCollect: post('/userCollect/hasCollect', { read: true }),
  insertUserCollect: post<{ itemId: Id; source: '1' | '2' | '3' }>('/userCollect/insertUserCollect'),
  cancelUserCollect: post<GoodsId>('/userCollect/cancelUserCollect'),
  queryUserAccessByUser: post<PageListRequest>('/userAccess/queryUserAccessByUser', {
    read: true,
    body: unwrapped,
  }),
  getFansList: post<
    { pageNo: number; pageSize: number; fansQueryType?: '1' | '2' | '3'; keyword?: string },
    PageListResult<InvitedFan>
  >('/portal/user/getFansList', { read: true }),
  getFansCount: post<{ invitedDateStart: string; invitedDateEnd: string }, FansCountSummary>(
    '/portal/user/getFansCount',
    { read: true },
  ),
  saveUserWithdrawal: post<UserWithdrawal>('/portal/user/saveUserWithdrawal', {
    stale: [...cacheTags.member, ...cacheTags.gold],
  }),
  updateUserWithdrawal: post<UserWithdrawal>('/portal/user/updateUserWithdrawal', {
    stale: [...cacheTags.member, ...cacheTags.gold],
  }),
  queryWithdrawalList: post<PageListRequest, PageListResult<WithdrawalApplyRecord>>(
    '/user/withdrawalManage/applyRecord',
    { read: true, translate: [['data.dataList', 'auditComment']] },
  ),
  getAppShareList: post<{ pageNo: number; pageSize: number }, PageListResult<AppShare>>(
    '/admin/appShare/appShareList',
    { read: true },
  ),
  getMyOrder: post('/portal/order/list', { read: true }),
  getQzTbOrderPageList: post<Record<string, unknown>, PageListResult<DistributionOrder>>(
    '/qzUserOrder/orderPageList?uncollection=true',
    { read: true },
  ),

  queryProfit: post<{ userId?: Id }, UserProfitSummary>('/userProfit/queryUserProfitSummary', {
    read: true,
    cache: 'queryUserProfitSummary',
    // Callers pass the fields flat, and the endpoint takes them wrapped: `{ userId: 7 }` is sent
    // as `{ param: { userId: 7 } }`.
    body: (input) => ({ param: input }),
    complete: withProfitSums,
  }),
  queryUserProfitHistory: post<
    ProfitHistoryQuery,
    { history?: Record<string, PeriodProfit & { date?: string }> }
  >('/userProfit/queryUserProfitHistory', { read: true }),
  queryLevelTaskDetailList: post<{ taskId: Id }, LevelTaskDetail[]>('/member/queryLevelTaskDetailList', {
    read: true,
    cache: 'queryLevelTaskDetailList',
  }),
  queryMemberLevel: post<object, MemberLevel[]>('/member/queryMemberLevel', {
    read: true,
    singleCache: 'queryMemberLevel',
    keep: true,
  }),
  queryInitUserLevelTask: post<object, LevelTask>('/member/queryInitUserLevelTask', {
    read: true,
    singleCache: 'queryInitUserLevelTask',
  }),

  tbBaiyiGoodsCardItem,
  dtkGetSuperCategory: getFromMain<PageListRequest>(
    (query) =>
      '/dtk_java_views_api/api/tb/getSuperCategory' +
      `?pageNo=${query?.param?.pageNo || 0}&pageSize=${query?.param?.pageSize || 100}`,
    thirdParty,
  ),
}
