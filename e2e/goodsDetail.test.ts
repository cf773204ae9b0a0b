/*
 * Drives a real browser through the detail screen of one marketplace item, with a backend whose
 * data, faults and call log are controlled through `/dev/` requests. Most tests start with
 * `openMug`, which stores the mug as server data and a list card in localStorage, then opens the
 * item. Each test acts on the screen by role or text, and where the request matters it reads the
 * recorded calls through `sent`. Faults have to be set before the screen opens, because the item
 * is requested while it loads.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

/**
 * Both helpers build one property of an SKU. Together, `propId` and `valueId` form the key used in
 * `propertyImageList`, so `colour(1, '红')` belongs to '20:1'.
 */
const size = (valueId: number, valueName: string) => ({ propId: 10, propName: '尺码', valueId, valueName })
const colour = (valueId: number, valueName: string) => ({ propId: 20, propName: '颜色', valueId, valueName })
const picture = '/storage/goods/0-0.svg'

/**
 * Prices are in hundredths: 5000 stands for 50 and is displayed as NT$ 225. The SKUs differ in
 * price and stock so that a wrong choice shows up: 蓝 with L must give 504, and 红 with M must give
 * 501.
 */
const mug = {
  itemId: 9101,
  title: '暖屋马克杯',
  shopId: 8801,
  shopName: '暖屋-生活馆',
  price: 6500,
  promotionPrice: 5000,
  picUrls: [picture],
  propertyImageList: [
    { properties: '20:1', imageUrl: picture },
    { properties: '20:2', imageUrl: picture },
  ],
  skuList: [
    { skuId: 501, promotionPrice: 5000, quantity: 3, properties: [colour(1, '红'), size(1, 'M')] },
    { skuId: 502, promotionPrice: 5500, quantity: 0, properties: [colour(1, '红'), size(2, 'L')] },
    { skuId: 503, promotionPrice: 6000, quantity: 9, properties: [colour(2, '蓝'), size(1, 'M')] },
    { skuId: 504, promotionPrice: 6000, quantity: 9, properties: [colour(2, '蓝'), size(2, 'L')] },
  ],
}

/**
 * Returns the bodies of the recorded requests to a path, so callers can destructure the first one
 * with `[star]`.
 */
const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

/** Opens the details of the mug with the data of the card that the member has tapped. */
async function openMug(card: object, delay = 0) {
  // The cart lines are cleared first because a later test expects the cart button to read exactly
  // "Cart 1".
  const member = await visit()
  const { page, dev, open, signIn } = member
  await dev('/dev/clear', ['cartLines'])
  await dev('/dev/data', { goods: [mug] })
  await signIn()
  // localStorage belongs to an origin, so a screen of the app has to be open before the card can
  // be stored. The delay is set after this screen and before the item's own, and a delay of 0 sets
  // no fault.
  await open('/pages/userPages/points/index')
  await page.evaluate((item) => window.localStorage.setItem('fastGoodsItemData', JSON.stringify(item)), card)
  if (delay) await dev('/dev/fault', { path: 'traffic-item-get', delay })
  await open('/pages/mall/tb/goods/TbGoodsDetail?id=9101&itemId=9101')
  return member
}

test('an item shows the data of its card while it loads, but never those of another item', async () => {
  const card = { itemId: 9101, title: 'Mug of the list', price: '12.5', shopId: 8801, picUrls: [picture] }
  // The delay of 3 seconds leaves time to check the card's data and to click Favorite before the
  // item arrives.
  const member = await openMug(card, 3000)
  const { page } = member
  await page.getByText('Mug of the list').waitFor()
  // The card's price of 12.5 is displayed as 57. At the ratio of the mug, 225 / 50 = 4.5, it comes
  // to 56.25, which is rounded up.
  await page.getByText('NT$ 57').waitFor()
  await page.getByRole('button', { name: 'Favorite' }).click()
  await page.getByText('NT$ 225').waitFor()
  const [star] = await sent(member, 'favorites/add')
  // The favorite was added before the item had loaded, so it carries the card's title and its
  // price in hundredths, 12.5 becoming 1250. The visit below has the loaded price of 5000 instead.
  assert.deepEqual([star.itemPrice, star.itemTitle], [1250, 'Mug of the list'])
  const [visited] = await sent(member, 'behavior/record')
  assert.deepEqual([visited.itemId, visited.itemPrice], [9101, 5000])

  // This card has the id 9102 while the screen opens 9101, so its title must not appear. The half
  // second gives a wrong title time to be rendered, well within the delay of 2 seconds.
  const other = await openMug({ ...card, itemId: 9102 }, 2000)
  await other.page.getByRole('button', { name: 'Next Step' }).waitFor()
  await other.page.waitForTimeout(500)
  assert.equal(await other.page.getByText('Mug of the list').count(), 0)
  await other.page.getByText('NT$ 225').waitFor()
})

