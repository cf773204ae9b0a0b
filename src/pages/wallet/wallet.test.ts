import { startLanguages } from '@/i18n/language'
import { payWithWechat } from '@/platform/payments'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'

import { balanceText, byMonth, flowKind } from './balanceFlow'
import { recharge, rechargeAmount } from './recharge'

jest.mock('@/platform/payments', () => ({ payWithWechat: jest.fn() }))
jest.mock('@/utils/messages', () => ({ showToast: jest.fn() }))
jest.mock('@/services/mainApi', () => ({
  mainApi: {
    confirmOrder: async () => ({ success: true }),
    createOrder: async () => ({ success: true, data: { payOrderCode: 'P1' } }),
    paymentOrder: async () => ({ success: true, data: {} }),
    queryRechargeType: jest.fn(),
  },
}))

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

test('a recharge by WeChat is under way until the back end has the money, or WeChat reports a failure', async () => {
  jest.useFakeTimers()
  const paid = jest.mocked(mainApi.queryRechargeType).mockResolvedValue({ success: true, data: 0 } as never)
  const heard: string[] = []
  const pay = async () => {
    heard.length = 0
    recharge({
      amount: 500,
      method: { value: 'weChat' } as never,
      item: {},
      onPaid: () => heard.push('paid'),
      onWatch: (code) => heard.push(code),
    }).then(() => heard.push('over'))
    await jest.advanceTimersByTimeAsync(7000)
  }

  jest.mocked(payWithWechat).mockResolvedValue({ success: true })
  await pay()
  expect(heard).toEqual(['P1'])
  paid.mockResolvedValue({ success: true, data: 1 } as never)
  await jest.advanceTimersByTimeAsync(3000)
  expect(heard).toEqual(['P1', 'paid', 'over'])

  paid.mockResolvedValue({ success: true, data: 0 } as never)
  jest.mocked(payWithWechat).mockResolvedValue({ success: false } as never)
  await pay()
  expect(heard).toEqual(['P1', 'over'])
  jest.useRealTimers()
})
