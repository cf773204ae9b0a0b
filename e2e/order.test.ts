/*
 * Tests the detail screen of one order: cancelling it, confirming its receipt, and opening its
 * fees, tracking and price list. Most tests seed order 77 through `openOrder`, which returns once
 * the order is on the screen. They then change the data or inject a fault with `dev`, and `bodies`
 * reads back what the client has sent.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const detail = '/pages/collectiveTransport/ParcelOrderDetail?id=77'
/**
 * The weights are in grams and add up to 1250, which the screen shows as 1.25KG.
 */
const order = {
  id: 77,
  orderCode: 'SO1',
  deliveryOrderCode: 'JY1',
  currencySymbol: '¥',
  createTime: '2024-03-05 08:00:00',
  details: [
    { id: 1, firstWaybillNo: 'SF1', weight: 1000 },
    { id: 2, firstWaybillNo: 'SF2', weight: 250 },
  ],
}

/**
 * Fields of `record` override the base order. The data is stored before the screen opens, so the
 * first request already returns it.
 */
async function openOrder(visitor: Visit, record: object) {
  await visitor.dev('/dev/data', { orders: [{ ...order, ...record }] })
  await visitor.signIn()
  await visitor.open(detail)
  await visitor.page.getByText('JY1').waitFor()
}

const bodies = async ({ dev }: Visit, path: string) =>
  (await dev(`/dev/calls?path=${path}`)).map((call: any) => call.body)

test('a member cancels an order, and the lists are up to date at once', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const actions = ['Cancel Collection', 'Pay Order', 'Complete Order']
  const state = { saleOrderStatus: 1, canBeCancelFlag: true, canBePayFlag: true, orderStatusName: '' }
  await openOrder(visitor, state)
  await page.getByText('1.25KG').waitFor()
  await page.getByText('Package will be processed within 24 hours, please wait patiently').waitFor()
  // The pattern finds any of the three actions, and comparing the texts also checks their order on
  // the screen.
  const buttons = page.getByRole('button', { name: new RegExp(actions.join('|')) })
  assert.deepEqual(await buttons.allTextContents(), actions)

  await open('/pages/collectiveTransport/ParcelOrderList')
  await page.getByText(/^All\(7\)$/).waitFor()
  await page.getByRole('button', { name: 'Details' }).first().click()
  await page.getByRole('button', { name: 'Cancel Collection' }).click()
  // Counted before the confirmation, so that the check further down allows exactly one more
  // request for the order.
  const loadCount = (await bodies(visitor, 'queryOrderById')).length
  await page.getByRole('button', { name: 'Confirm', exact: true }).click()
  await page.getByText('User cancelled order').waitFor()
  assert.equal(await buttons.count(), 0)
  // `rest` collects whatever else was sent, and must be empty.
  const [{ orderCode, dealerShopId, ...rest }] = await bodies(visitor, '/qzUserOrder/cancel')
  assert.equal(orderCode, 'SO1')
  assert.ok(dealerShopId)
  assert.deepEqual(rest, {})
  // The lists reload after a second, but not the order.
  await page.waitForTimeout(1500)
  assert.equal((await bodies(visitor, 'queryOrderById')).length, loadCount + 1)

  await page.getByRole('button', { name: 'Back' }).click()
  // The count falls from 7 to 6 without a reload of the page.
  await page.getByText(/^All\(6\)$/).waitFor()
  await page.getByText('JY1').waitFor({ state: 'detached' })
})

test('a receipt is confirmed without an error message although its response is lost', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/collectiveTransport/ParcelOrderDetail?id=8004')
  // `after` lets the back end carry out the request and then drops the response.
  await dev('/dev/fault', { path: 'confirmReceive', drop: 'after' })
  await page.getByRole('button', { name: 'Confirm Receipt' }).click()
  // The double click stands for an impatient member. Just one request may result from it.
  await page.getByRole('button', { name: 'Confirm', exact: true }).dblclick()
  await page.getByText('Completed').waitFor()
  // This check doesn't wait, so it has to follow the appearance of the new status.
  assert.equal(await page.getByText(/Network error/).count(), 0)
  assert.equal((await dev('/dev/calls?path=confirmReceive')).length, 1)
})

test('the details of a fee show its payment, and the parcels for which it was charged', async () => {
  const visitor = await visit()
  const { page, dev, open } = visitor
  // `freightFeeDetail` is a JSON text, not an array. The empty list in it leads to the "No data
  // currently" message.
  const fees = { totalAmount: 30, feeWeight: 1500, freight: 30, freightFeeDetail: '[]' }
  await openOrder(visitor, fees)
  await page.getByText('Billing: 1.5 KG').waitFor()
  const freight = page.getByRole('button', { name: 'Shipping Fee' })
  await freight.click()
  await page.getByText('No data currently').waitFor()

  const entry = { freightFee: 30, payNo: 'PAY-9', memberPackageList: [{ firstWaybillNo: 'SF-CHARGED' }] }
  await dev('/dev/data', { orders: [{ id: 77, freightFeeDetail: JSON.stringify([entry]) }] })
  await open(detail)
  await freight.click()
  await page.getByText('PAY-9').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'view' }).click()
  await page.getByText('SF-CHARGED').waitFor()
  // The parcels take the place of the payment details instead of lying on top of them.
  await page.getByText('PAY-9').waitFor({ state: 'hidden' })

  await dev('/dev/data', { orders: [{ id: 77, totalAmount: 0 }] })
  await open(detail)
  // With a total of 0 the three sums are still listed, while the billing section is left out.
  for (const total of ['Total Receivable', 'Paid Amount', 'Receivable Amount']) {
    await page.getByText(total, { exact: true }).waitFor()
  }
  assert.equal(await page.getByText('Carrier Billing').count(), 0)
})

test('an order leads to its tracking and to the price list of its route', async () => {
  const visitor = await visit()
  const { page, dev } = visitor
  await dev('/dev/shop', { defaultCurrencyCode: 'CNY' })
  // The limits of the band are in kilograms and the units in grams: 500 becomes "Every 0.5KG" and
  // 1000 "Every 1.0KG". The label `[1-5KG)` includes 1 and excludes 5.
  const band = {
    minWeight: 1,
    maxWeight: 5,
    firstUnitWeight: 500,
    firstWeightPrice: 12,
    continuedUnitWeight: 1000,
    continuedWeightPrice: 20,
  }
  await dev('/dev/fault', { path: 'queryOrderLine', body: { success: true, data: { details: [band] } } })
  await openOrder(visitor, { tailWaybillNoList: [] })
  // An order without tracking numbers shows a dash, which can still be clicked and explains
  // itself.
  await page.getByRole('button', { name: '-', exact: true }).click()
  await page.getByText('No tracking').waitFor()
  await page.getByRole('alertdialog').getByRole('button').click()

  await page.getByRole('button', { name: 'view Route Snapshot' }).click()
  await page.getByText('[1-5KG)').waitFor()
  await page.getByText('Every 0.5KG 12 ¥').waitFor()
  await page.getByText('Every 1.0KG 20 ¥').waitFor()
})
