/*
 * Tests the parcel lists that a shop can place on its home screen. `visitHome` puts the named
 * lists into the home design and returns short helpers for their tabs, buttons and checkboxes and
 * for the recorded requests. The tests then select, correct, cancel and order parcels, and use the
 * counts in the tab labels to see whether a list has followed the change. The design must be
 * stored before `open()`, and a change of the sign-in state is followed by opening the screen
 * again.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

/** Prepares a home screen that contains built-in parcel lists. */
async function visitHome(...names: string[]) {
  // The design is stored here but the screen isn't opened, so that a test can still sign in or set
  // faults first.
  const visitor = await visit()
  const elements = names.map((name) => ({ type: 'originalComponentsItem', config: { name } }))
  await visitor.dev('/dev/design', { key: 'home', design: [{ info: {}, elements }] })
  const { page, dev } = visitor
  return {
    ...visitor,
    // The name must match exactly, including its count: `tab('In storage(5)')` also asserts that
    // five parcels are left.
    tab: (text: string) => page.getByRole('tab', { name: text, exact: true }),
    button: (name: string) => page.getByRole('button', { name, exact: true }),
    pick: (waybill: string) => page.getByRole('checkbox', { name: waybill }).click(),
    bodies: async (path: string) => (await dev(`/dev/calls?path=${path}`)).map(({ body }: any) => body),
  }
}

