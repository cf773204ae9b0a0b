/*
 * Exercises the order confirmation from the first price to the payment, against a marketplace
 * whose operations are replaced by scripted answers. `confirm` stores the lines as if they had
 * been selected, opens a checkout and returns handles to press the order button, change answers
 * halfway and read which requests were sent and which screens opened. Most scenarios are about
 * money: lost responses, reloads, other tabs and changed prices must not lead to a second order or
 * to a payment that the member hasn't agreed to. Orders, marks and the chosen warehouse live in
 * storage that outlasts a checkout, so it is reset before each test, while opening a second
 * checkout within a test simulates a reload or another tab.
 */
import { startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { initLanguage } from '@/i18n/language'
import { openCheckout, readCheckout } from '@/pages/goods/lines'
import { taobao, type Market, type OrderedLine } from '@/pages/goods/market'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import { showAlert, showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { createCheckout } from './checkout'
import { isPaying } from './payments'

/**
 * The mocked store returns this same object on each call, so a test signs in another member, or
 * none, by assigning `memberCode`.
 */
const member = { memberCode: 'HT501' }
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text = '') => text }))
jest.mock('@/store/store', () => ({ getStore: () => ({ user: member, app: { currencyList: [] } }) }))
jest.mock('@/store/hooks', () => ({}))
jest.mock('@/utils/messages')
// Replaces the navigation that needs a signed-in member; tests count its calls instead.
jest.mock('@/utils/navigation')
jest.useFakeTimers()

beforeAll(() => initLanguage('en'))
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())

/**
 * The two entries differ in shape on purpose: the second one spells its name field differently and
 * nests country and address. Orders must contain the same fields for both. The first address has a
 * placeholder for the member code.
 */
const warehouses = [
  {
    warehouseCode: 'QVYT-GZ',
    warehouseName: '广州仓',
    country: '中国',
    address: '路1号 {ClientID}（务必要写上哦）',
  },
  {
    warehouseCode: 'QVYT-SZ',
    wareHouseName: '深圳仓',
    contactName: '陈',
    contactMobile: '138',
    concatInfos: [{ country: '中国', address: '路2号' }],
  },
]
/**
 * Each item gets a shop of its own, so the two default lines result in two orders.
 */
const line = (itemId: number, itemSkuId: number | string, quantity = 1) => ({
  itemId,
  itemSkuId,
  quantity,
  shopId: 8800 + itemId,
  shopNick: `shop ${itemId}`,
  origin: 1 as const,
})
const lost = () => {
  throw new RequestError('connection lost', 0, '/')
}
/**
 * The answer is fixed when `later` is called, but its delay starts with each request.
 */
const later =
  <Answer>(ms: number, answer: Answer) =>
  () =>
    new Promise<Answer>((resolve) => setTimeout(() => resolve(answer), ms))

/**
 * Makes the order numbers differ between checkouts, since `isPaying` looks up a payment by nothing
 * but its number.
 */
let run = 0

/**
 * Opens an order confirmation with two lines. `replies` replaces responses of the marketplace, by the name of the
 * operation.
 */
function confirm(replies: Partial<Record<keyof Market, (...args: any[]) => unknown>> = {}, lines?: object[]) {
  const calls: { name: string; args: any[] }[] = []
  const ids = [`P${++run}-1`, `P${run}-2`]
  // What the order list returns by default: the orders of the latest creation that was answered.
  let placed: object[] = []
  const answers: typeof replies = {
    // The price is 10 yuan per piece, plus a commission.
    preview: (pricedLines: { quantity: number }[]) => ({
      totalRealPayPrice: { amount: pricedLines.reduce((sum, { quantity }) => sum + quantity * 1000, 0) },
      commissionFee: 50,
    }),
    // By default, each requested item is still on sale.
    checkExpired: (itemIds: string[]) => ({
      success: true,
      data: { successProductList: itemIds.map((itemId) => ({ itemId })) },
    }),
    create: () => ({ success: true, data: { purchaseIds: ids, orderId: 'O1' } }),
    // A function rather than the array itself, because `placed` is replaced after each creation.
    newestOrders: () => placed,
    pay: () => ({ success: true }),
    ...replies,
  }
  // Copies the real marketplace, so that everything without a scripted answer, such as the storage
  // key, stays as it is.
  const market = { ...taobao } as Record<string, unknown>
  for (const name of Object.keys(answers) as (keyof Market)[]) {
    market[name] = async (...args: any[]) => {
      // Recorded before the answer is awaited, so requests that are in flight or fail count as
      // sent.
      calls.push({ name, args })
      // Looks up the answer at the time of the call, so tests can replace it while the checkout is
      // open. An answer that throws rejects the promise, like a failed request.
      const answer: any = await answers[name]!(...args)
      // Not reached if the creation throws: after a lost response, the default order list doesn't
      // contain new orders.
      if (name === 'create')
        placed = answer?.data?.purchaseIds?.map((purchaseId: string) => ({ purchaseId })) ?? []
      return answer
    }
  }
  // Removes the mark that these goods were ordered. Without this, a second checkout in the same
  // test would take its goods for those of the first one.
  localStorage.removeItem(`${taobao.confirmation.key}Ordered`)
  localStorage.setItem(taobao.confirmation.key, JSON.stringify(lines ?? [line(1, 501, 2), line(2, 601)]))
  const left: unknown[] = []
  let isScreenActive = true
  // Simulates another screen on top of this one, while the checkout stays open.
  const cover = () => void (isScreenActive = false)
  const checkout = createCheckout({
    market: market as unknown as Market,
    isMallShoppingCart: 0,
    leave: ({ payload }) => left.push([payload.name, payload.params]),
    isScreenActive: () => isScreenActive,
  })
  // `open` returns the function that a screen calls when it unmounts.
  const close = checkout.open()
  const press = () => checkout.checkout({ remark: 'gift', agreed: true })
  /**
   * Presses the order button and runs the timers until the press is handled: after a lost response, the checkout polls
   * for the outcome.
   */
  const pressAndWait = () => runTimersUntil(press())
  // Returns only the first argument of each request, which is the one that the tests compare.
  const sent = (name: string) => calls.filter((call) => call.name === name).map(({ args }) => args[0])
  return { answers, checkout, close, cover, ids, left, press, pressAndWait, sent }
}

