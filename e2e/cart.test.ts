/*
 * Drives the shopping cart in a browser: choosing and paying items, the way back to the home tab,
 * a back end that sends numbers as strings, and images that were lost offline. Each test starts
 * with its own `visit`. Where a test needs certain data, it writes it through the `/dev/...`
 * endpoints before the member signs in and a screen is opened, so that the first load already
 * shows it. Requests that the app sent are read back from the same back end by `sent`.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const item = (itemId: number, shopId: number, shopName: string, skuId: number, price: number) => ({
  itemId,
  title: `Item ${itemId}`,
  shopId,
  shopName,
  skuList: [{ skuId, promotionPrice: price, quantity: 50, properties: [{ propId: 1, valueName: '红' }] }],
})

/** Opens a cart with two items, one of them with quantity 2. */
async function fillCart(settings = {}) {
  // The order of the steps matters: the old lines are cleared and the new ones stored before the
  // cart is opened. The heading counts cart lines and not pieces, so two lines with quantities 2
  // and 1 give "(2)". Waiting for it ensures that callers find both lines on the screen.
  const member = await visit(settings)
  const { dev, open, signIn, page } = member
  await dev('/dev/clear', ['cartLines'])
  await dev('/dev/data', {
    goods: [item(9101, 8801, '暖屋-生活馆', 501, 5000), item(9102, 8802, '小满杂货', 601, 2000)],
    cartLines: [
      [9101, 8801, '暖屋-生活馆', 501, 5000, 2],
      [9102, 8802, '小满杂货', 601, 2000, 1],
    ].map(([itemId, shopId, shopNick, itemSkuId, price, quantity], id) => ({
      id: id + 1,
      memberId: 501,
      ...{ itemId, shopId, shopNick, itemSkuId, price, quantity },
      title: `Item ${itemId}`,
      specsInfo: '{"颜色":"红"}',
      origin: 1,
    })),
  })
  await signIn()
  await open('/pages/mall/CartList')
  await page.getByText('Shopping Cart (2)').waitFor()
  return member
}

/**
 * Bodies of the recorded requests whose path matches `path`. Comparing the whole list also detects
 * a request that was sent twice.
 */
const sent = async ({ dev }: Visit, path: string): Promise<any[]> =>
  (await dev(`/dev/calls?path=${path}`)).map(({ body }: { body: unknown }) => body)

test('selected items cost the same in the cart and in the confirmation, and leave the cart once they are paid', async () => {
  const member = await fillCart()
  const { page } = member
  await page.getByRole('checkbox', { name: 'Item 9101' }).click()
  await page.getByText('NT$509').waitFor()
  await page.getByText('No Intl Shipping').click()
  await page.getByRole('dialog').getByText('NT$ 36').waitFor()
  await page.keyboard.press('Escape')

  // The click also ends the input of the quantity, and must not order the old quantity.
  await page.getByRole('button', { name: 'Item 9101' }).last().click()
  // `fill` leaves the focus in the field, so the new quantity is still being entered when "Next
  // Step" is clicked.
  await page.getByRole('textbox', { name: 'Item 9101' }).fill('3')
  // This first click stays in the cart and only saves the quantity. The price goes from 509 for
  // two pieces to 745 for three, 236 more for one piece. Another click is needed to reach the
  // confirmation.
  await page.getByText('Next Step(1)').click()
  await page.getByText('NT$745').waitFor()
  assert.deepEqual(await sent(member, 'mallShoppingCart/modify'), [
    { param: { dealerItemSkuId: 501, quantity: 3 } },
  ])
  await page.getByText('Next Step(1)').click()
  await page.waitForURL(/ConfirmationTbGlobalOrder/)
  // The confirmation must show the same 745 as the cart. `last` allows for the cart's own price
  // still being in the document.
  await page.getByText('NT$745').last().waitFor()

  await page.getByText('Checkout(1)').click()
  await page.getByText('Payment successful').waitFor()
  await page.getByText('16 Xingye 2nd Road, Fuyong-(HT501)').waitFor()
  await page.goBack()
  // Item 9102 was not selected, so it is the one line that remains after the payment.
  await page.getByText('Shopping Cart (1)').waitFor()
})

