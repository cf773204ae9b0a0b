/*
 * Pays shipping orders in a browser and checks both what the screens show and which requests the
 * server recorded. Two helpers bring a visitor to the point of paying: one opens the payment
 * screen of an existing order, the other fills a consolidation form for a new one. Tests then use
 * `dev` to change data or to delay, drop or replace responses, and to read the recorded calls.
 * Faults are set after sign-in and shortly before the action that should meet them, so that
 * earlier requests don't use them up.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

/** Opens the payment screen of the unpaid shipping order. */
async function openPaymentScreen() {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  await signIn()
  await open('/pages/collectiveTransport/InitiationOfConsolidationStep3?orderId=8006&directPayments=true')
  await page.getByText('NT$142.5').waitFor()
  await page.getByRole('radio', { name: 'Balance' }).waitFor()
  // Without `exact`, the name would also match as a part of longer ones, such as Pay Order or
  // Paying.
  return { ...visitor, payButton: page.getByRole('button', { name: 'Pay', exact: true }) }
}

test('a double click pays an order from the balance once', async () => {
  const { page, dev, payButton } = await openPaymentScreen()
  // The two clicks follow each other at once, so the screen has to ignore the second while the
  // first is handled. A second request would make the list below ['100', '100'].
  await payButton.dblclick()
  await page.getByText('Payment successful').waitFor()
  const calls = await dev('/dev/calls?path=qzUserOrder/pay')
  assert.deepEqual(
    calls.map(({ body }: any) => body.payType),
    ['100'],
  )
})

test('an order can be paid although the shop has no payment methods for its country', async () => {
  const { page, dev, payButton } = await openPaymentScreen()
  // None of these methods lists the order's country: they get 日本, the order 中國臺灣. The screen has
  // to offer some of them regardless.
  const ids = [100, 400, 500, 600, 700, 900, 1000, 1200]
  await dev('/dev/data', {
    payMethods: ids.map((id) => ({ id, countries: ['日本'] })),
    orders: [{ id: 8006, country: '', countryCode: '中國臺灣' }],
  })
  await page.reload()
  await page.getByRole('radio', { name: 'Alipay' }).waitFor()
  // `count` doesn't wait, hence the wait for Alipay before it. Three choices remain for the eight
  // ids.
  assert.equal(await page.getByRole('radio').count(), 3)
  await payButton.click()
  await page.getByText('Payment successful').waitFor()
})

test('a payment is found when its response is lost', async () => {
  const { dev, page, payButton } = await openPaymentScreen()
  // The payment is carried out, but its response never arrives, so the app has to learn of the
  // success in another way.
  await dev('/dev/fault', { path: 'qzUserOrder/pay', drop: 'after' })
  await payButton.click()
  await page.getByText('Payment successful').waitFor()
})

test('a member who declines a higher price sees it in all places', async () => {
  const { page, dev, payButton } = await openPaymentScreen()
  // The new price is for 5.5 kg at 88 per kg, instead of 1.5 kg at 95.
  await dev('/dev/orders/payable', { orderCode: '8006', weight: 5200 })
  // The screen still holds the old price of 1.5 × 95 = 142.5. Pressing Pay brings up the new one,
  // 5.5 × 88 = 484, and lets the member decide first.
  await payButton.click()
  await page
    .getByText(/NT\$484/)
    .first()
    .waitFor()
  await page.getByRole('button', { name: 'Cancel' }).click()
  for (const text of ['5.50 KG', 'Billing: 5.50 KG', '484 NT$', 'NT$484']) {
    await page.getByText(text, { exact: true }).first().waitFor()
  }
  assert.equal(await page.getByText('142.5').count(), 0)
  assert.equal((await dev('/dev/calls?path=qzUserOrder/pay')).length, 0)
})

