/*
 * Checks how the app starts and what its home screen offers to visitors and members. Several tests
 * replace the shop's design or record, or make a request fail or hang, before `open()` loads the
 * home screen. That order matters because these data are requested during the start. The tests
 * then look for the text, button or screen that must appear in spite of the fault. Others change
 * the browser itself, by its language or by removing newer methods.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import type { Language } from '../src/i18n/language'
import { visit } from './browser'

/**
 * The given config is spread last, so it can override the font size.
 */
const text = (config: object) => ({ type: 'textItem', config: { fontSize: 16, ...config } })
const design = (...elements: object[]) => [{ info: {}, elements }]

/**
 * The number 5 is the quantity of the group TOBE_ORDERED, and the home screen must show it as
 * `arrived`. The other figures differ from it, so a mix-up would be visible.
 */
const summary = {
  queryCurrentUserFundInfo: { id: 1, fundBalance: 0 },
  queryCurrentUserCouponInfo: { success: false, totalRecord: 9 },
  queryMemberPackageStatistics: [
    { statsGroupCode: 'TOBE_RECEIVED', packageQty: 2 },
    { statsGroupCode: 'TOBE_ORDERED', packageQty: 5 },
  ],
}

// The placeholder `index.nope` has no value and must leave nothing behind, so the text becomes "In
// 5, out".
test('the home screen shows the shop’s page design with the member’s figures, also from the cache', async () => {
  const { page, dev, open, signIn } = await visit()
  await dev('/dev/design', {
    key: 'home',
    design: design(text({ bindDataKey: 'In ${index.qvClientFundInfo.arrived}, out ${index.nope}' })),
  })
  await dev('/dev/fault', { path: 'queryIndexInfoByH5', times: 9, body: { success: true, data: summary } })
  await signIn()
  await open()
  await page.getByText('In 5, out').waitFor()

  const calls = await dev('/dev/calls?path=activePageList')
  const home = calls.find((call: any) => call.body.url === 'home')
  assert.deepEqual(home.body, { url: 'home', pageNo: 1, pageSize: 1 })
  // The design is requested without the member's token, although the member is signed in.
  assert.equal(home.headers.authorization, undefined)

  // Once the home screen is open, the most used screens are prefetched.
  await page.waitForFunction(
    () => performance.getEntriesByType('resource').some(({ name }) => name.includes('/ConsolidationStep1')),
    undefined,
    { timeout: 8000 },
  )

  // The first visit has filled the cache. Now the design requests are dropped, so after the reload
  // the design can come from there alone, while the figures are still served.
  await dev('/dev/fault', { path: 'activePageList', times: 9, drop: 'before' })
  await page.reload()
  await page.getByText('In 5, out').waitFor()
})

test('the web app starts in each of its languages', async () => {
  // The `Record` type requires an entry for every language, so adding a language without a name
  // here fails the type check.
  const names: Record<Language, string> = { en: 'Home', ja: 'ホーム', 'zh-CN': '首页', 'zh-TW': '首頁' }
  for (const [language, name] of Object.entries(names)) {
    const { page, open } = await visit({ language })
    await open()
    await page.getByRole('tab', { name }).waitFor()
  }
})

test('the web app works in old browsers, which lack some methods and a selector', async () => {
  const { page, open, signIn } = await visit()
  // Removes the methods before the app's scripts run. A browser that doesn't know a selector
  // throws a SyntaxError from `matches`, which the replacement imitates for `:focus-visible`.
  await page.addInitScript(() => {
    Reflect.deleteProperty(Object, 'hasOwn')
    for (const name of ['at', 'findLast', 'findLastIndex']) Reflect.deleteProperty(Array.prototype, name)
    const { matches } = Element.prototype
    Element.prototype.matches = function (selector: string) {
      if (selector.includes(':focus-visible')) throw new SyntaxError(selector)
      // The native method needs the element as its `this`, hence `call`.
      return matches.call(this, selector)
    }
  })
  await signIn()
  await open()
  await page.getByText('Pick parcels to ship together').click()
  await page.getByText('Select All').waitFor()
})

test('prices are in the shop’s currency although the shop’s record first failed to load', async () => {
  const { page, dev, open } = await visit()
  // The first answer for the shop has no data, so the currency becomes known when the shop is
  // requested again.
  await dev('/dev/fault', { path: 'queryDealerShop', body: { success: false } })
  await open()
  await page.getByText('NT$135').first().waitFor()
})

test('the home screen opens without waiting for optional data', async () => {
  const { page, dev, open, signIn } = await visit()
  // These responses take 60 seconds while the tab below has 10 to appear, so the test fails if the
  // start waits for any of them.
  for (const path of ['AppstoreConfig', 'dealerShopDetailByPass', 'userLikes'])
    await dev('/dev/fault', { path, delay: 60_000 })
  await signIn()
  await open()
  await page.getByRole('tab', { name: 'Home' }).waitFor({ timeout: 10_000 })
})

test('a visitor sees the posters and the sign-in screen, and a member signs out on the profile', async () => {
  const { page, dev, open, signIn } = await visit()
  await dev('/dev/shop', { unloginGuidePosters: [{ url: '/apph5/assets/designs/first-shipment.png' }] })
  await open()
  // The dialog may contain more than one Close button, and the last one is clicked.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).last().click()
  await page.getByRole('button', { name: 'Sign in / Register' }).click()
  await page.waitForURL(/loginSon\/qzlogin/)

  await signIn()
  await open()
  await page.getByRole('tab', { name: 'My' }).click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByText('Are you sure you want to logout?').waitFor()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Logout successful').waitFor()
  await page.waitForURL(/loginSon\/qzlogin/)
  // Signing out must also delete the stored token, since leaving the profile alone would keep the
  // member signed in on the next start.
  assert.equal(await page.evaluate(() => window.localStorage.getItem('h5-token')), null)
})

test('the shop’s floating button is above the posters, can be dragged, and opens its link when clicked', async () => {
  const { page, dev, open } = await visit()
  const linkAction = { type: 'appPage', value: '/pages/active/detail?url=no-pay-guide' }
  await dev('/dev/shop', {
    homeFixedButtonConfig: { backgroundColor: '#ff0000', linkAction },
    unloginGuidePosters: [{ url: '/apph5/assets/designs/first-shipment.png' }],
  })
  await open()
  // The button has no name to search for, so it is found by its configured colour: the browser
  // gives #ff0000 back as `rgb(255, 0, 0)`.
  const button = page.locator('[role=button]').filter({ has: page.locator('[style*="rgb(255, 0, 0)"]') })
  await page.getByRole('dialog').waitFor()
  // `hover` waits until the element itself receives the pointer, so it fails if the open poster
  // dialog covers the button.
  await button.hover()
  const from = (await button.boundingBox())!
  const [x, y] = [from.x + 20, from.y + 20]
  await page.mouse.move(x, y)
  await page.mouse.down()
  // Moving in four steps sends several move events, as a real drag does.
  await page.mouse.move(x - 60, y - 100, { steps: 4 })
  await page.mouse.up()
  const to = (await button.boundingBox())!
  assert.deepEqual([Math.round(to.x - from.x), Math.round(to.y - from.y)], [-60, -100])
  // Releasing the mouse after a drag must not count as a click, so the home screen has to stay
  // open.
  assert.match(page.url(), /apph5\/?$/)

  await button.click()
  await page.getByText('1. Copy the warehouse address').waitFor()
})
