import { cartRules } from './taobaoCart'
import { taobaoOrderRules } from './taobaoOrders'

const say = (...answers: unknown[]) => ({ answers: answers.map((answer) => JSON.stringify(answer)) })
const cart = cartRules(({ itemId, itemSkuId }) => `${itemId}:${itemSkuId}`)
const linesOf = (answer: unknown) => cart.read(say(answer)).entries

const cup = { itemId: '601', title: '杯', quantity: 2, sellerId: 7 }
const line = { itemId: '601', itemSkuId: '0', title: '杯', quantity: 2, origin: 1 }

test.each([
  [
    'in a list, with its shop behind it',
    {
      list: [{ ...cup, skuId: 9, price: '￥12.90', pic: '//img.test/a.png' }],
      shops: [{ sellerId: '7', title: '茶' }],
    },
    { ...line, itemSkuId: '9', price: 1290, image: 'https://img.test/a.png', shopId: '7', shopNick: '茶' },
  ],
  [
    'below the shop that stands before it',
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
])('a line of the cart is found %s', (_, answer, item) =>
  expect(linesOf({ data: answer })).toMatchObject([{ item, isGone: false }]),
)

test.each([
  ['quantity', [0, -2, 1.5, 'x', 1e300, null]],
  ['itemId', ['', 'a1', '../1', 2 ** 60, {}]],
  ['title', ['', {}, ['a']]],
])('what is no %s makes no line', (field, values) =>
  expect(values.flatMap((value) => linesOf([{ ...cup, [field]: value }]) ?? [])).toEqual([]),
)

test('a cart that is empty differs from an answer that cannot be read', () => {
  const answer = { api: 'mtop.trade.query.bag', ret: ['SUCCESS::'], data: {} }
  expect(linesOf(answer)).toEqual([])
  expect(linesOf({ ...answer, ret: ['FAIL_SYS_SESSION_EXPIRED::'] })).toBeUndefined()
  expect(cart.read({ answers: ['{', 7, null] }).entries).toBeUndefined()
  // Its lines are no orders, though their names hold numbers, too.
  const full = say({ ...answer, data: { item_610000000001: cup } })
  expect([cart, taobaoOrderRules()].map((rules) => rules.read(full).entries?.length)).toEqual([1, undefined])
})

const id = '2171234567890123456'

test.each([
  [
    'in parts with numbers of their own',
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
    'beside what else is said of it',
    {
      [`item_${id}_5`]: { fields: { item: { title: 'A' }, quantity: '3', price: '10.00' } },
      [`pay_${id}`]: { fields: { actualFee: '￥30.00' } },
      [`parcel_${id}`]: { fields: { mailNo: 'SF1' } },
    },
  ],
])('a Taobao order is found %s', (_, data) => {
  const rules = taobaoOrderRules()
  const [order, ...others] = rules.read(say({ data: { userId: 4, data } })).entries ?? []
  expect(others).toEqual([])
  expect(rules.records(order, undefined)).toEqual([
    { goodsName: 'A', goodsPrice: 30, goodsAccount: 3, expressName: '-', expressNo: 'SF1', orderNo: id },
  ])
})
