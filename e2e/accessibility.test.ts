import assert from 'node:assert/strict'
import { readFileSync } from 'node:fs'
import { test } from 'node:test'

import { visit } from './browser'

// The ten most used screens, each with a text that appears once its data has loaded.
const screens = {
  '/': 'Ready to ship',
  '/pages/mall/tb/goods/TbGoodsDetail?id=9101&itemId=9101': 'Add to Cart',
  '/pages/mall/CartList': 'Low canvas shoes',
  '/pages/mall/tbGlobal/OrderDetailTbGlobalList': 'Pay',
  '/pages/parcel/forecast': 'Domestic Waybill No',
  '/pages/collectiveTransport/ParcelList': 'SF1528',
  '/pages/collectiveTransport/ParcelOrderList': 'Pay',
  '/pages/collectiveTransport/ParcelOrderDetail?id=8004': 'view',
  '/pages/collectiveTransport/InitiationOfConsolidationStep3?orderId=8006&directPayments=true': 'ECPay',
  '/pages/tabBar/user/index': 'Sign out',
}

interface Violation {
  id: string
  nodes: { html: string }[]
}

/** Returns the elements of the visible screen that can't be used by keyboard, by voice or with a screen reader. */
const findBarriers = async () => {
  const { violations } = await (window as any).axe.run({
    runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
    rules: { 'label-content-name-mismatch': { enabled: true }, 'target-size': { enabled: true } },
  })
  return (violations as Violation[]).flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
}

test('the ten most used screens are accessible', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  const checker = readFileSync(require.resolve('axe-core'), 'utf8')
  const barriers: Record<string, string[]> = {}
  for (const [path, text] of Object.entries(screens)) {
    await open(path)
    await page.getByText(text).first().waitFor()
    await page.waitForLoadState('networkidle')
    await page.evaluate(checker)
    const found = await page.evaluate(findBarriers)
    if (found.length) barriers[path] = found
  }
  assert.deepEqual(barriers, {})
})