test('a balance that failed to load can be loaded again on the payment screen', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  // Meant for the first balance request of the page. Nothing lifts the fault later, so the test
  // counts on Retry getting a normal response.
  await dev('/dev/fault', { path: 'fundInfo/queryByUserId', body: { success: false } })
  await open('/pages/collectiveTransport/InitiationOfConsolidationStep3?orderId=8006&directPayments=true')
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('NT$6507.6').waitFor()
})

// `name` is the label of the payment method, `end` a part of the URL to which the member returns
// after paying.
for (const [name, end] of [
  ['JKOPay', 'ok_jkopay_callback.html'],
  ['ECPay', 'ParcelOrderDetail?id=8006'],
]) {
  test(`a member pays on the payment page of ${name} and returns`, async () => {
    const { page, payButton } = await openPaymentScreen()
    await page.getByRole('radio', { name }).click()
    await payButton.click()
    await page.getByRole('button', { name: '確認付款 Pay' }).click()
    await page.waitForURL((url) => url.href.includes(end))
  })
}

test('a browser that can’t open tabs leads to the Taobao store, and Back leads to the order', async () => {
  const { page, url, open, dev, payButton } = await openPaymentScreen()
  const store = JSON.stringify({ taobaoShopLink: `${url}/storage/market/taobao/cart/index.html` })
  await dev('/dev/data', { payMethods: [{ id: 500, otherConfigJson: store }] })
  await page.reload()
  // Imitates a blocked tab, for which `window.open` returns null. The replacement lives in the
  // current document and is lost on a reload, so it is made again below.
  await page.evaluate(() => void (window.open = () => null))
  await page.getByRole('radio', { name: 'Taobao transfer' }).click()
  await payButton.click()
  const openStore = page.getByRole('button', { name: 'Confirm Jump' })
  await openStore.waitFor()
  // Browsers may discard and reload a tab after the member has left for the store's app.
  await page.reload()
  await page.evaluate(() => void (window.open = () => null))
  await openStore.click()
  await page.waitForURL(/market\/taobao/)
  await page.goBack()
  await page.getByText('Payment being confirmed').waitFor()
  const steps = page.getByRole('button', { name: 'Taobao Payment Steps' })
  await steps.click()
  await openStore.waitFor()
  // The order has been paid by bank transfer on another device, and must not be paid in the store as well.
  await dev('/dev/data', { orders: [{ id: 8006, payType: '400' }] })
  await open('/pages/collectiveTransport/ParcelOrderDetail?id=8006')
  await page.getByText('Payment being confirmed').waitFor()
  // The locator is evaluated anew on the current page. The wait above it matters, as a page that
  // is still empty would have no such button either.
  assert.equal(await steps.count(), 0)
})

test('Back closes the payment steps of the Taobao store and shows the order under its own URL', async () => {
  const { page, payButton } = await openPaymentScreen()
  await page.getByRole('radio', { name: 'Taobao transfer' }).click()
  await payButton.click()
  await page.getByRole('button', { name: 'Confirm Jump' }).waitFor()
  await page.goBack()
  await page.getByText('Payment being confirmed').waitFor()
  // The URL has to be that of the order, or a reload would open the payment screen again.
  await page.waitForURL(/ParcelOrderDetail\?id=8006/)
})

test('after a payment, no screen shows the order as unpaid although reloading fails', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/collectiveTransport/ParcelOrderList')
  const pay = page.getByRole('button', { name: 'Pay', exact: true })
  await pay.waitFor()
  await page.getByRole('button', { name: 'Details' }).first().click()
  await page.getByRole('button', { name: 'Pay Order' }).click()
  await page.getByRole('radio', { name: 'Bank transfer' }).click()
  // The delay keeps the payment open long enough to set the faults below. Set earlier, they would
  // hit the queries that open the order; set later, the reload could succeed.
  await dev('/dev/fault', { path: 'pay/v2', delay: 1000 })
  const payment = page.waitForRequest(/pay\/v2/)
  // The list screen may still be in the document with a button of the same name, so the last match
  // is the one to press.
  await pay.last().click()
  await payment
  for (const path of ['queryOrderById', 'queryOrdersOnPage']) {
    await dev('/dev/fault', { path, times: 9, drop: 'before' })
  }
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  await page.goBack()
  // The list is there again, so the count below isn't zero just because nothing is shown.
  await page.getByRole('button', { name: 'Details' }).first().waitFor()
  assert.equal(await pay.count(), 0)
})

