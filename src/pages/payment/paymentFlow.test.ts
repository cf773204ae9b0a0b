/*
 * Drives the payment of new and of unpaid orders against a mock back end, and checks the requests
 * sent, the messages shown and the screens opened. `shop` installs the replies on the mocked
 * `mainApi`; `openSheet` and `openPage` start a new-order sheet or a payment page on top of it and
 * return a short `pay` function. `mainApi` and local storage are shared, so opening a second sheet
 * or page within a test stands for a reload or another tab, and its `shop` call replaces the
 * back-end functions of the first. Time passes when a test advances the fake timers.
 */
import { AppState } from 'react-native'

import { $on } from '@/base/events'
import { endSession, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { markInFlight, removePending } from '@/base/pendingRequests'
import { initLanguage } from '@/i18n/language'
import { registerBridge } from '@/platform/bridges'
import { openExternal } from '@/platform/openExternal'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { CreateOrderData } from '@/services/mainApi/types'
import { showAlert, showToast } from '@/utils/messages'

import { createNewOrder } from './newOrder'
import type { PayType } from './payMethods'
import { createPaymentFlow, type ReplaceScreen } from './paymentFlow'
import { unpaidOrderRules } from './payRules'

// Jest hoists these calls above the imports, so the modules under test receive the mocks as well.
// The factory yields one empty object for the whole file, which `shop` fills with functions.
jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
// Hands back the key unchanged, so that alerts can be compared with the text or key that the code
// passed.
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text: string) => text }))
jest.mock('@/utils/messages')
jest.mock('@/platform/openExternal')
jest.mock('expo-clipboard', () => ({ setStringAsync: async () => true }))
// Polls, delays and `Date` depend on the test from here on. A payment that waits for a timer hangs
// unless the test advances the time while it is pending.
jest.useFakeTimers()

beforeAll(() => initLanguage('en'))
// Stays silent for the whole file: `jest.clearAllMocks` forgets calls but keeps implementations.
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())

const ok = (data?: unknown) => ({ success: true, data })
/**
 * Becomes a rejected promise, because `shop` calls it inside an async function. As a plain `Error`
 * it has no status, and the flow is expected to look up the order and settle the matter without
 * polling for seconds.
 */
const lost = () => {
  throw new Error('connection lost')
}
/** A lost connection while the back end may still be processing the request. */
const unanswered = () => {
  // Status 0 distinguishes this from `lost`: the tests that use it expect the flow to keep looking
  // for the order or the payment instead of reporting a failure at once.
  throw new RequestError('connection lost', 0, '/')
}

const taken = () => ({ success: false, msg: 'Parcels are taken' })

/**
 * The default response to a payment contains `PAY2`, unlike `payNo` here, so that a test can tell
 * which of the two codes was used.
 */
const order = { orderCode: 'SO1', orderId: 7, deliveryOrderCode: 'JY1', payNo: 'PAY1', productId: 77 }
/**
 * The same order as the back end lists it. Some numbers are strings here, such as '300' and
 * '500.00' for the 300 and 500 in `record`, so the two must be compared by value for the order to
 * be recognized.
 */
const listed = {
  ...order,
  id: 7,
  country: '中國臺灣',
  orderProcessed: '300',
  name: '林美玲',
  firstWaybillNoList: ['SF1', 'SF2'],
  payFlag: false,
  canBePayFlag: true,
  compensationPrice: '500.00',
}
/**
 * Both flags matter: with `payFlag` true and `canBePayFlag` also true, `isPaidFor` returns false
 * and the order can be paid again.
 */
const paid = { ...listed, payFlag: true, canBePayFlag: false }
/**
 * The form's data for the order above. Recipient, country, insurance and waybill numbers match
 * `listed`; tests change one of them to get an order that must not be mistaken for this one.
 */
const record = {
  productId: 77,
  orderProcessed: 300,
  country: '中國臺灣',
  name: '林美玲',
  price: 142.5,
  compensationPrice: 500,
  packages: [
    { id: 1, firstWaybillNo: 'SF1' },
    { id: 2, firstWaybillNo: 'SF2' },
  ],
}

/** Mock back end that creates and pays one order. Tests can replace its responses by name. */
function shop(replies: Record<string, (body: any) => unknown> = {}) {
  const calls: { name: string; body: any }[] = []
  // By default everything succeeds: the order is created, costs 142.5 and is still unpaid when its
  // details load, while both lists are empty.
  const responses: Record<string, (body: any) => unknown> = {
    createQzUserOrderV2: () => ok(order),
    payQzUserOrderV2: () => ok({ payOrderCode: 'PAY2' }),
    getParceOrderDetailInfo: () => ok(listed),
    getPackageList: () => ok({ list: [] }),
    queryOrdersOnPageByH5: () => ok({ list: [] }),
    // 0 means that no payment has arrived yet. The tests switch to 1 to end the polling.
    queryRechargeType: () => ok(0),
    queryOrderPayAmountByOrderCodeV2: () => ok({ price: 142.5 }),
    ...replies,
  }
  // Installs just the names known at this point. A reply under a new name must therefore be passed
  // to `shop`, since adding it to `responses` later creates no function. Names outside the
  // defaults stay on `mainApi` for later tests until another `shop` call replaces them.
  for (const name of Object.keys(responses)) {
    ;(mainApi as Record<string, unknown>)[name] = async (body: unknown) => {
      // Recorded before the reply is computed, so requests that fail or are never answered count
      // as sent.
      calls.push({ name, body })
      // Looked up at the time of the call, so a test can assign to `responses` while a payment is
      // running and change the next answer.
      return responses[name](body)
    }
  }
  const navigations: unknown[] = []
  // Reduces a navigation to its type, screen and parameters. An empty `navigations` thus means
  // that the member stayed where they were.
  const leave: ReplaceScreen = ({ type, payload }) => navigations.push([type, payload.name, payload.params])
  const sent = (name: string) => calls.filter((call) => call.name === name).map(({ body }) => body)
  return { responses, calls, navigations, leave, sent }
}

