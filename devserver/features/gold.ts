/*
 * Keeps each member's gold balance, the log of its changes, the exchange rates and the bank
 * transfer top-ups, and answers the shop's requests about them. Everything lives in the shared db,
 * whose collections come from seedGold and must exist before addGoldHistory replays the sample
 * movements. A top-up is stored undecided by createRecord, and gold is credited only when the
 * handler registered in reviews approves it. Conversions move the shipping balance and the gold
 * balance in one request.
 */
import { addition, division, multiplication } from '../../src/base/decimal'
import type { GoldFlow, MallFundInfo, RateConfig, RechargeRecord } from '../../src/services/mallApi/types'
import { CustomResponse, isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { currencyRate } from '../currency'
import { daysAgo, nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary } from '../translate'
import { fundOf, moveBalance } from './funds'

// Gold, the prepaid money for shopping, in yuan.

interface Owned {
  memberId?: number
}

type GoldFund = MallFundInfo & Owned & { id: number; paymentAmount: number }

/**
 * Owner of the seeded top-ups and of the replayed movements.
 */
const firstMemberId = 501

/**
 * Each row holds the code, the Chinese label, and the English and Japanese translations. The type
 * list endpoint sends code and label, and the vocabulary at the end is built from the rest, so a
 * new row serves both.
 */
const changeTypes: [number, string, string, string][] = [
  [13, '线下充值', 'Top-up by bank transfer', '銀行振込によるチャージ'],
  [14, '订单支付', 'Order paid', '注文の支払い'],
  [15, '订单退款', 'Order refunded', '注文の返金'],
  [16, '代付支付', 'Purchase request paid', '購入代行の支払い'],
  [17, '代付退款', 'Purchase request refunded', '購入代行の返金'],
  [19, '运费扣款', 'Domestic shipping charged', '国内送料の支払い'],
  [20, '运费退款', 'Domestic shipping refunded', '国内送料の返金'],
  [21, '补差价', 'Price difference paid', '差額の支払い'],
  [22, '差价退款', 'Price difference refunded', '差額の返金'],
  [23, '集运余额转入', 'Converted from the shipping balance', '転送残高からの交換'],
  [24, '转出到集运余额', 'Converted to the shipping balance', '転送残高への交換'],
]

/**
 * Days ago, change type and signed amount. Rows run from oldest to newest, and the running sum
 * stays positive and ends at 1165.97. The two rows of type 13 match the approved top-ups 640 and
 * 641 in seedGold, so change them together.
 */
const movements: [number, number, number][] = [
  [82, 13, 670.5],
  [77, 14, -129.9],
  [71, 16, -88],
  [64, 14, -216],
  [59, 15, 216],
  [47, 23, 266.67],
  [44, 14, -59.8],
  [35, 19, -12],
  [30, 14, -174.5],
  [22, 13, 1117.5],
  [16, 16, -320],
  [10, 21, -6.5],
  [4, 14, -98],
]

const bankCard = {
  userBankName: '王小明',
  userBankAccount: '0123456789012',
  userBankingInstitutionName: '國泰世華銀行',
  userBankingInstitutionSubbranchName: '忠孝分行',
}

/**
 * The yuan amount is passed in, not computed, so it has to agree with the rate: 3000 × 0.2235 =
 * 670.5. The fields in more are spread last and replace defaults such as evidenceLink.
 */
const recharge = (id: number, days: number, denomination: number, rmb: number, more: RechargeRecord) => ({
  id,
  memberId: firstMemberId,
  code: `GR${id}`,
  userBankName: bankCard.userBankName,
  userBankAccount: bankCard.userBankAccount,
  userBankingInstitutionName: bankCard.userBankingInstitutionName,
  denomination,
  rmb,
  currencyChar: 'NT$',
  evidenceLink: '',
  rechargeTime: daysAgo(days).slice(0, 10),
  fromCurrencyCode: 'TWD',
  currencyCode: 'CNY',
  currencyRate: 0.2235,
  ...more,
})

const fromTwd = { fromCurrencyCode: 'TWD', fromCurrencyName: '新台币', fromCurrencyChar: 'NT$' }

/**
 * Funds and flows start empty because goldFundOf and moveGold fill them. The approved top-ups here
 * never pass through the review handler, so their credit comes from the movements list instead.
 */
export const seedGold = () => ({
  goldFunds: [] as GoldFund[],
  goldFlows: [] as (GoldFlow & Owned)[],
  rateConfigs: [
    { id: 1, ...fromTwd, currencyCode: 'CNY', currencyName: '人民币', currencyChar: '¥', rate: 0.2235 },
    { id: 2, ...fromTwd, currencyCode: 'USD', currencyName: '美元', currencyChar: 'US$', rate: 0.0309 },
    {
      id: 3,
      fromCurrencyCode: 'HKD',
      fromCurrencyName: '港币',
      fromCurrencyChar: 'HK$',
      currencyCode: 'CNY',
      currencyName: '人民币',
      currencyChar: '¥',
      rate: 0.926,
    },
  ] as (RateConfig & { id: number })[],
  rechargeRecords: [
    recharge(643, 1, 2000, 447, { status: 0 }),
    recharge(642, 9, 3000, 670.5, {
      status: 2,
      reason: '转账金额与凭证不符',
      reviewedTime: daysAgo(8),
      evidenceLink: '/storage/photos/voucher.svg?no=GR642&side=1,/storage/photos/voucher.svg?no=GR642&side=2',
    }),
    recharge(641, 22, 5000, 1117.5, { status: 1, reviewedTime: daysAgo(22, '16:00:00') }),
    recharge(640, 82, 3000, 670.5, { status: 1, reviewedTime: daysAgo(82, '16:00:00') }),
  ] as (RechargeRecord & Owned)[],
})

/**
 * Run this once on a freshly seeded db: a second run would book all movements again.
 */
export function addGoldHistory(db: Db) {
  Object.assign(goldFundOf(db, firstMemberId), bankCard)
  // moveGold puts each flow at the front, so replaying from the oldest leaves the newest first.
  for (const [days, type, amount] of movements)
    moveGold(db, firstMemberId, amount, type, daysAgo(days, '16:00:00'))
  // The sample has a single shipping charge, 35 days back, and it alone gets a link.
  const freight = db.goldFlows.find(({ changeType }) => changeType === 19)
  if (freight) freight.freightDeductLink = 'https://example.com/freight/SF1528766'
}

/**
 * Creates an empty fund on first access, so even a read can add a row, and callers never get
 * undefined. The result is the stored object itself, so changes to it take effect directly.
 */
export function goldFundOf(db: Db, memberId: number): GoldFund {
  const existing = db.goldFunds.find((fund) => fund.memberId === memberId)
  if (existing) return existing
  const fund = { id: memberId, memberId, paymentAmount: 0, fundBalance: 0 }
  db.goldFunds.push(fund)
  return fund
}

/** All changes of a gold balance go through this function, which also records them with their type. */
export function moveGold(
  db: Db,
  memberId: number,
  amount: number,
  changeType: number,
  changeTime = currentTime(),
) {
  // The amount is signed and no lower limit is checked here, so a caller that spends gold must
  // compare it with the balance first, as convert does. The gold balance is paymentAmount;
  // fundBalance of this fund stays untouched.
  const fund = goldFundOf(db, memberId)
  fund.paymentAmount = addition(fund.paymentAmount, amount)
  db.goldFlows.unshift({ id: nextId(), memberId, changeType, changePaymentAmount: amount, changeTime })
}

/**
 * Converts shipping balance to gold or back at the shop's rate. The amount is in the currency of the balance that is
 * reduced.
 */
function convert(toGold: boolean) {
  // The direction is fixed when the handler is registered, so one body serves both endpoints.
  return ({ db, param, requireMember }: Call) => {
    const { id } = requireMember()
    const amount = Number(param.changeAmount)
    const source = toGold ? fundOf(db, id).fundBalance : goldFundOf(db, id).paymentAmount
    // Written as a negation so that NaN from a missing or malformed amount is refused too; amount
    // <= 0 would let it through.
    if (!(amount > 0)) return fail('请输入正确的金额')
    if (amount > source) return fail('余额不足')
    // The rate counts units of the shop's currency per yuan, hence division towards gold and
    // multiplication back. At a rate of 4.5, for example, 1200 becomes 266.67 gold.
    const rate = currencyRate(db, 'CNY', db.shop.defaultCurrencyCode)
    const received = toGold ? division(amount, rate) : multiplication(amount, rate)
    // Only the received side is rounded to cents; the source loses exactly the requested amount.
    const rounded = Number(Number(received).toFixed(2))
    // Both checks come before the first booking, so a refused request changes neither balance. The
    // two bookings have opposite signs.
    moveBalance(db, id, toGold ? -amount : rounded, toGold ? '余额转为购物金' : '购物金转为余额')
    moveGold(db, id, toGold ? rounded : -amount, toGold ? 23 : 24)
    return ok(true, '转换成功')
  }
}

/**
 * RMB is accepted as another name for CNY. An absent code stays undefined and matches no rate.
 */
const toCode = (code?: string) => (code === 'RMB' ? 'CNY' : code?.trim())
/**
 * Finds a rate only in its stored direction: TWD to CNY exists, CNY to TWD gives undefined.
 */
const rateOf = (db: Db, from?: string, to?: string) =>
  db.rateConfigs.find((one) => one.fromCurrencyCode === toCode(from) && one.currencyCode === toCode(to))

/**
 * Quotes without booking anything: 1000 TWD at 0.2235 gives 223.5.
 */
function calculate({ db, param }: Call) {
  const rate = rateOf(db, param.fromCurrencyCode, param.currencyCode)
  if (!rate) return fail('没有该汇率')
  return ok(Number(multiplication(param.currentValue, rate.rate).toFixed(2)))
}

function createRecord({ db, param, requireMember }: Call) {
  const member = requireMember()
  if (!(Number(param.denomination) > 0)) return fail('请输入正确的金额')
  const id = nextId()
  // Without a matching rate the symbol is undefined, but the request is still stored.
  const currencyChar = rateOf(db, param.fromCurrencyCode, param.currencyCode)?.fromCurrencyChar
  // The server's fields follow the spread, so the request cannot choose its own id, owner, code or
  // status.
  db.rechargeRecords.unshift({ ...param, id, memberId: member.id, code: `GR${id}`, currencyChar, status: 0 })
  return ok({ id }, '提交成功')
}

function recordPage(call: Call) {
  // An empty status means all records. The comparison with '' matters because 0 is a real status
  // that a plain truth test would treat as no filter.
  const { status = '', pageNo, pageSize } = call.param
  const found = ownRecords(call.db.rechargeRecords, call).filter(
    (one) => status === '' || isSameId(one.status, status),
  )
  const dataList = pageOf(found, pageNo, pageSize)
  return ok({ dataList, totalRecord: found.length })
}

/** Returns an image of a bank transfer receipt. */
function drawVoucher({ query }: Call): never {
  // The code is inserted into the SVG unescaped, so everything but letters, digits and underscores
  // is dropped; GR642 stays as it is.
  const code = (query.get('no') ?? '').replace(/\W/g, '')
  const lines = [40, 56, 72, 88]
    .map((y) => `<path d="M20 ${y}h${y % 32 ? 80 : 56}" stroke="#b9c2d0"/>`)
    .join('')
  // Thrown instead of returned, because the answer is an image rather than the usual ok or fail
  // result.
  throw new CustomResponse(
    200,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120" stroke-width="5">
      <path d="M0 0h120v120H0z" fill="#e9edf5"/><path d="M10 8h100v104H10z" fill="#fff"/>${lines}
      <text x="20" y="27" font-family="sans-serif" font-size="13" fill="#4770db">${code}</text>
    </svg>`,
    { 'Content-Type': 'image/svg+xml' },
  )
}

/**
 * Resubmits a rejected bank transfer for review. The reason of the rejection is cleared, since the client offers
 * "Resubmit" as long as there is one.
 */
function modifyRecord(call: Call) {
  const { db, param } = call
  const record = ownRecords(db.rechargeRecords, call).find(({ id }) => isSameId(id, param.id))
  if (!record) return fail('记录不存在')
  // Approval has already credited the gold. Going back to status 0 would allow a second approval
  // and a second credit.
  if (String(record.status) === '1') return fail('已到账的记录不能修改')
  const { id, memberId, code } = record
  // Later sources win: the request may overwrite details, but identity, owner and code are
  // restored and the record awaits review again.
  Object.assign(record, param, { id, memberId, code, status: 0, reason: '', reviewedTime: '' })
  return ok(true, '提交成功')
}

// Only status 0 can be decided, which keeps one top-up from being credited twice.
reviews.rechargeRecords = (db, record, approve, reason) => {
  if (String(record.status) !== '0') throw new Error('This application has already been decided')
  Object.assign(record, {
    status: approve ? 1 : 2,
    reason: approve ? '' : reason,
    reviewedTime: currentTime(),
  })
  // Credits the yuan amount, not the transferred one: record 643 over 2000 TWD would add 447.
  if (approve) moveGold(db, record.memberId, Number(record.rmb), 13)
}

/**
 * The only fund fields a member may edit. Balance, id and owner are absent, so modifyFund silently
 * ignores them.
 */
const editable = [...Object.keys(bankCard), 'idCardFront', 'idCardBack', 'userAlipayAccount']

function modifyFund({ db, param, requireMember }: Call) {
  const fields = Object.entries(param).filter(([name]) => editable.includes(name))
  Object.assign(goldFundOf(db, requireMember().id), Object.fromEntries(fields))
  return ok(true, '保存成功')
}

function flowPage(call: Call) {
  const { changeTypes: types, pageNo, pageSize } = call.param
  // A missing or empty type list shows all flows. Both sides become strings, so 13 and '13' match
  // alike.
  const found = ownRecords(call.db.goldFlows, call).filter(
    ({ changeType }) => !types?.length || types.map(String).includes(String(changeType)),
  )
  return ok({ dataList: pageOf(found, pageNo, pageSize), totalRecord: found.length })
}

export const gold: Feature = {
  files: { 'GET /photos/voucher.svg': drawVoucher },
  mall: {
    '/admin/fundInfo/queryByUserId': ({ db, requireMember }) => ok(goldFundOf(db, requireMember().id)),
    '/admin/fundInfo/modify': modifyFund,
    '/admin/rateConf/queryAllRateConfListByPage': ({ db }) =>
      ok({ dataList: db.rateConfigs, totalRecord: db.rateConfigs.length }),
    '/admin/rateConf/calculate': calculate,
    '/admin/rechargeRecord/create': createRecord,
    '/admin/rechargeRecord/queryAllRechargeRecordListByPage': recordPage,
    '/admin/rechargeRecord/modify': modifyRecord,
    '/portal/appBalanceChange/handleQz2App': convert(true),
    '/portal/appBalanceChange/handleApp2Qz': convert(false),
    '/admin/fundInfoFlowManage/queryByUserId': flowPage,
    '/admin/fundMetaDataGroup/fundInfoFlowChangeTypeList': () =>
      ok({ renderParams: { changeTypeList: changeTypes.map(([value, label]) => ({ value, label })) } }),
  },
}

// The first column is skipped here, since translations are keyed by the Chinese label.
addVocabulary({
  美元: ['US dollar', '米ドル'],
  转换成功: ['Converted', '変換しました'],
  ...Object.fromEntries(changeTypes.map(([, name, english, japanese]) => [name, [english, japanese]])),
  转账金额与凭证不符: ['The amount does not match the voucher', '振込金額が証明書と一致しません'],
})