test('a payment that is confirmed late removes "Pay Order" from the open screen', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  const orderResponse = page.waitForResponse(/queryOrderById/)
  await open('/pages/collectiveTransport/ParcelOrderDetail?id=8006')
  const unpaidOrder = await (await orderResponse).json()
  const payOrder = page.getByRole('button', { name: 'Pay Order' })
  await payOrder.click()
  await page.getByRole('radio', { name: 'Alipay' }).click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.getByRole('button', { name: 'Done' }).waitFor()
  // The first query from here on gets the old unpaid order, and the next ones fail. "Pay Order"
  // therefore appears once more, and has to go when the payment is confirmed, without a fresh copy
  // of the order.
  await dev('/dev/fault', { path: 'queryOrderById', body: unpaidOrder })
  await dev('/dev/fault', { path: 'queryOrderById', times: 9, drop: 'before' })
  await page.getByRole('button', { name: 'Done' }).click()
  await payOrder.waitFor()
  await page.getByText('Payment successful').waitFor()
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  assert.equal(await payOrder.count(), 0)
})

/** Opens the payment sheet of a consolidation form with one parcel. */
async function openPaySheet() {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  await signIn()
  await open('/pages/collectiveTransport/ParcelList')
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).click()
  await page.getByRole('button', { name: 'Submit' }).click()
  const openSheet = async () => {
    await page.getByRole('button', { name: 'One-click Fill' }).click()
    await page.getByRole('button', { name: 'Pay', exact: true }).click()
    await page.getByRole('radio', { name: 'Balance' }).waitFor()
  }
  await openSheet()
  const next = page.getByRole('button', { name: 'Next Step' })
  const sent = async (path: string) => (await visitor.dev(`/dev/calls?path=qzUserOrder/${path}`)).length
  return { ...visitor, openSheet, next, sent }
}

test('a new order is paid on a provider’s payment page, from which Back leads to the order', async () => {
  const { page, next, sent } = await openPaySheet()
  await page.getByRole('radio', { name: 'ECPay' }).click()
  await next.click()
  const payHere = page.getByRole('button', { name: '確認付款 Pay' })
  await payHere.waitFor()
  await page.goBack()
  await page.getByRole('button', { name: 'Pay Order' }).waitFor()
  // Going forward returns to the same payment page, and paying there must settle the order that
  // exists already. A second createOrder call would show in the count below.
  await page.goForward()
  await payHere.click()
  await page.waitForURL(/ParcelOrderDetail\?id=\d+&backindex/)
  await page.getByText('Paid', { exact: true }).waitFor()
  assert.equal(await sent('createOrder/v2'), 1)
})

test('after a failed payment, the form warns before it is left and pays the order that it has created', async () => {
  const { page, dev, next, sent } = await openPaySheet()
  // Closing the sheet before an order exists brings no warning. It opens again below without being
  // filled anew.
  await page.keyboard.press('Escape')
  await page.getByRole('radio', { name: 'Balance' }).waitFor({ state: 'detached' })

  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  // The order is created before its payment is refused. From then on the form has to lead back to
  // this order instead of creating another.
  await dev('/dev/fault', { path: 'qzUserOrder/pay', body: { success: false, msg: 'Not now' } })
  await next.click()
  await page.getByText('Not now').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  // Both ways of leaving must warn. They are functions, so that the second isn't carried out until
  // the first warning is gone.
  for (const leave of [() => page.keyboard.press('Escape'), () => page.goBack()]) {
    await leave()
    await page.getByText(/You have generated a shipping order/).waitFor()
    await page.getByRole('button', { name: 'Cancel' }).click()
    await page.getByText(/You have generated a shipping order/).waitFor({ state: 'detached' })
  }
  await next.click()
  await page.waitForURL(/ParcelOrderDetail/)
  assert.equal(await sent('createOrder/v2'), 1)
})