/**
 * `showTextAlert` passes an empty title and puts its text in the message. The title counts if
 * there is no message at all.
 */
const alerts = () => jest.mocked(showAlert).mock.calls.map(([title, message]) => message ?? title)
const toasts = () => jest.mocked(showToast).mock.calls.map(([text]) => text)
/**
 * Presses a button of the latest alert, and throws if there was no alert or if it has no button
 * with that label.
 */
const pressAlert = (button: string) =>
  jest
    .mocked(showAlert)
    .mock.lastCall![2]!.find(({ text }) => text === button)!
    .onPress?.()

const listsChanged = jest.fn()
beforeEach(() => {
  jest.clearAllMocks()
  // Drops timers left by the previous test, such as a poll or the delayed reload of the lists,
  // which would otherwise fire during the next one.
  jest.clearAllTimers()
  // Set again before each test, because one test makes it resolve to false and clearing mocks
  // wouldn't undo that.
  jest.mocked(openExternal).mockResolvedValue(true)
  // The keys are the ids of the two parcels in `record`. The first test expects the item to be
  // gone after the order is paid.
  localStorage.setItem('declarationOrderData', '{"1":{},"2":{}}')
  // Storage outlives a test, so an unfinished order or payment could otherwise be picked up by the
  // next one, which uses the same order code.
  localStorage.removeItem('shippingOrderAttempts')
  localStorage.removeItem('underWay')
})
// Subscribed once for the file. `clearAllMocks` resets the recorded calls between tests but leaves
// the subscription alone.
beforeAll(() => void $on('create-collection-order-success', listsChanged))

/**
 * All four values go into the request for the amount, but the payment itself is expected to carry
 * just the coupon and `integral`.
 */
const terms = { userCouponId: 3, integral: '20', compensationPrice: 500, collectionPrice: 70 }

/**
 * `confirmOrder` resolves to true unless a test wants the form to cancel the creation. Calling the
 * returned `close` simulates that the member has left the form.
 */
function openSheet(replies?: Parameters<typeof shop>[0], confirmOrder = async () => true) {
  const setup = shop(replies)
  const onAlreadyOrdered = jest.fn()
  const sheet = createNewOrder(setup.leave, { confirmOrder, onOrderRejected: () => {}, onAlreadyOrdered })
  const close = sheet.open()
  // The price is the amount that the member has seen. If the back end then asks for more than
  // 142.5, the flow must ask before paying.
  const pay = (payType = '100', orderRecord: CreateOrderData = record) =>
    sheet.pay(orderRecord, { payType: payType as PayType, dealerInfoId: 1001, terms, price: 142.5 })
  return { ...setup, sheet, close, pay, onAlreadyOrdered }
}

/**
 * A new order has no `id` of its own, so its details open with `orderId`, which is 7. `backindex`
 * comes from `newOrderRules`.
 */
const detail = ['POP_TO', 'ParcelOrderDetail', { id: 7, backindex: true }]