test('"Home" leads from an item and after a payment to the home tab, although the member came from another one', async () => {
  const { page, open } = await fillCart()
  await open()
  // Enters the cart through the "My" tab, so that simply going back would not end on the home tab.
  const openCart = async () => {
    await page.getByRole('tab', { name: 'My' }).click()
    await page.getByText('Cart', { exact: true }).first().click()
    await page.getByRole('checkbox', { name: 'Item 9101' }).waitFor()
  }
  const goHome = async () => {
    await page.getByRole('button', { name: 'Home', exact: true }).click()
    // Checks that the tab is selected, because its mere presence would also hold on another tab.
    await page.getByRole('tab', { name: 'Home', selected: true }).waitFor()
  }
  await openCart()
  await page.getByText('Item 9101').first().click()
  await page.getByRole('button', { name: 'More', exact: true }).click()
  await goHome()

  await openCart()
  await page.getByRole('checkbox', { name: 'Item 9101' }).click()
  await page.getByText('Next Step(1)').click()
  await page.getByText('Checkout(1)').click()
  await page.getByText('Payment successful').waitFor()
  await goHome()
})

test('an item is found, added to the cart and paid if the back end sends numbers as strings', async () => {
  const { page, dev, open, signIn } = await visit()
  // Set before signing in, so that the responses from the sign-in onwards have the changed format,
  // too.
  await dev('/dev/texts', {})
  await dev('/dev/clear', ['cartLines'])
  await signIn()
  await open('/pages/mall/tb/goods/Search/SearchPage?searchText=cup')
  await page.getByText('Search', { exact: true }).click()
  // The pattern is bound to the end of the text, so that a title such as "cup 1-10" does not
  // match.
  await page.getByText(/cup 1-1$/).click()
  await page.getByText('Add to Cart').click()
  await page.getByText('Cream', { exact: true }).click()
  await page.getByRole('dialog').getByText('Add to Cart').click()
  // The name has to begin with "Cart", which leaves out the "Add to Cart" buttons.
  await page.getByRole('button', { name: /^Cart/ }).click()
  await page.getByText('Shopping Cart (1)').waitFor()
  await page.getByRole('checkbox', { name: 'All' }).click()
  await page.getByText('Includes commission').waitFor()
  await page.getByText('Next Step(1)').click()
  await page.getByText('Checkout(1)').click()
  await page.getByText('Payment successful').waitFor()
})

test('images that failed to load offline are loaded once the connection is back', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  // Both sets hold URLs, so an image counts as recovered when any later request for the same URL
  // finishes.
  const failed = new Set<string>()
  const loaded = new Set<string>()
  page.on('requestfailed', (request) => failed.add(request.url()))
  page.on('requestfinished', (request) => loaded.add(request.url()))
  const pictures = /\.(png|svg)/
  await page.route(pictures, (route) => route.abort('internetdisconnected'))
  // Makes the page believe it is offline until `isBack` is set. An init script runs before the
  // scripts of a new document, so it has to be registered before `open`.
  await page.addInitScript(
    "Object.defineProperty(navigator, 'onLine', { get: () => window.isBack === true })",
  )
  await open('/pages/mall/CartList')
  await page.getByText('Low canvas shoes').waitFor()
  await page.waitForLoadState('networkidle')
  // Without failed images, the comparison at the end would pass with nothing tested.
  assert.ok(failed.size > 5)

  // The block has to go before the `online` event, or the repeated requests would be aborted as
  // well.
  await page.unroute(pictures)
  await page.evaluate("window.isBack = true; window.dispatchEvent(new Event('online'))")
  await page.waitForLoadState('networkidle')
  const missing = () => [...failed].filter((url) => !loaded.has(url))
  // The wait for an idle network can return before the repeated requests have started, so this
  // polls for up to 50 x 100 ms, about five seconds.
  for (let tries = 0; missing().length && tries < 50; tries++) await page.waitForTimeout(100)
  assert.deepEqual(missing(), [])
})
