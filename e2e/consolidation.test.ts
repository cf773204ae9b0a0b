/*
 * Follows parcels from the parcel list through the consolidation form to a created order.
 * `pickParcels` signs in, selects both waybills and submits them; `openForm` adds the wait for the
 * price, so that tests start from a form that is ready. Prices on the screen are the signal that a
 * change has been processed, and `createdOrders` shows what was really sent. The expected totals
 * agree with 95 per kilogram, rounded up to half kilograms: 3.234 kg counts as 3.5 and costs
 * 332.5, and 2 kg cost 190.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

/**
 * Gives every test a visit of its own, so that selections and orders of one test don't reach the
 * next through the page.
 */
const testVisit = (name: string, run: (visitor: Visit) => Promise<void>) =>
  test(name, async () => run(await visit()))

/**
 * The exact name matters: "Delete" or "Pay" must not match a longer label that contains the word.
 */
const button = ({ page }: Visit, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Matches the whole line for two packages. Tests that remove a parcel have to write out their own
 * text.
 */
const expectPrice = ({ page }: Visit, price: string) =>
  page.getByText(`Total 2 packages, Total NT$${price}`, { exact: true }).waitFor()
const createdOrders = async ({ dev }: Visit) =>
  (await dev('/dev/calls?path=createOrder')).map(({ body }: { body: object }) => body)

const waybills = ['SF1528839904415', 'YT8890133065281']

/**
 * Without `account`, `signIn` chooses its default. The parcels of another account must be stored
 * before this is called, and must carry the numbers in `waybills`.
 */
async function pickParcels(visitor: Visit, account?: string) {
  const { page, open, signIn } = visitor
  await signIn(account)
  await open('/pages/collectiveTransport/ParcelList')
  for (const waybill of waybills) await page.getByRole('checkbox', { name: waybill }).click()
  await button(visitor, 'Submit').click()
}

/** Opens the consolidation form for two parcels with a total weight of 3.234 kg, and waits for the price. */
async function openForm(visitor: Visit) {
  await pickParcels(visitor)
  await button(visitor, 'Pay').waitFor()
  await expectPrice(visitor, '332.5')
}

testVisit(
  'two parcels are shipped in one order, with a coupon and points, and paid from the balance',
  async (visitor) => {
    const { page } = visitor
    await openForm(visitor)

    // Nothing is declared yet, so this attempt has to end in a message. The empty list of orders
    // proves that the form was stopped before a request was sent.
    await button(visitor, 'Pay').click()
    await page.getByText('Please input declared item name').waitFor()
    await button(visitor, 'OK').click()
    assert.deepEqual(await createdOrders(visitor), [])
    await button(visitor, 'One-click Fill').click()

    await page.getByText('Total 2 available').click()
    await page.getByRole('radio').filter({ hasText: 'Amount 200' }).click()
    // The coupon takes off 50: 332.5 - 50 = 282.5. The 100 points then take off another 100, which
    // leaves 182.5.
    await expectPrice(visitor, '282.5')
    await page.getByLabel('Points Deduction').fill('100')
    // The click also ends the input of the points: the price must change before the member can pay.
    await button(visitor, 'Pay').click()
    // The coupon requires an amount of 200, which applies to the price before any deductions.
    await expectPrice(visitor, '182.5')
    // The click before only ended the input of the points. This one opens the payment, now with
    // the reduced price.
    await button(visitor, 'Pay').click()
    await button(visitor, 'Next Step').click()
    await page.waitForURL(/ParcelOrderDetail/)
    // The form and its sheet may still be sliding out.
    await page.getByText('Actual Payment').waitFor()
    await page.getByText('NT$182.5').last().waitFor()
    const orders = await createdOrders(visitor)
    // One order must hold both parcels, the coupon and the points, with the same price that the
    // member saw. A second order would make the list longer and fail the comparison.
    assert.deepEqual(
      orders.map((order: any) => [order.price, order.integral, order.userCouponId, order.memberOrderIdList]),
      [[182.5, '100', 601, [9001, 9002]]],
    )
  },
)

testVisit('a parcel that is removed from the form leaves the selection, too', async (visitor) => {
  const { page } = visitor
  await openForm(visitor)
  await button(visitor, 'Expand').first().click()
  // A locator is evaluated anew at each use, so the same `remove` serves for the click and,
  // further down, for checking that the button has gone.
  const remove = button(visitor, 'Delete').last()
  await remove.click()
  await page.getByText('Total 1 packages, Total NT$142.5', { exact: true }).waitFor()
  // Loads the form as a reload of the browser tab does.
  const reloaded = await page.context().newPage()
  // The second tab shares cookies and local storage with the first, but not its memory. The single
  // remaining parcel must therefore come from the URL or from stored data.
  await reloaded.goto(page.url())
  await reloaded.getByText('Total 1 packages, Total NT$142.5', { exact: true }).waitFor()

  await page.goBack()
  // The first step back only closes the expanded parcels. Waiting for that keeps the second step,
  // which leaves the form, from starting too early.
  await remove.waitFor({ state: 'detached' })
  await page.goBack()
  // The list must show one selected parcel, although two were selected when the form was opened.
  await page.getByText('1 Piece', { exact: true }).waitFor()
})

testVisit('a coupon that was used elsewhere is removed from the form after the error', async (visitor) => {
  const { page, dev } = visitor
  await openForm(visitor)
  await button(visitor, 'One-click Fill').click()
  await page.getByText('Total 2 available').click()
  await page.getByRole('radio').filter({ hasText: 'Amount 200' }).click()
  await expectPrice(visitor, '282.5')
  await button(visitor, 'Pay').click()
  // The coupon changes while the payment is already open, so the form still holds it as valid. The
  // prepared error is what the member gets for the next order.
  await dev('/dev/data', { coupons: [{ id: 601, status: 3 }] })
  await dev('/dev/fault', { path: 'createOrder/v2', body: { success: false, msg: 'This coupon is used' } })
  await button(visitor, 'Next Step').click()
  await page.getByText('This coupon is used').waitFor()
  await button(visitor, 'OK').click()
  // The price is back at 332.5, the amount without the 50 of the coupon. The order that follows
  // succeeds without the member having to remove the coupon.
  await expectPrice(visitor, '332.5')
  await button(visitor, 'Pay').click()
  await button(visitor, 'Next Step').click()
  await page.waitForURL(/ParcelOrderDetail/)
})

testVisit('a new member adds an address on the form and gets a route and a price', async (visitor) => {
  const { page, dev } = visitor
  // Two parcels of 1000 g each. They reuse the waybill numbers, because `pickParcels` looks for
  // these.
  const parcels = waybills.map((firstWaybillNo, index) => ({
    id: 800 + index,
    firstWaybillNo,
    packageStatus: '120',
    warehouseCode: 'QVYT-GZ',
    grossWeight: 1000,
  }))
  await dev('/dev/data', { account: 'demo02', parcels })
  await pickParcels(visitor, 'demo02')
  await page.getByText('Fill in address first, then confirm order information').click()
  await page.getByText('Add Address').click()
  // Unlike `fill`, a click waits until the form has slid in.
  await page.getByLabel('Recipient', { exact: true }).click()
  await page.getByLabel('Recipient', { exact: true }).fill('林美玲')
  await page.getByLabel('Mobile Number').fill('0955666777')
  await page.getByText('Please select Location').click()
  // Each choice opens the next level, and 高雄市 occurs on two levels in a row. `checked: false`
  // skips the one that was just chosen, and `last` takes the entry of the newest level.
  for (const name of ['臺灣', '高雄市', '高雄市', '苓雅區']) {
    await page.getByRole('radio', { name, exact: true, checked: false }).last().click()
  }
  await page.getByText('Finish').click()
  await page.getByLabel('Detailed Address').fill('四維三路2號')
  await page.getByLabel('Zip Code').fill('802')
  await page.getByLabel('Certificate Number').fill('A223456789')
  await page.getByText('Save', { exact: true }).click()
  // A saved address is not yet the address of the order: it has to be chosen from the list, and
  // only then do a route and a price appear.
  await page.getByText('中國臺灣 高雄市 高雄市 苓雅區 四維三路2號').click()
  await button(visitor, 'Pay').waitFor()
  await expectPrice(visitor, '190')

  // The order form must update when its address is corrected, and when the address is deleted.
  await page.getByRole('button', { name: /四維三路2號 林美玲/ }).click()
  await button(visitor, 'Edit Address').click()
  await page.getByLabel('Mobile Number').click()
  await page.getByLabel('Mobile Number').fill('0966777888')
  await button(visitor, 'Save').click()
  // Waits for the new number on the address button, so that the address is deleted after the
  // correction has arrived.
  await page
    .getByRole('button', { name: /林美玲 0966777888/ })
    .first()
    .waitFor()
  await button(visitor, 'Delete').click()
  await button(visitor, 'Confirm').click()
  await page.getByText('Fill in address first, then confirm order information').waitFor()
})

testVisit('an order that is packed before it is paid is created without a payment', async (visitor) => {
  const { page } = visitor
  await openForm(visitor)
  await button(visitor, 'One-click Fill').click()
  await page.getByRole('radio', { name: /Remove outer boxes/ }).click()
  await page.getByText('You will be notified of the amount to pay after packing and weighing').waitFor()
  // The double click stands for an impatient member. The list below must still hold exactly one
  // order.
  await button(visitor, 'Next Step').dblclick()
  await page.waitForURL(/InitiationOfConsolidationStepUnPay3/)
  const orders = await createdOrders(visitor)
  assert.deepEqual(
    orders.map((order: any) => [order.orderProcessed, order.payType]),
    [[100, 0]],
  )
})
