/*
 * Runs recharges from the press of the button to the provider's answer, with payments, messages
 * and the back end mocked, and checks the helpers for amounts and balance records. `open` plays a
 * mounted screen, whose `events` show when `onPaid` ran and when `topUp` settled. Tests set the
 * back end's payment state through `item.data` and move fake time forward to let polling proceed.
 * Stored pay orders outlive a screen, so several tests open or press repeatedly and count the
 * calls of `createOrder` and `paymentOrder`.
 */
import { AppState } from 'react-native'

import { startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { initLanguage } from '@/i18n/language'
import { payTypes } from '@/pages/payment/payMethods'
import { payWithAlipay, payWithPaypal, payWithWechat } from '@/platform/payments'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'
import { showAlert, showToast } from '@/utils/messages'

import { balanceText, byMonth, flowKind } from './balanceFlow'
import { createTopUps, rechargeAmount } from './topUp'

// Jest hoists these mocks above the imports, so `topUp.ts` already receives them when it loads.
jest.mock('@/platform/payments', () => ({
  payWithAlipay: jest.fn(),
  payWithPaypal: jest.fn(),
  payWithWechat: jest.fn(),
}))
jest.mock('@/utils/messages', () => ({ showAlert: jest.fn(), showToast: jest.fn() }))
jest.mock('@/services/mainApi', () => ({
  mainApi: {
    // Without `data`, the order line gets no price or dealer ids. `createPayOrder` accepts this
    // and goes on to `createOrder`.
    confirmOrder: async () => ({ success: true }),
    createOrder: jest.fn(),
    paymentOrder: jest.fn(async () => ({ success: true, data: {} })),
    queryRechargeType: jest.fn(),
    payAppconfirmsuccess: jest.fn(async () => ({ success: true })),
  },
}))

beforeAll(() => initLanguage('en'))
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())
const paypalResponse = { success: true, data: { paypayAppOrderResult: { orderId: 'PP' } } }
const flow = (more: object) => ({ id: 1, monthDate: '--', ...more }) as BalanceFlow

// A space is not an empty input, so it is parsed and rejected instead of falling back to the
// tile's 500. A comma counts as the decimal separator.
test.each([
  ['', 500, 500],
  ['1.5', 1000, 1.5],
  ['-3', 500, undefined],
  ['0', 500, undefined],
  [' ', 500, undefined],
  ['1,5', 500, 1.5],
])('with the input "%s" and the tile %i, recharges %s', (typed, preset, amount) =>
  expect(rechargeAmount(typed, preset)).toBe(amount),
)

test('groups balance changes by month and describes them', () => {
  const months = ['2024-03', '2024-05', '--'].map((monthDate, id) => flow({ id, monthDate }))
  expect(byMonth(months).flatMap((entry) => ('month' in entry ? entry.month : []))).toEqual([
    '2024-05',
    '2024-03',
    '--',
  ])
  // The first two remarks both contain 支付, yet only the second is a payment. An unknown remark and
  // `null` fall back to `change`.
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
  // The fee of 0 leaves no trace in the text. The currency sign goes to the balance, while the
  // total is given in TWD.
  expect(balanceText(paid, '¥')).toBe('Rate: (1:4.4), 440TWD, Account Balance: 980(¥)')
})