describe('a new order', () => {
  test('is created and paid once, however often the button is pressed', async () => {
    const { sheet, pay, sent, navigations } = openSheet()
    // Two presses at the same time test the lock during a payment, and the third one tests that a
    // finished payment isn't started again.
    await Promise.all([pay(), pay()])
    await pay()
    expect(sent('createQzUserOrderV2')).toEqual([record])
    expect(sent('queryOrderPayAmountByOrderCodeV2')).toEqual([{ ...terms, orderCode: 'SO1' }])
    expect(sent('payQzUserOrderV2')).toEqual([
      {
        userCouponId: 3,
        integral: '20',
        dealerInfoId: 1001,
        orderCode: 'SO1',
        serviceProductId: 77,
        payOrderCode: 'PAY1',
        payType: '100',
        orderId: 7,
        deliveryOrderCode: 'JY1',
        param: { hideToastTip: 1 },
      },
    ])
    expect(navigations).toEqual([detail])
    expect(localStorage.getItem('declarationOrderData')).toBeNull()
    // The lists are told twice: at once with the created order, and a second later without one.
    expect(listsChanged.mock.calls).toEqual([[order]])
    jest.advanceTimersByTime(1000)
    expect(listsChanged).toHaveBeenLastCalledWith(undefined)
    expect(sheet.get().isPaying).toBe(false)
  })

  test('stays the same after a payment got an error response, and can not be edited', async () => {
    const { sheet, pay, responses, sent, navigations } = openSheet({
      payQzUserOrderV2: () => ({ success: false, msg: 'Balance too low' }),
    })
    // Before the order exists the sheet may close freely. Once a payment has failed, `canClose`
    // returns false and leaves it to a dialog to call the callback.
    expect(sheet.canClose(jest.fn())).toBe(true)
    await pay()
    expect(alerts()).toEqual(['Balance too low'])

    const close = jest.fn()
    expect(sheet.canClose(close)).toBe(false)
    expect(close).not.toHaveBeenCalled()
    responses.payQzUserOrderV2 = () => ok()
    // Choosing another method pays the order that already exists, so the number of creations stays
    // at one.
    await pay('400')
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
    expect(navigations).toEqual([detail])
  })

  test('shows the reason of an error response, also if it has an error status or signals success', async () => {
    // The back end's answer travels inside the error here. Its `msg` has to be read from there,
    // not from the error's own text.
    const refuse = (msg: string) => () => {
      throw new RequestError('Request failed', 400, '/qzUserOrder', { success: false, msg })
    }
    const { sheet, pay, responses } = openSheet({ createQzUserOrderV2: refuse('Parcel on hold') })
    await pay()
    await sheet.createUnpaid(record)
    // `success` is true but there is no order in the answer, so it has to count as a rejection and
    // show its `msg`.
    responses.createQzUserOrderV2 = () => ({ success: true, msg: 'Route suspended' })
    await pay()
    responses.createQzUserOrderV2 = () => ok(order)
    responses.payQzUserOrderV2 = refuse('Balance too low')
    await pay()
    // A message for developers
    responses.payQzUserOrderV2 = refuse('内部服务错误')
    await pay()
    // One alert for each of the five attempts, in order. The last message isn't passed on to the
    // member, who sees the general text instead.
    expect(alerts()).toEqual([
      'Parcel on hold',
      'Parcel on hold',
      'Route suspended',
      'Balance too low',
      'Payment failed',
    ])
    expect(toasts()).toEqual([])
  })

  test('opens the list of orders if the member gives up paying', async () => {
    const { sheet, pay, navigations } = openSheet({ payQzUserOrderV2: () => ({ success: false }) })
    await pay()
    const close = jest.fn()
    // Opens the dialog whose OK button runs this callback and then leads to the list of orders,
    // where the unpaid order can be found.
    sheet.canClose(close)
    pressAlert('OK')
    expect(close).toHaveBeenCalled()
    expect(navigations).toEqual([['POP_TO', 'OrderPage', undefined]])
  })

  test.each([
    ['the response to its creation is lost', lost, { ...listed, declarationItemPrice: '20.50' }],
    ['the browser has sent its creation twice', taken, listed],
    ['another tab has created and paid it', taken, paid],
  ])('is found if %s', async (_, createQzUserOrderV2, currentOrder) => {
    const { pay, sent, navigations } = openSheet({
      createQzUserOrderV2,
      getParceOrderDetailInfo: ({ id }) => ok({ ...currentOrder, orderId: id }),
      // Parcels with the same waybill numbers were ordered and paid earlier. These ones are still listed as in storage.
      getPackageList: () => ok({ list: record.packages }),
      // Two wrong orders come first: one has just SF1, the other has the right parcels but is
      // already paid. Picking the first order with a matching waybill number would therefore fail
      // the test.
      queryOrdersOnPageByH5: () =>
        ok({ list: [{ id: 3, firstWaybillNoList: ['SF1'] }, { ...paid, id: 4 }, listed] }),
    })
    // 20.5 must equal the '20.50' of the first case. In the other two cases the listed order has
    // no such field, which must not count as a difference.
    await pay('100', { ...record, declarationItemPrice: 20.5 })
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
    expect(sent('payQzUserOrderV2')).toMatchObject(
      currentOrder === paid ? [] : [{ orderCode: 'SO1', payOrderCode: 'PAY1' }],
    )
    expect(navigations).toEqual([detail])
  })

  test('is found if it arrives seconds after the connection was lost', async () => {
    const { pay, responses, sent, navigations } = openSheet({
      createQzUserOrderV2: unanswered,
    })
    const paying = pay()
    // For six seconds the lists stay empty. The flow must neither give up nor create the order
    // again, because the first request may still be on its way.
    await jest.advanceTimersByTimeAsync(6000)
    responses.queryOrdersOnPageByH5 = () => ok({ list: [listed] })
    await runTimersUntil(paying)
    expect([alerts(), navigations]).toEqual([[], [detail]])
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
  })

  // Each row differs from the form in one respect, which is enough to make it somebody else's
  // order or an outdated one. Paying it would charge the member for something they didn't enter.
  test.each([
    ['goes to another recipient', record, { ...listed, name: '陳大文' }],
    [
      'has another customs declaration',
      { ...record, declarationItemQt: 2 },
      { ...listed, declarationItemQt: 3 },
    ],
    ['is insured for less', record, { ...listed, compensationPrice: 100 }],
    ['contains one more parcel', record, { ...listed, firstWaybillNoList: ['SF1', 'SF2', 'SF3'] }],
    ['contains another parcel', record, { ...listed, firstWaybillNoList: ['SF1', 'SF3'] }],
  ])('is not paid if its parcels are already in an order that %s', async (_, wanted, other) => {
    const { pay, sent, onAlreadyOrdered } = openSheet({
      createQzUserOrderV2: taken,
      queryOrdersOnPageByH5: () => ok({ list: [other] }),
      getParceOrderDetailInfo: () => ok(other),
    })
    await pay('100', wanted)
    expect(alerts()).toEqual([expect.stringContaining('already in your order JY1')])
    const hasBoth = other.firstWaybillNoList.includes('SF2')
    // The form is told which of its own parcels are taken. An order with SF1 and SF2 gives the ids
    // 1 and 2; one with SF1 and SF3 gives just 1, since SF3 isn't in the form.
    expect(onAlreadyOrdered.mock.calls).toEqual([[hasBoth ? [1, 2] : [1]]])
    expect(sent('payQzUserOrderV2')).toHaveLength(0)
  })

  test('that was being created before a reload is only paid if the form contains the same data again', async () => {
    const lostAnswer = { createQzUserOrderV2: lost, queryOrdersOnPageByH5: lost }
    // Both the creation and the search for the order fail, so its fate is unknown when the form is
    // opened again.
    await openSheet(lostAnswer).pay()
    const later = { queryOrdersOnPageByH5: () => ok({ list: [listed] }) }
    const changed = openSheet(later)
    await changed.pay('100', { ...record, cardNo: 'A123456789' })
    // Opened after the payment of `changed` has ended, because opening a sheet replaces the
    // functions on `mainApi` and requests of `changed` could then end up in the wrong record.
    const same = openSheet(later)
    await same.pay()
    const sent = [changed, same].map((form) => form.calls.map(({ name }) => name))
    expect(sent[0]).not.toContain('payQzUserOrderV2')
    expect(sent[1]).toContain('payQzUserOrderV2')
    // Neither form may send a second creation, whether or not its data match, since the first one
    // may have succeeded.
    expect(sent.flat()).not.toContain('createQzUserOrderV2')
  })

  // The last column is the number of payments sent without a question. 142.50 as text equals the
  // 142.5 that the member has seen, and an amount of 0 is simply lower.
  test.each([
    ['more than the member has seen', { price: 222.5 }, 0],
    ['the same', { price: '142.50' }, 1],
    ['less', { price: 0 }, 1],
  ])('needs a confirmation only for a higher amount: %s', async (_, due, payments) => {
    const { pay, sent, sheet } = openSheet({ queryOrderPayAmountByOrderCodeV2: () => ok(due) })
    await pay()
    expect(sent('payQzUserOrderV2')).toHaveLength(payments)
    if (payments) return
    expect(alerts()).toEqual([expect.stringContaining('222.5')])
    expect(sheet.get().due?.price).toBe(222.5)
    pressAlert('Pay')
    // Advancing by zero milliseconds lets the promises started by the button settle.
    await jest.advanceTimersByTimeAsync(0)
    expect(sent('payQzUserOrderV2')).toHaveLength(1)
  })

  test('is not paid again if another tab pays it while its amount is loading', async () => {
    const { pay, responses, sent } = openSheet()
    // The amount arrives after 3000 ms, but the order is paid elsewhere after 500 ms. A check of
    // the order made before the amount was requested would miss this, so the state has to be
    // loaded afterwards.
    responses.queryOrderPayAmountByOrderCodeV2 = () =>
      new Promise((resolve) => setTimeout(() => resolve(ok({ price: 142.5 })), 3000))
    const paying = pay()
    await jest.advanceTimersByTimeAsync(500)
    responses.getParceOrderDetailInfo = () => ok(paid)
    await jest.advanceTimersByTimeAsync(3000)
    await paying
    expect(sent('payQzUserOrderV2')).toEqual([])
  })

  test('is not created without a payment method, nor paid without its amount', async () => {
    const { sheet, pay, responses, sent } = openSheet({ queryOrderPayAmountByOrderCodeV2: lost })
    await sheet.pay(record, undefined)
    expect(alerts()).toEqual(['Please select payment method'])
    expect(sent('createQzUserOrderV2')).toHaveLength(0)
    await pay()
    responses.queryOrderPayAmountByOrderCodeV2 = () => ({ success: false, msg: 'Busy' })
    await pay()
    expect(sent('payQzUserOrderV2')).toHaveLength(0)
    // The two failures to load the amount appear as toasts. The single alert is the earlier one
    // about the payment method.
    expect([toasts().length, alerts().length]).toEqual([2, 1])
  })

  test('is searched for before it is created again', async () => {
    const { pay, responses, sent } = openSheet({ createQzUserOrderV2: lost, queryOrdersOnPageByH5: lost })
    await pay()
    // An error response to the search says as little about the order as a lost connection, so it
    // must not lead to a second creation either.
    responses.queryOrdersOnPageByH5 = () => ({ success: false })
    await pay()
    expect(alerts()).toEqual([
      expect.stringContaining('never create it twice'),
      expect.stringContaining('never create it twice'),
    ])
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
    responses.queryOrdersOnPageByH5 = () => ok({ list: [listed] })
    await pay()
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
    expect(sent('payQzUserOrderV2')).toHaveLength(1)
  })

  test('is shown, not paid, if the member has left the form', async () => {
    const { sheet, close, pay, sent, navigations } = openSheet()
    const payment = pay()
    // While the order is being created the sheet refuses to close. `close` then simulates that the
    // form disappears all the same.
    expect(sheet.canClose(jest.fn())).toBe(false)
    close()
    await payment
    expect(sent('payQzUserOrderV2')).toHaveLength(0)
    expect(navigations).toEqual([])
    // Leaving doesn't undo the creation. The lists must learn of the order, and an alert tells the
    // member that it awaits payment.
    expect(listsChanged).toHaveBeenCalledWith(order)
    expect(alerts()).toEqual([expect.stringContaining('JY1 has been created and is awaiting payment')])
  })

  test('is not created if the form cancels it; members who have left the form see a message', async () => {
    // A form that is still open has cancelled on purpose and needs no message, but a member who
    // has left would otherwise not learn that there is no order.
    const { close, pay, sent } = openSheet({}, async () => false)
    await pay()
    expect(alerts()).toEqual([])
    close()
    await pay()
    expect(alerts()).toEqual(['Failed to create order'])
    expect(sent('createQzUserOrderV2')).toEqual([])
  })

  test('that is paid later is created once, and opens its result screen', async () => {
    const { sheet, sent, navigations } = openSheet()
    const later = {
      ...record,
      orderProcessed: 100,
      totalWeight: 3234,
      addressId: 5,
      currentLogisticServiceDataItemCode: 'L1',
    }
    await Promise.all([sheet.createUnpaid(later), sheet.createUnpaid(later)])
    expect(sent('createQzUserOrderV2')).toHaveLength(1)
    // The weight is divided by 1000 for the result screen: 3234 becomes 3.234.
    expect(navigations).toEqual([
      [
        'REPLACE',
        'ConsolidationUnPayStep3',
        expect.objectContaining({ deliveryOrderCode: 'JY1', totalGrossWeight: 3.234, orderProcessed: 100 }),
      ],
    ])
    expect(JSON.parse(localStorage.getItem('userStorage')!)).toMatchObject({ 'user-select-express-5': 'L1' })
    // Without a payment the lists are told once, a second later, and not immediately as for a paid
    // order.
    expect(listsChanged).not.toHaveBeenCalled()
    jest.advanceTimersByTime(1000)
    expect(listsChanged).toHaveBeenCalledWith(order)
  })
})

