import { startLanguages } from '@/i18n/language'
import type { BalanceFlow } from '@/services/mainApi/types'

import { balanceText, byMonth, flowKind } from './balanceFlow'
import { rechargeAmount } from './recharge'

beforeAll(() => startLanguages('en'))
const flow = (more: object) => ({ id: 1, monthDate: '--', ...more }) as BalanceFlow

test.each([
  ['', 500, 500],
  ['1.5', 1000, 1.5],
  ['-3', 500, undefined],
  ['0', 500, undefined],
  [' ', 500, undefined],
  ['1,5', 500, undefined],
])('"%s" over a tile of %i recharges %s', (typed, preset, amount) =>
  expect(rechargeAmount(typed, preset)).toBe(amount),
)

test('flows stand under their months and say what they were', () => {
  const months = ['2024-03', '2024-05', '--'].map((monthDate, id) => flow({ id, monthDate }))
  expect(byMonth(months).flatMap((entry) => ('month' in entry ? entry.month : []))).toEqual([
    '2024-05',
    '2024-03',
    '--',
  ])
  expect(
    ['余额充值支付', '订单支付', '调整', null].map((orderDetailRemark) =>
      flowKind(flow({ orderDetailRemark })),
    ),
  ).toEqual(['recharge', 'pay', 'change', 'change'])
  const paid = flow({
    exchangeRate: 4.4,
    snapshotTotalAmount: 440,
    finalFundBalanceAmount: 980,
    serviceChargeFee: 0,
  })
  expect(balanceText(paid, '¥')).toBe('Rate: (1:4.4), 440TWD, Account Balance: 980(¥)')
})