/** Returns the screens that open by themselves after the browser tab is reloaded. */
function screensAfterReload() {
  // Opens a checkout on the storage as it is. `confirm` would overwrite the stored lines and the
  // mark that they were ordered.
  const left: unknown[] = []
  createCheckout({
    market: taobao,
    isMallShoppingCart: 0,
    leave: ({ payload }) => left.push(payload.name),
  }).open()
  return left
}

/** Advances the timers by `ms`, and waits for the responses that are due by then. */
const advance = (ms = 0) => jest.advanceTimersByTimeAsync(ms)
/**
 * The amount excludes the commission. It is undefined if the price couldn't be loaded.
 */
const total = ({ checkout }: ReturnType<typeof confirm>) =>
  checkout.get().isCalculating ? '-' : checkout.get().preview.totalRealPayPrice?.amount
/**
 * Alerts with a single text pass it as the title.
 */
const alerts = () => jest.mocked(showAlert).mock.calls.map(([title, message]) => message ?? title)
const toasts = () => jest.mocked(showToast).mock.calls.map(([text]) => text)
/**
 * The buttons of the latest alert. Tests answer a question by calling `onPress`.
 */
const buttons = () => jest.mocked(showAlert).mock.lastCall![2]!

beforeEach(() => {
  jest.clearAllMocks()
  // Removes timers that an earlier test has left.
  jest.clearAllTimers()
  // `clear` is optional here, so the keys that influence a checkout are also removed one by one.
  localStorage.clear?.()
  localStorage.removeItem('underWay')
  localStorage.removeItem('selected_warehouse_code')
  // One test empties the code, and some replace the warehouse request. Clearing the mocks undoes
  // neither.
  member.memberCode = 'HT501'
  mallApi.queryWarehoustList = jest.fn(async () => ({ success: true, data: warehouses }))
})

/**
 * The order list writes the warehouse name in traditional characters, the warehouse list in
 * simplified ones. Orders must be recognised in spite of that.
 */
const unpaid = (purchaseId: string, orderId: string, lines: OrderedLine[]) => ({
  purchaseId,
  orderId,
  warehouseName: '深圳倉',
  lines,
})
/** Unpaid orders for the two default lines, as in the order list: one order per shop. */
const ordered = (orderId = 'O1') => [
  unpaid(`${orderId}-1`, orderId, [{ itemId: 2, skuId: '601', quantity: 1 }]),
  unpaid(`${orderId}-2`, orderId, [{ itemId: 1, skuId: 501, quantity: 2 }]),
]

