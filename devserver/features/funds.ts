/*
 * Keeps each member's balance, points, coupons and offline top-ups. moveBalance and movePoints
 * change a total and record the change at the front of the matching list, so that the totals and
 * their histories agree. Seeding starts with empty histories, and addBalanceHistory must then
 * replay the past changes from oldest to newest. An offline top-up changes the balance only once
 * its review approves it. Other features use these functions to pay from the balance and to find a
 * valid coupon.
 */
import dayjs from 'dayjs'

import { addition, multiplication, type Amount } from '../../src/base/decimal'
import type {
  BalanceFlow,
  OfflineRechargeApply,
  PointsFlow,
  UserCoupon,
} from '../../src/services/mainApi/types'
import { ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { currencyRate } from '../currency'
import { daysAgo, nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary, translateFor } from '../translate'
import { matchesFilters } from './invoices'

/**
 * The owner by which ownRecords and the lookups here tell members apart.
 */
interface Owned {
  memberId?: number
}

/** A member's shipping balance, in the shop's currency, and points. */
interface Fund extends Owned {
  /**
   * The same number as memberId, set by fundOf.
   */
  id: number
  fundBalance: number
  integral: number
  /** An agent's commission that has not been withdrawn yet. */
  commission?: number
}

const firstMemberId = 501

/**
 * An unused coupon that expires 60 days from now unless told otherwise; negative days lie in the
 * future. A minMoney or minWeight of 0 sets no limit, and weights are in grams.
 */
const coupon = (
  id: number,
  name: string,
  money: number,
  minMoney: number,
  more: Partial<UserCoupon> = {},
) => ({
  id,
  memberId: firstMemberId,
  name,
  money,
  minMoney,
  minWeight: 0,
  status: 1,
  expireTime: daysAgo(-60, '23:59:59'),
  ...more,
})

// Balance changes: days ago, amount, remark. Payments of shipping orders are added from the past orders.
const balanceChanges: [number, number, string][] = [
  [88, 3000, '充值（Alipay）'],
  [85, -260, '代付订单支付'],
  [80, -118.5, '代付订单支付'],
  [74, 1000, '充值（JKOPay）'],
  [70, -75, '包裹加固服务费'],
  [62, 2500, '银行转账充值'],
  [58, -432, '代付订单支付'],
  [55, 60, '运费差额退回'],
  [50, -899, '代付订单支付'],
  [47, -1200, '余额转为购物金'],
  [43, 2000, '充值（PayPal）'],
  [36, -45, '包裹拍照服务费'],
  [33, -388, '代付订单支付'],
  [29, 388, '代付订单取消退款'],
  [24, 2000, '银行转账充值'],
  [18, -176.4, '代付订单支付'],
  [15, -350, '代付订单支付'],
  [11, 500, '充值（WeChat Pay）'],
  [9, -62, '包裹加固服务费'],
  [6, 25.5, '运费差额退回'],
  [2, 1000, '充值（Alipay）'],
]

/**
 * Days ago, points and type name, oldest first. They add up to 1500 points.
 */
const pointChanges: [number, number, string][] = [
  [86, 500, '注册赠送'],
  [63, 320, '订单完成赠送'],
  [52, -200, '订单抵扣'],
  [38, 480, '订单完成赠送'],
  [21, -100, '订单抵扣'],
  [19, 500, '活动赠送'],
]

/**
 * Funds and both histories start empty because addBalanceHistory fills them.
 */
export const seedFunds = () => ({
  funds: [] as Fund[],
  coupons: [
    coupon(601, '新人运费券', 50, 200),
    coupon(602, '满3公斤减80', 80, 0, { minWeight: 3000 }),
    coupon(603, '周年庆运费券', 100, 800, { expireTime: daysAgo(-9, '23:59:59') }),
    coupon(604, '春季运费券', 60, 300, { status: 2, expireTime: daysAgo(12, '23:59:59') }),
    coupon(605, '首单立减券', 30, 0, { status: 3, expireTime: daysAgo(-20, '23:59:59') }),
  ] as (UserCoupon & Owned)[],
  /** Newest first, like all lists of balance changes. */
  balanceFlows: [] as (Omit<BalanceFlow, 'monthDate'> & Owned & { changeType?: number })[],
  pointFlows: [] as (PointsFlow & Owned)[],
  offlineRecharges: [
    {
      id: 621,
      memberId: firstMemberId,
      orderCode: 'CZ20240621',
      rechargeAmount: '2000',
      rechargeApplyTime: daysAgo(25, '21:14:00'),
      auditState: 1,
      auditComment: '',
    },
    {
      id: 620,
      memberId: firstMemberId,
      orderCode: 'CZ20240620',
      rechargeAmount: '500',
      rechargeApplyTime: daysAgo(31, '08:52:00'),
      auditState: 2,
      auditComment: '凭证图片不清晰，请重新上传。',
    },
  ] as (OfflineRechargeApply & Owned)[],
})

/**
 * Adds the first member's balance changes in chronological order, so that each balance follows from the previous one.
 */
export function addBalanceHistory(db: Db, payments: { at: string; run: () => void }[]) {
  // Each change is wrapped in a function and not yet applied, since the order payments still have
  // to be sorted in between. The time is passed on explicitly, otherwise every change would be
  // dated now.
  const recharges = balanceChanges.map(([days, amount, remark]) => {
    const at = daysAgo(days, '11:05:00')
    return { at, run: () => moveBalance(db, firstMemberId, amount, remark, { changeTime: at }) }
  })
  // Each entry stores the balance after it, so the order of the calls matters: 3000 followed by
  // -260 records 2740. Comparing the times as strings works as long as the payments use the same
  // format as daysAgo.
  for (const { run } of [...recharges, ...payments].sort((one, other) => (one.at < other.at ? -1 : 1))) run()
  // Already listed from oldest to newest and independent of the balance, so no sorting is needed.
  for (const [days, points, typeName] of pointChanges) {
    movePoints(db, firstMemberId, points, typeName, { createTime: daysAgo(days, '18:30:00') })
  }
}

/**
 * Returns the member's fund and creates an empty one on first use, so even a query for points can
 * add a fund.
 */
export function fundOf(db: Db, memberId: number): Fund {
  const existing = db.funds.find((fund) => fund.memberId === memberId)
  if (existing) return existing
  const fund = { id: memberId, memberId, fundBalance: 0, integral: 0 }
  db.funds.push(fund)
  return fund
}

/** All changes of a shipping balance go through this function, which also records them. */
export function moveBalance(
  db: Db,
  memberId: number,
  amount: Amount,
  remark: string,
  more: Partial<BalanceFlow> = {},
) {
  // A negative amount is a payment. Nothing here prevents a negative balance, so callers have to
  // compare the amount with fundBalance first.
  const fund = fundOf(db, memberId)
  fund.fundBalance = addition(fund.fundBalance, amount)
  // The balance is read after the addition, so the entry shows the result of the change. Extra
  // fields are spread last and can replace the defaults, which the seeding uses for changeTime and
  // payments use to add an orderCode.
  db.balanceFlows.unshift({
    id: nextId(),
    memberId,
    changeFundBalanceAmount: amount!,
    finalFundBalanceAmount: fund.fundBalance,
    orderDetailRemark: remark,
    changeTime: currentTime(),
    ...more,
  })
}

export function movePoints(
  db: Db,
  memberId: number,
  points: number,
  typeName: string,
  more: Partial<PointsFlow> = {},
) {
  // A change of zero leaves no entry in the history.
  if (!points) return
  const fund = fundOf(db, memberId)
  fund.integral = addition(fund.integral, points)
  db.pointFlows.unshift({
    id: nextId(),
    memberId,
    typeName,
    changeIntegral: points,
    createTime: currentTime(),
    ...more,
  })
}

/**
 * A coupon without an expiry time does not expire.
 */
const isExpired = ({ expireTime }: UserCoupon) => Boolean(expireTime && dayjs(expireTime).isBefore(dayjs()))
/**
 * Status 1 is unused and 2 is expired. Expiry is worked out on reading and not stored, so code
 * that reads status directly would still see 1 on a coupon past its date.
 */
const stateOf = (one: UserCoupon) => (one.status === 1 && isExpired(one) ? 2 : one.status)
/**
 * Both limits are inclusive and a missing one counts as 0: with a minimum of 3000, 3000 grams pass
 * and 2999 do not.
 */
const fits = ({ minWeight, minMoney }: UserCoupon, grams: Amount, amount: Amount) =>
  Number(grams) >= Number(minWeight ?? 0) && Number(amount) >= Number(minMoney ?? 0)

/**
 * Returns the selected coupon if it is valid for this weight and amount. The coupon must be unused, unless the order
 * itself uses it.
 */
export function couponFor(
  db: Db,
  memberId: number,
  options: { userCouponId?: Amount; used?: { userCouponId?: Amount } },
  grams: number,
  amount: number,
) {
  const id = String(options.userCouponId || '')
  // Lets an order that is being changed keep its own coupon, whose status may no longer be 1. The
  // weight and amount still have to fit.
  const isInUse = id === String(options.used?.userCouponId ?? '')
  return db.coupons.find(
    (one) =>
      one.memberId === memberId &&
      String(one.id) === id &&
      (isInUse || stateOf(one) === 1) &&
      fits(one, grams, amount),
  )
}

/**
 * Checks only state and owner. Whether a coupon fits an order is left to the caller.
 */
export const usableCoupons = (db: Db, memberId: number) =>
  db.coupons.filter((one) => one.memberId === memberId && stateOf(one) === 1)

function couponPage(call: Call) {
  const { status, pageNo, pageSize } = call.body
  // The state is worked out before filtering, so a coupon past its date is listed as expired and
  // not as unused.
  const found = ownRecords(call.db.coupons, call)
    .map((one) => ({ ...one, status: stateOf(one) }))
    .filter((one) => !status || one.status === Number(status))
  return ok({ dataList: pageOf(found, pageNo, pageSize), totalRecord: found.length })
}

/**
 * Makes a handler that returns one page of the caller's own entries. The second argument names the
 * field for the count, as offline top-ups report it as totalCount.
 */
function pageOfOwn<Entry extends Owned>(
  list: (db: Db, param: any, headers: Call['headers']) => Entry[],
  total = 'totalRecord',
) {
  return (call: Call) => {
    const found = ownRecords(list(call.db, call.param, { locale: call.locale }), call)
    return ok({ dataList: pageOf(found, call.param.pageNo, call.param.pageSize), [total]: found.length })
  }
}

function applyOffline(call: Call) {
  const { db, param } = call
  const member = call.requireMember()
  // Written as a negation so that a missing or non-numeric amount is rejected as well.
  if (!(Number(param.rechargeAmount) > 0)) return fail('请填写充值金额')
  if (!param.rechargeImageUrl) return fail('请上传转账凭证')
  // Taken once, because the id is also the end of the order code.
  const id = nextId()
  // The request is spread first, so it cannot set its own auditState. The application waits in
  // state 0 and leaves the balance alone.
  db.offlineRecharges.unshift({
    ...param,
    id,
    memberId: member.id,
    orderCode: `CZ${dayjs().format('YYYYMMDD')}${id}`,
    rechargeApplyTime: currentTime(),
    auditState: 0,
    auditComment: '',
  })
  return ok({ id }, '提交成功')
}

// Registers how a decision on an application is carried out: state 1 if approved, 2 if rejected,
// with the reason as comment.
reviews.offlineRecharges = (db, record, approve, reason) => {
  // Without this check, approving an application twice would credit the money twice.
  if (record.auditState !== 0) throw new Error('This application has already been decided')
  Object.assign(record, { auditState: approve ? 1 : 2, auditComment: reason })
  // The amount is stored as text in the seeded applications, hence the conversion. The order code
  // links the balance entry to the application.
  if (approve)
    moveBalance(db, record.memberId, Number(record.rechargeAmount), '银行转账充值', {
      orderCode: record.orderCode,
    })
}

/**
 * Returns the exchange rate of two currencies. If the request contains the `id` of a rate, returns a converted amount
 * instead.
 */
function calculate({ db, body, param }: Call) {
  if (param.id !== undefined) {
    // Ids are compared as strings, as a request may send them as text.
    const rate = db.rates.find(({ id }) => String(id) === String(param.id))
    // The value is in the shop's currency and is converted by way of CNY. With a rate of 0.25 to
    // CNY and an exchangeRate of 4.4, 100 becomes 25 and then 110, rounded to two decimals.
    const from = multiplication(param.fromCurrentValue, currencyRate(db, db.shop.defaultCurrencyCode, 'CNY'))
    return rate ? ok(Number(multiplication(from, rate.exchangeRate).toFixed(2))) : fail('没有该汇率')
  }
  // This branch reads the currencies from the body, whereas the conversion above takes its values
  // from param.
  const { fromCurrencyCode, toCurrencyCode } = body
  const exchangeRate = currencyRate(db, fromCurrencyCode, toCurrencyCode)
  return ok({ dataList: [{ fromCurrencyCode, toCurrencyCode, exchangeRate }] })
}

/**
 * Maps request paths to handlers. Both points paths serve the same history, and the coupon query
 * for an order keeps only usable coupons that fit its weight and amount.
 */
export const funds: Feature = {
  main: {
    '/admin/fundInfoFlowManage/dailyHistory': pageOfOwn((db, param, headers) =>
      db.balanceFlows.filter(matchesFilters(db, param)).map((flow) =>
        // The invoice screens, which are the only ones to send `changeTypeList`, show the remark without translating
        // it.
        param.changeTypeList
          ? { ...flow, orderDetailRemark: translateFor({ headers }, flow.orderDetailRemark ?? '') }
          : flow,
      ),
    ),
    '/admin/userCoupon/queryPageList': couponPage,
    '/qzUserOrder/queryUserCouponList': ({ db, body, requireMember }) =>
      ok(usableCoupons(db, requireMember().id).filter((one) => fits(one, body.weight, body.totalAmount))),
    '/qzUserOrder/queryUserIntegral': ({ db, requireMember }) =>
      ok({ integral: fundOf(db, requireMember().id).integral }),
    '/admin/userIntegralFlow/queryPageList': pageOfOwn((db) => db.pointFlows),
    '/admin/fundIntegral/queryPageList': pageOfOwn((db) => db.pointFlows),
    '/portal/offlineRecharge/apply': applyOffline,
    '/portal/offlineRecharge/queryOfflineRechargeApplyOnPage': pageOfOwn(
      (db) => db.offlineRecharges,
      'totalCount',
    ),
    '/portal/dealerShopCurrencyRate/queryPageList': ({ db, param }) => {
      // A currency that is left out matches every rate.
      const found = db.rates.filter(
        ({ fromCurrencyCode, toCurrencyCode }) =>
          (!param.fromCurrencyCode || fromCurrencyCode === param.fromCurrencyCode) &&
          (!param.toCurrencyCode || toCurrencyCode === param.toCurrencyCode),
      )
      return ok({ dataList: pageOf(found, param.pageNo, param.pageSize), totalRecord: found.length })
    },
    '/portal/dealerShopCurrencyRate/calculate': calculate,
  },
}

// The keys are the remarks, type names and coupon names as stored, so a remark passed to
// moveBalance needs exactly the same text here to be translated. English comes first, then
// Japanese.
addVocabulary({
  '充值（Alipay）': ['Top-up (Alipay)', '残高チャージ（Alipay）'],
  '充值（JKOPay）': ['Top-up (JKOPay)', '残高チャージ（JKOPay）'],
  '充值（PayPal）': ['Top-up (PayPal)', '残高チャージ（PayPal）'],
  '充值（WeChat Pay）': ['Top-up (WeChat Pay)', '残高チャージ（WeChat Pay）'],
  '充值（ECPay）': ['Top-up (ECPay)', '残高チャージ（ECPay）'],
  银行转账充值: ['Top-up by bank transfer', '銀行振込によるチャージ'],
  代付订单支付: ['Purchase paid', '購入代行の支払い'],
  代付订单取消退款: ['Refund of a cancelled purchase', '購入代行キャンセルの返金'],
  包裹加固服务费: ['Reinforcing a parcel', '荷物の補強サービス料'],
  包裹拍照服务费: ['Photos of a parcel', '荷物の撮影サービス料'],
  运费差额退回: ['Shipping difference refunded', '送料差額の返金'],
  余额转为购物金: ['Balance converted to gold', '残高をコインに変換'],
  购物金转为余额: ['Gold converted to balance', 'コインを残高に変換'],
  集运订单支付: ['Shipping order paid', '配送注文の支払い'],
  注册赠送: ['Welcome points', '新規登録ポイント'],
  订单完成赠送: ['Points for a completed order', '注文完了ポイント'],
  订单抵扣: ['Used for an order', '注文に使用'],
  订单取消退回: ['Returned with a cancelled order', '注文キャンセルによる返還'],
  活动赠送: ['Points of a promotion', 'キャンペーンポイント'],
  新人运费券: ['Welcome shipping coupon', '新規会員送料クーポン'],
  满3公斤减80: ['80 off from 3 kg', '3kg以上で80引き'],
  周年庆运费券: ['Anniversary shipping coupon', '周年記念送料クーポン'],
  春季运费券: ['Spring shipping coupon', '春の送料クーポン'],
  首单立减券: ['First order coupon', '初回注文クーポン'],
  '凭证图片不清晰，请重新上传。': [
    'The picture of the voucher is not clear, please upload it again.',
    '振込証明書の画像が不鮮明です。再度アップロードしてください。',
  ],
})
