/** @jest-environment node */
import http from 'node:http'
import { PassThrough } from 'node:stream'

import { serve } from './main'
import { mockServerMiddleware } from './middleware'

/**
 * Both tests that use this server share its data, so what one of them changes is still there for
 * the other.
 */
let server: Awaited<ReturnType<typeof serve>>
beforeAll(async () => (server = await serve(0)))
afterAll(() => server.stop())

/**
 * Posts JSON and resolves with the parsed body, whatever the status code is. The token comes from
 * the `authorization` response header; if that is absent, it is the text "undefined".
 */
function send(
  path: string,
  body: object,
  headers: Record<string, string> = {},
): Promise<{ token: string; body: any }> {
  return new Promise((resolve, reject) => {
    const options = { method: 'POST', headers: { 'Content-Type': 'application/json', ...headers } }
    const request = http.request(server.url + path, options, async (response) => {
      let text = ''
      for await (const part of response) text += part
      resolve({ token: String(response.headers.authorization), body: JSON.parse(text) })
    })
    request.on('error', reject).end(JSON.stringify(body))
  })
}

/**
 * Signs in a member. Returns functions that send requests as this member; for an error response, `call` returns the
 * message.
 */
async function signIn(username: string, password: string) {
  const { token } = await send('/api/mall/portal/auth/login', { username, password, verifyCode: '8888' })
  const call = async (path: string, body: object = {}) => {
    const { success, data, msg } = (await send(`/api/mall${path}`, body, { authorization: token })).body
    // Returning the message instead of throwing lets a test compare successes and refusals in the
    // same way.
    return success ? data : msg
  }
  /** Returns the parcel counts, order counts and balance. Checks that the home screen and the lists agree on them. */
  async function state() {
    // The figures of the home screen, which the separate lists below must confirm.
    const figures = await call('/qzUserOrder/queryIndexInfoByH5')
    // The order matters: the first group is compared with the list for status 110, the second with
    // the list for 120 and 130.
    const [coming, arrived] = figures.queryMemberPackageStatistics.map((group: any) => group.packageQty)
    const listed = await Promise.all(
      [['110'], ['120', '130']].map((packageStatusList) =>
        call('/member-package/query/page-list', { packageStatusList }),
      ),
    )
    expect([coming, arrived]).toEqual(listed.map(({ total }) => total))
    const orders = await call('/qzUserOrder/queryOrdersOnPageByH5?list=true', {
      orderStatusNotInList: ['990', '1200'],
    })
    expect(figures.queryOrdersStatistics.totalOrders).toBe(orders.total)
    const flows = await call('/admin/fundInfoFlowManage/dailyHistory', { param: { pageSize: 100 } })
    const balance = figures.queryCurrentUserFundInfo.fundBalance
    // The first entry must be the latest one, since its final amount is compared with the current
    // balance. A member without entries must have a balance of 0.
    expect(flows.dataList[0]?.finalFundBalanceAmount ?? 0).toBe(balance)
    return { coming, arrived, orders: orders.total, unpaid: figures.queryUnpaidOrderStats.totalQty, balance }
  }
  const mall = async (path: string, body: object = {}) =>
    (await send(`/mallapi/admin/${path}`, body, { authorization: token })).body
  return { call, mall, state }
}