test('a member who reloads the tab during a payment finds the order, and pays it once', async () => {
  const { page, dev, next, sent } = await openPaySheet()
  // Eight seconds leave room for the reload and for the Paying button to be seen before the
  // payment ends.
  await dev('/dev/fault', { path: 'qzUserOrder/pay', delay: 8000 })
  const paying = page.waitForRequest(/qzUserOrder\/pay/)
  await next.click()
  // The request must have left the browser, or the reload would come before any payment had begun.
  await paying
  await page.reload()
  await page.getByRole('button', { name: 'Pay Order' }).click()
  await page.getByRole('button', { name: 'Paying' }).waitFor()
  await page.getByText('Payment successful').waitFor()
  assert.equal(await sent('pay/v2'), 1)
})

test('an existing order to another receiver is not paid in place of the one in the form', async () => {
  const { page, dev, next, openSheet, sent } = await openPaySheet()
  const [{ body: quoteRequest }] = await dev('/dev/calls?path=queryOrderPayAmount')
  // The second address is in the same place as the first, so the two differ in the receiver and
  // not in the destination.
  const other = {
    country: quoteRequest.country,
    province: quoteRequest.province,
    city: quoteRequest.city,
    cardType: '1',
    cardNo: 'A123456789',
    userMobile: '0922333444',
  }
  await dev('/dev/data', {
    addresses: [{ id: 77, addressId: 77, addressType: 0, auditStatus: 1, userRealname: '陳大文', ...other }],
  })
  // The order is created on the server, but the page is reloaded before it can learn of it.
  await dev('/dev/fault', { path: 'createOrder/v2', drop: 'after', delay: 500 })
  const creating = page.waitForRequest(/createOrder/)
  await next.click()
  await creating
  await page.reload()
  await page.getByText('0912345678').first().click()
  await page.getByText('陳大文').click()
  await page.getByText(/packages, Total NT\$[1-9]/).waitFor()
  await openSheet()
  await next.click()
  await page.getByText(/These parcels are already in your order JY/).waitFor()
  await page.getByRole('button', { name: 'Details' }).click()
  await page.waitForURL(/ParcelOrderDetail/)
  await page.getByRole('button', { name: 'Pay Order' }).waitFor()
  assert.equal(await sent('pay/v2'), 0)
})

test('no order is sent to an address that has been corrected on another device', async () => {
  const { page, dev, next, sent } = await openPaySheet()
  await dev('/dev/data', { addresses: [{ id: 501, userMobile: '0955666777' }] })
  // The slow address query gives a form that doesn't wait for it time to send the order, which the
  // last count would reveal.
  await dev('/dev/fault', { path: 'addressManage/pageList', delay: 1500 })
  await next.click()
  await page.getByText('Your shipping address has changed. Please check it before you go on').waitFor()
  await next.waitFor({ state: 'detached' })
  assert.equal(await sent('createOrder/v2'), 0)
})

test('a member who leaves while an order is created sees its number and can pay later', async () => {
  const { page, dev, next, sent } = await openPaySheet()
  await dev('/dev/fault', { path: 'createOrder/v2', delay: 1500 })
  const creating = page.waitForRequest(/createOrder/)
  await next.click()
  await creating
  await page.goBack()
  await page.getByText('Creating order').waitFor({ state: 'detached' })
  await page.getByText(/Your shipping order JY\d+ has been created and is awaiting payment/).waitFor()
  await page.getByRole('button', { name: 'Details' }).click()
  await page.getByRole('button', { name: 'Pay Order' }).waitFor()
  assert.equal(await sent('pay/v2'), 0)
})