test('a shared link leads to the item', async () => {
  // An empty card matches no item, so the screen depends on the server's data.
  const { page } = await openMug({})
  await page.getByRole('button', { name: 'Share' }).click()
  await page.getByRole('button', { name: 'Copy Link' }).click()
  await page.getByText('Link copied').waitFor()
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), page.url())
})

test('a member selects colour and size, fills the cart, and buys at the displayed price', async () => {
  const member = await openMug({})
  const { page } = member
  await page.getByRole('button', { name: 'Add to Cart' }).click()
  // A locator is resolved anew at each use, so `sheet` also finds the dialog that opens later for
  // Next Step.
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: '蓝' }).click()
  // Without `exact`, the name would match any radio whose name contains an "l" in either case.
  await sheet.getByRole('radio', { name: 'L', exact: true }).click()
  await sheet.getByText('Inventory: 9').waitFor()
  await sheet.getByRole('button', { name: 'Add to Cart' }).click()
  await sheet.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Cart 1', exact: true }).waitFor()
  // `param` is an array of cart lines, hence the nested pattern: the first line of the first call.
  const [[line]] = (await sent(member, 'mallShoppingCart/add')).map(({ param }) => param)
  assert.deepEqual([line.itemSkuId, line.quantity, line.price], [504, 1, 6000])

  await page.getByRole('button', { name: 'Next Step' }).click()
  // This choice is SKU 501 at 5000, not the one put into the cart. The item alone would be NT$225,
  // so 48 of the 273 are shipping and commission, and the confirmation screen must repeat the same
  // total.
  await sheet.getByRole('radio', { name: '红' }).click()
  await sheet.getByRole('radio', { name: 'M', exact: true }).click()
  // The price includes the item, domestic shipping and the commission.
  await sheet.getByText(/^NT\$273/).waitFor()
  await sheet.getByRole('button', { name: 'Next Step' }).click()
  await page.waitForURL(/ConfirmationTbGlobalOrder/)
  await page.getByText('Checkout(1)').waitFor()
  await page.getByText('NT$273').first().waitFor()
})

test('an item that failed to load can be loaded again, and an expired one can’t be bought', async () => {
  const member = await visit()
  const { page, dev, open, signIn } = member
  await dev('/dev/data', { goods: [mug] })
  await signIn()
  // Both requests for item data are dropped twice, so the sheet opens with Retry in place of the
  // options.
  await dev('/dev/fault', { path: 'traffic-item-get', drop: 'before', times: 2 })
  await dev('/dev/fault', { path: 'product-get', drop: 'before', times: 2 })
  await open('/pages/mall/tb/goods/TbGoodsDetail?id=9101&itemId=9101')
  await page.getByRole('button', { name: 'Next Step' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Retry' }).click()
  await page.getByRole('dialog').getByRole('radio', { name: '红' }).waitFor()

  const late = await visit()
  // Here the server does answer: one response reports a failure and the other succeeds without
  // data. That must read as an expired product without a Next Step button, not as a failure to be
  // retried.
  await late.dev('/dev/fault', { path: 'traffic-item-get', body: { success: false, msg: '商品不存在' } })
  await late.dev('/dev/fault', { path: 'product-get', body: { success: true, msg: '' } })
  await late.open('/pages/mall/tb/goods/TbGoodsDetail?id=9101&itemId=9101')
  await late.page.getByText('Product has expired').waitFor()
  assert.equal(await late.page.getByRole('button', { name: 'Next Step' }).count(), 0)
})
