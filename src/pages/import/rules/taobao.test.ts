import { cartRules } from './taobaoCart'
import { taobaoOrderRules } from './taobaoOrders'

const message = (...responses: unknown[]) => ({
  answers: responses.map((response) => JSON.stringify(response)),
})
const cart = cartRules(({ itemId, itemSkuId }) => `${itemId}:${itemSkuId}`)
const linesOf = (response: unknown) => cart.read(message(response)).entries

const cup = { itemId: '601', title: '杯', quantity: 2, sellerId: 7 }
const line = { itemId: '601', itemSkuId: '0', title: '杯', quantity: 2, origin: 1 }

test.each([
  [
    'with its shop in another list',
    {
      list: [{ ...cup, skuId: 9, price: '￥12.90', pic: '//img.test/a.png' }],
      shops: [{ sellerId: '7', title: '茶' }],
    },
    { ...line, itemSkuId: '9', price: 1290, image: 'https://img.test/a.png', shopId: '7', shopNick: '茶' },
  ],
  [
    'that follows the record of its shop',
    {
      shop_a: { fields: { id: 'a', title: '茶' } },
      item_1: { fields: { ...cup, sellerId: '', pay: { now: 1290 } } },
    },
    { ...line, price: 1290, shopId: '0', shopNick: '茶' },
  ],
  [
    'without its shop',
    { shop_8: { shopId: 8, title: '茶' }, ...cup, price: {} },
    { ...line, price: undefined, shopId: '7', shopNick: '淘宝' },
  ],
])('finds a cart line %s', (_, response, item) =>
  expect(linesOf({ data: response })).toMatchObject([{ item, isGone: false }]),
)

test.each([
  ['quantity', [0, -2, 1.5, 'x', 1e300, null]],
  ['itemId', ['', 'a1', '../1', 2 ** 60, {}]],
  ['title', ['', {}, ['a']]],
])('ignores cart lines with an invalid %s', (field, values) =>
  expect(values.flatMap((value) => linesOf([{ ...cup, [field]: value }]) ?? [])).toEqual([]),
)

test('distinguishes an empty cart from an unreadable response', () => {
  const response = { api: 'mtop.trade.query.bag', ret: ['SUCCESS::'], data: {} }
  expect(linesOf(response)).toEqual([])
  expect(linesOf({ ...response, ret: ['FAIL_SYS_SESSION_EXPIRED::'] })).toBeUndefined()
  expect(cart.read({ answers: ['{', 7, null] }).entries).toBeUndefined()
  // Cart lines must not be mistaken for orders, although their keys may contain a number as long as an order id.
  const full = message({ ...response, data: { item_610000000001: cup } })
  expect([cart, taobaoOrderRules()].map((rules) => rules.read(full).entries?.length)).toEqual([1, undefined])
})

const id = '2171234567890123456'

test.each([
  [
    'whose parts have ids of their own',
    [
      {
        orderId: id,
        actualFee: '30.00',
        subs: [{ orderId: '5', title: 'A', quantity: 3 }],
        logistics: { mailNo: 'SF1' },
      },
    ],
  ],
  [
    'that is spread over several records',
    {
      [`item_${id}_5`]: { fields: { item: { title: 'A' }, quantity: '3', price: '10.00' } },
      [`pay_${id}`]: { fields: { actualFee: '￥30.00' } },
      [`parcel_${id}`]: { fields: { mailNo: 'SF1' } },
    },
  ],
])('finds a Taobao order %s', (_, data) => {
  const rules = taobaoOrderRules()
  const [order, ...others] = rules.read(message({ data: { userId: 4, data } })).entries ?? []
  expect(others).toEqual([])
  expect(rules.records(order, undefined)).toEqual([
    { goodsName: 'A', goodsPrice: 30, goodsAccount: 3, expressName: '-', expressNo: 'SF1', orderNo: id },
  ])
})