test('the home screen lists the parcels of a warehouse, and selected parcels go into one order', async () => {
  const { page, open, signIn, tab, button, pick, bodies } = await visitHome('QebParcelList')
  // A visitor sees a request to sign in where a member sees the parcels.
  await open()
  await page.getByText('Login to query collection info').waitFor()
  await signIn()
  await open()
  await tab('All(12)').waitFor()

  // This parcel can't go into an order, so picking it must show a message.
  await pick('SF1528840617723')
  await page.getByText('Cannot select current package').waitFor()
  await tab('In storage(10)').click()
  await pick('SF1528839904415')
  await button('Click to show more').waitFor({ state: 'detached' })
  await page.getByText('No more data').waitFor()

  await button('All warehouses').click()
  await page.getByText(/^Shenzhen\(/).click()
  // Switching the warehouse drops the parcel picked above, so parcels of different warehouses
  // don't end up in one order.
  await page.getByText('Selected 0 items').waitFor()
  const search = page.getByPlaceholder('Please enter domestic tracking number')
  // The spaces must be trimmed, as the request below contains the bare number.
  await search.fill(' SF1528766 ')
  await search.press('Enter')
  await button('Shenzhen(Packages that can apply:1)').waitFor()
  await page.getByRole('button', { name: 'Revise' }).waitFor()
  // The page size separates the requests of this list from others to the same path, and the last
  // one belongs to the search. It must combine the keyword with the chosen warehouse and the
  // states of the open tab.
  const { keyword, warehouseCode, packageStatusList } = (await bodies('page-list'))
    .filter(({ pageSize }: any) => pageSize === 10)
    .at(-1)
  assert.deepEqual([keyword, warehouseCode, packageStatusList], ['SF1528766', 'QVYT-SZ', ['120', '130']])

  // Clearing the search brings back all five parcels of the warehouse, which Select All then
  // covers.
  await button('Clear').click()
  await page.getByRole('checkbox', { name: 'Select All' }).click()
  await page.getByText('Selected 5 items').waitFor()
  await button('Initiate collection').click()
  await page.waitForURL(/InitiationOfConsolidationStep1/)
  // The selection is handed to the next screen through localStorage, as an object with one key per
  // parcel.
  const passedParcels = await page.evaluate(() => JSON.parse(localStorage.declarationOrderData))
  assert.equal(Object.keys(passedParcels).length, 5)

  // The member orders the selected parcels in another browser tab.
  const other = await page.context().newPage()
  // A tab of the same browser context shares localStorage and the session, so the same URL shows
  // the selected parcels there.
  await other.goto(page.url())
  await other.getByRole('radio', { name: /Remove outer boxes/ }).click()
  await other.getByRole('button', { name: 'One-click Fill' }).click()
  await other.getByRole('button', { name: 'Next Step' }).click()
  await other.waitForURL(/InitiationOfConsolidationStepUnPay3/)
  // The first tab still holds the old list and selection. On returning it must notice that the
  // parcels have been ordered: none selected, and 10 - 5 = 5 in storage.
  await page.goBack()
  await page.getByText('Selected 0 items').waitFor()
  // The Shenzhen warehouse has no parcels left.
  await button('All warehouses').waitFor()
  await tab('In storage(5)').waitFor()
})

test('a forecast is corrected and cancelled on the home screen, after the list first failed to load', async () => {
  const { page, dev, open, signIn, tab, button, bodies } = await visitHome('QebParcelList')
  await signIn()
  // The list request fails three times, so the screen offers Retry.
  await dev('/dev/fault', { path: 'page-list', times: 3, status: 500 })
  await open()
  await button('Retry').waitFor()
  // A failed request must not look like an empty list.
  assert.equal(await page.getByText('No packages').count(), 0)
  await button('Retry').click()
  await tab('Not in storage(2)').click()

  // Opens the second of the two forecasts, which has the id 9011; the cancellation below uses the
  // same position.
  await button('Revise').nth(1).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Quantity of products').fill('3')
  // The total follows the quantity at once: 3 × 39.9 = 119.7.
  await dialog.getByText('119.7', { exact: true }).waitFor()
  await dialog.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Success', { exact: true }).waitFor()
  const [{ id, detailList }] = await bodies('update/item')
  // The quantity is sent as the text from the input field, hence '3' and not 3.
  assert.deepEqual([id, detailList.length, detailList[0].itemQty], [9011, 1, '3'])
  await button('OK').click()

  await button('delete').nth(1).click()
  await page.getByText('Confirm to cancel forecast?').waitFor()
  await button('OK').click()
  await tab('Not in storage(1)').waitFor()
  assert.deepEqual(await bodies('package/cancel'), [{ id: 9011 }])
})

test('a second parcel list on the home screen follows the changes of the first', async () => {
  // The state list stands first, so `first()` reaches its buttons, while the checkboxes belong to
  // the parcel list below it.
  const { page, open, signIn, tab, button, pick } = await visitHome('QebStateList', 'QebParcelList')
  await signIn()
  await open()
  await button('delete').first().click()
  await button('OK').click()
  await tab('Not Arrived(1)').click()

  // The parcel is selected in the second list before it is corrected in the first. The selection
  // must therefore take over the new name instead of keeping the old parcel data.
  await pick('SF1528839904415')
  await tab('Wait for Collection(10)').click()
  await page.getByRole('link', { name: 'SF1528839904415' }).waitFor()
  await button('Revise').first().click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Product Name', { exact: true }).fill('Radio')
  await dialog.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Success', { exact: true }).waitFor()
  await button('OK').click()
  await button('Initiate collection').click()
  await page.waitForURL(/InitiationOfConsolidationStep1/)
  // Reads what was handed to the order screen, as the name there shows which version of the parcel
  // was passed on.
  const [parcel] = await page.evaluate(() =>
    Object.values<any>(JSON.parse(localStorage.declarationOrderData)),
  )
  assert.equal(parcel.itemName, 'Radio')
})

test('a member without parcels is led to the mall', async () => {
  const { page, open, signIn, button } = await visitHome('QebParcelList')
  // This account has no parcels, unlike the default one.
  await signIn('demo02')
  await open()
  await button('Go shopping').click()
  await page.waitForURL(/mall\/tbGlobal\/index/)
})

test('the state tabs lead to the matching tab of the parcel list', async () => {
  const { page, open, signIn, tab } = await visitHome('QebStateList')
  await signIn()
  await open()
  await page.getByText('SF1528840617723').waitFor()
  await tab('Wait for Collection(10)').click()
  await page.getByText('SF1528839904415').click()
  // The two screens name the state differently: "Wait for Collection" has to open the tab
  // "Arrived", with the same count of 10.
  await page.getByRole('tab', { name: 'Arrived(10)', selected: true }).waitFor()
})