// The steps build on each other: each one starts from the parcels, orders and balance that the
// earlier ones left, so they can't be reordered or run alone.
test('parcels, orders and balance of a new member are consistent after every step', async () => {
  const registered = await send('/api/mall/portal/auth/regist/member', {
    param: { account: 'newbie', passwd: 'secret1', confirmPasswd: 'secret1', phoneNo: '886987654321' },
  })
  expect(registered.body.success).toBe(true)
  const { call, state } = await signIn('newbie', 'secret1')

  const forecast = (firstWaybillNo: string) => ({
    firstWaybillNo,
    warehouseCode: 'QVYT-SZ',
    detailList: [{ itemName: '棉质T恤', itemQty: '2', itemPrice: '49' }],
  })
  // The third forecast repeats SF1. It alone is refused, and the other two are saved.
  const results = await call('/member-package/save', { param: ['SF1', 'SF2', 'SF1'].map(forecast) })
  expect(results.map((one: any) => one.status)).toEqual([true, true, false])
  expect(await state()).toEqual({ coming: 2, arrived: 0, orders: 0, unpaid: 0, balance: 0 })
  const [first, second] = [
    (await send('/dev/parcels/arrive', { waybill: 'SF1', weight: 1234 })).body.id,
    (await send('/dev/parcels/arrive', { waybill: 'SF2', weight: 2000 })).body.id,
  ]

  const route = { level1: '中國臺灣', level2: '普货', level3: '空运', level4: '黑猫' }
  const [product] = await call('/dealerShopServiceProduct/queryProductList', route)
  const order = (...memberOrderIdList: number[]) => ({
    memberOrderIdList,
    productId: product.id,
    orderProcessed: 300,
    name: '林美玲',
    country: '中國臺灣',
    taxMode: '1',
  })
  // 1.5 kg at 95 per kg, and 5 % for taxes.
  const quote = await call('/qzUserOrder/queryOrderPayAmount/v2', order(first))
  // The parcel weighs 1234 but is charged as 1500. The tax is 5 % of 142.5, which is 7.125 and
  // becomes 7.13, and 142.5 + 7.13 = 149.63.
  expect(quote).toMatchObject({
    feeWeight: 1500,
    freightAmount: 142.5,
    taxPremiumAmount: 7.13,
    price: 149.63,
  })
  const created = await call('/qzUserOrder/createOrder/v2', order(first))
  // The first parcel already belongs to an order, so the whole request is refused. The second
  // parcel must stay free, which the next check shows by `arrived: 1`.
  expect(await call('/qzUserOrder/createOrder/v2', order(first, second))).toMatch('已申请集运')
  expect(await state()).toEqual({ coming: 0, arrived: 1, orders: 1, unpaid: 1, balance: 0 })

  const pay = ({ orderCode }: { orderCode: string }) =>
    call('/qzUserOrder/pay/v2', { orderCode, payType: '100' })
  // The balance is still 0, so the order can't be paid before the top-up of 500 below.
  expect(await pay(created)).toMatch('余额不足')
  const line = { createOrderSkuReqDTOList: [{ buyAmount: 500 }] }
  const { payOrderCode } = await call('/admin/mallOrder/createOrder', { param: line })
  await call('/admin/mallOrder/paymentOrder', { param: { payOrderCode, payType: '600' } })
  const isPaid = () =>
    call('/admin/mallOrder/queryMiniProgramPayOrderByBizTradeId', { param: { payOrderCode } })
  // The first query reports the payment as open, the later ones as done. The array awaits its
  // elements one after another, so the queries can't overlap.
  expect([await isPaid(), await isPaid(), await isPaid()]).toEqual([0, 1, 1])
  await pay(created)
  expect(await pay(created)).toBe('订单已支付')
  // 500 - 149.63 = 350.37: the refused second payment has taken nothing.
  expect(await state()).toEqual({ coming: 0, arrived: 1, orders: 1, unpaid: 0, balance: 350.37 })

  await send('/dev/orders/ship', { orderCode: created.orderCode, tailWaybillNo: 'T1' })
  const [track] = await call('/qzUserOrder/queryTrajectoryByTailWaybillNoList', { tailWaybillNoList: ['T1'] })
  expect(track.infoResDTOS).toHaveLength(1)
  await call('/qzUserOrder/finishOrder', { id: created.orderId })
  const received = await call('/qzUserOrder/queryOrderById', { id: created.orderId })
  // The amount paid and the waybill from shipping must still be there after the member has
  // confirmed receipt.
  expect(received).toMatchObject({ saleOrderStatus: 5, gotAmount: 149.63, tailWaybillNoList: ['T1'] })

  // Unlike the first order, this one can't be paid until `/dev/orders/payable` has given it a
  // weight.
  const unpackedOrder = await call('/qzUserOrder/createOrder/v2', {
    ...order(second),
    orderProcessed: 400,
    taxMode: '0',
  })
  expect(await pay(unpackedOrder)).toBe('订单暂不能支付')
  await send('/dev/orders/payable', { orderCode: unpackedOrder.orderCode, weight: 2600 })
  const weighed = await call('/qzUserOrder/queryOrderById', { id: unpackedOrder.orderId })
  // The weight is sent as 2600 and comes back as 2.6. The amount of 285 equals 3 kg at 95 per kg,
  // with no 5 % added for `taxMode` 0.
  expect(weighed).toMatchObject({ canBePayFlag: true, arAmount: 285, warehouseWeight: 2.6 })
  expect(await call('/qzUserOrder/cancel', { orderCode: unpackedOrder.orderCode })).toBe(true)
  // The same state as before this order: cancelling has released the second parcel, and the one
  // remaining order is the finished one.
  expect(await state()).toEqual({ coming: 0, arrived: 1, orders: 1, unpaid: 0, balance: 350.37 })
})

