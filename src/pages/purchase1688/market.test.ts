/*
 * Tests how the two marketplaces, above all `alibaba`, recover when a request takes effect but its
 * response is lost. Each test fills the mocked `mallApi` with an in-memory order list, and its
 * create, pay or cancel call throws a `RequestError`. The market code then has to learn the real
 * outcome from the order list. The tests follow this through placing an order, paying several
 * orders in turn, finding 40 orders at once and cancelling one.
 */
import { runTimersUntil } from '@/base/fakeTimers'
import type { PurchaseLine } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { createOrderPlacement } from '@/pages/goods/orderPlacement'
import { mallApi } from '@/services/mallApi'
import { RequestError } from '@/services/response'

import { alibaba } from './market'

// The mock starts as an empty object. Each test adds the operations it needs with `Object.assign`,
// which works because the market code looks them up on `mallApi` at call time.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.mock('@/utils/navigationService')
jest.useFakeTimers()
beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())

const lines: PurchaseLine[] = [
  { itemId: 1, itemSkuId: 11, quantity: 5, title: 'Bolt', shopId: 'a', origin: 2 },
  { itemId: 2, itemSkuId: 2, quantity: 7, title: 'Rope', shopId: 'b', origin: 2 },
]

const request = {
  orderLineList: [
    { itemId: 1, skuId: 11, quantity: 5 },
    { itemId: 2, skuId: 2, quantity: 7 },
  ],
  warehouseName: '广州仓',
  appCurrencyCode: 'CNY',
}

test('finds the orders of two sellers after a lost response, and pays them one after the other', async () => {
  const orders: object[] = []
  /** Creates one order per seller. Each order contains all lines that were sent. */
  const create = async ({ goodInfo, cargoParamList }: any) => {
    // The second line has the same SKU id as item id, 2, so `cargoOf` leaves its `skuId`
    // undefined, and `toEqual` ignores undefined fields.
    expect(cargoParamList).toEqual([
      { offerId: 1, skuId: 11, quantity: 5 },
      { offerId: 2, quantity: 7 },
    ])
    expect(JSON.parse(goodInfo)).toMatchObject(lines)
    for (const seller of ['a', 'b']) {
      // The two older orders are already in the list by now, so the ids are `a2` and then `b3`.
      // `unshift` keeps the newest order first.
      const orderIdAlibaba = `${seller}${orders.length}`
      // The warehouse name comes back in traditional characters although it was sent in simplified
      // ones. The placement has to be found all the same.
      orders.unshift({ orderIdAlibaba, payStatus: '0', orderMoney: 900, warehouseName: '廣州倉', goodInfo })
    }
    throw new RequestError('lost', 0, '/')
  }
  const paid: unknown[] = []
  Object.assign(mallApi, {
    newCreate1688Order2: create,
    queryQzOrderAlibaba2: async () => ({ success: true, msg: '', data: { dataList: orders } }),
    alibabaTradePayProtocolPayPreparePay: async ({ param }: any) => {
      paid.push(param.orderId)
      if (paid.length > 1) return { success: false, msg: '余额不足' }
      // The first payment succeeds although its response is lost, so the next order is paid, too.
      const order = orders.find((one: any) => one.orderIdAlibaba === param.orderId)!
      Object.assign(order, { payStatus: '1', payTime: '2024-05-01 10:00:00' })
      throw new RequestError('lost', 0, '/')
    },
  })
  // Older orders: one is unpaid and contains no lines.
  orders.push({ orderIdAlibaba: 'a0', payStatus: '0', orderMoney: 900 }, { payStatus: '1' })

  const placement = await runTimersUntil(createOrderPlacement(alibaba)(request, { basket: 'bolts', lines }))
  expect(placement).toMatchObject({ outcome: 'added', found: { purchaseIds: ['b3', 'a2'] } })

  // `b3` is paid although its response is lost, `a2` is refused, and `a0` is never tried. One
  // order was paid before the refusal, hence `isPartial`.
  const reply = await alibaba.pay({ purchaseIds: ['b3', 'a2', 'a0'], orderIds: [] })
  expect([paid, reply]).toEqual([['b3', 'a2'], { success: false, msg: '余额不足', isPartial: true }])
  // `a0` has a known total, but the other id has none. `pay` checks all totals before it sends
  // anything, so `paid` keeps its two entries.
  await alibaba.pay({ purchaseIds: ['a0', 'of unknown price'], orderIds: [] })
  expect(paid).toHaveLength(2)
})

