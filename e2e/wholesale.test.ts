/*
 * Drives the shop in a browser through the purchase of wholesale offers, from finding one to
 * checkout, payment, cancellation and refund. Each test gets its own `visit`, clears the stored
 * orders, puts its offers into the development back end and only then signs in and opens a page.
 * The `dev` calls also make chosen requests fail and read back what the app sent. So the tests can
 * check both what the member sees and how often an order, payment or refund was requested.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

/**
 * The price depends on the quantity: 5 to 9 pieces cost 10 yuan each, 10 to 99 cost 8, and 100 or
 * more cost 6. Amounts expected below follow from these steps, so changing one changes them too.
 * Only red is in stock, which is why the tests choose it.
 */
const bolt = {
  offerId: 9201,
  subject: 'Steel bolt',
  shopId: 8901,
  shopName: '青山五金',
  minOrderQuantity: 5,
  productSaleInfo: {
    unit: 'pcs',
    priceRangeList: [
      { startQuantity: 5, price: '10' },
      { startQuantity: 10, price: '8' },
      { startQuantity: 100, price: '6' },
    ],
  },
  skuList: [
    {
      skuId: 701,
      quantity: 50,
      properties: [{ propId: 1, propName: 'Colour', valueId: 1, valueName: 'red' }],
    },
    {
      skuId: 702,
      quantity: 0,
      properties: [{ propId: 1, propName: 'Colour', valueId: 2, valueName: 'blue' }],
    },
  ],
}

/**
 * Reads the calls recorded for a path and keeps just their bodies, so the length of the result
 * tells how often the app sent the request.
 */
const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

test('an offer is found by its link, and bought once at the price of its quantity', async () => {
  const member = await visit()
  const { page, dev, open, signIn } = member
  await dev('/dev/clear', ['alibabaOrders'])
  await dev('/dev/data', { offers: [bolt] })
  await signIn()
  await open('/pages/mall/Purchase1688/Find1688DetailPage')
  await page.getByRole('textbox').fill('看看 https://detail.1688.com/offer/9201.html')
  await page.getByRole('button', { name: 'Identify', exact: true }).click()
  // The three price steps at 4.5 NT$ per yuan: 10, 8 and 6 yuan become 45, 36 and 27.
  for (const price of ['NT$45', 'NT$36', 'NT$27']) await page.getByText(price, { exact: true }).waitFor()

  await page.getByRole('button', { name: 'Order Now' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: 'red' }).click()
  const quantity = sheet.getByRole('textbox')
  // Three is below the minimum of 5, so the sheet refuses the order. The alert has to be closed
  // before the quantity can be corrected.
  await quantity.fill('3')
  await sheet.getByRole('button', { name: 'Order Now' }).click()
  await page.getByText('Minimum order is 5').waitFor()
  await page.getByRole('alertdialog').getByRole('button').click()

  // Ten pieces reach the second price step: 10 × 8 yuan = 80 yuan, or NT$360.
  await quantity.fill('10')
  await quantity.press('Enter')
  await sheet.getByText(/^NT\$360/).waitFor()
  await sheet.getByRole('button', { name: 'Order Now' }).click()
  // The price is 80 yuan for the goods, 8 for shipping and 4 of commission.
  await page.getByText('NT$414').first().waitFor()
  // The order is created but its response gets lost, and the button is clicked twice. The app must
  // still reach the order's page, with a single creation request recorded.
  await dev('/dev/fault', { path: 'createCrossOrder2', drop: 'after' })
  await page.getByText('Submit Order(1)').dblclick()
  await page.waitForURL(/OrderDetail1688List/)
  await page.getByText('Waiting for the seller to ship').waitFor()

  assert.equal((await sent(member, 'createCrossOrder2')).length, 1)
  const payments = await sent(member, 'PreparePay')
  // The amount is sent in hundredths of a yuan: 80 + 8 + 4 = 92 yuan, so 9200.
  assert.deepEqual(
    payments.map(({ param }) => param.payAmount),
    [9200],
  )

  await page.getByRole('tab', { name: 'Ship' }).click()
  const order = page.getByRole('button', { name: 'Purchase Order ID' })
  await order.click()
  await page.getByRole('button', { name: 'Apply Refund' }).click()
  await page.getByRole('dialog').getByText('Not as described').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Submit' }).click()
  await page.getByText('Waiting for seller approval').waitFor()
  // `count()` does not wait, so the new status has to be visible before the missing button proves
  // anything.
  assert.equal(await page.getByRole('button', { name: 'Apply Refund' }).count(), 0)
  await page.goBack()
  await page.getByRole('tab', { name: 'Ship' }).waitFor()
  // The locator is evaluated anew here: the order with a requested refund must leave the list of
  // the Ship tab.
  await order.waitFor({ state: 'detached' })
})

