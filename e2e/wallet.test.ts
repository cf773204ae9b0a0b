/*
 * Takes members through recharging their balance: choosing or typing an amount, picking a way to
 * pay and confirming. Each test signs in, sets any fault before the request it should hit, and
 * then compares the screen with the `mallOrder` requests recorded by the server. Those come in
 * steps, from `confirmOrder` through `createOrder` to `paymentOrder`, and the tests look at the
 * step that matters to them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a member recharges the balance and finds the recharge in the records', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByText('6507.6').waitFor()
  await page.getByLabel('Please enter custom amount').fill('-3')
  await page.getByText('Confirm Recharge').click()
  await page.getByText('Please input Total price').waitFor()
  // The shorter path covers the confirm, create and payment requests alike, so a negative amount
  // must not start any of them.
  assert.equal((await dev('/dev/calls?path=mallOrder')).length, 0)

  await page.getByLabel('Please enter custom amount').fill('1,000.5')
  // The typed amount wins over a preset chosen after it: the total stays at NT$1000.5, with the
  // comma read as a thousands separator.
  await page.getByRole('radio', { name: 'NT$2000' }).click()
  await page.getByText('NT$1000.5', { exact: true }).waitFor()
  await page.getByRole('radio', { name: 'NT$500', exact: true }).click()
  // Once the field is empty, the chosen NT$500 counts again.
  await page.getByLabel('Please enter custom amount').fill('')
  await page.getByRole('radio', { name: /alipay/i }).click()
  // A double click must lead to one order only, as the count of `createOrder` requests shows
  // below.
  await page.getByText('Confirm Recharge').dblclick()
  await page.getByText('Done', { exact: true }).click()
  // 6507.6 + 500 = 7007.6.
  await page.getByText('7007.6').waitFor()

  const [confirm] = await dev('/dev/calls?path=mallOrder/confirmOrder')
  assert.equal(confirm.body.param.confirmOrderSkuReqDTOList[0].buyAmount, 500)
  const created = await dev('/dev/calls?path=mallOrder/createOrder')
  assert.equal(created.length, 1)
  const [payment] = await dev('/dev/calls?path=mallOrder/paymentOrder')
  assert.equal(payment.body.param.terminal, 'h5')
  assert.match(payment.body.param.successUrl, /\/static\/html\/app_pay_success\.html\?closeWb=true$/)

  await page.getByText('Details', { exact: true }).click()
  await page.getByText('+500').first().waitFor()
})

test('an amount that is typed with an input method is sent as it was typed', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByLabel('Please enter custom amount').click()
  // Playwright's own keyboard doesn't compose text, so the input method is imitated over the
  // DevTools protocol, which needs a Chromium browser.
  const devtools = await page.context().newCDPSession(page)
  // Each step replaces the unfinished text with a longer one, and `insertText` then commits it. A
  // field that rewrote its value halfway could lose or double digits. The full-width digits must
  // arrive as the number 125.
  for (const text of ['１', '１２', '１２５'])
    await devtools.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    })
  await devtools.send('Input.insertText', { text: '１２５' })
  await page.getByText('NT$125', { exact: true }).waitFor()
  await page.getByRole('radio', { name: /alipay/i }).click()
  await page.getByText('Confirm Recharge').click()
  await page.getByText('Done', { exact: true }).click()
  const [confirm] = await dev('/dev/calls?path=mallOrder/confirmOrder')
  assert.equal(confirm.body.param.confirmOrderSkuReqDTOList[0].buyAmount, 125)
})

test('a recharge is not sent again when its response is lost, and the member sees an error', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByRole('radio', { name: /alipay/i }).click()
  // The request reaches the server but its answer doesn't come back. Sending it again could create
  // a second order, so the count must stay at one.
  await dev('/dev/fault', { path: 'mallOrder/createOrder', drop: 'after' })
  await page.getByText('Confirm Recharge').click()
  await page.getByText(/Network error/).waitFor()
  assert.equal((await dev('/dev/calls?path=mallOrder/createOrder')).length, 1)
})

test('a recharge is in the shop’s currency although the shop’s record first failed to load', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await dev('/dev/shop', { defaultCurrencyCode: 'MYR' })
  // The currency comes with the shop's record. As that fails at first, the amounts must not stay
  // in a fallback currency after "Retry".
  await dev('/dev/fault', { path: 'queryDealerShop', body: { success: false }, times: 2 })
  await open('/pages/userPages/recharge/index')
  await page.getByText('Retry').last().click()
  await page.getByRole('radio', { name: /alipay/i }).waitFor()
  await page.getByRole('radio', { name: 'MYR500', exact: true }).waitFor()
})

test('a shop without a recharge item still accepts bank transfers', async () => {
  const { page, open, dev, signIn } = await visit()
  await signIn()
  await dev('/dev/fault', { path: 'mallGoods/itemSpuDetail', body: { success: false } })
  await open('/pages/userPages/recharge/index')
  await page.getByRole('radio', { name: 'Bank card payment' }).click()
  // `count()` doesn't wait. The click above has already waited for the payment options to appear,
  // so a count of zero means something here.
  assert.equal(await page.getByRole('radio', { name: /alipay/i }).count(), 0)
  await page.getByText('Confirm Recharge').click()
  await page.getByText('Submit Recharge').waitFor()
})