test('marketplace goods can be paid once and arrive as a parcel', async () => {
  // This account isn't created here and may already own parcels and orders, so the last check
  // compares with an earlier state instead of fixed numbers.
  const { mall, state } = await signIn('demo01', 'pass123')
  const goods = (itemId: number, shopId: number, skuId: number, price: number) => ({
    itemId,
    title: `goods ${itemId}`,
    shopId,
    shopName: `shop ${shopId}`,
    skuList: [{ skuId, promotionPrice: price, quantity: 3 }],
  })
  // Two shops, so that the purchase is split into several orders. Each variant has a stock of 3.
  await send('/dev/data', { goods: [goods(9101, 8801, 501, 5000), goods(9102, 8802, 601, 2000)] })
  const lines = [
    { itemId: 9101, skuId: 501, quantity: 2 },
    { itemId: 9102, skuId: 601, quantity: 1 },
  ]
  const priced = (renderItemList: object[]) =>
    mall('overSeasTaoBao/purchase-order-render2', { renderItemList })
  // The goods alone cost 2 × 5000 + 2000 = 12000, so the total includes 1600 on top of them.
  expect((await priced(lines)).data).toMatchObject({
    totalRealPayPrice: { amount: 13600 },
    commissionFee: 600,
  })
  // 4 pieces exceed the stock of 3, so the line is listed as unavailable.
  expect((await priced([{ ...lines[0], quantity: 4 }])).data.unavailableSkuList).toHaveLength(1)

  const cartLine = { itemId: 9101, itemSkuId: 501, quantity: 2, origin: 1 }
  await mall('mallShoppingCart/add', { param: [cartLine, { ...cartLine, itemSkuId: 502 }] })
  const { data } = await mall('overSeasTaoBao/purchase-order-create2', {
    orderLineList: lines,
    warehouseCode: 'QVYT-GZ',
  })
  const cart = await mall('mallShoppingCart/list', { param: { origin: 1, pageNo: 0, pageSize: '300' } })
  const inCart = cart.data.dataList.map(({ itemSkuId }: { itemSkuId: number }) => itemSkuId)
  // Buying variant 501 must remove it from the cart, while 502, which wasn't bought, stays. The
  // filter ignores whatever else the cart contains.
  expect([501, 502].filter((id) => inCart.includes(id))).toEqual([502])

  const purchaseOrderIdList = data.originalData.orderList.map(({ purchaseId }: any) => purchaseId)
  // Taken after the purchase is created but before it is paid, so the final comparison covers just
  // payment, shipping and arrival.
  const before = await state()
  const pay = () => mall('overSeasTaoBao/purchase-order-batchPay', { purchaseOrderIdList })
  // The second payment of the same orders must fail. The final balance confirms it, since 639 is
  // missing only once.
  expect([(await pay()).success, (await pay()).success]).toEqual([true, false])
  const orders = await mall('overSeasTaoBao/overseas-order-query2', { status: '1', pageNo: 0, pageSize: 2 })
  // The page holds two orders, so this also checks that the new ones come first and in the order
  // of their creation.
  expect(orders.data.dataList.map(({ purchaseId }: any) => purchaseId)).toEqual(purchaseOrderIdList)

  await send('/dev/purchases/ship', { purchaseId: purchaseOrderIdList[0], waybill: 'BOUGHT1' })
  await send('/dev/parcels/arrive', { waybill: 'BOUGHT1' })
  // The parcel arrives although the member never forecast it. Spreading `before` also checks that
  // `coming`, `orders` and `unpaid` haven't changed.
  expect(await state()).toEqual({ ...before, arrived: before.arrived + 1, balance: before.balance - 639 })
})

test('an aborted request does not stop the server', async () => {
  // A stream with just the fields of a request that the middleware reads. It is never ended, so
  // reading its body can't finish normally.
  const request = Object.assign(new PassThrough(), { url: '/api/mall/x', method: 'POST', headers: {} })
  const response = { destroy: jest.fn() }
  // Not awaited yet, because the request has to be aborted while the middleware is still busy with
  // it.
  const handled = mockServerMiddleware()(request as any, response as any, jest.fn())
  request.destroy(new Error('aborted'))
  // If the middleware passed the error on, this would throw and the test would fail.
  await handled
  expect(response.destroy).toHaveBeenCalled()
})
