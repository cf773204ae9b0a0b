/*
 * Compares screens before and after the back end switches to sending strings. The first pass
 * records an accessibility snapshot per screen, and the second pass must arrive at the same text.
 * The cart is tested by a click, because arithmetic on strings can go wrong without changing the
 * first view.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

const screens = [
  '/pages/userPages/address/list',
  '/pages/userPages/coupons/index',
  '/pages/userPages/invoice/InvoiceTitleList',
  '/pages/invite/index',
  '/pages/collectiveTransport/InitiationOfConsolidationStep3?orderId=8006&directPayments=true',
  '/pages/mall/tbGlobal/OrderDetailTbGlobalList',
  '/pages/mall/center/WaitPayList',
  '/pages/mall/distributionMall/income/IncomeIndex',
]

test('screens look and work the same if the back end sends numbers and booleans as strings', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  const expected = new Map<string, string>()
  for (const screen of screens) {
    await open(screen)
    await page.waitForLoadState('networkidle')
    // A snapshot taken during loading would become the expected text.
    await page.getByText('Loading').first().waitFor({ state: 'hidden' })
    expected.set(screen, await page.locator('body').ariaSnapshot())
  }
  await dev('/dev/texts', {})
  for (const [screen, expectedText] of expected) {
    await open(screen)
    let shown = ''
    // Polls for about ten seconds, 50 times 200 ms, and stops at the first match. The assertion
    // below then reports any difference that remains.
    for (let attempts = 50; attempts && shown !== expectedText; attempts--) {
      shown = await page.locator('body').ariaSnapshot()
      await page.waitForTimeout(200)
    }
    assert.equal(shown, expectedText, screen)
  }

  await dev('/dev/data', {
    cartLines: [
      {
        itemId: 9101,
        itemSkuId: 501,
        title: 'Bottle',
        shopId: 8801,
        shopNick: 'Shop',
        quantity: 2,
        origin: 1,
      },
    ],
  })
  await open('/pages/mall/CartList')
  await page.getByRole('button', { name: 'Bottle' }).last().click()
  await page.getByRole('button', { name: 'Bottle +' }).click()
  // Adding 1 to the string "2" would give "21", so 3 proves a numeric sum.
  await page.waitForFunction(() => [...document.querySelectorAll('input')].some(({ value }) => value === '3'))
})