describe.each([taobao, alibaba])('a purchase from 40 sellers on marketplace $origin', (market) => {
  test.each([false, true])(
    'is found completely after a lost response (already paid elsewhere: %s)',
    async (isPaid) => {
      const many = Array.from({ length: 40 }, (_, index) => ({
        ...lines[0],
        itemId: index + 1,
        itemSkuId: index,
      }))
      const orderLineList = many.map(({ itemId, itemSkuId, quantity }) => ({
        itemId,
        skuId: itemSkuId,
        quantity,
      }))
      // `alibaba` judges an order by `payStatus` and `payTime`. Without the time, an order with
      // status 1 would count as cancelled and be filtered out.
      const state = isPaid
        ? { orderStatus: 'WAIT_SELLER_SEND_GOODS', payStatus: 1, payTime: '2024-05-01 10:00:00' }
        : { orderStatus: 'WAIT_BUYER_P', payStatus: 0 }
      const old = { purchaseId: 'old', orderIdAlibaba: 'old', ...state, goodInfo: '[{}]' }
      let orders: object[] = [old]
      const create = async ({ goodInfo }: { goodInfo?: string }) => {
        const ordered = orderLineList.map((line, index) => ({
          ...{ ...state, purchaseId: index, orderIdAlibaba: index, goodInfo },
          ...{ orderId: 'new', warehouseName: '广州仓', detailResults: [line] },
        }))
        orders = [...ordered, old]
        throw new RequestError('lost', 0, '/')
      }
      // Respects the requested page size, which is either at the top level or inside `param`. A
      // search that asked for too few rows would miss some of the 40 orders.
      const list = async (query: { pageSize?: number; param?: { pageSize: number } }) => ({
        success: true,
        data: { dataList: orders.slice(0, query.pageSize ?? query.param?.pageSize ?? 10) },
      })
      Object.assign(mallApi, {
        newCreate1688Order2: create,
        createGlobalTbGoodsOrder2: create,
        queryQzOrderAlibaba2: list,
        getGlobalTbGoodsOrderList2: list,
      })
      const big = { basket: `all ${isPaid}`, lines: many }
      const placement = await runTimersUntil(createOrderPlacement(market)({ ...request, orderLineList }, big))
      expect(placement).toMatchObject({ outcome: isPaid ? 'earlier' : 'added' })
      // If `found` is missing, the expression is `false`, which has no length, so the test fails.
      expect('found' in placement && placement.found.purchaseIds).toHaveLength(40)
    },
  )
})

test.each([
  ['cancelled', { payStatus: 2 }, true],
  ['still awaiting payment', { payStatus: 0 }, false],
  ['paid in the meantime', { payStatus: 1, payTime: '2024-05-01 10:00:00' }, false],
])(
  'checks after a lost response whether a cancellation took effect: the order is %s',
  async (_, state, isCancelled) => {
    // Only status 2 without a `payTime` counts as cancelled. Status 0 is unpaid, and status 1 has
    // a time of payment.
    const order = { orderIdAlibaba: 'A1', ...state }
    Object.assign(mallApi, {
      alibabaTradeCancel: () => Promise.reject(new RequestError('lost', 0, '/')),
      // The order is on the second page, after ten newer ones.
      queryQzOrderAlibaba2: async ({ param: { pageNo = 0 } }: any) => ({
        success: true,
        data: { dataList: pageNo === 0 ? Array(10).fill({ payStatus: 0 }) : [order], totalRecord: 11 },
      }),
    })
    const { data } = await alibaba.orders({ purchaseId: 'A1' })
    expect(data?.dataList).toEqual([expect.objectContaining({ purchaseId: 'A1', original: order })])
    const cancelled = alibaba.cancel({ purchaseId: 'A1', subPurchaseOrderIdList: [] })
    // A reply without success and a rejection both count as "not cancelled".
    expect(await cancelled.then(({ success }) => success).catch(() => false)).toBe(isCancelled)
  },
)
