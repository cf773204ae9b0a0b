/*
 * Works through the member's order list: paying a purchase order, cancelling a purchase request
 * and a 1688 order, and opening a refund. Where a test needs particular orders, it puts them into
 * the mock server before the screen opens. After acting on the page, it reads the logged requests
 * to see what was sent and how often. Two of the tests drop a reply after the server has done the
 * work, so the app has to discover the result instead of sending the request again.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const listPath = '/pages/mall/center/WaitPayList'

const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

test('a purchase request and a purchase order with the same id are both listed, and the order is paid once', async () => {
  const member = await visit()
  const { page, dev, signIn, open } = member
  // The two records come from separate collections and share the id 7011. A list keyed by id alone
  // would lose one of them.
  await dev('/dev/data', {
    purchaseOrders: [{ id: 7011, orderStatus: 'WAIT_BUYER_P', status: 0 }],
    waitPayOrders: [
      { id: 7011, memberId: 501, orderSource: '1', status: 0, itemTitle: 'Blue tent', waitPayMoney: '12.5' },
    ],
  })
  await signIn()
  await open(listPath)
  await page.getByRole('tab', { name: 'Pending Payment' }).click()
  await page.getByText('Blue tent').waitFor()
  // The server books the payment and only the reply is lost, so a second `batchPay` would be a
  // second attempt to pay a settled order.
  await dev('/dev/fault', { path: 'batchPay', drop: 'after' })
  await page.getByRole('button', { name: 'Pay Order' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Payment successful').waitFor()
  // The order has to leave this tab and turn up under Paid, so the success message alone is not
  // enough.
  await page.getByText('Purchase Order ID P7011').waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: 'Paid' }).click()
  await page.getByText('Purchase Order ID P7011').waitFor()
  assert.equal((await sent(member, 'batchPay')).length, 1)
})

test('a member cancels a purchase request with a reason', async () => {
  const member = await visit()
  const { page, signIn, open } = member
  await signIn()
  await open(`${listPath}?platformType=1`)
  await page.getByRole('button', { name: 'Cancel Order' }).click()
  await page.getByText('Wrong warehouse address').waitFor()
  await page.getByText('Wrong warehouse address').click()
  await page.getByText('Remark: Wrong warehouse address').waitFor()
  const [{ param }] = await sent(member, 'closeWaitPayOrder')
  // The request moves from status 0 to 3. The item title is sent under both names, and
  // `orderSource` must be absent from the body.
  assert.deepEqual(
    [param.oldStatus, param.status, param.remark, param.title === param.itemTitle, param.orderSource],
    [0, 3, 'Wrong warehouse address', true, undefined],
  )
})

test('1688 orders are cancelled with a reason or paid, and a refund opens its details', async () => {
  const member = await visit()
  const { page, dev, signIn, open } = member
  // The id is also the day of the month, so it must be a single digit. Order 2 is the newer one
  // and is listed first. Money is in hundredths of a yuan: 5000 is ¥50.
  const order = (id: number) => ({
    id,
    memberId: 501,
    orderId: `W${id}`,
    outerOrderId: `88${id}`,
    orderIdAlibaba: `A${id}`,
    status: '0',
    payStatus: 0,
    orderStatus: 'waitbuyerpay',
    createTime: `2026-01-0${id} 10:00:00`,
    orderCreateTime: `2026-01-0${id} 10:00:00`,
    purchaseMoney: 5800,
    orderMoney: 6050,
    detailResults: [{ title: 'Hammer', quantity: 5, purchaseMoney: 5000 }],
  })
  // Removes the preset orders, so that positions such as `first()` and `nth(1)` refer to the two
  // orders added below.
  await dev('/dev/clear', ['alibabaOrders'])
  await dev('/dev/data', {
    alibabaOrders: [order(1), order(2)],
    refunds: [{ id: 31, memberId: 501, itemTitle: 'Red kettle', refundFee: 5000, refundStatus: 20 }],
  })
  await signIn()
  await open(`${listPath}?platformType=4`)
  const cancel = page.getByRole('button', { name: 'Cancel Order' })
  await cancel.first().click()
  await page.getByText('Other reason').click()
  await dev('/dev/fault', { path: 'alibabaTradeCancel', drop: 'after' })
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Cancelled successfully').waitFor()
  // The button is disabled as soon as the cancellation succeeds, even before the list is updated.
  // Once it is, a single Cancel Order button remains and `nth(1)` matches nothing.
  assert.equal(await cancel.first().isDisabled(), true)
  await cancel.nth(1).waitFor({ state: 'detached' })
  assert.deepEqual(
    (await sent(member, 'alibabaTradeCancel')).map(({ param }) => param),
    [{ webSite: '1688', tradeID: 'A2', cancelReason: 'Other reason', remark: 'Other reason' }],
  )
  const question = page.getByRole('alertdialog')
  await page.getByText('Hammer').last().click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  // Declining must send nothing, which is why `PreparePay` is expected only once below, from the
  // later confirmation on the list.
  await question.getByText('Cancel', { exact: true }).click()
  await page.goBack()
  await page.getByRole('button', { name: 'Pay Order' }).click()
  // Unlike the total on the order card, the amount to pay includes the commission.
  await question.getByText('Confirm to pay current order: NT$273').waitFor()
  await question.getByText('OK').click()
  await cancel.waitFor({ state: 'detached' })
  assert.deepEqual(
    (await sent(member, 'PreparePay')).map(({ param }) => param),
    [{ orderId: 'A1', payAmount: 6050, payChannel: null }],
  )

  await page.getByRole('tab', { name: 'Taobao' }).click()
  await page.getByRole('tab', { name: 'After Sales' }).click()
  await page.getByText('Refund：¥50').waitFor()
  await page.getByRole('button', { name: 'View' }).click()
  await page.waitForURL(/RefundDetail\?refundId=31/)
})
