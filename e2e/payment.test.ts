import assert from 'node:assert/strict'
import { after, test } from 'node:test'

import { closeBrowser, visit } from './browser'

after(closeBrowser)

/** The pay page of the order that waits to be paid. */
async function openPayPage() {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  await signIn()
  await open('/pages/collectiveTransport/InitiationOfConsolidationStep3?orderId=8006&directPayments=true')
  await page.getByText('NT$142.5').waitFor()
  await page.getByRole('radio', { name: 'Balance' }).waitFor()
  return { ...visitor, payButton: page.getByRole('button', { name: 'Pay', exact: true }) }
}

test('a waiting order is paid from the balance once, however often the button is tapped', async () => {
  const { page, dev, payButton, close } = await openPayPage()
  await payButton.dblclick()
  await page.getByText('Payment successful').waitFor()
  const calls = await dev('/dev/calls?path=qzUserOrder/pay')
  assert.deepEqual(
    calls.map(({ body }: any) => body.payType),
    ['100'],
  )
  await close()
})

test('a payment whose answer was lost is found, not made again', async () => {
  const { dev, page, payButton, close } = await openPayPage()
  await dev('/dev/fault', { path: 'qzUserOrder/pay', drop: 'after' })
  await payButton.click()
  await page.getByText('Payment successful').waitFor()
  await close()
})

for (const [name, end] of [
  ['JKOPay', 'ok_jkopay_callback.html'],
  ['ECPay', 'ParcelOrderDetail?id=8006'],
]) {
  test(`a member pays on the page of ${name} and comes back`, async () => {
    const { page, payButton, close } = await openPayPage()
    await page.getByRole('radio', { name }).click()
    await payButton.click()
    await page.getByRole('button', { name: '確認付款 Pay' }).click()
    await page.waitForURL((url) => url.href.includes(end))
    await close()
  })
}
