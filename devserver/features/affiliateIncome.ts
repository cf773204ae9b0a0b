/*
 * Creates sample affiliate orders and serves the order list, the profit history and the withdrawal
 * accounts of members. Orders are computed from their index alone, apart from dates relative to
 * today, and both the list and the history read them from `db.affiliateOrders`. Changes of
 * accounts go through `setAccounts`, which updates the member and both funds together.
 * `addAffiliateIncome` needs a `db` that already contains the first member.
 */
import { addition } from '../../src/base/decimal'
import type {
  DistributionOrder,
  PeriodProfit,
  ProfitByPlatform,
  UserWithdrawal,
} from '../../src/services/mallApi/types'
import { ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { daysAgo, nextId } from '../dates'
import type { Db, Member } from '../db'
import { addVocabulary, translateName } from '../translate'
import { fundOf } from './funds'
import { goldFundOf } from './gold'

// The affiliate income of members, in yuan, and the accounts to which it is paid out.

type Order = DistributionOrder & { memberId: number }

const firstMemberId = 501
/**
 * The position gives the `orderSource`: 1 for TaoBao, 2 for JD, 3 for PDD. Reordering the names
 * would assign profits to the wrong platform.
 */
const platforms = ['TaoBao', 'JD', 'PDD']
const [settled, expired] = [22, 28]
/**
 * Title and picture name of each item. The titles are also keys of the vocabulary below.
 */
const goods = [
  ['无线蓝牙耳机', '5-1'],
  ['保温杯 500ml', '0-4'],
  ['毛绒小熊玩偶', '7-2'],
  ['机械键盘', 'keyboard'],
  ['帆布单肩包', '2-0'],
]
const fans = ['陳怡君', '張家豪', '李淑芬']

/**
 * Creates an affiliate order. There are about three a week; every third one is from a fan, and those older than 30 days
 * are settled.
 */
function order(index: number): Order {
  const days = Math.floor(index * 2.4)
  const isOwn = index % 3 !== 2
  // Expiry is checked before age, so orders 7, 18, 29 and 40 are expired however old they are.
  // Order 12 is 28 days old and still open; order 13, at 31 days, is the first settled one.
  const state = index % 11 === 7 ? expired : days > 30 ? settled : [12, 14, 21][index % 3]
  // Spreads prices from 39 to 298 without randomness: order 7 costs 39 + 259 = 298, and order 8
  // costs 39 + 36 = 75.
  const price = 39 + ((index * 37) % 260)
  const [itemTitle, picture] = goods[index % goods.length]
  const profit = Number((price * 0.06).toFixed(2))
  // Settlement follows 25 days after payment, which is always in the past because settled orders
  // are more than 30 days old. Orders that aren't settled have no `settledProfit` at all.
  return {
    id: 8800 + index,
    memberId: firstMemberId,
    orderNo: `26${String(7_310_055_128 + index * 7_919)}`,
    orderSource: 1 + (index % 4 === 3 ? 2 : index % 4 === 1 ? 1 : 0),
    orderCategory: isOwn ? 1 : 2,
    settledStatus: state,
    itemImg: `/storage/goods/${picture}.svg`,
    itemTitle,
    payPrice: price.toFixed(2),
    paidTime: daysAgo(days, '20:15:00'),
    ...(state === settled && { settledTime: daysAgo(days - 25, '03:00:00'), settledProfit: profit }),
    estProfit: profit,
    ...(!isOwn && {
      buyerAcc: fans[index % fans.length],
      billingCycle: 1 + (index % 4),
      ...(index % 2 && { promoterAcc: fans[(index + 1) % fans.length] }),
    }),
  }
}

export const seedAffiliateIncome = () => ({
  /** Newest first. */
  affiliateOrders: Array.from({ length: 46 }, (_, index) => order(index)),
})

/** Gives the first member some affiliate income, and an account for withdrawals. */
export function addAffiliateIncome(db: Db) {
  goldFundOf(db, firstMemberId).fundBalance = 128.5
  const member = db.members.find(({ id }) => id === firstMemberId)!
  setAccounts(db, member, [
    { id: 861, account: 'wang@example.com', realName: '王小明', accountType: 0, mobileNo: member.mobileNo },
  ])
}

/** Sets the member's withdrawal accounts. Both back ends return the Alipay account together with the balance. */
function setAccounts(db: Db, member: Member, accounts: UserWithdrawal[]) {
  // Replaces the whole list. The first account of type 0 is copied to both funds; without one,
  // their Alipay account is cleared.
  member.userWithdrawalList = accounts
  const userAlipayAccount = accounts.find(({ accountType }) => accountType === 0)?.account
  Object.assign(fundOf(db, member.id), { userAlipayAccount })
  Object.assign(goldFundOf(db, member.id), { userAlipayAccount })
}

/**
 * Yields an empty list for members without accounts, so callers can search or extend it directly.
 */
export const accountsOf = (member: Member) => (member.userWithdrawalList ?? []) as UserWithdrawal[]

const isSentCode = ({ db }: Call, { mobileNo = '', smsCode }: UserWithdrawal) =>
  db.codes[mobileNo] === smsCode

/**
 * Wraps the checks shared by adding and updating an account. `change` gets the current accounts
 * and returns the new list, or a text if the change isn't possible.
 */
function saveAccount(
  change: (accounts: UserWithdrawal[], account: UserWithdrawal) => UserWithdrawal[] | string,
) {
  return (call: Call) => {
    const member = call.requireMember()
    // The SMS code is split off here so that it isn't stored with the account.
    const { smsCode, ...account }: UserWithdrawal = call.body
    if (!account.account || !account.realName) return fail('请填写账号和姓名')
    if (smsCode !== undefined && !isSentCode(call, call.body)) return fail('短信验证码错误')
    const accounts = change(accountsOf(member), account)
    // A text is an error message; returning here leaves the accounts and funds untouched.
    if (typeof accounts === 'string') return fail(accounts)
    setAccounts(call.db, member, accounts)
    return ok()
  }
}

const monthOf = (time = '') => time.slice(0, 7)

/**
 * Filters are compared with the orders' numbers as text, so requests have to send them as strings.
 * The keyword is matched against the stored Chinese title, as translation comes later.
 */
function findOrders(call: Call) {
  const { orderByKey, orderSource, orderCategory, settledStatus } = call.body
  return ownRecords(call.db.affiliateOrders, call).filter(
    (one) =>
      (!orderByKey || one.orderNo?.includes(orderByKey) || one.itemTitle?.includes(orderByKey)) &&
      (!orderSource || String(one.orderSource) === orderSource) &&
      (!orderCategory || String(one.orderCategory) === orderCategory) &&
      (!settledStatus || String(one.settledStatus) === settledStatus),
  )
}

/**
 * `addition` also receives `undefined` here, namely for orders without a `settledProfit`.
 */
const sum = (orders: Order[], field: 'estProfit' | 'settledProfit') =>
  orders.reduce((total, one) => addition(total, one[field]), 0)

/**
 * Platforms without orders are included with zero orders and zero profit.
 */
const byPlatform = (orders: Order[]): ProfitByPlatform =>
  Object.fromEntries(
    platforms.map((name, index) => {
      const found = orders.filter(({ orderSource }) => Number(orderSource) === index + 1)
      return [name, { numOfOrder: found.length, estProfit: sum(found, 'estProfit') }]
    }),
  )

function profitHistory(call: Call) {
  const { db, param } = call
  // Period '0' groups the orders of one month by day; other values group those of one year by
  // month.
  const byDay = param.period === '0'
  const start = byDay ? param.queryMonth : param.queryYear
  const periods = new Map<string, Order[]>()
  for (const one of ownRecords(db.affiliateOrders, call)) {
    // Without a month or year to look for, no order is counted and the history is empty.
    if (!start || !one.paidTime?.startsWith(start)) continue
    const key = byDay ? one.paidTime.slice(0, 10) : monthOf(one.paidTime)
    periods.set(key, [...(periods.get(key) ?? []), one])
  }
  // `sort` is the number at the end of the key, the day or the month: a key ending in 05 gives 5.
  const entries = [...periods].map(([date, orders]): [string, PeriodProfit & { sort: number }] => [
    date,
    {
      sort: Number(date.slice(-2)),
      totalEstProfit: sum(orders, 'estProfit'),
      totalSettleProfit: sum(orders, 'settledProfit'),
      userProfitDetail: {
        myOrder: byPlatform(orders.filter(({ orderCategory }) => orderCategory === 1)),
        fansOrder: byPlatform(orders.filter(({ orderCategory }) => orderCategory !== 1)),
      },
    },
  ])
  return ok({ history: Object.fromEntries(entries) })
}

/**
 * An update merges the request into the stored account, so fields that weren't sent survive. Ids
 * are compared as text there. A new account gets its own id after the spread, which replaces one
 * from the request.
 */
export const affiliateIncome: Feature = {
  main: {
    '/portal/auth/validateSmsCode': ({ db, param }) => ok(db.codes[param.phoneNo] === param.smsCode),
  },
  mall: {
    '/portal/user/saveUserWithdrawal': saveAccount((accounts, account) => [
      ...accounts,
      { ...account, id: nextId() },
    ]),
    '/portal/user/updateUserWithdrawal': saveAccount((accounts, account) =>
      accounts.some(({ id }) => String(id) === String(account.id))
        ? accounts.map((one) => (String(one.id) === String(account.id) ? { ...one, ...account } : one))
        : '找不到该账号',
    ),
    '/userProfit/queryUserProfitHistory': profitHistory,
    '/qzUserOrder/orderPageList': (call) => {
      const found = findOrders(call)
      // Titles are translated in copies, and just for the requested page.
      const dataList = pageOf(found, call.body.pageNo, call.body.pageSize).map((one) => ({
        ...one,
        itemTitle: translateName(call, one.itemTitle),
      }))
      return ok({ dataList, totalRecord: found.length })
    },
  },
}

addVocabulary({
  无线蓝牙耳机: ['Wireless earphones', 'ワイヤレスイヤホン'],
  '保温杯 500ml': ['Thermos cup, 500 ml', '保温ボトル 500ml'],
  毛绒小熊玩偶: ['Plush teddy bear', 'くまのぬいぐるみ'],
  机械键盘: ['Mechanical keyboard', 'メカニカルキーボード'],
  帆布单肩包: ['Canvas shoulder bag', 'キャンバスショルダーバッグ'],
  请填写账号和姓名: ['Please enter account and name', '口座と氏名を入力してください'],
  找不到该账号: ['The account was not found', '口座が見つかりません'],
})
