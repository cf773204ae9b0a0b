/*
 * Takes purchase orders of the mall through payment, search, cancellation, tracking and refund in
 * a browser. `signInWithUnpaid` prepares the orders, and the member it returns carries the page
 * and the access to the server through a test. `sent` reads back the bodies of recorded requests,
 * to show that a double click or a lost response led to one request. `newestRefund` bypasses the
 * screens and asks the server itself, with the tokens that the signed-in page has stored.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const orderList = '/pages/mall/tbGlobal/OrderDetailTbGlobalList'
/**
 * For 7011 this gives purchaseId=P7011 and orderId=70110: one number with a letter before it or a
 * zero after it.
 */
const orderPage = (id: number) => `/pages/mall/tbGlobal/OrderDetailTbGlobal?purchaseId=P${id}&orderId=${id}0`

/** Signs in a member with unpaid orders, whose ids are passed. */
async function signInWithUnpaid(unpaid: number[], language?: string) {
  const member = await visit({ language })
  // Runs before the sign-in, so that the screens load the orders in this state. An empty list
  // makes no order unpaid.
  await member.dev('/dev/data', {
    purchaseOrders: unpaid.map((id) => ({ id, orderStatus: 'WAIT_BUYER_P', status: 0 })),
  })
  await member.signIn()
  return member
}

const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

/** The id of the latest refund, and the member's balance. */
async function newestRefund({ page, url }: Visit) {
  // The spread turns the storage into a plain object, which can be passed out of the page. The
  // page must be signed in, as the tokens are missing otherwise.
  const tokens = await page.evaluate(() => ({ ...window.localStorage }))
  const post = async (path: string, authorization: string) => {
    const headers = { 'Content-Type': 'application/json', authorization }
    const response = await fetch(url + path, { method: 'POST', headers, body: '{"param":{}}' })
    return (await response.json()).data
  }
  // The two services take different tokens. The first entry of the list is used as the latest, so
  // at least one refund must exist.
  const refunds = await post('/mallapi/admin/overSeasTaoBao/refund-order-queryList', tokens['mall-app-token'])
  const fund = await post('/api/admin/fundInfo/queryByUserId', tokens['h5-token'])
  return { id: refunds.dataList[0].refundId, balance: Number(fund.fundBalance) }
}

test('an order is paid once, however slow the payment is and however many screens show it', async () => {
  const member = await signInWithUnpaid([7011, 7012])
  const { page, dev, open } = member
  await open(`${orderList}?orderStatus=0`)
  // Delays the first payment; the second, made meanwhile, is answered without this delay.
  await dev('/dev/fault', { path: 'batchPay', delay: 5000 })
  const pay = page.getByRole('button', { name: 'Pay Now' })
  await pay.nth(1).waitFor()
  await pay.first().dblclick()
  // A button that was pressed changes its name, which leaves a single Pay Now for the second
  // click.
  const paying = page.getByRole('button', { name: 'Paying' })
  await paying.waitFor()

  // The payment of the other order reloads the list while the first payment is in flight.
  await pay.click()
  await page.getByText('Payment successful').waitFor()
  // Of the two orders, the one paid second leaves the list first. The other payment is still in
  // flight, and the order's own page has to show this, with paying and cancelling both blocked.
  await page.getByText('Folding desk lamp').waitFor({ state: 'detached' })
  await page.getByText('Stainless steel thermos cup').click()
  await paying.last().waitFor()
  assert.equal(await paying.last().isDisabled(), true)
  assert.equal(await page.getByRole('button', { name: 'Cancel', exact: true }).last().isDisabled(), true)
  await page.getByText('Waiting for the seller to ship').waitFor()
  await page.goBack()
  await page.getByText('No data').waitFor()
  // One request for each order, with that order's id alone. A repeated payment from the list or
  // the order page would add an entry.
  assert.deepEqual(
    (await sent(member, 'batchPay')).map(({ purchaseOrderIdList }) => purchaseOrderIdList),
    [['P7012'], ['P7011']],
  )
})

test('a payment whose response is lost is shown in the order, and not sent again', async () => {
  const member = await signInWithUnpaid([7011])
  const { page, dev, open } = member
  await open('/pages/mall/order/PayOrderPanel?purchaseId=P7011&orderId=70110')
  // The server carries out the payment, but the page gets no response and has to find out how the
  // order stands.
  await dev('/dev/fault', { path: 'batchPay', drop: 'after' })
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.getByText('Payment successful').waitFor()
  await page.getByRole('heading', { name: 'To be shipped' }).waitFor()
  // Covers Pay, Pay Now and Paying. The heading above shows that the order has been loaded.
  assert.equal(await page.getByRole('button', { name: /^Pay/ }).count(), 0)
  assert.equal((await sent(member, 'batchPay')).length, 1)
})

test('an order is paid on a provider’s payment page, which shows its price and leads back to it', async () => {
  const member = await signInWithUnpaid([7011])
  const { page, open } = member
  await open('/pages/mall/order/PayOrderPanel?purchaseId=P7011&orderId=70110')
  await page.getByRole('radio', { name: 'Green World Payment' }).click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.locator('b', { hasText: 'NT$868' }).waitFor()
  await page.getByRole('button', { name: '確認付款 Pay' }).click()
  await page.getByRole('heading', { name: 'To be shipped' }).waitFor()
})