describe('the checkout', () => {
  test('creates and pays the orders once after a double press', async () => {
    // The creation takes two seconds, which leaves time to press again and to remove a line while
    // it is in flight.
    const world = confirm({ create: later(2000, { success: true, data: { purchaseIds: ['A', 'B'] } }) })
    await advance()
    // Without the member's agreement, nothing is sent. The remark of the order below shows that it
    // stems from a later press.
    await world.checkout.checkout({ remark: 'not agreed', agreed: false })
    void world.press()
    void world.press()
    await advance(1000)
    void world.press()
    // Has no effect during the creation: the total stays at 3000, and the order contains both
    // lines.
    world.checkout.remove(world.checkout.get().lines[0])
    await advance(1000)
    // By now the orders are paid, and another press must not create new ones.
    await world.press()
    expect([alerts(), total(world)]).toEqual([[], 3000])
    const [order] = world.sent('create')
    expect(world.sent('create')).toHaveLength(1)
    // Without an earlier choice, the second warehouse of the list is used. The member code is
    // added to both the name and the address, so that the parcel can be assigned.
    expect(order).toMatchObject({
      orderLineList: [
        { itemId: 1, skuId: 501, quantity: 2 },
        { itemId: 2, skuId: 601, quantity: 1 },
      ],
      warehouseCode: 'QVYT-SZ',
      warehouseName: '深圳仓',
      receiver: { address: '路2号-(HT501)', country: '中国', name: '陈(HT501)', phone: '138' },
      orderRemark: 'gift',
      isMallShoppingCart: 0,
    })
    expect(world.sent('pay')).toEqual([{ purchaseIds: ['A', 'B'], orderIds: ['A', 'B'] }])
    expect(world.left).toEqual([['TbGlobalPaySuccessOrderResult', { orderIds: ['A', 'B'] }]])
    // The goods are removed from storage once they are paid, so they can't be ordered from it
    // again.
    expect(localStorage.getItem(taobao.confirmation.key)).toBeNull()
  })

  test('creates and pays no second order after the response to the payment was lost', async () => {
    const world = confirm({ pay: lost })
    await advance()
    await world.pressAndWait()
    expect(alerts()).toEqual([expect.stringMatching('we do not know yet whether your payment')])
    // Payments are tracked by order number, which also blocks these orders outside this checkout.
    expect(world.ids.map(isPaying)).toEqual([true, true])
    // The second press neither orders nor pays. It leaves the member with the alert, whose button
    // leads to the order list.
    await world.pressAndWait()
    expect([world.sent('create').length, world.sent('pay').length, world.left]).toEqual([1, 1, []])
    buttons()[0].onPress?.()
    // Pressed twice, the button still opens the list once.
    buttons()[0].onPress?.()
    expect(world.left).toEqual([['OrderDetailTbGlobalList', undefined]])
  })

  test.each([
    ['lost', lost],
    [
      'an error, since the browser had sent the request twice',
      () => ({ success: false, msg: '请勿重复提交' }),
    ],
  ])('shows a successful payment although its response was %s', async (_, reply) => {
    const world = confirm()
    // The payment takes effect before its response fails, so the order list is the only source
    // that tells the truth.
    world.answers.pay = () => {
      world.answers.newestOrders = () => world.ids.map((purchaseId) => ({ purchaseId, isPaid: true }))
      return reply()
    }
    await advance()
    await world.pressAndWait()
    expect([alerts(), world.left]).toEqual([[], [['TbGlobalPaySuccessOrderResult', { orderIds: world.ids }]]])
  })

  test.each([
    ['余額不足，請充值', ['Close', 'Go to recharge']],
    ['账号异常', ['Close']],
  ])('opens the order list after a failed payment ("%s")', async (msg, offered) => {
    // The message decides about the offer: a balance that is too low adds a button for recharging,
    // other failures can only be closed.
    const world = confirm({ pay: () => ({ success: false, msg }) })
    await advance()
    await world.press()
    expect(buttons().map(({ text }) => text)).toEqual(offered)
    // One of the two orders may be paid, so neither can be paid again until the order list has loaded.
    expect(world.ids.map(isPaying)).toEqual([true, true])
    // Presses the last button, which is "Go to recharge" in the first case and "Close" in the
    // second. Both open the order list.
    buttons().at(-1)?.onPress?.()
    expect(world.left).toEqual([['OrderDetailTbGlobalList', undefined]])
    await advance(200)
    // One call for the recharge screen if it was offered, otherwise none.
    expect(jest.mocked(haveTokenToNav).mock.calls).toHaveLength(offered.length - 1)
  })

  test('after a lost response, pays only orders that this press has created', async () => {
    // The same goods were ordered two weeks ago, and other orders are created elsewhere at this moment.
    let orders = ordered('O0')
    // X contains just one of the two lines. Y contains both, but goes to the other warehouse.
    // Neither may pass for the order of this press, although both appear while it runs.
    const others = [
      unpaid('X', 'O3', [{ itemId: 1, skuId: 501, quantity: 2 }]),
      {
        ...unpaid(
          'Y',
          'O2',
          ordered().flatMap(({ lines }) => lines),
        ),
        warehouseName: '广州仓',
      },
    ]
    const create = () => {
      // The orders appear in the list before the response is lost, as if the back end had finished
      // its work.
      orders = [...others, ...orders]
      lost()
    }
    const world = confirm({ create, newestOrders: () => orders })
    await advance()
    await world.pressAndWait()
    // The old orders O0 match in goods and warehouse, but they were listed before the press. As
    // nothing else matches, the attempt counts as failed.
    expect([toasts(), world.sent('pay'), world.left]).toEqual([['订单创建失败'], [], []])

    world.answers.create = () => {
      // These two orders together contain exactly the goods of the press and are new, so they are
      // paid.
      orders = [...ordered('O4'), ...orders]
      lost()
    }
    await world.pressAndWait()
    expect(world.sent('pay')).toEqual([{ purchaseIds: ['O4-1', 'O4-2'], orderIds: ['O4-1', 'O4-2'] }])
    // Shows that the first failure didn't block the second press.
    expect(world.sent('create')).toHaveLength(2)
  })

  test('creates no orders while the outcome of an earlier attempt is unknown, and does not pay those that it finds later', async () => {
    const world = confirm()
    world.answers.create = () => {
      // The order list fails from now on too, so nothing can tell whether the order exists.
      world.answers.newestOrders = lost
      lost()
    }
    await advance()
    await world.pressAndWait()
    await world.pressAndWait()
    expect(alerts()).toEqual(Array(2).fill(expect.stringMatching('whether your order was created')))
    // The second press repeats the question to the order list instead of creating an order.
    expect(world.sent('create')).toHaveLength(1)

    // Other purchases aren't blocked.
    const other = confirm({}, [line(9, 901)])
    await advance()
    await other.press()
    // An open attempt blocks just its own goods: item 9 is ordered and paid as usual.
    expect([other.sent('create').length, other.sent('pay').length]).toEqual([1, 1])

    // The app is restarted, and the member retries with another quantity.
    const again = confirm({ newestOrders: () => ordered('O5') }, [line(1, 501, 3), line(2, 601)])
    await advance()
    await again.pressAndWait()
    // The orders found contain two pieces of item 1, while the member now wants three. They still
    // count as the earlier attempt, since ordering again could buy the goods twice.
    expect(alerts().at(-1)).toMatch('is awaiting payment')
    buttons()[0].onPress?.()
    // The member may have changed their mind since then, so payment is left to the order list.
    expect([again.sent('create'), again.sent('pay')]).toEqual([[], []])
    expect(again.left).toEqual([['OrderDetailTbGlobalList', undefined]])
  })

  test('creates no second order if an earlier attempt took effect and the member has paid its order from the list', async () => {
    const world = confirm()
    world.answers.create = () => {
      world.answers.newestOrders = lost
      lost()
    }
    await advance()
    await world.pressAndWait()
    // The order list works again and shows the orders of the first press as paid.
    world.answers.newestOrders = () => ordered().map((order) => ({ ...order, isPaid: true }))
    await world.pressAndWait()
    expect(alerts().at(-1)).toMatch('already been placed')
    buttons()[0].onPress?.()
    // A paid order settles the attempt just as an unpaid one does: nothing is created or paid
    // again.
    expect([world.sent('create').length, world.sent('pay')]).toEqual([1, []])
    expect(world.left).toEqual([['OrderDetailTbGlobalList', undefined]])
  })

  test('lets the member retry if no order was created', async () => {
    const world = confirm({ create: lost })
    await advance()
    // The order list loads and has no new order. That proves that the attempt had no effect, so
    // the next press may create one.
    await world.pressAndWait()
    // A refusal, unlike a lost response, leaves no doubt, and its own message is shown.
    world.answers.create = () => ({ success: false, msg: '库存不足' })
    await world.pressAndWait()
    expect(toasts()).toEqual(['订单创建失败', '库存不足'])
    expect([world.left, world.sent('pay'), world.checkout.get().isPaying]).toEqual([[], [], false])
  })

  test('asks for confirmation each time the price has risen', async () => {
    const world = confirm()
    await advance()
    const rise = (amount: number) =>
      (world.answers.preview = () => ({ totalRealPayPrice: { amount }, commissionFee: 50 }))
    rise(7000)
    // The press loads the price again and finds 7000 instead of 3000. With the commission of 50,
    // that makes 7050 fen, or ¥70.5.
    await world.press()
    expect([alerts(), total(world)]).toEqual([
      ['The amount due has changed to ¥70.5. Do you want to pay it?'],
      7000,
    ])
    rise(8000)
    // The price loads again because the member has been in another app.
    world.checkout.refreshOnReturn()
    // Accepts ¥70.5, but the price is 8000 by now. The consent holds for the amount in the
    // question only, so a second question follows.
    buttons()[1].onPress?.()
    await advance(100)
    expect([alerts().length, world.sent('create')]).toEqual([2, []])
    // The member is about to accept 8000 plus commission. A lower price needs no further consent,
    // so the order is created and paid.
    rise(6000)
    buttons()[1].onPress?.()
    await advance()
    expect([alerts().length, world.sent('create').length, world.sent('pay').length]).toEqual([2, 1, 1])
  })

  test('pays nothing and opens no screen after the member has left or signed out', async () => {
    // Two ways to abandon a press: leaving the screen, and a new session after signing out.
    for (const leave of [({ close }: ReturnType<typeof confirm>) => close(), () => startSession()]) {
      const world = confirm({ create: later(1000, { success: true, data: { purchaseIds: ['A'] } }) })
      await advance()
      void world.press()
      await advance()
      // The creation is in flight at this point. It can't be withdrawn, but the payment that would
      // follow must not be sent.
      leave(world)
      await advance(1000)
      expect([world.sent('create').length, world.sent('pay'), world.left]).toEqual([1, [], []])
    }
    // Only the member who is still signed in gets a message: the orders await payment.
    expect([toasts(), alerts()]).toEqual([[], [expect.stringMatching('is awaiting payment')]])
  })

  test('does not order again after a reload while the first request is in flight', async () => {
    // Takes longer than the whole test, so the first checkout never learns the outcome.
    const first = confirm({ create: later(70_000, { success: true, data: { purchaseIds: ['A'] } }) })
    await advance()
    void first.press()
    await advance()
    first.close()
    // The new checkout knows about the first request only from what that one has left behind.
    const reloaded = confirm()
    await advance()
    void reloaded.press()
    await advance(30_000)
    // The order turns up after 30 seconds. Until then the reloaded checkout keeps looking instead
    // of ordering.
    reloaded.answers.newestOrders = () => ordered()
    await advance(3000)
    expect([reloaded.sent('create'), reloaded.sent('pay')]).toEqual([[], []])
    expect(alerts()).toEqual([expect.stringMatching('is awaiting payment')])
  })

  test.each([
    [() => ({ success: true }), 'Payment successful'],
    [() => ({ success: false, msg: '账号异常' }), 'Payment failed: 账号异常'],
    [lost, expect.stringContaining('we do not know yet whether your payment')],
  ])('shows the result of a payment to members who have left the screen', async (reply, message) => {
    // The delay comes before the reply, so the payment is still in flight when the screen closes.
    const world = confirm({ pay: () => later(1000, undefined)().then(reply) })
    await advance()
    void world.press()
    await advance()
    world.close()
    // After a lost response, the payment may still be processed.
    await advance(12_000)
    // A toast is enough for members who are elsewhere by now; no alert interrupts them, and no
    // screen opens.
    expect([toasts().at(-1), alerts(), world.left]).toEqual([message, [], []])
    // If the browser tab is reloaded on the abandoned screen, the order list opens.
    expect(screensAfterReload()).toEqual(['OrderDetailTbGlobalList'])
  })

  test.each([
    ['no', 0, 0, 'OrderDetailTbGlobalList'],
    ['yes', 1, 1, 'TbGlobalPaySuccessOrderResult'],
    ['yes, after one order was paid elsewhere', 1, 0, 'OrderDetailTbGlobalList'],
  ])(
    'asks for confirmation if the created orders cost more than expected (answer: %s)',
    async (_, button, payments, route) => {
      const world = confirm()
      await advance()
      world.answers.create = () => {
        // Two orders of 2000 make 4000, or ¥40, instead of the expected 3000. The amounts are
        // strings here, so they have to be added as numbers.
        world.answers.newestOrders = () => world.ids.map((purchaseId) => ({ purchaseId, due: '2000' }))
        return { success: true, data: { purchaseIds: world.ids, orderId: 'O1' } }
      }
      await world.press()
      expect([alerts(), world.sent('pay')]).toEqual([
        [expect.stringMatching(/amount due has changed to .*40/)],
        [],
      ])
      // One order has disappeared from the list of unpaid ones while the question was open.
      // Consent was given for both together, so not even the remaining one is paid.
      if (!payments) world.answers.newestOrders = () => [{ purchaseId: world.ids[0], due: 2000 }]
      buttons()[button].onPress?.()
      await advance()
      expect([world.sent('pay').length, world.left]).toEqual([payments, [expect.arrayContaining([route])]])
    },
  )

  test('does not order goods again that were ordered in another tab', async () => {
    // Both checkouts are open before either orders, as in two tabs with the same goods. They share
    // the storage, where the first order leaves its mark.
    const [here, there] = [confirm(), confirm()]
    await advance()
    await there.press()
    await here.press()
    expect(alerts()).toEqual([expect.stringMatching('in another window')])
    buttons()[0].onPress?.()
    expect([here.sent('create'), here.left]).toEqual([[], [['OrderDetailTbGlobalList', undefined]]])
  })

  describe('with goods from a cart with hundreds of newer lines', () => {
    // This mark tells the checkout that the goods come from the cart, so they are compared with it
    // before ordering.
    const isFromCart = `${taobao.confirmation.key}FromCart`
    // All of these have the SKU 501, like item 1. A comparison by SKU alone would take item 1 for
    // still present.
    const newer = Array.from({ length: 300 }, (_, index) => line(100 + index, 501))
    let cart: typeof newer
    beforeEach(() => {
      localStorage.setItem(isFromCart, '1')
      // The ordered lines come last, behind 300 others, so they are missing from a short first
      // page.
      cart = [...newer, line(1, 501, 2), line(2, 601)]
      mallApi.tbGlobalItemsToCartList = jest.fn(async ({ param }: any) => ({
        success: true,
        data: { dataList: cart.slice(0, param.pageSize), totalRecord: cart.length },
      }))
    })
    // `confirm` doesn't remove this mark, and the goods of the other tests aren't in any cart.
    afterEach(() => localStorage.removeItem(isFromCart))

    test.each([
      { answer: 'Details', orders: 0 },
      { answer: 'Checkout', orders: 1 },
      // The price loads again because the member has been in another app.
      { answer: 'Checkout', orders: 1, hasReturned: true },
      { answer: 'Checkout', orders: 0, hasReturned: true, leaves: true },
      { answer: 'Checkout', orders: 1, isCovered: true },
    ])('asks for confirmation if one of the goods has left the cart: %j', async (row) => {
      const { answer, orders, hasReturned = false, leaves = false, isCovered = false } = row
      const world = confirm()
      await advance()
      // The item is ordered on another device at this moment, so it leaves the cart.
      world.answers.newestOrders = () => {
        // The line disappears while the press is already running, so only a look at the cart after
        // the order list has loaded can notice it.
        cart = [...newer, line(2, 601)]
        return []
      }
      await world.press()
      expect(alerts()).toEqual([expect.stringMatching('no longer in your cart')])
      expect(world.sent('create')).toEqual([])
      // The question is itself on top of the screen in some cases; an answer must work although
      // the screen isn't active.
      if (isCovered) world.cover()
      if (hasReturned) world.checkout.refreshOnReturn()
      buttons().find(({ text }) => text === answer)!.onPress!()
      // Leaves right after the answer, before the reloaded price has arrived. The consent expires
      // with the screen.
      if (leaves) world.close()
      await advance(100)
      // The count of one alert shows that the same question isn't asked again after the answer.
      expect([alerts().length, world.sent('create').length]).toEqual([1, orders])
    })

    test('orders the quantity that has been changed in the cart meanwhile, but keeps its own changes', async () => {
      const world = confirm()
      await advance()
      world.checkout.setQuantity(world.checkout.get().lines[1], 3)
      // Quantity changes wait 300 ms before the price loads. The total is (2 + 3) × 1000.
      await advance(300)
      expect(total(world)).toBe(5000)
      // In the cart, item 1 now has 4 pieces, and item 2 still has 1. The first must be adopted,
      // the second must not undo the 3 entered here.
      cart = [line(1, 501, 4), line(2, 601)]
      const load = mallApi.tbGlobalItemsToCartList
      mallApi.tbGlobalItemsToCartList = jest.fn(later(500, { success: false, msg: 'Busy' }))
      world.checkout.refreshOnReturn()
      // The request in flight keeps its "Busy" answer, while the next attempt gets the cart.
      mallApi.tbGlobalItemsToCartList = load
      // Another warehouse has another price, but the quantity is still unknown.
      world.checkout.selectWarehouse({ warehouseCode: 'NEW', wareHouseName: '新仓', country: '中国' })
      await world.press()
      await advance(400)
      // Selecting a warehouse must not bring back a total for the old quantity: the cart has not
      // answered after 400 ms.
      expect([total(world), world.sent('create')]).toEqual(['-', []])
      await advance(200)
      // The failed request was repeated after 500 ms. The total is (4 + 3) × 1000.
      expect(total(world)).toBe(7000)
      await world.press()
      expect(world.sent('create')[0].orderLineList.map(({ quantity }: any) => quantity)).toEqual([4, 3])
    })

    test('finds the orders of an earlier attempt, and does not ask about goods that have left the cart because of it', async () => {
      const world = confirm()
      world.answers.create = () => {
        // The order takes effect and empties its goods from the cart, but both the response and
        // the order list fail.
        cart = newer
        world.answers.newestOrders = lost
        lost()
      }
      await advance()
      await world.pressAndWait()
      world.answers.newestOrders = () => ordered()
      await world.pressAndWait()
      // The earlier attempt is looked up first. It explains why the goods are gone, so the
      // question about the cart would only confuse.
      expect(alerts()).toEqual([
        expect.stringMatching('whether your order was created'),
        expect.stringMatching('is awaiting payment'),
      ])
    })

    test('asks for confirmation if an earlier attempt had no effect, and the goods have left the cart since', async () => {
      const world = confirm({ create: lost })
      await advance()
      await world.pressAndWait()
      // No order was found for the first attempt, so it can't be the reason why the goods are
      // gone. They may have been bought elsewhere.
      cart = newer
      world.answers.create = () => ({ success: true, data: { purchaseIds: world.ids } })
      await world.pressAndWait()
      expect(alerts()).toEqual([expect.stringMatching('no longer in your cart')])
      expect(world.sent('create')).toHaveLength(1)
      // The last button continues with the order.
      buttons().at(-1)!.onPress!()
      await advance()
      expect(world.sent('create')).toHaveLength(2)
    })
  })

  test.each([
    ['loads without the new orders: pays them after 3 s', () => [], undefined, 1, []],
    ['does not load: pays nothing', lost, undefined, 0, [/is awaiting payment/]],
    [
      'loads without the new orders, which cost more: asks for confirmation',
      () => [],
      4000,
      0,
      [/amount due has changed to .*40/],
    ],
  ])('with an order list that %s', async (_, newestOrders, due, payments, shown) => {
    const world = confirm()
    await advance()
    world.answers.create = () => {
      world.answers.newestOrders = newestOrders
      // The response may state the amount due itself. It then serves as the comparison if the
      // order list lacks the new orders.
      return { success: true, data: { purchaseIds: world.ids, due } }
    }
    // Not awaited, since the press lasts until the orders are found or about three seconds have
    // passed.
    const pressed = world.press()
    await advance(2900)
    // A list without the new orders may just be late, so the payment has to wait a little.
    expect(world.sent('pay')).toEqual([])
    await advance(200)
    await pressed
    expect(world.sent('pay')).toHaveLength(payments)
    expect(alerts()).toEqual(shown.map((text) => expect.stringMatching(text)))
  })

  test('opens the order list if the new orders have no numbers', async () => {
    const world = confirm({ create: () => ({ success: true, data: { purchaseIds: [] } }) })
    await advance()
    await world.press()
    // The orders exist, although nothing can be paid without their numbers. Another press must not
    // create them again.
    await world.press()
    expect([world.sent('create').length, world.sent('pay')]).toEqual([1, []])
    expect(world.left).toEqual([['OrderDetailTbGlobalList', undefined]])
  })
})

