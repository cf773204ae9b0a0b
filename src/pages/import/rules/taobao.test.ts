import { taobaoOrderRules } from './taobaoOrders'

const say = (...answers: unknown[]) => ({ answers: answers.map((answer) => JSON.stringify(answer)) })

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
