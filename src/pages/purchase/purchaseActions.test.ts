/*
 * Runs the purchase order actions against API objects whose methods the tests replace, and checks
 * the requests sent, the messages shown and the state left behind. Payment tests load an unpaid
 * order, change what the order list or the payment request answers, and let fake time pass to see
 * the outcome. The API objects, the store, storage and the clock are shared and not reset in
 * between. A new test therefore has to set the replies it depends on, and a new payment test needs
 * an order id of its own.
 */
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { storePending } from '@/base/pendingRequests'
import { initLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalOrderStatus } from '@/services/mallApi/types'
import { setCurrencyList, setSelectedCurrencyCode } from '@/store/app'
import { loadShopRates } from '@/store/shopRates'
import { store } from '@/store/store'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { taobao } from '@/pages/goods/market'
import { payTypes } from '@/pages/payment/payMethods'

import { isBeingPaid, loadOrders } from './payments'
import { payWithMethod } from './payWithMethod'
import { addOrderToCart, buyAgain, cancelOrder, payOrder, showLogistics } from './purchaseActions'

// Jest hoists these calls above the imports, so the modules under test get the same empty objects.
// A method that no test has assigned yet is undefined, and calling it throws.
jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
// Gives '' for a missing message, so that the error functions fall back to their own text.
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text = '') => text }))
jest.mock('@/store/shopRates')
jest.mock('@/utils/messages')
jest.mock('@/utils/navigation')
jest.mock('@/utils/navigationService', () => ({ navigationService: { navigate: jest.fn() } }))
// Fakes `Date` as well, so a time of `Date.now() + 5000` is reached by advancing 5000 ms.
jest.useFakeTimers()

beforeAll(() => initLanguage('en'))
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())
// Clears recorded calls but keeps implementations, which stay in force for the following tests.
beforeEach(() => jest.clearAllMocks())

/**
 * A request without a response: whether it took effect on the server is unknown.
 */
const lost = async () => {
  throw new RequestError('connection lost', 0, '/')
}
const order = (purchaseId: string) => ({
  purchaseId,
  orderStatus: 'WAIT_BUYER_P' as TbGlobalOrderStatus,
  orderId: 'O1',
  shopId: 8801,
  shopName: 'shop',
  detailResults: [
    {
      id: 11,
      itemId: 9101,
      skuId: 501,
      title: 'Mug',
      spec: 'red',
      quantity: 2,
      price: 5000,
      skuInfo: '{"skuImgUrl":"red.jpg"}',
      subPurchaseOrderId: 'S1',
    },
  ],
})
/** Loads an order as a screen does before showing it. */
const load = async (purchaseId: string) => {
  // Also answers the later checks that `payOrder` makes, so a test that needs another answer has
  // to assign it after this.
  mallApi.getGlobalTbGoodsOrderList2 = async () => ({
    success: true,
    data: { dataList: [order(purchaseId)] },
  })
  return (await loadOrders({}, taobao))!.orders[0]
}

// Each row has the response, the expected text, whether the order stays blocked, and the extra ms
// until the message has appeared. An error response frees the order for a retry; after a success
// or a lost response, a second payment could charge the member twice.
test.each([
  ['success', async () => ({ success: true, msg: '' }), 'Payment successful', true, 0],
  // The payment may still be processed.
  ['lost', lost, expect.stringMatching('whether your payment went through'), true, 10_000],
  ['error', async () => ({ success: false, msg: '账号异常' }), '账号异常', false, 0],
])(
  'pays an order once and shows the result (response: %s)',
  async (name, pay, message, isBlocked, checkMs) => {
    const sent = jest.fn(async () => {
      await new Promise((resolve) => setTimeout(resolve, 5000))
      return pay()
    })
    mallApi.tbGlobalPurchaseOrderBatchPay = sent
    const first = await load(name)
    void payOrder(first)
    void payOrder(first)
    // Stops one second before the response, which comes at 5000 ms. After a lost response, the
    // message may take 10 more seconds, until 15,000 ms.
    await jest.advanceTimersByTimeAsync(4000)
    // The list has reloaded in the meantime because of another order.
    const early = await load(name)
    await payOrder(early)
    expect([isBeingPaid(early), sent.mock.calls.length]).toEqual([true, 1])
    await jest.advanceTimersByTimeAsync(1000 + checkMs)
    // An alert has its text in the second argument, a toast in its only one. Joining the lists
    // also proves that the member got a single message.
    const messages = [...jest.mocked(showToast).mock.calls, ...jest.mocked(showAlert).mock.calls]
    expect(messages).toHaveLength(1)
    expect(messages[0][1] ?? messages[0][0]).toEqual(message)

    // The block outlasts the response and covers even a record loaded now. One second later it has
    // run out for new records.
    expect([early, await load(name)].map(isBeingPaid)).toEqual([isBlocked, isBlocked])
    await jest.advanceTimersByTimeAsync(1000)
    expect(isBeingPaid(await load(name))).toBe(false)
    // Another screen may still show the record that it loaded before.
    expect(isBeingPaid(early)).toBe(isBlocked)
  },
)