test('an expired session interrupts neither order nor payment: the member can continue after signing in', async () => {
  const signedOut = () => {
    throw new RequestError('Request failed with status code 401', 401, '/qzUserOrder')
  }
  // The first attempt fails at the creation, the second creates the order but fails at the
  // payment, and the third pays it. Two expired responses lead to one alert in total.
  const { pay, responses, sent, navigations } = openSheet({ createQzUserOrderV2: signedOut })
  await pay()
  responses.createQzUserOrderV2 = () => ok(order)
  responses.payQzUserOrderV2 = signedOut
  await pay()
  expect(alerts()).toHaveLength(1)
  responses.payQzUserOrderV2 = () => ok()
  await pay()
  expect(sent('payQzUserOrderV2')).toHaveLength(2)
  expect(navigations).toEqual([detail])
})

describe('after a lost response, a payment', () => {
  // Columns: the order as loaded after the loss, the expected alerts and the expected navigations.
  // Without a navigation the member stays on the sheet and can try again.
  test.each([
    ['opens the order if it is paid', paid, [], [detail]],
    ['can be repeated if the order is unpaid', { ...paid, payFlag: false }, ['Payment failed'], []],
    [
      'can be repeated if packing has made the order payable again',
      { ...paid, canBePayFlag: true },
      ['Payment failed'],
      [],
    ],
    [
      'shows that the order has been cancelled',
      { ...listed, orderStatus: '1200' },
      ['This order has been cancelled'],
      [detail],
    ],
  ])('%s', async (_, currentOrder, expectedAlerts, expected) => {
    const { pay, navigations } = openSheet({
      payQzUserOrderV2: lost,
      getParceOrderDetailInfo: () => ok(currentOrder),
    })
    await pay()
    expect(alerts()).toEqual(expectedAlerts)
    expect(navigations).toEqual(expected)
  })

  test('shows how to continue in the Taobao store, if the order is paid there', async () => {
    const { pay, sheet } = openSheet({
      payQzUserOrderV2: lost,
      // Neither paid nor payable. As the order has no `payType`, `waitsForTaobao` falls back to
      // the type stored on the device with the pending payment.
      getParceOrderDetailInfo: () => ok({ ...listed, canBePayFlag: 0 }),
    })
    await pay('500')
    expect(alerts()).toEqual([])
    expect(sheet.get()).toMatchObject({ isTaobaoShown: true, order: { deliveryOrderCode: 'JY1' } })
  })

  test('is waited for, even if another tab has sent it while the price was loading', async () => {
    const { pay, responses, sent, navigations } = openSheet()
    responses.queryOrderPayAmountByOrderCodeV2 = () => {
      // Uses the key that `paymentKey` builds for this order, as if another tab had sent its
      // payment just now. It has to be noticed although the flow started before the mark was set.
      markInFlight('order SO1')
      responses.getParceOrderDetailInfo = () => ok(paid)
      return ok({ price: 142.5 })
    }
    await pay()
    removePending('order SO1')
    expect(sent('payQzUserOrderV2')).toEqual([])
    expect(navigations).toEqual([detail])
  })

  test('is polled for as long as it may be in flight, also after a reload', async () => {
    const { pay, responses, sent, navigations } = openSheet({
      payQzUserOrderV2: unanswered,
    })
    const first = pay()
    await jest.advanceTimersByTimeAsync(500)
    // Opened while the first payment is unanswered, like a page after a reload. It shares the
    // stored payment, so it must wait for the result and not send its own.
    const next = openPage()
    const second = next.pay('100')
    await jest.advanceTimersByTimeAsync(6000)
    expect([alerts(), navigations]).toEqual([[], []])
    const loadPaid = () => ok(paid)
    responses.getParceOrderDetailInfo = loadPaid
    next.responses.getParceOrderDetailInfo = loadPaid
    await runTimersUntil(Promise.all([first, second]))
    expect([...sent('payQzUserOrderV2'), ...next.sent('payQzUserOrderV2')]).toHaveLength(1)
    // Both leave once the order is paid, each by its own rules: the sheet opens the details, the
    // page the screen in `screenAfterBalance`.
    expect([navigations, next.navigations]).toEqual([[detail], [['POP_TO', 'PackageManage', {}]]])
  })

  test('is checked when the member signs in again, if the session had expired meanwhile', async () => {
    startSession('A')
    const { pay, responses, sent, navigations } = openSheet({
      payQzUserOrderV2: async () => {
        await Promise.resolve()
        // The session ends before the answer arrives, so even a success must not open a screen.
        // After the next sign-in the order is checked first, and the payment isn't sent again.
        endSession({ isExpired: true })
        return ok()
      },
    })
    await pay()
    expect([navigations, alerts()]).toEqual([[], []])
    startSession('A')
    responses.getParceOrderDetailInfo = () => ok(paid)
    await pay()
    expect([sent('payQzUserOrderV2').length, navigations]).toEqual([1, [detail]])
  })

  test('is not repeated before the state of the order has loaded', async () => {
    const { pay, responses, sent, navigations } = openSheet({
      payQzUserOrderV2: lost,
      getParceOrderDetailInfo: lost,
    })
    await pay()
    // The state of the order is still unknown, so this attempt ends with a message and sends no
    // payment. Once the details load, with 1 and 0 as flags, the order opens as paid.
    await pay()
    expect(sent('payQzUserOrderV2')).toHaveLength(1)
    expect(alerts()[1]).toContain('never charge you twice')
    responses.getParceOrderDetailInfo = () => ok({ ...listed, payFlag: 1, canBePayFlag: 0 })
    await pay()
    expect(sent('payQzUserOrderV2')).toHaveLength(1)
    expect(navigations).toEqual([detail])
  })
})

