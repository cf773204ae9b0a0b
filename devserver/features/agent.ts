/*
 * Serves the fans, posters and commission withdrawals of agents. A withdrawal is deducted from the
 * commission as soon as it is requested; it either goes to the balance at once or waits for a
 * decision by `reviews.withdrawals`, which returns the amount if it is rejected. Fans and
 * withdrawals are lists in `db` whose `memberId` tells which agent they belong to. Pictures are
 * drawn as SVG on request, and their handlers throw the finished response instead of returning it.
 */
import dayjs from 'dayjs'

import { addition, subtraction } from '../../src/base/decimal'
import type { AppShare } from '../../src/services/mainApi/types'
import type { InvitedFan, WithdrawalApplyRecord } from '../../src/services/mallApi/types'
import { CustomResponse, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary, translateFor } from '../translate'
import { accountsOf } from './affiliateIncome'
import { fundOf, moveBalance } from './funds'

// Agents, who invite other members: their posters, their fans, and the withdrawals of their commission.

interface Owned {
  /**
   * The agent to whom the record belongs. For a fan, this is the member who gets to see the fan,
   * not the fan's own id.
   */
  memberId?: number
}

type Fan = InvitedFan & Owned & { isDirect?: boolean }
type Withdrawal = WithdrawalApplyRecord & Owned

const firstMemberId = 501
const names = ['陳怡君', '張家豪', '李淑芬', '黃志明', '吳佩珊', '劉俊傑', '蔡雅婷', '楊宗翰', '許淑惠']

/** Days since each fan joined. */
const daysSinceJoining = [
  0, 0, 1, 3, 6, 7, 9, 14, 16, 22, 27, 41, 58, 63, 90, 120, 155, 188, 240, 301, 365, 420, 511,
]

const colours = ['#6C8AE4', '#E3A857', '#C9736B', '#5FA8A0', '#7FB069']

/**
 * The number wraps around the five colours, so face 7 gets the one at index 2. Throwing explains
 * the return type `never`.
 */
const drawFace = ({ query }: Call): never => {
  const colour = colours[Number(query.get('no')) % colours.length]
  throw new CustomResponse(
    200,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}" opacity=".3"/>` +
      `<g fill="${colour}"><circle cx="48" cy="38" r="17"/><path d="M14 96a34 34 0 0 1 68 0z"/></g></svg>`,
    { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' },
  )
}

/**
 * One in three fans is indirect, starting with index 1, which makes 8 of the 23. Fans whose index
 * is a multiple of 4 have no `inviteFansDTO`, so clients also meet records without it.
 */
const fan = (days: number, index: number): Fan => ({
  id: 8701 + index,
  memberId: firstMemberId,
  isDirect: index % 3 !== 1,
  realName: names[index % names.length],
  avatarUrl: `/storage/faces.svg?no=${index}`,
  userLevel: 1 + (index % 3),
  createTime: daysAgo(days, '12:30:00'),
  ...(index % 4 && { inviteFansDTO: { monthDirectlyFans: index % 3, allDirectlyFans: index % 9 } }),
})

/**
 * Spread first in the seeds below, so a record can replace the fee: 871 pays 1.5 of its 150 and
 * receives 148.5.
 */
const toAlipay = { extractType: 1, userAlipayName: '王小明', extractServiceFeeAmount: 0 }

export const seedAgent = () => ({
  /** Fans, newest first. */
  fans: daysSinceJoining.map(fan),
  withdrawals: [
    {
      ...toAlipay,
      id: 872,
      memberId: firstMemberId,
      orderCode: 'TX20240872',
      extractAmount: 80,
      extractRealAmount: 80,
      auditState: 2,
      auditComment: '支付宝账号与姓名不符',
      extractApplyTime: daysAgo(40, '09:12:00'),
      auditTime: daysAgo(39, '15:40:00'),
    },
    {
      ...toAlipay,
      id: 871,
      memberId: firstMemberId,
      orderCode: 'TX20240871',
      extractAmount: 150,
      extractServiceFeeAmount: 1.5,
      extractRealAmount: 148.5,
      auditState: 3,
      extractApplyTime: daysAgo(95, '18:03:00'),
      auditTime: daysAgo(94, '10:21:00'),
    },
  ] as Withdrawal[],
  posters: [
    { status: 1, shareData: '/storage/posters/1.svg' },
    { status: 1, shareData: '/storage/posters/2.svg' },
    { status: 0, shareData: '/storage/posters/3.svg' },
  ] as AppShare[],
})

/**
 * `void` discards the assigned value, so the function returns nothing.
 */