test.each([
  ['has been paid', 'WAIT_SELLER_SEND_GOODS', 'Payment successful'],
  ['has been cancelled', 'TRADE_CLOSED', 'This order is no longer awaiting payment'],
] as const)('shows after a lost response that the order %s', async (_, orderStatus, message) => {
  mallApi.tbGlobalPurchaseOrderBatchPay = lost
  const shown = await load(orderStatus)
  const paying = payOrder(shown)
  await jest.advanceTimersByTimeAsync(5000)
  // For the first 5 seconds the list still reports the order as unpaid, so a single check right
  // after the lost response would miss the change. The new status comes within the 10 seconds of
  // checking, so a toast appears instead of the alert.
  mallApi.getGlobalTbGoodsOrderList2 = async () => ({
    success: true,
    data: { dataList: [{ ...order(orderStatus), orderStatus }] },
  })
  await runTimersUntil(paying)
  expect([jest.mocked(showToast).mock.calls, jest.mocked(showAlert).mock.calls]).toEqual([[[message]], []])
})

test('shows a successful payment if the browser sent it twice and only the second copy got an error response', async () => {
  const shown = await load('sent twice')
  mallApi.tbGlobalPurchaseOrderBatchPay = async () => {
    // Switches the list only during the payment request: the check before it must find the order
    // unpaid, or nothing would be sent. The later check finds it paid, which outweighs the error
    // response.
    mallApi.getGlobalTbGoodsOrderList2 = async () => ({
      success: true,
      data: { dataList: [{ ...order('sent twice'), orderStatus: 'WAIT_SELLER_SEND_GOODS' }] },
    })
    return { success: false, msg: '请勿重复提交' }
  }
  await runTimersUntil(payOrder(shown))
  expect([jest.mocked(showToast).mock.calls, jest.mocked(showAlert).mock.calls]).toEqual([
    [['Payment successful']],
    [],
  ])
})

test('pays no higher price than the one on screen, and no order that has been closed in the meantime', async () => {
  const sent = jest.fn(async () => ({ success: true }))
  mallApi.tbGlobalPurchaseOrderBatchPay = sent
  const answer = (changes: object) => {
    mallApi.getGlobalTbGoodsOrderList2 = async () => ({
      success: true,
      data: { dataList: [{ ...order('changed'), purchaseMoney: '5000', ...changes }] },
    })
  }
  // The member sees 5000 / 100 = 50. The closed order then gives a result without `due`, which
  // leads to the toast, while 5100 gives 51 > 50, which leads to the question.
  answer({})
  const { orders } = (await loadOrders({}, taobao))!
  answer({ orderStatus: 'TRADE_CLOSED' })
  await payOrder(orders[0])
  expect(showToast).toHaveBeenLastCalledWith('This order is no longer awaiting payment')
  answer({ purchaseMoney: '5100' })
  await payOrder(orders[0])
  expect(sent).not.toHaveBeenCalled()
  const [, question, buttons] = jest.mocked(showAlert).mock.lastCall!
  expect(question).toMatch(/amount due has changed to .*51/)
  // Presses the pay button, which calls `payOrder` again with 51 as the seen price, so the next
  // check finds no increase. The handler returns no promise; advancing by 0 ms lets the pending
  // ones settle.
  buttons!.at(-1)!.onPress!()
  await jest.advanceTimersByTimeAsync(0)
  expect(sent).toHaveBeenCalledTimes(1)
})

test('asks for confirmation if only the exchange rate has risen', async () => {
  const sent = jest.fn(async () => ({ success: true }))
  mallApi.tbGlobalPurchaseOrderBatchPay = sent
  const rateOf = (exchangeRate: number) => [
    { fromCurrencyCode: 'CNY', toCurrencyCode: 'TWD', exchangeRate, activeFlag: true },
  ]
  // The screen shows 50 × 4.5 = NT$225, while the newly loaded rate gives 50 × 5 = NT$250. The
  // amount in fen is unchanged, so only a comparison in the member's currency notices the rise.
  store.dispatch(setSelectedCurrencyCode('TWD'))
  store.dispatch(setCurrencyList(rateOf(4.5)))
  jest.mocked(loadShopRates).mockResolvedValue(rateOf(5))
  const record = { ...order('rate'), purchaseMoney: '5000' }
  mallApi.getGlobalTbGoodsOrderList2 = async () => ({ success: true, data: { dataList: [{ ...record }] } })
  await payOrder(record)
  expect(jest.mocked(showAlert).mock.lastCall![1]).toContain('changed to NT$250')
  // The order is paid on another device while the rates are loading.
  jest.mocked(loadShopRates).mockImplementation(async () => {
    // Found only if the order is read after the rates have arrived. Read earlier, it would still
    // count as unpaid, and the payment could go out.
    record.orderStatus = 'WAIT_SELLER_SEND_GOODS'
    return rateOf(5)
  })
  await payOrder({ ...record })
  expect(showToast).toHaveBeenLastCalledWith('This order is no longer awaiting payment')
  expect(sent).not.toHaveBeenCalled()
})

