/*
 * Checks that goods are ordered and paid exactly once, and at a price the member has seen. Each
 * test starts from `openConfirmation`, which puts two items from two shops into the mock server
 * and the browser's storage and opens the order confirmation. Lost replies, lost requests, delays,
 * price changes and a second tab then disturb the checkout. `sent` counts the requests that were
 * attempted, including lost ones, while `states` asks the back end what became of the orders, so
 * the two together tell a repeated request from a repeated effect.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

/**
 * Builds an item with a single variant. The price is in hundredths of a yuan, so 5000 is ¥50.
 */
const goods = (
  itemId: number,
  title: string,
  shopId: number,
  shopName: string,
  skuId: number,
  price: number,
) => ({
  itemId,
  title,
  shopId,
  shopName,
  skuList: [
    { skuId, promotionPrice: price, quantity: 50, properties: [{ propId: 1, valueId: 1, valueName: '红' }] },
  ],
})

/** Opens the order confirmation for two items. */
async function openConfirmation({
  account = 'demo01',
  ...settings
}: { account?: string; language?: string } = {}) {
  const member = await visit(settings)
  const { page, dev, open, signIn } = member
  await dev('/dev/data', {
    goods: [
      goods(9101, 'Mug', 8801, '暖屋-生活馆', 501, 5000),
      goods(9102, 'Bear', 8802, '小满杂货', 601, 2000),
    ],
  })
  await signIn(account)
  // Local storage belongs to an origin, so a page of the app must be open before the order lines
  // can be stored. The confirmation is opened after that and finds them.
  await open()
  await page.evaluate(() => {
    const line = { quantity: 1, specsInfo: '{"颜色":"红"}', origin: 1 }
    // The item and variant ids must match the goods added above.
    const lines = [
      { ...line, itemId: 9101, itemSkuId: 501, title: 'Mug', shopId: 8801, shopNick: '暖屋-生活馆' },
      { ...line, itemId: 9102, itemSkuId: 601, title: 'Bear', shopId: 8802, shopNick: '小满杂货' },
    ]
    window.localStorage.setItem('ConfirmationTbGlobalOrderData', JSON.stringify(lines))
  })
  await open('/pages/mall/tbGlobal/ConfirmationTbGlobalOrder?isMallShoppingCart=0')
  return member
}

const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

/** Returns the states of the latest purchase orders from the back end. */
const states = ({ page }: Visit) =>
  page.evaluate(async () => {
    // Runs inside the page, so that the relative address and the token the app has stored apply.
    // The two newest orders are enough, as a checkout creates one for each shop.
    const response = await fetch('/mallapi/admin/overSeasTaoBao/overseas-order-query2', {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        authorization: window.localStorage.getItem('mall-app-token') ?? '',
      },
      body: JSON.stringify({ pageNo: 0, pageSize: 2 }),
    })
    return (await response.json()).data.dataList.map(({ status }: { status: number }) => status)
  })

test('a double click orders and pays two items once, at the price of the quantity just entered', async () => {
  const member = await openConfirmation()
  const { page, dev } = member
  await page.getByText('NT$403').waitFor()
  await page.getByText('16 Xingye 2nd Road, Fuyong (HT501)').waitFor()
  // Slows the new price down, so that the 'Calculating' state lasts long enough to be seen.
  await dev('/dev/fault', { path: 'order-render2', delay: 1000 })
  await page.getByRole('textbox', { name: 'Mug' }).fill('2')
  // The click also ends the input of the quantity. It must order neither the old quantity, nor the new one at the old
  // price.
  await page.getByText('Checkout(2)').click()
  await page.getByText('Calculating').waitFor()
  await page.getByText('NT$639').waitFor()
  // The first click only ended the input. The order is placed by the double click below, after
  // NT$639 has replaced NT$403 on the screen.
  assert.deepEqual(await sent(member, 'order-create2'), [])

  await page.getByText('Checkout(2)').dblclick()
  await page.getByText('Payment successful').waitFor()
  await page.getByText('View order list (2orders)').waitFor()
  // One request creates the orders of both shops, so any further entry would come from the second
  // click.
  const [order, ...others] = await sent(member, 'order-create2')
  assert.deepEqual([order.orderLineList[0].quantity, others.length], [2, 0])
  assert.equal((await sent(member, 'batchPay')).length, 1)
  assert.deepEqual(await states(member), [1, 1])

  // After the payment, Back must not return to the confirmation.
  await page.goBack()
  await page.getByText('Checkout').waitFor({ state: 'detached' })
})

test('a payment whose response is lost is found, or the member is asked to check', async () => {
  // With 'after', the payment is booked and the orders end in state 1 (paid). With 'before', it
  // never arrives, they stay at 0, and the app must not claim either outcome.
  for (const [drop, message, state] of [
    ['after', 'Payment successful', 1],
    ['before', /we do not know yet whether your payment/, 0],
  ] as const) {
    const member = await openConfirmation()
    const { page, dev } = member
    await dev('/dev/fault', { path: 'batchPay', drop })
    await page.getByText('Checkout(2)').click()
    // The app waits for ten seconds, in which the lost request could still arrive.
    await page.getByText(message).waitFor({ timeout: 30_000 })
    // The log includes the lost request, so a count of one shows that the app did not send the
    // payment again by itself.
    assert.deepEqual(
      [(await sent(member, 'order-create2')).length, (await sent(member, 'batchPay')).length],
      [1, 1],
    )
    assert.deepEqual(await states(member), [state, state])
  }
})