export const addCommission = (db: Db) => void (fundOf(db, firstMemberId).commission = 100)

/**
 * The query is a parameter because fans are requested with a body and withdrawals with `param`.
 * The total counts the own records before paging.
 */
const pageOfOwn = <Entry extends Owned>(list: Entry[], call: Call, query: Record<string, any>) => {
  const found = ownRecords(list, call)
  return ok({ dataList: pageOf(found, query.pageNo, query.pageSize), totalRecord: found.length })
}

/**
 * A fan without `isDirect` counts as direct, so the two kinds never overlap and leave nobody out.
 */
const kinds: Record<string, (one: Fan) => boolean> = {
  '1': ({ isDirect }) => isDirect !== false,
  '2': ({ isDirect }) => isDirect === false,
}

/** The number of fans who joined on each day from `from` to `until`. */
function perDay(fans: Fan[], from: string, until: string) {
  const days: Record<string, number>[] = []
  // The last day is included, and days without new fans get a 0. A day is a separate object with
  // the date as its only key. `add` returns a new date, hence the assignment.
  for (let day = dayjs(from); !day.isAfter(until); day = day.add(1, 'day')) {
    const date = day.format('YYYY-MM-DD')
    days.push({ [date]: fans.filter(({ createTime }) => createTime?.startsWith(date)).length })
  }
  return days
}

function countFans(call: Call) {
  const { db, body } = call
  const ownFans = ownRecords(db.fans, call)
  const [direct, indirect] = [ownFans.filter(kinds['1']), ownFans.filter(kinds['2'])]
  const span = [body.invitedDateStart, body.invitedDateEnd] as const
  return ok({
    totalCount: ownFans.length,
    inviteByDirectly: direct.length,
    inviteByTeam: indirect.length,
    sevenDaysInviteByDirectly: perDay(direct, ...span),
    sevenDaysInviteByTeam: perDay(indirect, ...span),
  })
}

/**
 * Deducts a withdrawal from the commission and records it. Returns an error response if the withdrawal isn't possible.
 */
function withdraw(call: Call, record: WithdrawalApplyRecord | Omit<WithdrawalApplyRecord, 'id'>) {
  const { db, param, requireMember } = call
  const { id: memberId, realName } = requireMember()
  const fund = fundOf(db, memberId)
  const amount = Number(param.extractAmount)
  // Written as a negation to refuse NaN as well, which is what a missing or unreadable amount
  // becomes; `amount <= 0` would let it pass.
  if (!(amount > 0)) return fail('提现金额不正确')
  if (amount > (fund.commission ?? 0)) return fail('可提现余额不足')
  // Deducting right away keeps an amount under review from being withdrawn again. Of a commission
  // of 100, an application for 30 leaves 70.
  fund.commission = subtraction(fund.commission, amount)
  const id = nextId()
  // `record` comes last to supply the type and state, and to replace defaults such as the name.
  db.withdrawals.unshift({
    id,
    memberId,
    orderCode: `TX${dayjs().format('YYYY')}${id}`,
    userAlipayName: realName,
    extractAmount: amount,
    extractServiceFeeAmount: 0,
    extractRealAmount: amount,
    extractApplyTime: currentTime(),
    ...record,
  })
  return undefined
}

function toBalance(call: Call) {
  // The record is complete from the start, with state 3 and an audit time, because a transfer to
  // the balance needs no review.
  const error = withdraw(call, { extractType: 2, auditState: 3, auditTime: currentTime() })
  if (error) return error
  // Has to follow the check for an error, or a refused withdrawal would still reach the balance.
  moveBalance(call.db, call.requireMember().id, Number(call.param.extractAmount), '代理佣金转入')
  return ok()
}

function applyForAlipay(call: Call) {
  const member = call.requireMember()
  const account = accountsOf(member).find(({ accountType }) => accountType === 0)
  if (!account) return fail('请先绑定支付宝账号')
  const isWaiting = ({ memberId, auditState }: Withdrawal) => memberId === member.id && auditState === 0
  // A member can have one undecided Alipay application at a time, state 0. Transfers to the
  // balance never have this state and don't block it.
  if (call.db.withdrawals.some(isWaiting)) return fail('已有待审核的提现申请')
  const record = { extractType: 1, auditState: 0, userAlipayName: account.realName }
  return withdraw(call, record) ?? ok(undefined, '提现申请已提交')
}

