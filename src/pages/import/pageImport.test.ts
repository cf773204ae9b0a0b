import { createPageImport } from './pageImport'
import { buyerRules } from './rules/buyer'
import { jdRules } from './rules/jd'
import type { MarketOrder, OrderRules } from './rules/orders'
import { pddRules } from './rules/pdd'

beforeEach(() => void jest.useFakeTimers())
afterEach(() => void jest.useRealTimers())

const w1688Rules = buyerRules()

function open(rules: OrderRules, isAtEntries = true) {
  const loadedDetails: string[] = []
  const scripts: string[] = []
  const model = createPageImport(rules, {
    run: (script) => void scripts.push(script),
    loadDetail: (key) => void loadedDetails.push(key),
    showTokenError() {},
    isAtEntries: () => isAtEntries,
  })
  return { model, loadedDetails, scripts, keys: () => model.get().entries.map(rules.keyOf) }
}

test.each([
  ['lists of the wrong type', { ordersListData: 'x', now1688OrderDataList: 'x', isFinish: 'x' }],
  ['entries of the wrong type', { ordersListData: [null, 7, ['a']], now1688OrderDataList: [null] }],
  ['orders without a number', { ordersListData: [{}, { order_sn: {}, id: [] }], now1688OrderDataList: [{}] }],
  ['details of the wrong type', { jdDetailData: { orderCommonVo: 'x' }, get1688LogisticsByTradeIdData: [1] }],
])('ignores %s', (_, message) => {
  for (const rules of [pddRules, w1688Rules, jdRules]) {
    const { model, keys } = open(rules)
    model.handleMessage(message)
    expect(keys()).toEqual([])
  }
})

test('treats fields of the wrong type as missing, and keeps the order', () => {
  const odd = { toString: null }
  const orders: [OrderRules, string, MarketOrder][] = [
    [
      pddRules,
      'ordersListData',
      { order_sn: 5, order_goods: [{ goods_name: odd, goods_price: odd, thumb_url: odd }] },
    ],
    [
      w1688Rules,
      'now1688OrderDataList',
      { id: 5, status: odd, sumPayment: odd, orderEntries: [{ specInfoModel: odd }] },
    ],
    [jdRules, 'ordersListData', { orderId: 5, shouldPay: odd, wareInfoList: [{ wareName: odd, num: odd }] }],
  ]
  for (const [rules, list, order] of orders) {
    const { model } = open(rules)
    model.handleMessage({ [list]: [order] })
    expect(rules.view(model.get().entries[0]).lines).toHaveLength(1)
    model.toggle('5')
    expect(model.records()).toEqual([
      {
        goodsName: '快递包裹',
        goodsPrice: '1',
        goodsAccount: '1',
        expressName: '-',
        expressNo: '',
        orderNo: '5',
      },
    ])
  }
})

test.each([
  ['reported by JD', jdRules, 'ordersListData', { orderId: 'A' }, { isUnLogin: true }],
  ['reported by PDD', pddRules, 'ordersListData', { order_sn: 'A' }, { type: 'findLoginIframe', data: true }],
  [
    'reported by 1688',
    w1688Rules,
    'now1688OrderDataList',
    { id: 'A' },
    { type: 'findLoginIframe', data: true },
  ],
  [
    'the site has left the order list before a refresh',
    w1688Rules,
    'now1688OrderDataList',
    { id: 'A' },
    undefined,
  ],
])('removes the orders and shows the site when the session has ended: %s', (_, rules, list, order, end) => {
  const { model, keys } = open(rules, false)
  const orders = { isLogined: true, [list]: [order] }
  const postMessage = () => {
    model.handleMessage(orders)
    jest.advanceTimersByTime(1000)
    expect(model.get().isSiteVisible).toBe(false)
  }
  postMessage()
  model.toggle('A')
  if (end) model.handleMessage(end)
  else model.refresh()
  expect(model.get()).toMatchObject({ isSiteVisible: true, selected: new Set() })
  expect(keys()).toEqual([])
  postMessage()
})

test('can load more orders if the site posts another list after the end of the first one', () => {
  const { model } = open(jdRules)
  const postMessage = (...ids: string[]) =>
    model.handleMessage({ isLogined: true, ordersListData: ids.map((orderId) => ({ orderId })) })
  postMessage('A')
  model.handleMessage({ isFinish: true })
  expect(model.get().hasMore).toBe(false)
  // The site then posts the list of all orders, which starts with the known order A.
  postMessage('A', 'A')
  expect(model.get().hasMore).toBe(true)
  model.handleMessage({ isFinish: true })
  postMessage('A', 'A')
  expect(model.get().hasMore).toBe(false)
})

test.each([
  ['covers the order list of the site', true, [], false],
  ['does not cover a sign-in page', false, [], true],
  ['covers any page once an order has arrived', false, [{ order_sn: 'A' }], false],
])("PDD: the app's list %s", (_, isAtEntries, ordersListData, isSiteVisible) => {
  const { model } = open(pddRules, isAtEntries)
  model.handleMessage({ isLogined: true, ordersListData })
  jest.advanceTimersByTime(1000)
  expect(model.get().isSiteVisible).toBe(isSiteVisible)
})

test('can load more again ten seconds after a scroll without new entries', () => {
  const { model, scripts } = open(pddRules)
  model.loadMore()
  model.loadMore()
  expect(scripts).toHaveLength(1)
  jest.advanceTimersByTime(10_000)
  model.loadMore()
  expect(scripts).toHaveLength(2)
})

test('loads the parcels of an order again after an error, but not after a success', () => {
  const { model, loadedDetails } = open(w1688Rules)
  const answer = (state: string) =>
    model.handleMessage({ get1688LogisticsByTradeIdData: { state, tradeId: 'A', data: [{ mailNo: 'SF1' }] } })
  model.handleMessage({ now1688OrderDataList: [{ id: 'A' }] })
  model.toggle('A')
  answer('fail')
  expect(model.records()[0].expressNo).toBe('')
  model.toggle('A')
  model.toggle('A')
  answer('success')
  expect(model.records()[0].expressNo).toBe('SF1')
  model.toggle('A')
  model.toggle('A')
  expect(loadedDetails).toEqual(['A', 'A'])
})

test('selects entries that load after "select all", if the import loads all entries', () => {
  const { model } = open({ ...pddRules, readsAll: true })
  const postOrder = (order_sn: string) => model.handleMessage({ ordersListData: [{ order_sn }] })
  postOrder('1')
  model.toggleAll()
  postOrder('2')
  expect([...model.get().selected]).toEqual(['1', '2'])
  model.toggleAll()
  postOrder('3')
  expect([...model.get().selected]).toEqual([])
})

test('lets members import an incomplete cart 11 s after its last new entry', () => {
  const { model } = open({ ...pddRules, readsAll: true })
  const isReading = ['1', '2'].map((order_sn) => {
    model.handleMessage({ ordersListData: [{ order_sn }] })
    jest.advanceTimersByTime(9000)
    return model.get().isReadingAll
  })
  jest.advanceTimersByTime(2000)
  expect([...isReading, model.get().isReadingAll]).toEqual([true, true, false])
})