test('does not pay an order while another tab is paying it, even if that tab has been closed', async () => {
  mallApi.tbGlobalPurchaseOrderBatchPay = jest.fn()
  // This stored entry is the only sign of the other tab's payment. Its key ends with the order's
  // id, and the block ends at `until` without any action by that tab.
  storePending('payment of elsewhere', { until: Date.now() + 5000 })
  const early = await load('elsewhere')
  await payOrder(early)
  expect(isBeingPaid(early)).toBe(true)
  expect(mallApi.tbGlobalPurchaseOrderBatchPay).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(5000)
  expect([early, await load('elsewhere')].map(isBeingPaid)).toEqual([true, false])

  // A pending request that was stored while the device's clock was an hour ahead.
  storePending('payment of ahead', { until: Date.now() + 3_600_000 })
  // Otherwise the wrong clock would block the order for an hour.
  expect(isBeingPaid(await load('ahead'))).toBe(false)
})

test('lets the member retry a payment at a provider after a lost response, and blocks other payments once the order is paid', async () => {
  const begin = jest.fn(lost)
  const fromBalance = jest.fn()
  // Changing this object in place changes what the next query returns. With `success`, `data` is 1
  // for a paid pay order and 0 for an unpaid one.
  const state = { success: true, msg: '', data: 0 }
  Object.assign(mainApi, {
    payQzUserPurchaseMallOrderV2: begin,
    queryRechargeType: async () => state,
  })
  mallApi.tbGlobalPurchaseOrderBatchPay = fromBalance
  const onPaid = jest.fn()
  const pay = async (method?: 'jkopay') => {
    const shown = await load('P9')
    const callbacks = { isScreenActive: () => true, onPaid }
    // Without a method the strategy is undefined, so the default parameter selects payment from
    // the balance.
    await payOrder(shown, method && payWithMethod(shown, payTypes[method], callbacks), onPaid)
  }
  await pay('jkopay')
  expect(jest.mocked(showAlert).mock.lastCall!.slice(0, 2)).toEqual([
    'Payment failed',
    expect.stringContaining('Network error'),
  ])
  begin.mockResolvedValue({ success: true, data: { payOrderCode: 'PAY9' } } as never)
  await pay('jkopay')
  expect([begin.mock.calls.length, onPaid.mock.calls.length]).toEqual([2, 0])

  // Before using the balance, the payment has to find out whether PAY9 has been paid. The failed
  // query leaves that open, so its message is shown and the balance stays untouched.
  Object.assign(state, { success: false, msg: 'Busy' })
  await pay()
  expect(showToast).toHaveBeenLastCalledWith('Busy')
  expect(fromBalance).not.toHaveBeenCalled()

  // The marketplace doesn't show the payment yet.
  Object.assign(state, { success: true, data: 1 })
  await jest.advanceTimersByTimeAsync(1000)
  await pay()
  expect([fromBalance.mock.calls.length, onPaid.mock.calls.length]).toEqual([0, 1])

  // The back end has deleted the abandoned pay order.
  Object.assign(state, { success: false, msg: 'No such order' })
  fromBalance.mockResolvedValue({ success: true })
  // The query fails as it did with 'Busy', but after ten minutes this no longer stops the balance
  // payment. Otherwise an abandoned pay order would lock the order for good.
  await jest.advanceTimersByTimeAsync(10 * 60_000)
  await pay()
  expect(fromBalance).toHaveBeenCalledTimes(1)
})