describe('a recharge', () => {
  // The mock of `queryRechargeType` copies this object at each call, so a new `data` takes effect
  // with the next query, and for all stored pay orders at once.
  const item = { data: 0 }
  // Not reset between tests: `latestPayments` in `topUp.ts` outlives a test too, so a repeated
  // code would meet the payment of an earlier test.
  let orders = 0
  const signIn = (member: string) => {
    startSession(member)
    localStorage.setItem(tokenKey, 'token')
  }
  beforeEach(() => {
    // The fake clock also drives `Date.now()`, so the start times of stored pay orders age as the
    // tests advance the timers.
    jest.useFakeTimers()
    // Clears the recorded calls but keeps implementations: what `mockResolvedValue` sets in one
    // test still applies in the next, unless it is set again.
    jest.clearAllMocks()
    signIn('A')
    localStorage.removeItem('underWay')
    jest
      .mocked(mainApi.createOrder)
      .mockImplementation(async () => ({ success: true, data: { payOrderCode: `P${++orders}` } }))
    jest
      .mocked(mainApi.queryRechargeType)
      .mockImplementation(async () => ({ success: true, ...item }) as never)
    item.data = 0
  })
  afterEach(() => jest.useRealTimers())

  // `topUps.open()` must run before `topUp`, since a screen counts as inactive until then and
  // would not pay. `topUp` catches its errors, so `over` is logged after failures too.
  function open() {
    const events: string[] = []
    const topUps = createTopUps()
    const close = topUps.open()
    const topUp = (way: 'weChat' | 'alipay' | 'jkopay' | 'paypal', amount = 500) =>
      topUps
        .topUp({ amount, payType: payTypes[way], item: {}, onPaid: () => events.push('paid') })
        .then(() => events.push('over'))
    return { events, close, topUp }
  }

  test('by WeChat ends when the back end has the money, or when WeChat reports an error', async () => {
    const { events, topUp } = open()
    jest.mocked(payWithWechat).mockResolvedValue({ success: true })
    void topUp('weChat')
    await jest.advanceTimersByTimeAsync(7000)
    // WeChat has reported success, but that alone doesn't finish the recharge while the back end
    // has no money.
    expect(events).toEqual([])
    item.data = 1
    await jest.advanceTimersByTimeAsync(3000)
    expect(events).toEqual(['paid', 'over'])

    item.data = 0
    jest.mocked(payWithWechat).mockResolvedValue({ success: false })
    await topUp('weChat')
    expect(events).toEqual(['paid', 'over', 'over'])
  })

  test('asks no question if the payment arrives before the member returns from Alipay', async () => {
    const { events, topUp } = open()
    jest.mocked(mainApi.paymentOrder).mockResolvedValueOnce({ success: true, data: { html: 'order' } })
    jest
      .mocked(payWithAlipay)
      .mockReturnValue(new Promise((resolve) => setTimeout(() => resolve({ success: true }), 5000)))
    // No pay order is stored yet, so the check before the payment finds nothing, although the back
    // end would already report it as paid.
    item.data = 1
    void topUp('alipay')
    await jest.advanceTimersByTimeAsync(6000)
    expect(events).toEqual(['paid', 'over'])
    expect(jest.mocked(showToast).mock.calls).toEqual([['Payment successful']])
    expect(showAlert).not.toHaveBeenCalled()
  })

  test.each([
    ['counts if the next attempt got an error response', { success: false }, 1],
    ['is ignored if PayPal was opened again', paypalResponse, 0],
  ])('a late approval by PayPal %s', async (_, nextResponse, confirmations) => {
    const { topUp } = open()
    const listen = jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove() {} })
    const approve: (() => void)[] = []
    jest
      .mocked(payWithPaypal)
      .mockImplementation(
        () =>
          new Promise((resolve) =>
            approve.push(() => resolve({ success: true, orderId: 'PP', payerId: 'P1' })),
          ),
      )
    jest
      .mocked(mainApi.paymentOrder)
      .mockResolvedValueOnce(paypalResponse)
      .mockResolvedValueOnce(nextResponse)
    const first = topUp('paypal')
    await jest.advanceTimersByTimeAsync(0)
    // Takes the app-state listener that the payment has registered, to imitate the member leaving
    // for PayPal and returning without a result.
    const [, change] = listen.mock.lastCall!
    change('background')
    change('active')
    await jest.advanceTimersByTimeAsync(2000)
    await first
    // Reuses the first pay order, as method and amount are the same. Not awaited, because PayPal
    // may stay open in the second case.
    void topUp('paypal')
    await jest.advanceTimersByTimeAsync(1000)
    // Approves the first payment. After an error response, `pay` has restored it as the latest
    // one, so it is confirmed. After a successful response, the second payment has replaced it.
    approve[0]()
    await jest.advanceTimersByTimeAsync(0)
    expect(mainApi.payAppconfirmsuccess).toHaveBeenCalledTimes(confirmations)
  })

  test('is not confirmed by the payment of an earlier recharge that the member has reported as paid', async () => {
    const { topUp } = open()
    jest.mocked(mainApi.paymentOrder).mockResolvedValueOnce({ success: true, data: { html: 'order' } })
    jest.mocked(payWithAlipay).mockResolvedValue({ success: true })
    await topUp('alipay')
    // Presses the second button of the question, by which the member says that they have paid.
    // This removes the code from `attempted`, while the unpaid order stays stored.
    jest.mocked(showAlert).mock.lastCall![2]![1].onPress!()
    await jest.advanceTimersByTimeAsync(0)
    item.data = 1
    await topUp('alipay')
    // The same method and amount now mean another recharge, so the member learns of the earlier
    // payment in an alert instead of a success toast.
    expect(showToast).not.toHaveBeenCalled()
    expect(jest.mocked(showAlert).mock.lastCall![1]).toContain('so this one was not sent')
  })

  test('reuses its pay order after a lost response, while amount and method stay the same', async () => {
    const { events, topUp } = open()
    jest.mocked(mainApi.paymentOrder).mockRejectedValue(new Error('connection lost'))
    const countOrders = async () => {
      await topUp('alipay')
      return jest.mocked(mainApi.createOrder).mock.calls.length
    }
    expect([await countOrders(), await countOrders()]).toEqual([1, 1])
    await topUp('alipay', 1000)
    expect(mainApi.createOrder).toHaveBeenCalledTimes(2)
    item.data = 1
    await topUp('alipay', 1000)
    // Two requests for 500 and one for 1000. The last press sends none, since its pay order turns
    // out to be paid.
    expect(mainApi.paymentOrder).toHaveBeenCalledTimes(3)
    expect(events).toContain('paid')
  })

  test('reuses its pay order after the app was closed or reloaded', async () => {
    // Also replaces the rejection that the previous test has left in place.
    jest.mocked(mainApi.paymentOrder).mockResolvedValue({ success: true, data: {} })
    const press = async (amount = 500) => {
      const { topUp, close } = open()
      await jest.advanceTimersByTimeAsync(0)
      await topUp('jkopay', amount)
      close()
      return jest.mocked(mainApi.createOrder).mock.calls.length
    }
    // The third press finds the stored order for 500, though a new screen with an empty
    // `attempted` makes it.
    expect([await press(), await press(1000), await press()]).toEqual([1, 2, 2])
    // The provider reports the payment after the screen has opened.
    const late = open()
    await jest.advanceTimersByTimeAsync(0)
    item.data = 1
    // Neither stored order is for 2000, but any paid order stops the new recharge. Both are then
    // removed, so the next press creates the third order.
    await late.topUp('jkopay', 2000)
    expect(late.events).toEqual(['paid', 'over'])
    expect(jest.mocked(showAlert).mock.lastCall![1]).toContain('so this one was not sent')
    item.data = 0
    expect(await press()).toBe(3)
    // After an error response, the pay order is not reused. Another member never reuses it.
    jest.mocked(mainApi.paymentOrder).mockResolvedValueOnce({ success: false })
    // The first press reuses the third order and gets the error, which strips its terms. The
    // second therefore creates the fourth.
    expect([await press(), await press()]).toEqual([3, 4])
    signIn('B')
    expect(await press()).toBe(5)
  })

  test.each([
    ['a lost connection', () => Promise.reject(new RequestError('lost', 0, '/')), 1],
    ['an error response', async () => ({ success: false, msg: 'no such order' }), 2],
  ])(
    'is blocked while the check of the last recharge fails, after an error response for 10 minutes: %s',
    async (_, respond, payments) => {
      const { topUp } = open()
      await topUp('jkopay')
      jest.mocked(mainApi.queryRechargeType).mockImplementation(respond as never)
      await jest.advanceTimersByTimeAsync(9 * 60_000)
      await topUp('jkopay')
      expect(mainApi.paymentOrder).toHaveBeenCalledTimes(1)
      await jest.advanceTimersByTimeAsync(60_000)
      // Ten minutes after the start, an error response makes the old order unusable, so a second
      // one is created and paid. A lost connection reveals nothing about the order and keeps
      // blocking.
      await topUp('jkopay')
      expect(mainApi.paymentOrder).toHaveBeenCalledTimes(payments)
      expect(mainApi.createOrder).toHaveBeenCalledTimes(payments)

      // Another amount can be paid at any time.
      await topUp('jkopay', 1000)
      // The failed check concerns an order whose terms end in 500, so it is logged and doesn't
      // stop a recharge of 1000.
      expect(mainApi.paymentOrder).toHaveBeenCalledTimes(payments + 1)
    },
  )

  test('neither continues nor polls after the member has left the screen', async () => {
    const { close, topUp } = open()
    const recharge = topUp('weChat')
    // Closes while `topUp` still awaits its first step. The pay order is still created, but the
    // check before `pay` stops the payment.
    close()
    await recharge
    expect(mainApi.paymentOrder).not.toHaveBeenCalled()

    const reopened = open()
    void reopened.topUp('weChat')
    await jest.advanceTimersByTimeAsync(0)
    reopened.close()
    // Forgets the queries made so far, so the expectation covers just the ten seconds after
    // closing.
    jest.mocked(mainApi.queryRechargeType).mockClear()
    await jest.advanceTimersByTimeAsync(10_000)
    expect(mainApi.queryRechargeType).not.toHaveBeenCalled()
  })
})