describe('the total', () => {
  test('is never that of an older quantity, and nothing can be ordered while it loads', async () => {
    const world = confirm()
    expect(total(world)).toBe('-')
    await advance()
    expect(total(world)).toBe(3000)
    const [first, second] = world.checkout.get().lines
    world.checkout.setQuantity(first, 5)
    // Ignored, because the price for five pieces hasn't been requested yet.
    await world.press()
    // Restarts the delay, so one request covers both changes.
    world.checkout.setQuantity(second, 2)
    world.answers.preview = later(500, { totalRealPayPrice: { amount: 7000 } })
    await advance(299)
    expect([total(world), world.sent('preview').length]).toEqual(['-', 1])
    // 799 ms after the change: the request left after 300 ms, and its response is due at 800 ms.
    await advance(500)
    await world.press()
    expect(total(world)).toBe('-')
    await advance(1)
    // Two price requests in total: one on opening and one for both changes.
    expect([total(world), world.sent('preview').length, world.sent('create')]).toEqual([7000, 2, []])
    world.answers.preview = () => ({ totalRealPayPrice: { amount: 7000 } })
    await world.press()
    expect(world.sent('create')[0].orderLineList.map(({ quantity }: any) => quantity)).toEqual([5, 2])
  })

  test('is that of the latest request, whichever response arrives last', async () => {
    const world = confirm({ preview: later(3000, { totalRealPayPrice: { amount: 1 } }) })
    await advance()
    // The answer for the new warehouse is immediate, while the first request still needs three
    // seconds and arrives last.
    world.answers.preview = () => ({ totalRealPayPrice: { amount: 2 } })
    world.checkout.selectWarehouse({ warehouseCode: 'NEW', wareHouseName: '新仓', country: '中国' })
    await advance(4000)
    expect(total(world)).toBe(2)

    // The selected warehouse stays, although the mall's list doesn't include it.
    world.checkout.setQuantity(world.checkout.get().lines[0], 3)
    await advance(300)
    expect(world.checkout.get().warehouse).toMatchObject({ warehouseCode: 'NEW', warehouseName: '新仓' })
    // The choice is stored, so that it applies to later orders too.
    expect(localStorage.getItem('selected_warehouse_code')).toBe('NEW')
  })

  test('is not that of a line that was removed while the price was loading', async () => {
    mallApi.queryWarehoustList = jest.fn(lost)
    const world = confirm({ preview: later(1000, { totalRealPayPrice: { amount: 3000 } }) })
    await advance()
    world.checkout.selectWarehouse({ warehouseCode: 'NEW', wareHouseName: '新仓', country: '中国' })
    // Holds up the new price for two seconds. The price of both lines arrives after one, when it
    // no longer applies.
    mallApi.queryWarehoustList = jest.fn(later(2000, { success: true, data: warehouses }))
    world.checkout.remove(world.checkout.get().lines[0])
    await advance(1500)
    expect(total(world)).toBe('-')
  })

  test('distinguishes items without variants', async () => {
    const world = confirm({}, [line(1, '0'), line(2, '0')])
    await advance()
    // Both lines have the SKU "0", so the item id has to decide which one changes.
    world.checkout.setQuantity(world.checkout.get().lines[0], 4)
    await advance(300)
    expect(world.checkout.get().lines.map(({ quantity }) => quantity)).toEqual([4, 1])
    world.checkout.remove(world.checkout.get().lines[1])
    expect(world.checkout.get().lines).toMatchObject([{ itemId: 1, quantity: 4 }])
    // Unlike a quantity change, a removal loads the price without the delay.
    await advance()
    expect(total(world)).toBe(4000)
  })
})

