import { ok, type Feature } from '../backend'
import { addVocabulary } from '../translate'

// Figures on the profile: the affiliate income in yuan, and the member's level.

const badge = (colour: string) =>
  `data:image/svg+xml;utf8,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48"><path d="M6 16l10 8 8-14 8 14 10-8-4 24H10z" fill="${colour}"/></svg>`,
  )}`

const levels = [
  ['普通会员', '#9aa4b2'],
  ['银牌会员', '#7d93b5'],
  ['金牌会员', '#e0a92e'],
].map(([name, colour], index) => ({ level: index + 1, name, iconUrl: badge(colour) }))
const noOrders = { numOfOrder: 0, estProfit: 0 }

const period = (ownProfit: number, fanProfit: number) => ({
  totalEstProfit: ownProfit + fanProfit,
  totalSettleProfit: ownProfit,
  userProfitDetail: {
    myOrder: { TaoBao: { numOfOrder: 2, estProfit: ownProfit }, PDD: noOrders },
    fansOrder: { TaoBao: { numOfOrder: 3, estProfit: fanProfit }, PDD: noOrders },
  },
})

const noIncome = { daySummary: {}, monthSummary: {} }

/** In the seed data, only the first member has affiliate income. */
const hasIncome = (memberCode: string) => memberCode === 'HT501'

export const mallFigures: Feature = {
  mall: {
    '/userProfit/queryUserProfitSummary': ({ requireMember }) =>
      ok(
        hasIncome(requireMember().memberCode)
          ? {
              allProfit: 326.8,
              currMonthEstProfit: 48.6,
              lastMonthEstProfit: 92.4,
              lastMonthSettleProfit: 88.2,
              totalSettleProfit: 278.2,
              daySummary: period(3.2, 1.4),
              monthSummary: period(30, 18.6),
            }
          : noIncome,
      ),
    '/member/queryInitUserLevelTask': ({ requireMember }) =>
      ok(
        hasIncome(requireMember().memberCode)
          ? { id: 2, fromLevel: 2, toLevel: 3 }
          : { id: 1, fromLevel: 1, toLevel: 2 },
      ),
    '/member/queryMemberLevel': () => ok(levels),
    '/member/queryLevelTaskDetailList': ({ requireMember, body }) =>
      ok([
        { name: '邀请好友', currentValue: 1, expectValue: 5 },
        {
          name: '累计佣金',
          currentValue: hasIncome(requireMember().memberCode) ? 278.2 : 0,
          expectValue: String(body.taskId) === '2' ? 500 : 100,
        },
      ]),
  },
}

addVocabulary({
  邀请好友: ['Invite friends', '友だち招待'],
  累计佣金: ['Commission so far', '累計コミッション'],
})
