import { ok, type Feature } from '../backend'

// What the member's page tells of the mall: what recommending goods has earned, and the level that this has
// led to. Amounts are yuan.

const levels = ['普通会员', '银牌会员', '金牌会员'].map((name, index) => ({ level: index + 1, name }))
const nothing = { numOfOrder: 0, estProfit: 0 }

const period = (own: number, fans: number) => ({
  totalEstProfit: own + fans,
  totalSettleProfit: own,
  userProfitDetail: {
    myOrder: { tb: { numOfOrder: 2, estProfit: own }, pdd: nothing },
    fansOrder: { tb: { numOfOrder: 3, estProfit: fans }, pdd: nothing },
  },
})

const noIncome = { daySummary: {}, monthSummary: {} }

/** The first member of the seed recommends goods; others have yet to begin. */
const recommends = (memberCode: string) => memberCode === 'HT501'

export const mallFigures: Feature = {
  mall: {
    '/userProfit/queryUserProfitSummary': ({ signedIn }) =>
      ok(
        recommends(signedIn().memberCode)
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
    '/member/queryInitUserLevelTask': ({ signedIn }) =>
      ok(
        recommends(signedIn().memberCode)
          ? { id: 2, fromLevel: 2, toLevel: 3 }
          : { id: 1, fromLevel: 1, toLevel: 2 },
      ),
    '/member/queryMemberLevel': () => ok(levels),
    '/member/queryLevelTaskDetailList': ({ signedIn, body }) =>
      ok([
        { name: '邀请好友', currentValue: 1, expectValue: 5 },
        {
          name: '累计佣金',
          currentValue: recommends(signedIn().memberCode) ? 278.2 : 0,
          expectValue: String(body.taskId) === '2' ? 500 : 100,
        },
      ]),
  },
}