describe('nothing is ordered', () => {
  // With a message, item 2 is reported as expired and is missing from the valid items. With an
  // empty one it is listed as valid, and its entry among the errors must not count.
  const reason = (expired: string) => ({
    success: true,
    data: {
      successProductList: [
        {
          itemId: 1,
          title: 'Mug',
          skuList: [{ mpSkuId: '501', properties: [{ valueName: 'red' }, { valueName: 'M' }] }],
        },
        ...(expired ? [] : [{ itemId: 2 }]),
      ],
      errorProductList: [{ itemId: 2, errorMessage: expired }],
    },
  })
  // Item 1 has a title and variant names to show, and its SKU is a string in one response and a
  // number in the other. Item 2 has no title, so the message falls back on its id.
  const soldOut = [
    { itemId: 1, skuId: 501, reason: 'sold out' },
    { itemId: 2, skuId: 601, reason: 'gone' },
  ]

  test.each([
    ['without a price', { preview: lost }, 'Current order information is incorrect'],
    [
      'with sold-out goods',
      {
        preview: () => ({ totalRealPayPrice: { amount: 1 }, unavailableSkuList: soldOut }),
        checkExpired: () => reason(''),
      },
      'Mug(red,M):sold out。2:gone',
    ],
    ['with an expired item', { checkExpired: () => reason('gone') }, 'Product has expired'],
  ])('%s', async (_, replies, message) => {
    const world = confirm(replies)
    await advance()
    await world.press()
    // Alerts and toasts are joined to show that the member gets exactly one message.
    expect([...alerts(), ...toasts()]).toEqual([message])
    expect(world.sent('create')).toEqual([])
    // A price that has failed to load is requested again.
    const countBefore = world.sent('preview').length
    // Closing the alert about a missing price requests it again. Goods that can't be bought
    // wouldn't change by that.
    if (alerts().length) buttons()[0].onPress?.()
    await advance()
    expect(world.sent('preview').length - countBefore).toBe(message.startsWith('Current') ? 1 : 0)
  })

  test('without a member code, since nobody could claim the parcel', async () => {
    member.memberCode = ''
    const world = confirm()
    await advance()
    await world.press()
    // The address stays without a suffix instead of containing empty parentheses.
    expect(world.checkout.get().warehouse?.address).toBe('路2号')
    expect(buttons().map(({ text }) => text)).toEqual(['Cancel', 'Login'])
    expect(world.sent('create')).toEqual([])
  })

  test('without lines, or with lines that can not be parsed', async () => {
    const world = confirm({}, [])
    await advance()
    await world.press()
    expect(alerts()).toEqual(['Current order information is incorrect'])
    // Not valid JSON. Opening reports this at once, before any press.
    localStorage.setItem(taobao.confirmation.key, '{')
    createCheckout({ market: taobao, isMallShoppingCart: 0, leave: () => {} }).open()
    expect(toasts()).toEqual(['订单数据有误'])
  })
})