test('orders are paid if only the response to their creation is lost, and created again if the request was lost', async () => {
  const member = await openConfirmation()
  const { page, dev } = member
  // An old unpaid order with the same items at another price, which must not be paid.
  const line = (itemId: number, skuId: number) => ({ id: itemId, itemId, skuId, quantity: 1 })
  // Has the same items and quantities as the new orders. If the app searched for its orders by
  // items alone, it could pick this one and pay ¥200.
  const old = {
    id: 1,
    memberId: 501,
    purchaseId: 'OLD',
    orderId: 'OLD',
    status: 0,
    orderStatus: 'WAIT_BUYER_P',
    purchaseMoney: 20_000,
    warehouseName: '深圳仓',
    detailResults: [line(9101, 501), line(9102, 601)],
  }
  await dev('/dev/data', { purchaseOrders: [old] })
  await dev('/dev/fault', { path: 'order-create2', drop: 'before' })
  await page.getByText('Checkout(2)').click()
  // The app waits for ten seconds, in which the lost request could still arrive.
  await page.getByText('订单创建失败').waitFor({ timeout: 30_000 })
  assert.deepEqual(await sent(member, 'batchPay'), [])

  await dev('/dev/fault', { path: 'order-create2', drop: 'after' })
  await page.getByText('Checkout(2)').click()
  await page.getByText('Payment successful').waitFor()
  // The first entry is the request that was lost, the second the one that arrived. The lost reply
  // to the second must not lead to a third.
  assert.equal((await sent(member, 'order-create2')).length, 2)
  assert.deepEqual(await states(member), [1, 1])
})

test('a price that has risen since the confirmation was opened is only paid after the member agrees', async () => {
  const dearerMug = { goods: [goods(9101, 'Mug', 8801, '暖屋-生活馆', 501, 9000)] }
  const dearerYuan = { rates: [{ id: 1, exchangeRate: 5 }] }
  // The mug rises from ¥50 to ¥90, or the rate changes to 5, which turns ¥89.5 into 447.5, shown
  // as NT$448. Without a rate the question can only name the amount in yuan.
  for (const [change, lost, question] of [
    [dearerMug, 0, 'The amount due has changed to NT$592.'],
    [dearerYuan, 0, 'The amount due has changed to NT$448.'],
    // The exchange rate fails to load. The fault applies twice, since the client retries the request.
    [dearerYuan, 2, 'The amount due in yuan is ¥89.5.'],
  ] as const) {
    const member = await openConfirmation()
    const { page, dev } = member
    await page.getByText('NT$403').waitFor()
    await dev('/dev/data', change)
    // In the first two rounds `times` is 0, so no request is lost.
    await dev('/dev/fault', { path: 'dealerShopDetailByPass', drop: 'before', times: lost })
    await page.getByText('Checkout(2)').click()
    await page.getByRole('alertdialog').getByText(question).waitFor()
    // Nothing may be ordered while the question is open. The order follows only after the tap on
    // Pay.
    assert.deepEqual(await sent(member, 'order-create2'), [])
    await page.getByRole('alertdialog').getByText('Pay', { exact: true }).click()
    await page.getByText('Payment successful').waitFor()
  }
})

test('two tabs that confirm the same items at the same time order and pay them once', async () => {
  const member = await openConfirmation()
  const { page, dev } = member
  const other = await page.context().newPage()
  // Tabs of one browser context share local storage, so this one shows the same order lines.
  await other.goto(page.url())
  const buttons = [page, other].map((tab) => tab.getByText('Checkout(2)'))
  // Both tabs must be ready before either click, or the first could finish its order before the
  // second begins.
  for (const button of buttons) await button.waitFor()
  // Holds the creation open for half a second, so that the other tab acts while it is still
  // running. Two times would cover a request from each tab.
  await dev('/dev/fault', { path: 'order-create2', delay: 500, times: 2 })
  await Promise.all(buttons.map((button) => button.click()))
  // Either tab may come first. `Promise.any` accepts the text from whichever tab shows it and
  // ignores the timeout in the other.
  const [success, duplicate] = ['Payment successful', 'You have already ordered these goods'].map((text) =>
    Promise.any([page, other].map((tab) => tab.getByText(text).waitFor())),
  )
  await Promise.all([success, duplicate])
  assert.equal((await sent(member, 'order-create2')).length, 1)
  assert.equal((await sent(member, 'batchPay')).length, 1)
})

test('a member with too little balance returns from the recharge to the unpaid orders', async () => {
  const member = await openConfirmation({ account: 'demo02', language: 'zh-TW' })
  const { page } = member
  await page.getByText('去結帳(2)').click()
  await page.getByRole('alertdialog').getByText('前往儲值').click()
  await page.waitForURL(/recharge/)
  // Back must lead to the list of unpaid orders. On the confirmation, the member could order the
  // same goods again.
  await page.goBack()
  await page.waitForURL(/OrderDetailTbGlobalList/)
  // Both orders were created before the recharge and are still unpaid.
  assert.deepEqual(await states(member), [0, 0])
})
