/*
 * Loads the figures of a member's page and hands them over through `apply` as batches of changes.
 * Errors of the figure requests are logged instead of thrown, so a failure leaves out changes and
 * the page keeps what it shows. The summary comes from one request and is split into several
 * fields, while the mall figures come from requests in sequence whose results are mostly merged
 * into one object.
 */
import { hasToken } from '@/base/session'
import { mainApi } from '@/services/mainApi'
import type { MemberSummary } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { LevelTask, LevelTaskDetail, MemberLevel } from '@/services/mallApi/types'
import type { RequestOptions } from '@/services/operation'
import { retryOnce } from '@/services/retryOnce'
import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'
import { getStore, store } from '@/store/store'
import { getInfoToMallUserInfo } from '@/store/user'

import { visitorFigures, withConvertedBalance, type ModelChange } from './pageModel'

type Apply = (changes: ModelChange[]) => void

/** Retries once after an error, so that one failed request doesn't leave old figures on the screen. */
const loadFigure = <Result>(load: (options: RequestOptions) => Promise<Result>, quiet: boolean) =>
  retryOnce((options) => load({ ...options, quiet: quiet || options.quiet }))

/**
 * Gives the same counts under the different names that the fields of the page use. If reading
 * throws, `card` and `totals` are `null` and `arrived` is 0, so the other figures can still be
 * applied.
 */
function countsOf(summary: MemberSummary) {
  try {
    // Both groups start at 0, so that a group the summary doesn't list counts as none.
    const counts = { TOBE_RECEIVED: 0, TOBE_ORDERED: 0 } as Record<string, any>
    for (const { statsGroupCode = '', packageQty } of summary.queryMemberPackageStatistics ?? []) {
      counts[statsGroupCode] = packageQty ?? 0
    }
    const shared = {
      waitPayOrderNum: summary.queryUnpaidOrderStats?.totalQty ?? 0,
      allOrderNum: summary.queryOrdersStatistics?.totalOrders ?? 0,
      arrived: counts.TOBE_ORDERED,
    }
    return {
      arrived: shared.arrived,
      card: { ...shared, notArrived: counts.TOBE_RECEIVED },
      totals: { ...shared, waitInboundNum: counts.TOBE_RECEIVED },
    }
  } catch (error) {
    console.warn('The counts of the member cannot be read:', String(error))
    return { arrived: 0, card: null, totals: null }
  }
}

/**
 * Without a list of groups, returns no change, so the shown name stays. It runs twice for a
 * summary: before and after the translations are loaded.
 */
function groupOf({ getCustomerGroupsList: groups }: MemberSummary): ModelChange[] {
  if (!groups) return []
  const group = groups.find(({ groupCode }) => groupCode === getStore().user.groupCode)
  return [['userGroupName', getTransfersTextByKey(group?.groupName)]]
}

function readSummary(summary: MemberSummary): ModelChange[] {
  const { queryCurrentUserFundInfo, queryCurrentUserCouponInfo: coupons } = summary
  // A failed coupon query counts as 0 coupons, and so does a missing total.
  const couponNum = coupons?.success === false ? 0 : (coupons?.totalRecord ?? 0)
  const fund = { ...withConvertedBalance(queryCurrentUserFundInfo ?? {}), couponNum }
  const { arrived, card, totals } = countsOf(summary)
  return [
    ['clientCouponTotal', couponNum],
    ...groupOf(summary),
    ['collectionFundUserInfo', queryCurrentUserFundInfo ? fund : {}],
    ['userAmountInfo', fund, 'common'],
    ['totalData', totals],
    ['loadingTotal', totals],
    ['itemsNum', arrived],
    ['qvClientFundInfo', card],
  ]
}

/** Loads the balance, and the numbers of coupons, parcels and orders. */
export async function loadMemberSummary(apply: Apply, quiet = false) {
  if (!hasToken()) return apply(visitorFigures)
  apply([['qebDataLoading', true]])
  // Stays empty if the request fails, as does `summary`. The update below then only ends the
  // loading state, and `groupOf` finds nothing to apply.
  let changes: ModelChange[] = []
  let summary: MemberSummary = {}
  try {
    const reply = await loadFigure((options) => mainApi.queryIndexInfoByH5({}, options), quiet)
    if (reply.success && reply.data) changes = readSummary((summary = reply.data))
    else console.warn('Failed to fetch index info')
  } catch (error) {
    console.warn('Error in getQebUserDataInfo:', String(error))
  }
  // Applies all changes in one update, so that the page re-renders only once.
  apply([...changes, ['qebDataLoading', false]])
  const names = [['getCustomerGroupsList', 'groupName']]
  // The figures have been applied by now, so they don't wait for the translation of the group
  // name, which the last `apply` updates.
  await transferKeysConfigToSetMap({ transferKeysConfig: names, isSystemText: 1 }, summary)
  apply(groupOf(summary))
}

/**
 * Adds the names and icons of both levels to the task, and a flag for each level: with levels 1 to
 * 3 and `fromLevel` 2, `fromLevel2` is true, while `fromLevel1` and `fromLevel3` are false.
 */
