/*
 * Checks payments against back ends that signal success by `status` 200 alone, where an error code
 * in the body must still count as a failure. Both tests start from the local `visitor()`, which
 * switches the responses, signs in and adds `sent` to count the requests for a path. The counts
 * are read after the final screen has appeared, so they cover the whole flow.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

/** Signs in a member of a shop whose back ends report success by `status` 200 only. */
async function visitor() {
  const visitor = await visit()
  const { dev, signIn } = visitor
  // Comes before the sign-in, so that signing in has to cope with such responses, too.
  await dev('/dev/status', {})
  await signIn()
  const sent = async (path: string) => (await dev(`/dev/calls?path=${path}`)).length
  return { ...visitor, sent }
}

test('a payment with status 200 and an error code has failed', async () => {
  const { page, dev, open, sent } = await visitor()
  await open('/pages/collectiveTransport/ParcelList')
  await page.getByRole('checkbox', { name: /SF1528839904415/ }).click()
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByRole('button', { name: 'One-click Fill' }).click()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.getByRole('radio', { name: 'Balance' }).waitFor()

  // The body contradicts itself on purpose: `status` says success while `code` and `msg` report an
  // error.
  await dev('/dev/fault', { path: 'qzUserOrder/pay', body: { status: 200, code: 0, msg: '余额不足' } })
  const next = page.getByRole('button', { name: 'Next Step' })
  await next.click()
  await page.getByRole('alertdialog').getByRole('button').first().click()
  assert.equal(await page.getByText('Payment successful').count(), 0)

  await next.click()
  await page.waitForURL(/ParcelOrderDetail/)
  await page.getByText('Paid', { exact: true }).waitFor()
  // One order and two payments: the second "Next Step" pays the existing order and doesn't create
  // another.
  assert.deepEqual([await sent('createOrder/v2'), await sent('qzUserOrder/pay')], [1, 2])
})

test('a purchase order is created and paid once', async () => {
  const { page, open, sent } = await visitor()
  await open('/pages/mall/CartList')
  await page.getByRole('checkbox', { name: 'All' }).click()
  await page.getByRole('button', { name: /Next Step/ }).click()
  await page.getByText(/^Checkout/).click()
  await page.getByText('Payment successful').waitFor()
  assert.deepEqual([await sent('order-create2'), await sent('batchPay')], [1, 1])
})
