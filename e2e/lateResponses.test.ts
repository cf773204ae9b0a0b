import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

// Members may leave a screen before its request is finished. They still see the result, but the app must not navigate.

const parcels = '/pages/collectiveTransport/ParcelList'
/** Leaves the browser tab and returns to it. */
const returnToTab = ({ page }: Visit) =>
  page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
const button = ({ page }: Visit, name: string) => page.getByRole('button', { name, exact: true })

test('forecasts are sent once and are listed although the member left before the response', async () => {
  const visitor = await visit()
  const { page, open, signIn, dev } = visitor
  await signIn()
  await open(parcels)
  await page.getByRole('tab', { name: 'Not arrived(2)' }).click()
  await button(visitor, 'Add').click()
  await page.getByLabel('Domestic Waybill No').fill('LATE1')
  await page.getByLabel('Goods Name').fill('Cable')
  await dev('/dev/fault', { path: 'member-package/save', delay: 2500 })
  await button(visitor, 'Submit').click()
  await page.getByRole('button', { name: 'Submitting', disabled: true }).waitFor()
  await page.goBack()
  await page.getByRole('tab', { name: 'Not arrived(3)' }).waitFor()
  await page.getByText('LATE1').waitFor()
  assert.equal((await dev('/dev/calls?path=member-package/save')).length, 1)
})

test('the home screen updates its counts after a late response, and when the browser tab becomes visible again', async () => {
  const visitor = await visit()
  const { page, open, signIn, dev } = visitor
  await signIn()
  await open()
  await button(visitor, '2 On the way').waitFor()
  await button(visitor, 'Forecast').click()
  await page.getByLabel('Domestic Waybill No').fill('LATE2')
  await page.getByLabel('Goods Name').fill('Cable')
  await dev('/dev/fault', { path: 'member-package/save', delay: 2500 })
  await button(visitor, 'Submit').click()
  await page.getByRole('button', { name: 'Submitting', disabled: true }).waitFor()
  await page.goBack()
  await button(visitor, '3 On the way').waitFor()

  await dev('/dev/parcels/arrive', { waybill: 'LATE2', weight: 300 })
  // The client caches responses for three seconds.
  await page.waitForTimeout(3000)
  await returnToTab(visitor)
  await button(visitor, '2 On the way').waitFor()
})

test('a parcel that has arrived while the member was in another browser tab is listed on return, and the selection stays', async () => {
  const visitor = await visit()
  const { page, open, signIn, dev } = visitor
  const parcel = (firstWaybillNo: string, packageStatus: string) => ({
    id: firstWaybillNo,
    firstWaybillNo,
    packageStatus,
    warehouseCode: 'QVYT-GZ',
  })
  await dev('/dev/data', { parcels: [parcel('HERE1', '120'), parcel('AWAY1', '110')] })
  await signIn()
  await open(parcels)
  await page.getByRole('tab', { name: 'Not arrived(3)' }).waitFor()
  await page.getByRole('checkbox', { name: /HERE1/ }).click()
  await page.getByText('1 Piece').waitFor()
  await dev('/dev/parcels/arrive', { waybill: 'AWAY1', weight: 300 })
  // The client caches responses for three seconds.
  await page.waitForTimeout(3000)
  await returnToTab(visitor)
  await page.getByRole('tab', { name: 'Not arrived(2)' }).waitFor()
  await page.getByText('1 Piece').waitFor()
})

test('the late response to a deletion does not close the parcel that the member has opened since', async () => {
  const visitor = await visit()
  const { page, open, signIn, dev } = visitor
  await signIn()
  const forecast = (id: number, itemName: string) => ({
    id,
    firstWaybillNo: `SF${id}`,
    itemName,
    packageStatus: '110',
  })
  await dev('/dev/data', { parcels: [forecast(901, 'Boots'), forecast(902, 'Scarf')] })
  await open(parcels)
  await page.getByRole('tab', { name: /^Not arrived/ }).click()
  await page.getByRole('link', { name: 'Boots' }).click()
  await dev('/dev/fault', { path: 'member-package/cancel', delay: 2000 })
  await button(visitor, 'delete').click()
  const deleted = page.waitForResponse(/member-package\/cancel/)
  await button(visitor, 'Confirm').click()
  await page.goBack()
  await page.getByRole('link', { name: 'Scarf' }).click()
  await page.getByText('SF902').first().waitFor()
  await deleted
  // Waits for side effects of the late response.
  await page.waitForTimeout(300)
  await button(visitor, 'delete').waitFor()
  assert.match(page.url(), /ParcelDetail/)
})

test('a recharge opens no payment page once the member has left the screen', async () => {
  const visitor = await visit()
  const { page, open, signIn, dev } = visitor
  await signIn()
  await open('/pages/userPages/recharge/index')
  await page.getByRole('radio', { name: 'Street payment' }).click()
  await dev('/dev/fault', { path: 'mallOrder/createOrder', delay: 1000 })
  await button(visitor, 'Confirm Recharge').click()
  const created = page.waitForResponse(/mallOrder\/createOrder/)
  await page.getByText('Details', { exact: true }).click()
  await created
  await page.getByText('Balance Record').first().waitFor()
  await page.goBack()
  await button(visitor, 'Confirm Recharge').waitFor()
  assert.equal((await dev('/dev/calls?path=mallOrder/paymentOrder')).length, 0)
})