test('cancels an order with the selected reason, and lets the member retry if the request was lost', async () => {
  const cancel = jest.fn(async () => ({ success: true }))
  mallApi.cancelGlobalTbGoodsOrder = cancel
  // An empty text falls back to the reason, hence the same `remark`. Success shows no toast, so
  // the one counted below belongs to the lost request.
  expect(await cancelOrder(order('P1'), { reason: 'Other', text: '' })).toBe(true)
  const body = { purchaseId: 'P1', subPurchaseOrderIdList: ['S1'], cancelReason: 'Other', remark: 'Other' }
  expect(cancel.mock.calls).toEqual([[body, { quiet: true }]])
  mallApi.cancelGlobalTbGoodsOrder = lost
  expect(await cancelOrder(order('P1'), { reason: 'Other', text: 'late' })).toBe(false)
  expect(showToast).toHaveBeenCalledTimes(1)
  // The response is lost again, but the list now reports the order as closed. That counts as
  // cancelled, without another toast.
  const closed = { ...order('P1'), orderStatus: 'TRADE_CLOSED' as const }
  mallApi.getGlobalTbGoodsOrderList2 = async () => ({ success: true, data: { dataList: [closed] } })
  expect(await cancelOrder(order('P1'), { reason: 'Other', text: 'late' })).toBe(true)
  expect(showToast).toHaveBeenCalledTimes(1)
  mallApi.cancelGlobalTbGoodsOrder = async () => ({ success: false })
  expect(await cancelOrder(order('P1'), { reason: 'Other', text: '' })).toBe(true)
  expect(showToast).toHaveBeenLastCalledWith('Cancel failed')
  // In traditional characters, so it matches the known message only after conversion to simplified
  // ones.
  mallApi.cancelGlobalTbGoodsOrder = async () => ({ success: false, msg: 'GSP單驅動逆向失敗' })
  await cancelOrder(order('P1'), { reason: 'Other', text: '' })
  expect(showToast).toHaveBeenLastCalledWith('Order just created, please try again later')
})

describe('adding two pieces to the one in the cart', () => {
  // Stands for the server's cart: `arrive` changes it, and the cart reply reads it at the time of
  // the call.
  const cart = { quantity: 1 }
  const arrive = async () => {
    cart.quantity += 2
    return { success: true }
  }
  const add = jest.fn(arrive)
  beforeEach(() => {
    cart.quantity = 1
    // Needed because a `send` from the previous case would survive `clearAllMocks`.
    add.mockImplementation(arrive)
    mallApi.tbGlobalAddItemsToCart = add
    mallApi.tbGlobalItemsToCartList = async () => ({
      success: true,
      data: { dataList: [{ itemId: 9101, itemSkuId: '501', quantity: `${cart.quantity}`, origin: 1 }] },
    })
  })

  test('adds the pieces once after a double tap', async () => {
    // Both calls start together and add 1 + 2 = 3, not 5. A call after they have finished counts
    // as a new request.
    await Promise.all([addOrderToCart(order('P1')), addOrderToCart(order('P1'))])
    expect(cart.quantity).toBe(3)
    await addOrderToCart(order('P1'))
    expect(cart.quantity).toBe(5)
  })

  test.each([
    ['before the request arrived', lost, false],
    ['after the request arrived', () => arrive().then(lost), true],
  ])('returns whether the pieces were added if the connection is lost %s', async (_, send, isAdded) => {
    // Both cases reject alike and differ only in the cart, so the result has to come from reading
    // the cart again.
    add.mockImplementation(send)
    expect(await runTimersUntil(addOrderToCart(order('P1')))).toBe(isAdded)
    expect(cart.quantity).toBe(isAdded ? 3 : 1)
  })
})

test('passes the same goods to the order confirmation to buy them again', () => {
  buyAgain(order('P1'))
  // `toMatchObject` ignores further fields but requires exactly one line. The image comes from
  // `skuInfo`, as the line has no `image`.
  expect(JSON.parse(localStorage.getItem('ConfirmationTbGlobalOrderData')!)).toMatchObject([
    {
      itemId: 9101,
      itemSkuId: 501,
      specsInfo: 'red',
      shopNick: 'shop',
      quantity: 2,
      image: 'red.jpg',
      origin: 1,
    },
  ])
})

test('tracks every parcel of an order', async () => {
  // S2 has no parcels and adds no entry. The parcel in S3 names S4 itself, which takes precedence
  // over the sub-order around it.
  const subPurchaseOrders = [
    { subPurchaseOrderId: 'S1', logisticOrders: [{ logisticNumber: 'SF1' }] },
    { subPurchaseOrderId: 'S2' },
    { subPurchaseOrderId: 'S3', logisticOrders: [{ logisticNumber: 'YT1', subPurchaseOrderId: 'S4' }] },
  ]
  mallApi.getTbOrgDetailData2 = async () => ({
    success: true,
    data: { purchaseOrders: [{ subPurchaseOrders }] },
  })
  await showLogistics(order('P1'))
  expect(JSON.parse(localStorage.getItem('logisticsData')!)).toEqual([
    { purchaseOrderLineId: 'S1', mailNo: 'SF1' },
    { purchaseOrderLineId: 'S4', mailNo: 'YT1' },
  ])
  // A reply without data gives an empty parcel list, so the toast appears and `navigate` keeps its
  // single call from above.
  mallApi.getTbOrgDetailData2 = async () => ({ success: false })
  await showLogistics(order('P1'))
  expect(jest.mocked(showToast).mock.calls).toEqual([['Failed to get logistics information']])
  expect(jest.mocked(navigationService.navigate).mock.calls).toEqual([['OrderLogisticsDetail']])
})
