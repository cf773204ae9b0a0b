import assert from 'node:assert/strict'
import { test } from 'node:test'

import type { Locator } from 'playwright-core'

import { visit } from './browser'

const option = (propId: number, propName: string, valueId: number, valueName: string) => ({
  propId,
  propName,
  valueId,
  valueName,
})
const mug = {
  itemId: 9101,
  title: 'Mug',
  shopId: 8801,
  shopName: 'Warm house',
  promotionPrice: 5000,
  skuList: ['Red', 'Blue'].map((colour, index) => ({
    skuId: 501 + index,
    promotionPrice: 5000,
    quantity: 9,
    properties: [option(1, 'Colour', index, colour), option(2, 'Size', 1, 'Large')],
  })),
}

/** Whether at least a part of the focused element is visible. Some browsers don't scroll further than that. */
const isFocusVisible = () => {
  const focused = document.activeElement!
  const { left, top, width, height } = focused.getBoundingClientRect()
  return [0.2, 0.5, 0.8].some((part) =>
    focused.contains(document.elementFromPoint(left + width / 2, top + height * part)),
  )
}

test('a member at a laptop signs in, fills the cart, orders and pays with the keyboard alone', async () => {
  const { page, dev, open } = await visit({ width: 1366, height: 657 })
  await dev('/dev/clear', ['cartLines'])
  await dev('/dev/data', { goods: [mug] })
  const { keyboard } = page
  const hasFocus = async (target: Locator) => (await target.and(page.locator(':focus')).count()) > 0
  async function goTo(target: Locator, key = 'Tab') {
    await target.waitFor()
    for (let steps = 0; steps < 60; steps++) {
      await keyboard.press(key)
      await page.waitForFunction(isFocusVisible)
      if (await hasFocus(target)) return
    }
    assert.fail(`${key} never moves the focus to ${target}`)
  }
  const button = (name: string) => page.getByRole('button', { name })

  await open('/pages/loginSon/qzlogin')
  await goTo(page.getByRole('textbox', { name: 'Account' }))
  await keyboard.type('demo01')
  await goTo(page.getByRole('textbox', { name: 'Password' }))
  await keyboard.type('pass123')
  await goTo(page.getByRole('checkbox'))
  await keyboard.press('Space')
  await goTo(button('Login'), 'Shift+Tab')
  await keyboard.press('Enter')
  const imageCode = page.getByRole('dialog').getByRole('textbox')
  await imageCode.waitFor()
  await keyboard.press('Escape')
  await imageCode.waitFor({ state: 'detached' })
  await button('Login').and(page.locator(':focus')).waitFor()
  await keyboard.press('Enter')
  await imageCode.waitFor()
  await keyboard.type('8888')
  await keyboard.press('Enter')
  await page.waitForURL((url) => !url.pathname.includes('qzlogin'))

  await open('/pages/mall/tb/goods/TbGoodsDetail?id=9101&itemId=9101')
  const opener = button('Add to Cart')
  await goTo(opener)
  await keyboard.press('Enter')
  const sheet = page.getByRole('dialog')
  const add = sheet.getByRole('button', { name: 'Add to Cart' })
  // Waits until the sheet has slid in.
  await page.waitForFunction(
    (button) => button!.getBoundingClientRect().bottom <= window.innerHeight,
    await add.elementHandle(),
  )
  for (const name of ['Blue', 'Large']) {
    await goTo(sheet.getByRole('radio', { name }))
    await keyboard.press('Space')
  }
  await goTo(add)
  await keyboard.press('Enter')
  await sheet.waitFor({ state: 'detached' })
  await opener.and(page.locator(':focus')).waitFor()
  await goTo(page.getByRole('tab', { name: 'Store Picks' }), 'Shift+Tab')

  await open('/pages/mall/CartList')
  await goTo(page.getByRole('link', { name: 'Mug' }).or(button('Mug')).first())
  await goTo(page.getByRole('checkbox', { name: 'All', exact: true }))
  await keyboard.press('Space')
  await goTo(button('Next Step(1)'))
  await keyboard.press('Enter')
  await goTo(button('Checkout(1)'))
  await keyboard.press('Enter')
  await page.getByText('Payment successful').waitFor()
  const [order, ...others] = await dev('/dev/calls?path=order-create2')
  assert.deepEqual([order.body.orderLineList[0].skuId, others.length], [502, 0])

  // The last tab of the row is only visible after scrolling.
  await open('/pages/mall/recharge/goldList')
  await goTo(page.getByRole('tab', { name: 'Recharge Failed' }))
})

/** Unlike `:focus`, `activeElement` also works while another window of the desktop has the focus. */
const focusedName = () => document.activeElement!.ariaLabel ?? document.activeElement!.textContent

test('Tab reaches all parcels in their order', async () => {
  const { page, dev, open, signIn } = await visit()
  const waybills = Array.from({ length: 10 }, (_, index) => `LONG${index}`)
  await dev('/dev/clear', ['parcels'])
  const parcelOf = (firstWaybillNo: string, id: number) => ({
    id: 20_000 + id,
    firstWaybillNo,
    packageStatus: '120',
  })
  await dev('/dev/data', { parcels: waybills.map(parcelOf) })
  await signIn()
  await open('/pages/collectiveTransport/ParcelList')
  await page.getByRole('checkbox', { name: 'LONG0' }).waitFor()
  const reached = new Set<string | null>()
  for (let steps = 0; steps < 100 && !reached.has('Submit'); steps++) {
    await page.keyboard.press('Tab')
    reached.add(await page.evaluate(focusedName))
  }
  assert.deepEqual(
    Array.from(reached).filter((name) => waybills.includes(name ?? '')),
    waybills,
  )
})

test('a screen that opens focuses its title and names the browser tab, and after Back the keys still scroll', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/')
  const link = page.getByText('Ready to ship').first()
  await link.click()
  await page.waitForFunction(() => document.title.startsWith('Package(12) - '))
  assert.equal(await page.evaluate(focusedName), 'Package(12)')

  await page.goBack()
  await page.waitForFunction(() => !document.title.includes(' - '))
  const isScrolled = async () => (await link.boundingBox())!.y < 0
  // On a busy machine, the first key may come before the screen is visible again.
  for (let steps = 0; steps < 20 && !(await isScrolled()); steps++) {
    await page.keyboard.press('Space')
    await page.waitForTimeout(100)
  }
  assert.ok(await isScrolled())
})