test('a paid order is not shown as unpaid although reloading fails', async () => {
  const member = await signInWithUnpaid([7011])
  const { page, dev, open } = member
  await open(orderPage(7011))
  await page.getByRole('heading', { name: 'Unpaid' }).waitFor()
  // Holds the payment open until the fault for the order queries is in place. The order must load
  // normally before, and fail to load afterwards.
  await dev('/dev/fault', { path: 'batchPay', delay: 500 })
  const paying = page.waitForRequest(/batchPay/)
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await paying
  await dev('/dev/fault', { path: 'overseas-order-query', times: 9, drop: 'before' })
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  assert.equal(await page.getByText(/Unpaid|Paying/).count(), 0)
})

test('an order is found, cancelled with the member’s own reason, and bought again', async () => {
  const member = await signInWithUnpaid([7011])
  const { page, open } = member
  await open('/pages/mall/tbGlobal/TbGlobalSearchList')
  // Spaces alone bring up a message and send no request.
  await page.getByRole('textbox').fill('  ')
  await page.getByRole('button', { name: 'Search' }).click()
  await page.getByRole('alertdialog').getByText('OK', { exact: true }).click()
  assert.deepEqual(await sent(member, 'overseas-order-query2'), [])

  await page.getByRole('textbox').fill('  P7011  ')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Cancel', exact: true }).click()
  // The spaces around the number are gone, and the blank search hasn't added an entry.
  assert.deepEqual(await sent(member, 'overseas-order-query2'), [
    { keyWord: 'P7011', pageNo: 0, pageSize: 5 },
  ])
  await page.getByRole('radio', { name: 'Other' }).click()
  await page.getByPlaceholder('Enter reason').fill('Found it at home')
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByText('Cancelled').waitFor()
  const [{ purchaseId, cancelReason, remark }] = await sent(member, 'order-cancel')
  assert.deepEqual([purchaseId, cancelReason, remark], ['P7011', 'Other', 'Found it at home'])

  await page.getByRole('button', { name: 'Buy Again' }).click()
  await page.getByText('Checkout(1)').waitFor()
  // The texts of the order are Chinese, and a reloaded tab has lost their translations.
  await page.reload()
  for (const text of ['Sunny Day Household', 'Folding desk lamp', 'warm light'])
    await page.getByText(text, { exact: true }).waitFor()
})

test('goods are tracked to the warehouse, returned and refunded', async () => {
  const member = await signInWithUnpaid([])
  const { page, dev, open } = member
  await dev('/dev/purchases/ship', { purchaseId: 'P7012', waybill: 'SF7012' })
  await open(orderList)
  await page.getByRole('button', { name: 'More', exact: true }).first().click()
  await page.getByText('Logistics information').click()
  await page.getByText('In transit').waitFor()
  // The waybill links the parcel to the order shipped above, so the same one must be used.
  await dev('/dev/parcels/arrive', { waybill: 'SF7012', weight: 400 })
  await open(orderPage(7012))
  await page.getByText('The warehouse has received the parcel').waitFor()

  await page.getByRole('button', { name: 'Refund', exact: true }).click()
  await page.getByText('Refund Reason').click()
  await page.getByText('It arrived damaged').click()
  // The form itself turns down 80: the count of submissions below is still 1 after 50 has been
  // sent.
  await page.getByRole('textbox', { name: 'Refund Amount' }).fill('80')
  await page.getByText('Submit', { exact: true }).click()
  await page.getByText('Please enter amount').waitFor()
  await page.getByRole('textbox', { name: 'Refund Amount' }).fill('50')
  await dev('/dev/fault', { path: 'refund-order-submit', drop: 'after' })
  await page.getByText('Submit', { exact: true }).click()
  await page.getByText(/Waiting for seller approval/).waitFor()
  assert.equal(await page.getByRole('button', { name: 'Refund', exact: true }).count(), 0)
  assert.equal((await sent(member, 'refund-order-submit')).length, 1)

  // The balance is read before the approvals, so that the last line can tell what the refund
  // added.
  const { id, balance } = await newestRefund(member)
  // The first approval allows the return. The second, below, confirms that the goods have come
  // back and completes the refund.
  await dev('/dev/review', { id, approve: true })
  await dev('/dev/fault', { path: 'logistics-order-render', body: { success: false } })
  await open(`/pages/mall/order/OrderDetailTbGlobalRefundDetail?refundId=${id}`)
  await page.getByText('Waiting for buyer to return goods').waitFor()
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('Logistics Company').click()
  await page.getByText('SF Express').click()
  await page.getByRole('textbox', { name: 'Tracking Number' }).fill('SF99')
  await page.getByText('Submit', { exact: true }).click()
  await page.getByText('Waiting for seller to confirm receipt').waitFor()
  await dev('/dev/review', { id, approve: true })
  await page.reload()
  await page.getByText('Refund successful').waitFor()
  // The refund: 50 yuan and their share of the commission, in Taiwan dollars.
  assert.equal(Math.round((await newestRefund(member)).balance - balance), 237)
})