test('the cart accepts less than the minimum quantity, and the checkout reports it', async () => {
  const { page, dev, open, signIn } = await visit()
  await dev('/dev/clear', ['alibabaOrders'])
  await dev('/dev/data', { offers: [bolt] })
  await signIn()
  await open('/pages/mall/good/detail1688/Detail1688?itemId=9201')
  await page.getByRole('button', { name: 'Add to Cart' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: 'red' }).click()
  // The quantity is left as the sheet presets it, below the minimum of 5. The sheet closes without
  // complaint, and the alert comes only on submitting at the checkout.
  await sheet.getByRole('button', { name: 'Add to Cart' }).click()
  await sheet.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Cart', exact: true }).click()
  await page.getByText('Steel bolt').last().waitFor()
  await page.getByRole('checkbox', { name: 'All' }).click()
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.waitForURL(/Confirmation1688Order/)
  await page.getByText('Submit Order(1)').click()
  await page
    .getByRole('alertdialog')
    .getByText(/Fewer than the seller sells/)
    .waitFor()
})

test('orders of two sellers survive lost responses: one is cancelled, the other arrives and is refunded', async () => {
  const member = await visit()
  const { page, dev, open, signIn } = member
  // Same prices and variants as the bolt, but another offer and another shop. The checkout
  // therefore makes two orders of the cart, as `Submit Order(2)` shows.
  const rope = { ...bolt, offerId: 9202, subject: 'Jute rope', shopId: 8902, shopName: '麻绳厂' }
  // The back end sends numbers and booleans as strings. The other tests cover the usual format.
  await dev('/dev/texts', {})
  await dev('/dev/clear', ['alibabaOrders'])
  await dev('/dev/data', { offers: [bolt, rope] })
  await signIn()
  for (const { offerId } of [bolt, rope]) {
    await open(`/pages/mall/good/detail1688/Detail1688?itemId=${offerId}`)
    await page.getByRole('button', { name: 'Add to Cart' }).click()
    const sheet = page.getByRole('dialog')
    await sheet.getByRole('radio', { name: 'red' }).click()
    await sheet.getByRole('textbox').fill('5')
    await sheet.getByRole('textbox').press('Enter')
    await sheet.getByRole('button', { name: 'Add to Cart' }).click()
    await sheet.waitFor({ state: 'detached' })
  }
  await page.getByRole('button', { name: 'Cart', exact: true }).click()
  await page.getByRole('checkbox', { name: 'All' }).click()
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.waitForURL(/Confirmation1688Order/)
  // The price is twice 50 yuan for goods and 8 for shipping, and 5 of commission.
  await page.getByText('NT$545').first().waitFor()

  // The first attempt fails before any order exists, so the member can submit again from the same
  // page.
  await dev('/dev/fault', { path: 'createCrossOrder2', drop: 'before' })
  await page.getByText('Submit Order(2)').dblclick()
  await page.getByText('Failed to create order').waitFor({ timeout: 30_000 })
  // The two faults are used up in turn, one by the payment of each order. The count of 2 further
  // down shows that neither payment was repeated.
  await dev('/dev/fault', { path: 'PreparePay', drop: 'after' })
  await dev('/dev/fault', { path: 'PreparePay', body: { success: false, msg: 'Not now' } })
  await page.getByText('Submit Order(2)').dblclick()
  await page.getByText('Not now').waitFor()
  await page.getByRole('alertdialog').getByRole('button').click()
  await page.waitForURL(/OrderDetail1688List/)

  // The first order is paid, although the response was lost. The payment of the second order got an error.
  await page.getByText('Waiting for the seller to ship').waitFor()
  await page.getByRole('button', { name: 'Cancel' }).click()
  const panel = page.getByRole('dialog')
  await panel.getByText('Other').click()
  await panel.getByRole('button', { name: 'Confirm' }).click()
  await page.getByText('The order is closed').waitFor()
  assert.equal((await sent(member, 'PreparePay')).length, 2)
  // No text is entered for the reason, so the chosen label is sent as the remark too.
  const [{ param: cancelled }] = await sent(member, 'TradeCancel')
  assert.deepEqual([cancelled.cancelReason, cancelled.remark], ['Other', 'Other'])

  await page.getByRole('button', { name: 'Jute rope' }).last().click()
  await page.getByText('Chen Zhiqiang (HT501) 13800138001').waitFor()
  // The back end ships by the order's id, which is taken from the address of the open page. The
  // parcel can arrive only under the waybill it was shipped with, and the reload then fetches the
  // new state.
  const outerOrderId = new URL(page.url()).searchParams.get('orderId')
  await dev('/dev/purchases/ship', { outerOrderId, waybill: 'ROPE1' })
  await dev('/dev/parcels/arrive', { waybill: 'ROPE1' })
  await page.reload()
  await page.getByText('The goods are in the warehouse').waitFor()
  await dev('/dev/fault', { path: 'createRefund', drop: 'after' })
  await page.getByRole('button', { name: 'Apply Refund' }).click()
  // `panel` now finds the refund dialog, since a locator looks for its element at each use.
  await panel.getByText('Not as described').click()
  await panel.getByRole('button', { name: 'Submit' }).dblclick()
  await page.getByText('Waiting for seller approval').waitFor()
  assert.equal((await sent(member, 'createRefund')).length, 1)
})
