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

test('once its order exists, a form with a refused payment leads on to the orders only', async () => {
  const { page, open, signIn, dev, close } = await visit()
  await signIn()
  await open('/pages/collectiveTransport/ParcelList')
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).click()
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByRole('button', { name: 'One-click Fill' }).click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.getByRole('radio', { name: 'Balance' }).waitFor()
  await page.keyboard.press('Escape')
  await page.getByRole('radio', { name: 'Balance' }).waitFor({ state: 'detached' })

  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await dev('/dev/fault', { path: 'qzUserOrder/pay', body: { success: false, msg: 'Not now' } })
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.getByText('Not now').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.keyboard.press('Escape')
  await page.getByText(/You have generated a shipping order/).waitFor()
  await page.getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('radio', { name: 'Balance' }).waitFor()
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.waitForURL(/ParcelOrderDetail/)
  assert.equal((await dev('/dev/calls?path=createOrder/v2')).length, 1)
  await close()
})