reviews.withdrawals = (db, record, approve, reason) => {
  // Deciding twice would return the commission twice, so anything but state 0 is refused.
  if (record.auditState !== 0) throw new Error('This application has already been decided')
  Object.assign(record, { auditState: approve ? 1 : 2, auditComment: reason, auditTime: currentTime() })
  if (approve) return
  const fund = fundOf(db, record.memberId)
  // Gives back the full requested amount: after an application for 30 out of 100, a rejection
  // raises the commission from 70 to 100 again.
  fund.commission = addition(fund.commission, record.extractAmount)
}

/**
 * `$&` stands for the matched URL, to which the locale is appended. `drawPoster` reads it from
 * there to choose the language of the slogan. URLs that don't start with /storage stay unchanged.
 */
const posters = ({ db, body, locale }: Call) => {
  const found = db.posters.map((one) => ({
    ...one,
    shareData: one.shareData?.replace(/^\/storage.*/, `$&?locale=${locale}`),
  }))
  return ok({ dataList: pageOf(found, body.pageNo, body.pageSize), totalRecord: found.length })
}

/**
 * Two colours of the gradient from top to bottom, then the title and the smaller line below it.
 * `drawPoster` relies on this order.
 */
const posterStyles = [
  ['#2f6fed', '#7fb2ff', '海量好货', '集运回家'],
  ['#e8505b', '#ffb27f', '邀请好友', '一起省运费'],
]

/** Returns an invitation poster: a parcel below a slogan, with space for the member's QR code at the bottom. */
const drawPoster =
  (style: number) =>
  (call: Call): never => {
    const [from, to, ...words] = posterStyles[style]
    // `translateFor` takes the locale from the headers, so the one in the URL is passed in that
    // shape.
    const [title, promise] = words.map((text) =>
      translateFor({ headers: { locale: call.query.get('locale') ?? '' } }, text),
    )
    throw new CustomResponse(
      200,
      `<svg xmlns="http://www.w3.org/2000/svg" width="660" height="960" viewBox="0 0 660 960">
<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
<rect width="660" height="960" fill="url(#g)"/><circle cx="560" cy="120" r="180" fill="#fff" opacity=".12"/>
<g font-family="sans-serif" font-weight="700" fill="#fff" text-anchor="middle"><text x="330" y="190" font-size="84">${title}</text>
<text x="330" y="270" font-size="44">${promise}</text></g>
<path d="M170 390 L230 340 H490 L490 390 Z" fill="#a97c47"/><rect x="170" y="390" width="320" height="240" rx="6" fill="#d0a56f"/>
<rect x="300" y="390" width="56" height="240" fill="#f1dcb8" opacity=".8"/></svg>`,
      { 'Content-Type': 'image/svg+xml' },
    )
  }

/**
 * Posters are available from both back ends through the same handler. The paths under `files` lack
 * the /storage prefix that the picture URLs in the records have.
 */
export const agent: Feature = {
  main: {
    '/admin/appShare/appShareList': posters,
    '/user/withdrawalManage/applyToBalance': toBalance,
    '/user/withdrawalManage/apply': applyForAlipay,
  },
  mall: {
    '/admin/appShare/appShareList': posters,
    '/portal/user/getFansList': (call) => {
      // An unknown or missing query type selects both kinds of fans.
      const fans = call.db.fans.filter(kinds[call.body.fansQueryType] ?? (() => true))
      return pageOfOwn(fans, call, call.body)
    },
    '/portal/user/getFansCount': countFans,
    '/user/withdrawalManage/applyRecord': (call) => pageOfOwn(call.db.withdrawals, call, call.param),
  },
  files: {
    'GET /faces.svg': drawFace,
    'GET /posters/1.svg': drawPoster(0),
    'GET /posters/2.svg': drawPoster(1),
  },
}

// Includes the slogans, which are translated while a poster is drawn.
addVocabulary({
  海量好货: ['Shop China', '中国で買う'],
  集运回家: ['One parcel home', 'まとめてお届け'],
  邀请好友: ['Invite friends', '友だち招待'],
  一起省运费: ['Ship for less together', '一緒に送料を節約'],
  代理佣金转入: ['Agent commission', '代理手数料'],
  支付宝账号与姓名不符: ['The Alipay account does not match the name', 'Alipay口座と氏名が一致しません'],
  提现金额不正确: ['The amount is not correct', '金額が正しくありません'],
  可提现余额不足: ['The commission does not suffice', '引き出せる残高が不足しています'],
  请先绑定支付宝账号: ['Please bind an Alipay account first', '先にAlipay口座を登録してください'],
  已有待审核的提现申请: ['A withdrawal is being reviewed already', '審査中の出金申請があります'],
  提现申请已提交: ['The withdrawal has been applied for', '出金を申請しました'],
})