function withLevelNames(task: LevelTask, levels: MemberLevel[]) {
  // Compares as strings, so that level 2 matches "2".
  const isLevel = (one: MemberLevel, level: unknown) => String(one.level) === String(level)
  const from = levels.find((one) => isLevel(one, task.fromLevel))
  const to = levels.find((one) => isLevel(one, task.toLevel))
  return {
    ...task,
    ...Object.fromEntries(levels.map((one) => [`fromLevel${one.level}`, one === from])),
    fromLevelName: from?.name,
    toLevelName: to?.name,
    fromLevelIconUrl: from?.iconUrl,
    toLevelIconUrl: to?.iconUrl,
    fromLevelRightIconUrl: from?.rightIconUrl,
    toLevelRightIconUrl: to?.rightIconUrl,
  }
}

/** The level task about commission, or the first one, with its progress on a bar that is 320 units wide. */
function withProgress(tasks: LevelTaskDetail[] = []) {
  const task = tasks.find(({ name }) => name?.includes('佣金')) ?? tasks[0]
  if (!task) return
  const expected = Number(task.expectValue) || 0
  // For example, 125 of 500 gives 320 * 125 / 500 = 80. Without an expected value the width is 0,
  // which avoids a division by zero.
  const rateNumWidth = expected ? Math.trunc((320 * (Number(task.currentValue) || 0)) / expected) : 0
  return { ...task, rateNumWidth }
}

/** Loads the member's level. Returns no fields after an error response, so that the level on the screen stays. */
async function loadLevel(options: RequestOptions) {
  const task = await mallApi.queryInitUserLevelTask({}, options)
  const levels = await mallApi.queryMemberLevel({}, options)
  if (task.success === false || levels.success === false) return {}
  const userLevelInfo = withLevelNames(task.data ?? {}, levels.data ?? [])
  // This request needs the task's id, so it can't run earlier. After an error response, only
  // `taskInfoDetail` is left out.
  const details = await mallApi.queryLevelTaskDetailList({ taskId: userLevelInfo.id! }, options)
  return {
    lvTaskInfoList: ['当前权益', `${userLevelInfo.toLevelName ?? ''}权益`],
    userLevelInfo,
    ...(details.success !== false && { taskInfoDetail: withProgress(details.data) }),
  }
}

async function loadProfit(userId: string | number | undefined, options: RequestOptions) {
  const { success, data } = await mallApi.queryProfit({ userId }, options)
  if (!success) return {}
  // Without income, the figures on the screen are removed.
  const profit = Number(data?.allProfit) ? data : undefined
  // The keys are present even if their values are `undefined`, so spreading them over `known`
  // clears the old figures. The empty object after a failed response clears nothing.
  return {
    allProfit: profit?.allProfit,
    totalEstProfit: profit?.daySummary?.totalEstProfit,
    currMonthEstProfit: profit?.currMonthEstProfit,
    lastMonthEstProfit: profit?.lastMonthEstProfit,
    lastMonthSettleProfit: profit?.lastMonthSettleProfit,
    totalDaySettleProfit: profit?.totalSettleProfit,
  }
}

/**
 * Loads gold, then affiliate income, level and order statistics. `known` has the figures that are shown. With `quiet`,
 * the member and a known level aren't reloaded.
 */
export async function loadMallFigures(apply: Apply, known: Record<string, unknown>, quiet = false) {
  const options = { quiet }
  try {
    const mallUser = quiet
      ? getStore().user.mallUserInfo
      : await store.dispatch(getInfoToMallUserInfo()).unwrap()
    const fund = await loadFigure((attempt) => mallApi.queryByUserId({ param: {} }, attempt), quiet)
    // Applied at once, so that gold appears without waiting for the requests below and stays if
    // one of them throws.
    if (fund.success !== false) apply([['mallFundInfoData', fund.data]])

    const profit = await loadProfit(mallUser.id, options)
    const level = quiet && known.lvTaskInfoList ? {} : await loadLevel(options)
    const orders = await mallApi.queryOrderStatistics(undefined, options)
    const orderStatistics = orders.success && orders.data
    // Later spreads win: fresh fields replace those of `known`, and empty results leave them as
    // they are.
    const info = { ...known, ...profit, ...level, ...(orderStatistics && { orderStatistics }) }
    apply([['distributionMallInfo', info]])
  } catch (error) {
    console.warn('The mall figures failed to load:', String(error))
  }
}

/** Loads the number of the member's purchase orders. */
export async function loadMallOrderCount(apply: Apply, quiet = false) {
  try {
    // Only `totalRecord` is read, so a page with one entry is enough.
    const first = { pageNo: 0, pageSize: 1 }
    const query = { ...first, param: first }
    const { success, data } = await loadFigure(
      (options) => mallApi.getGlobalTbGoodsOrderList2(query, options),
      quiet,
    )
    // Only an explicit `false` keeps the old number. Otherwise, a response without a total shows
    // 0.
    if (success !== false) apply([['allOrderNumTotal', data?.totalRecord ?? '0']])
  } catch (error) {
    console.warn('The number of orders failed to load:', String(error))
  }
}
