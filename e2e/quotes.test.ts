/*
 * Uses two tools as a visitor who hasn't signed in: the shipping calculator and the check of
 * whether goods may be shipped. Both are tested through their screens, the calculator also through
 * the request that it sends.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a visitor calculates shipping prices and opens a route', async () => {
  const { page, open, dev } = await visit()
  await open('/pages/collectiveTransport/ShippingQuotes')
  await page.getByText('Please select').click()
  await page.getByText('Taiwan', { exact: false }).last().click()
  // The unit is dropped: 2.5kg becomes the number 2.5, shown as 2.50KG and sent as `weight`.
  await page.getByLabel('Actual Weight').fill('2.5kg')
  await page.getByText('Total weight: 2.50KG').waitFor()
  await page.getByText('Start Calculate').click()
  await page
    .getByLabel(/^Details/)
    .first()
    .click()
  await page.getByText('Billing range').waitFor()
  const [call] = await dev('/dev/calls?path=calList')
  assert.deepEqual(call.body, { warehouseCode: '', countryCode: 'TW', weight: 2.5 })
})

test('a visitor checks whether goods may be shipped', async () => {
  const { page, open } = await visit()
  await open('/pages/mall/checkSendPackage/new')
  // With no category entered, a message asks for it.
  await page.getByText('One-click query').click()
  await page.getByText(/Please input/).waitFor()
  await page.getByLabel('Package category').fill('cable')
  await page.getByText('One-click query').click()
  await page.getByText('Query', { exact: true }).first().click()
  await page.getByText('I want to send「cable」').waitFor()
  await page.getByText('allow✓').first().waitFor()
})
