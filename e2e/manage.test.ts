/*
 * Walks through the purchasing tabs and the parcel screens in a real browser, first with a mall
 * and then without one. `visit` supplies the page together with `dev`, which changes shop settings
 * or replaces a back-end response during a test. The tests then compare the counts and weights on
 * the screen with that data.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

/**
 * Builds a parcel that may be shipped from QVYT-GZ. `grossWeight` is in grams: 1500 is shown as
 * 1.5 KG.
 */
const inStorage = (id: number, grossWeight: number) => ({
  id,
  memberPackageNo: `HT${id}`,
  firstWaybillNo: `AB${id}`,
  packageStatus: '120',
  warehouseCode: 'QVYT-GZ',
  grossWeight,
})

test('purchase orders with parcels, parcels and shipping orders are tabs of one screen', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  await open('/')
  await open('/pages/tabBar/mall/UmpAppTabs')
  await page.getByRole('heading', { name: 'OrderPackage(12)' }).waitFor()

  // A purchase order can be selected once all its parcels have arrived.
  const tabs = page.getByRole('tab').filter({ visible: true })
  await tabs.filter({ hasText: 'Not arrived(2)' }).click()
  await page.getByRole('checkbox', { name: 'Wanderer Bags' }).waitFor()
  assert.ok(await page.getByRole('checkbox', { name: 'Wanderer Bags' }).isDisabled())
  await tabs.filter({ hasText: 'Arrived(10)' }).click()
  await page.getByRole('checkbox', { name: 'Stride Shoes & Wear' }).click()
  await page.getByText('2 Piece').waitFor()
  await page.getByText('Total weight 2.46 KG').waitFor()

  // The mall returns all parcels of an order, but only those in storage in the requested warehouse can be shipped.
  const parcels = [
    inStorage(1, 1500),
    { ...inStorage(2, 700), packageStatus: '110' },
    { ...inStorage(3, 700), packageStatus: '900' },
    { ...inStorage(4, 700), warehouseCode: 'QVYT-SZ' },
  ]
  const list = [{ id: 1, purchaseId: 'P1', qzOrderPackageRespDTOList: parcels }]
  // From now on the order holds four parcels, but parcels 2 and 3 fail on their status and parcel
  // 4 on its warehouse. That leaves 1 piece of 1500 g.
  await dev('/dev/fault', { path: 'overSeasOrderPackagePageList', body: { success: true, data: { list } } })
  await page.getByRole('checkbox', { name: 'Select All' }).click()
  await page.getByText('1 Piece').waitFor()
  await page.getByText('Total weight 1.5 KG').waitFor()

  // The pattern is anchored because a plain `Package` would also match the tab `OrderPackage`.
  await tabs.filter({ hasText: /^Package$/ }).click()
  await page.getByRole('heading', { name: 'Package(12)', exact: true }).waitFor()
  await tabs.filter({ hasText: /^Order$/ }).click()
  await tabs.filter({ hasText: 'All(6)' }).waitFor()
  // The tabs share one URL, and Back leaves the screen from any of them.
  await page.reload()
  // The reload returns to the first tab, since the shared URL doesn't say which one was open.
  await page.getByRole('heading', { name: 'OrderPackage(12)' }).waitFor()
  await tabs.filter({ hasText: /^Order$/ }).click()
  await page.getByRole('button', { name: 'Back' }).filter({ visible: true }).click()
  await page.waitForURL(/apph5\/?$/)
})

test('a shop without a mall, support channels and a currency symbol has no dead ends', async () => {
  const { page, dev, open, signIn } = await visit()
  await dev('/dev/shop', { mallApiUrl: '', clientConfigs: [], defaultCurrencyCode: 'MYR' })
  await signIn()
  await open('/pages/collectiveTransport/PackageManage')
  await page.getByRole('heading', { name: 'Package(12)', exact: true }).waitFor()
  const tabs = page.getByRole('tab').filter({ visible: true })
  // `count` doesn't wait, so the heading above must have appeared first.
  assert.equal(await tabs.filter({ hasText: 'OrderPackage' }).count(), 0)
  await tabs.filter({ hasText: /^Order$/ }).click()
  // Without a symbol, the currency code stands before the amount.
  await page.getByText('MYR142.5', { exact: true }).waitFor()
  await open('/pages/userPages/client/ClientPage')
  await page.getByText('No data currently').waitFor()
  // The main frame counts as one, so no support chat is embedded.
  assert.equal(page.frames().length, 1)
})