test('after a reload, a tab reads its own goods, never those that another tab has selected since', () => {
  // Keeps the call from navigating, and records the parameters of the screen.
  const navigate = jest.spyOn(navigationService, 'navigate').mockReturnValue()
  // Both selections are made before either is read. The second one replaces the first in the
  // shared storage.
  const tabs = [line(1, 501), line(2, 601)].map((selected) => {
    openCheckout([selected], taobao)
    return (navigate.mock.lastCall![1] as { picked: string }).picked
  })
  // The first tab finds that the stored goods have another `picked` value than its own. It gets no
  // lines, which is better than ordering the goods of the other tab.
  expect(tabs.map((picked) => readCheckout(taobao, picked).lines)).toEqual([[], [line(2, 601)]])
  readCheckout(taobao, tabs[1]).setOrdered()
  // The mark belongs to one selection too, so the first tab isn't told that its goods were
  // ordered.
  expect(tabs.map((picked) => readCheckout(taobao, picked).isOrdered())).toEqual([false, true])
  navigate.mockRestore()
})

test('an address with a placeholder for the member code contains the code once', async () => {
  // Must be stored before the checkout opens. It selects the warehouse whose address has the
  // placeholder.
  localStorage.setItem('selected_warehouse_code', 'QVYT-GZ')
  const world = confirm()
  await advance()
  await world.press()
  // The placeholder and the note in parentheses behind it are gone, and the code is appended in
  // the same form as for other addresses.
  expect(world.sent('create')[0]).toMatchObject({ receiver: { address: '路1号-(HT501)' } })
})