function openPage(data?: object, replies?: Parameters<typeof shop>[0]) {
  const setup = shop({ payQzUserOrderV2: () => ok(data), ...replies })
  const page = createPaymentFlow(unpaidOrderRules, setup.leave)
  const close = page.open()
  // `id` differs from `orderId` on purpose: the detail screen must open with '7a', not with 7.
  page.patch({ order: { ...order, id: '7a' } })
  const pay = (payType: string) =>
    page.once(() =>
      page.run({
        payType: payType as PayType,
        terms: {},
        price: 142.5,
        taobaoShopLink: 'https://shop.example',
      }),
    )
  return { ...setup, page, pay, close }
}
const unpaidDetail = ['POP_TO', 'ParcelOrderDetail', { id: '7a' }]

/** Returns a function with which the member returns from a payment app that has sent no response. */
function trackAppState() {
  // Captures the app's listener, so the spy has to be in place before the payment starts. Just the
  // latest listener is called when the member returns, followed by two seconds in which the app
  // could still answer.
  const listen = jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove() {} })
  return async () => {
    const [, change] = listen.mock.lastCall!
    change('background')
    change('active')
    await jest.advanceTimersByTimeAsync(2000)
  }
}

describe('an unpaid order', () => {
  // The last column counts the reloads of the lists right after the payment. One more follows a
  // second later in both cases.
  test.each([
    ['100', ['POP_TO', 'PackageManage', {}], 0],
    ['400', unpaidDetail, 1],
  ])('is paid immediately with type %s', async (payType, expected, newsCount) => {
    const { pay, navigations } = openPage()
    await pay(payType)
    expect(alerts()).toEqual(['Payment successful'])
    expect(navigations).toEqual([expected])
    expect(listsChanged).toHaveBeenCalledTimes(newsCount)
    // The lists may reflect the payment late.
    jest.advanceTimersByTime(1000)
    expect(listsChanged).toHaveBeenCalledTimes(newsCount + 1)
  })

  test.each([
    ['700', { html: 'order string' }, 'Alipay Payment'],
    ['900', { redirectUrl: 'https://jko.example' }, 'Jkopay Payment'],
    ['1000', { html: `<form action='https://ec.example' method='post'>` }, 'ECPay Payment'],
  ])('is paid with type %s when the member confirms it', async (payType, data, title) => {
    registerBridge('AlipayBridge', { pay: async () => ({ resultStatus: '6001' }) })
    const { pay, page, navigations, sent } = openPage(data)
    await pay(payType)
    expect(sent('payQzUserOrderV2')[0]).toMatchObject({ terminal: 'app', payTerminal: 'app' })
    // Checks the title itself, because `alerts` returns the message if there is one.
    expect(jest.mocked(showAlert).mock.lastCall![0]).toBe(title)
    expect(page.get().isPaying).toBe(false)
    expect(navigations).toEqual([])
    pressAlert('Done')
    expect(navigations).toEqual([unpaidDetail])
  })

  test.each([
    ['cancelled', { ...listed, orderStatus: 990 }],
    ['paid', paid],
  ])(
    'is not paid if it was %s elsewhere: shows the reason and reloads the lists',
    async (what, currentOrder) => {
      const { pay, navigations, sent } = openPage(undefined, {
        getParceOrderDetailInfo: () => ok(currentOrder),
      })
      await pay('400')
      expect(alerts()).toEqual([`This order has been ${what}`])
      // No payment is sent, yet the lists reload once, since they evidently still showed the order
      // as payable.
      expect([sent('payQzUserOrderV2'), navigations, listsChanged.mock.calls.length]).toEqual([
        [],
        [unpaidDetail],
        1,
      ])
    },
  )

  test('can be paid immediately after a reload if a payment at a provider was in flight', async () => {
    // The promise never settles, like a request cut off by a reload. For this type the member can
    // pay at once afterwards, whereas a cut-off payment of type 400 must first be waited for.
    const former = openPage(undefined, { payQzUserOrderV2: () => new Promise(() => {}) })
    void former.pay('1000')
    await jest.advanceTimersByTimeAsync(0)
    const { page, pay, navigations } = openPage()
    await page.resume(order)
    await pay('100')
    expect([former.sent('payQzUserOrderV2').length, navigations]).toEqual([
      1,
      [['POP_TO', 'PackageManage', {}]],
    ])
  })

  test('shows how to continue in the Taobao store after a reload, too', async () => {
    const former = openPage(undefined, { payQzUserOrderV2: () => new Promise(() => {}) })
    void former.pay('500')
    await jest.advanceTimersByTimeAsync(0)
    const { page, responses } = openPage()
    responses.getParceOrderDetailInfo = () => ok({ ...listed, canBePayFlag: false })
    await page.resume(order)
    expect(page.get().isTaobaoShown).toBe(true)
    // This page was never given a shop link, so the one it opens must have been stored with the
    // pending payment.
    page.taobao.confirm()
    await jest.advanceTimersByTimeAsync(1000)
    expect(openExternal).toHaveBeenCalledWith('https://shop.example')
  })

  test('is checked before it is paid with a second method', async () => {
    registerBridge('AlipayBridge', { pay: async () => ({ resultStatus: '6001' }) })
    const { pay, responses, sent, navigations } = openPage({ html: 'order string' })
    await pay('700')
    // The first method gave no success, but its payment may have arrived since. The second method
    // therefore loads the order first and sends nothing.
    responses.getParceOrderDetailInfo = () => ok(paid)
    await pay('400')
    expect([sent('payQzUserOrderV2').length, navigations]).toEqual([1, [unpaidDetail]])
  })

  test.each(['700', '900', '1000', '1200'])(
    'shows an error if the response for type %s is empty',
    async (payType) => {
      const { pay, navigations } = openPage({})
      await pay(payType)
      expect(toasts()).toEqual([expect.stringContaining('is empty')])
      expect(navigations).toEqual([])
    },
  )

  test('shows that the outcome is unknown if the confirmation of a PayPal payment is lost', async () => {
    registerBridge('PayPalBridge', { pay: async () => ({ orderId: 'PP1', payerId: 'P1' }) })
    // The member has already approved the payment when the confirmation gets lost, so the message
    // must not claim that it failed.
    const payAppconfirmsuccess = () => Promise.reject(new RequestError('lost', 0, ''))
    const { pay } = openPage({ paypayAppOrderResult: { orderId: 'PP1' } }, { payAppconfirmsuccess })
    await pay('1200')
    await jest.advanceTimersByTimeAsync(0)
    expect(toasts()).toEqual([expect.stringContaining('whether your payment went through')])
  })

  // Columns after the title: the type of the next payment, the wait before the late approval, and
  // the PayPal orders that may be confirmed. Without a next payment PP1 still counts; otherwise it
  // belongs to an abandoned attempt.
  test.each([
    ['is confirmed', undefined, 0, ['PP1']],
    ['is ignored while the next payment is requested', '1200', 0, ['PP2']],
    ['is ignored once PayPal was opened again', '1200', 1000, ['PP2']],
    ['is ignored after a payment from the balance', '100', 1000, []],
  ])(
    'can only be paid again after a return from PayPal, whose late response %s',
    async (_, next, waitMs, confirmed) => {
      const approve: (() => void)[] = []
      const payAtPaypal = () =>
        new Promise((resolve) => {
          // Numbered by how often PayPal was opened, which shows whose approval was confirmed.
          const orderId = `PP${approve.length + 1}`
          approve.push(() => resolve({ orderId, payerId: 'P1' }))
        })
      registerBridge('PayPalBridge', { pay: payAtPaypal })
      const returnToApp = trackAppState()
      const data = { paypayAppOrderResult: { orderId: 'PP' } }
      const { pay, page, sent } = openPage(undefined, {
        // The answer takes 500 ms. With a wait of 0 the late approval thus arrives before PayPal
        // opens again, and with 1000 after it.
        payQzUserOrderV2: () => new Promise((resolve) => setTimeout(() => resolve(ok(data)), 500)),
        payAppconfirmsuccess: () => ok(),
      })
      void pay('1200')
      await jest.advanceTimersByTimeAsync(1000)
      // PayPal is still open, so this press has no effect.
      await pay('1200')
      expect(approve).toHaveLength(1)
      await returnToApp()
      if (next) void pay(next)
      await jest.advanceTimersByTimeAsync(waitMs)
      approve[0]()
      await jest.advanceTimersByTimeAsync(1000)
      // Does nothing if PayPal wasn't opened a second time.
      approve[1]?.()
      await jest.advanceTimersByTimeAsync(0)
      expect(sent('payAppconfirmsuccess').map(({ token }) => token)).toEqual(confirmed)
      // The button stays busy until the member is asked whether they have paid.
      expect(page.get().isPaying).toBe(next === '1200')
      await jest.advanceTimersByTimeAsync(1000)
      expect(page.get().isPaying).toBe(false)
      expect(alerts()).toEqual([
        next === '100' ? 'Payment successful' : expect.stringContaining('completed the payment'),
      ])
    },
  )

  test('is paid with WeChat once the back end confirms it, and leaves the screen once', async () => {
    const { pay, page, responses, navigations, sent } = openPage({ payOrderCode: 'PAY2' })
    registerBridge('WXPayBridge', { pay: async () => ({ success: false }) })
    await pay('600')
    // WeChat's own result isn't final: the button is free again, but the back end is still polled.
    expect([page.get().isPaying, toasts()]).toEqual([false, ['Payment failed']])
    // Two polls in six seconds. The third one returns 1 and ends the polling, so another minute
    // adds no request.
    await jest.advanceTimersByTimeAsync(6000)
    expect(sent('queryRechargeType')).toEqual([
      { param: { payOrderCode: 'PAY2' } },
      { param: { payOrderCode: 'PAY2' } },
    ])
    responses.queryRechargeType = () => ok(1)
    await jest.advanceTimersByTimeAsync(60_000)
    expect(sent('queryRechargeType')).toHaveLength(3)
    // The screen has already been left by then. The button of the remaining dialog must not
    // navigate a second time.
    pressAlert('Done')
    expect(navigations).toEqual([unpaidDetail])
  })

  test.each([
    ['600', 'WXPayBridge', 0],
    ['700', 'AlipayBridge', 0],
    ['600', 'WXPayBridge', 15],
  ])(
    'can be paid with another method if the app of type %s returns no result: %s, after %d minutes',
    async (payType, bridge, minutes) => {
      registerBridge(bridge, { pay: () => new Promise(() => {}) })
      const returnToApp = trackAppState()
      const { pay, page, navigations, responses } = openPage({ payOrderCode: 'PAY3', html: 'order string' })
      void pay(payType)
      await jest.advanceTimersByTimeAsync(1000)
      // Phones stop timers in the background.
      jest.setSystemTime(Date.now() + minutes * 60_000)
      await returnToApp()
      expect(page.get().isPaying).toBe(false)
      expect(toasts()).toEqual([])
      await jest.advanceTimersByTimeAsync(3000)
      responses.queryRechargeType = () => ok(1)
      await jest.advanceTimersByTimeAsync(3000)
      expect(navigations).toEqual([unpaidDetail])
    },
  )

  test.each([
    ['a reloaded tab', ({ page }: ReturnType<typeof openPage>) => page.resume({ ...order, id: '7a' })],
    ['another tab', ({ pay }: ReturnType<typeof openPage>) => pay('400')],
  ])('is not paid again by %s while its payment is in flight', async (_, start) => {
    let reply = (_: unknown) => {}
    const former = openPage(undefined, {
      payQzUserOrderV2: () => new Promise((resolve) => (reply = resolve)),
    })
    void former.pay('400')
    await jest.advanceTimersByTimeAsync(0)
    // Leaving the page doesn't end its payment, which stays in flight for the other page to find.
    former.close()
    const other = openPage()
    const { page, pay, sent, responses, navigations } = other
    // Not awaited, since it waits until the outcome is known. The press five seconds later must
    // not send a payment either.
    void start(other)
    await jest.advanceTimersByTimeAsync(5000)
    await pay('400')
    expect(page.get().isPaying).toBe(true)
    responses.getParceOrderDetailInfo = () => ok(paid)
    await jest.advanceTimersByTimeAsync(5000)
    expect(sent('payQzUserOrderV2')).toEqual([])
    expect(navigations).toEqual([unpaidDetail])
    // Answers the first request at the very end, so everything above happened while it was open.
    reply(ok())
  })

  test.each([
    [142.5, 'left'],
    [222.5, 'left'],
    [142.5, 'covered'],
  ])('that costs %d is not paid after its screen was %s', async (price, how) => {
    const { page, pay, close, sent } = openPage(undefined, {
      queryOrderPayAmountByOrderCodeV2: () => ok({ price }),
    })
    const payment = pay('100')
    // Covered means that the page still exists but reports that it isn't in front. In either case
    // nobody would see a question about the higher amount of 222.5, so no alert may appear.
    if (how === 'left') close()
    else page.open(() => false)
    await payment
    expect([sent('payQzUserOrderV2'), alerts()]).toEqual([[], []])
  })

  test.each(['900', '100'])(
    'opens no screen if the member leaves during a payment with type %s',
    async (payType) => {
      let reply = (_: unknown) => {}
      const { pay, close, navigations } = openPage(undefined, {
        payQzUserOrderV2: () => new Promise((resolve) => (reply = resolve)),
      })
      const payment = pay(payType)
      await jest.advanceTimersByTimeAsync(0)
      close()
      // The provider's page must not open for a member who has left, but the lists still reload
      // because the order may have changed.
      reply(ok({ redirectUrl: 'https://jko.example' }))
      await payment
      expect(openExternal).not.toHaveBeenCalled()
      expect(navigations).toEqual([])
      expect(listsChanged).toHaveBeenCalledTimes(1)
    },
  )

  test('keeps a screen open that the member has opened during the payment', async () => {
    const { pay, page, responses, navigations } = openPage()
    responses.payQzUserOrderV2 = () => {
      // Simulates another screen opening on top while the payment is being processed.
      page.open(() => false)
      return ok()
    }
    await pay('400')
    // The target is the same, but the type is `REPLACE`: going back with `POP_TO` would close the
    // screen that the member has just opened.
    expect(navigations).toEqual([['REPLACE', ...unpaidDetail.slice(1)]])
  })

  test('is paid in the Taobao store, which opens after a short delay', async () => {
    const { pay, page, navigations } = openPage()
    await pay('500')
    expect(page.get().isTaobaoShown).toBe(true)
    page.taobao.confirm()
    expect(navigations).toEqual([unpaidDetail])
    expect(openExternal).not.toHaveBeenCalled()
    // Takes effect although the button was already pressed, because the store opens a second
    // later. The details are shown by then, and the failure appears there as a toast.
    jest.mocked(openExternal).mockResolvedValue(false)
    await jest.advanceTimersByTimeAsync(1000)
    expect(openExternal).toHaveBeenCalledWith('https://shop.example')
    expect(toasts()).toContain('Failed to open Taobao')
  })
})
