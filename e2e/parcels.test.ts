/*
 * Follows parcels from their forecast through arrival and selection to the consolidation form,
 * then checks the order list after payments and cancellations. `dev` plays the back end's part: it
 * seeds parcels and orders, lets them arrive, and delays, drops or replaces responses. It also
 * returns the recorded requests, so the tests can compare what was sent with what the screen
 * shows. Parcels chosen in the list reach the form through `declarationOrderData` in the local
 * storage, which two tests read directly.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const parcelList = '/pages/collectiveTransport/ParcelList'
const orderList = '/pages/collectiveTransport/ParcelOrderList'

/**
 * Takes the newest matching request and throws if there is none. Callers therefore wait for a
 * visible effect of the request first.
 */
const lastBody = async ({ dev }: Visit, path: string) => (await dev(`/dev/calls?path=${path}`)).at(-1).body
/**
 * A click toggles the checkbox, so picking the same parcel twice deselects it.
 */
const pick = ({ page }: Visit, waybill: string) => page.getByRole('checkbox', { name: waybill }).click()

test('pasted waybill numbers are forecast, and an arrived parcel goes on to the consolidation form', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  await signIn()
  await open(parcelList)
  await page.getByRole('tab', { name: 'Not arrived(2)' }).waitFor()
  await page.getByRole('button', { name: 'Add' }).click()

  // Commas, semicolons and spaces all separate numbers. The four entries yield three forecasts,
  // because they are converted to upper case and the repeated SF1001 counts once.
  await page.getByLabel('Domestic Waybill No').fill('sf1001, SF2002;sf1001 yt3')
  // The comma here is the full-width one. Two names for three parcels are dealt out in turn, so
  // the third parcel gets "Cable" again.
  await page.getByLabel('Goods Name').fill('Cable，Shoes')
  await page.getByLabel('Product Quantity').fill('2')
  // Three parcels with 2 items at a price of 10 make 60. The price is the form's own value, since
  // the test doesn't enter one.
  await page.getByText('60', { exact: true }).waitFor()
  // The forecasts are saved, but the response is lost.
  await dev('/dev/fault', { path: 'member-package/save', drop: 'after' })
  await page.getByRole('button', { name: 'Submit' }).click()
  // The result appears despite the lost response, so the client must have found out that the
  // forecasts exist.
  await page.getByRole('button', { name: 'Copy YT3' }).waitFor()
  const { param } = await lastBody(visitor, 'member-package/save')
  // Quantity and price are sent as strings. The quantity of 2 applies to each parcel and isn't
  // divided among them.
  assert.deepEqual(
    param.map((one: any) => [one.firstWaybillNo, one.warehouseCode, one.forecastTotalPiece, one.detailList]),
    [
      ['SF1001', 'Cable'],
      ['SF2002', 'Shoes'],
      ['YT3', 'Cable'],
    ].map(([number, itemName]) => [
      number,
      'QVYT-SZ',
      1,
      [{ itemName, itemEnName: '', itemQty: '2', itemPrice: '10' }],
    ]),
  )

  await page.getByRole('button', { name: 'View Packages' }).click()
  // The two parcels from the start and the three new forecasts make 5.
  await page.getByRole('tab', { name: 'Not arrived(5)' }).click()
  await page.getByText('SF2002').waitFor()
  // A parcel in transit can't be selected.
  await pick(visitor, 'SF2002')
  await page.getByText('0 Piece').waitFor()

  // The weight is in grams, so 1234 has to appear as 1.234 KG.
  await dev('/dev/parcels/arrive', { waybill: 'SF2002', weight: 1234 })
  await page.getByRole('tab', { name: /^Arrived/ }).click()
  await pick(visitor, 'SF2002')
  await page.getByText('Total weight 1.234 KG').waitFor()
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.waitForURL(/InitiationOfConsolidationStep1/)
})

test('a forecast is only sent once its quantity is a valid number', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  await signIn()
  await open('/pages/collection/forecast/ForecastMultiple')
  await page.getByRole('button', { name: 'Normal Forecast' }).click()
  await page.getByLabel('Domestic waybill number').fill('SF1528839904419 YT8890133065289')
  await page.getByLabel('Quantity of products').fill('3-4')
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByText('Quantity of products: "3-4" is not a valid number').waitFor()
  // The input is rejected in the client: not a single save request has been sent.
  assert.deepEqual(await dev('/dev/calls?path=member-package/save'), [])
  await page.getByLabel('Quantity of products').fill('4')
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByRole('button', { name: 'Copy YT8890133065289' }).waitFor()
  const { param } = await lastBody(visitor, 'member-package/save')
  // Both waybill numbers get the full quantity of 4.
  assert.deepEqual(
    param.map((one: any) => one.detailList[0].itemQty),
    ['4', '4'],
  )
})

test('forecast forms survive a reload of the tab, until the member leaves them', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open(parcelList)
  await page.getByRole('button', { name: 'Add' }).click()
  const batchNumbers = page.getByLabel('Domestic Waybill No')
  const singleNumber = page.getByLabel('Domestic waybill number')
  await batchNumbers.fill('SF1001 SF2002')
  await page.getByRole('button', { name: 'Normal Forecast' }).click()
  await singleNumber.fill('YT3')
  await page.reload()
  // The field is read without choosing the form again, so the reload has also kept the single form
  // in front.
  assert.equal(await singleNumber.inputValue(), 'YT3')
  await page.getByRole('button', { name: 'Batch Forecast' }).click()
  // The batch form has a draft of its own, which survived although the form was hidden during the
  // reload.
  assert.equal(await batchNumbers.inputValue(), 'SF1001 SF2002')
  // The single form is emptied when the member leaves it.
  await page.getByRole('button', { name: 'Normal Forecast' }).click()
  assert.equal(await singleNumber.inputValue(), '')

  await page.getByRole('button', { name: 'Back' }).click()
  // Reloading before the form has gone could interrupt the navigation.
  await singleNumber.waitFor({ state: 'detached' })
  // The reload drops what the page holds in memory. An empty field afterwards means that no stored
  // draft is left either.
  await page.reload()
  await page.getByRole('button', { name: 'Add' }).click()
  assert.equal(await batchNumbers.inputValue(), '')
})

test('after a lost response, only the missing waybill numbers are sent again, to show their errors', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  await signIn()
  // OLD7 exists before the forecast, so the back end refuses it while it accepts the two new
  // numbers.
  await dev('/dev/data', { parcels: [{ id: 77, firstWaybillNo: 'OLD7', packageStatus: '120' }] })
  await open('/pages/collection/forecast/ForecastMultiple')
  await page.getByLabel('Domestic Waybill No').fill('NEW1 OLD7 NEW2')
  await page.getByLabel('Goods Name').fill('Cable')
  await dev('/dev/fault', { path: 'member-package/save', drop: 'after' })
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.getByText('This waybill number is known already').waitFor()
  assert.equal(await page.getByText('Success', { exact: true }).count(), 2)
  // The first request carried all three numbers. NEW1 and NEW2 were saved by it, so the second one
  // only needs OLD7 and brings back the error that was lost.
  const { param } = await lastBody(visitor, 'member-package/save')
  assert.deepEqual(
    param.map((one: any) => one.firstWaybillNo),
    ['OLD7'],
  )
})

test('forecasts don’t wait for the parcel list, and an error response is never shown as a success', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  await open('/pages/collection/forecast/ForecastMultiple')
  const send = async () => {
    await page.getByLabel('Domestic Waybill No').fill('NEW1 NEW2')
    await page.getByLabel('Goods Name').fill('Cable')
    await page.getByRole('button', { name: 'Submit' }).click()
  }
  // With the list held up for a minute, a prompt success shows that the form doesn't depend on it.
  await dev('/dev/fault', { path: 'page-list', delay: 60_000 })
  await send()
  await page.getByRole('button', { name: 'Copy Success Numbers' }).waitFor()
  await page.getByRole('button', { name: 'Close' }).click()

  // Now the list fails as well, so it can't tell the client which numbers exist. The refusal in
  // the save response has to be shown as it is.
  await dev('/dev/fault', { path: 'page-list', status: 500 })
  await dev('/dev/fault', { path: 'member-package/save', body: { success: false, msg: 'Known already' } })
  await send()
  await page.getByText('Known already').waitFor()
  await page.getByRole('button', { name: 'Submit', exact: true }).waitFor()
  // After a refusal the form keeps its input, so the member can correct it and submit again.
  assert.equal(await page.getByLabel('Domestic Waybill No').inputValue(), 'NEW1 NEW2')
})

test('selected parcels are passed on in the order of their ids, and "Select All" is limited to one warehouse', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  const parcel = (id: number, grossWeight: number) => ({
    id,
    firstWaybillNo: `AB${id}`,
    packageStatus: '120',
    warehouseCode: 'QVYT-GZ',
    grossWeight,
  })
  // The ids are out of order and one parcel weighs nothing. It still counts as a piece: 1234 +
  // 1000 + 0 g gives 2.234 KG for 3 pieces.
  await dev('/dev/data', { parcels: [parcel(205, 1234), parcel(17, 1000), parcel(980, 0)] })
  await signIn()
  await open(parcelList)
  for (const waybill of ['AB205', 'AB17', 'AB980']) await pick(visitor, waybill)
  await page.getByText('3 Piece').waitFor()
  await page.getByText('Total weight 2.234 KG').waitFor()

  // Guangzhou has 8 parcels, Shenzhen 5.
  await page.getByRole('checkbox', { name: 'Select All' }).click()
  // Parcels of two warehouses can't be selected together. The message tells the member which
  // warehouse was chosen for them.
  await page.getByText(/priority is given to Guangzhou\(Packages that can apply:8\) data/).waitFor()
  await page.getByText('8 Piece').waitFor()
  // With everything selected, the same checkbox clears the selection.
  await page.getByRole('checkbox', { name: 'Select All' }).click()
  await page.getByText('0 Piece').waitFor()

  for (const waybill of ['AB205', 'AB17', 'AB980']) await pick(visitor, waybill)
  await page.getByRole('button', { name: 'Submit' }).click()
  await page.waitForURL(/InitiationOfConsolidationStep1/)
  const stored = await page.evaluate(() => window.localStorage.getItem('declarationOrderData'))
  // The stored object has the parcel ids as keys. JavaScript lists integer keys in ascending
  // order, so the clicks on 205, 17 and 980 come out as 17, 205 and 980.
  assert.deepEqual(Object.keys(JSON.parse(stored!)), ['17', '205', '980'])
})

test('a selected parcel that is corrected afterwards is shipped with its current data', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  const goods = { itemName: 'Cable', itemEnName: '', itemQty: '2', itemPrice: '10' }
  const parcel = { id: 77, firstWaybillNo: 'AB77', packageStatus: '120', warehouseCode: 'QVYT-GZ' }
  await dev('/dev/data', { parcels: [{ ...parcel, grossWeight: 1000, memberPackageDetailList: [goods] }] })
  await signIn()
  await open(parcelList)
  await pick(visitor, 'AB77')
  // Corrects the parcel through its own screen and stays there; callers go back to the list
  // themselves. The customs code ends in the length of the new name, so "Rope" gives 644 and "Net"
  // gives 643, and outdated data would be noticed in both fields.
  const correct = async (from: string, to: string) => {
    await page.getByRole('link', { name: from }).click()
    await page.getByRole('button', { name: 'Revise' }).click()
    await page.getByLabel('Product Name', { exact: true }).fill(to)
    await page.getByLabel('Product Customs Code').fill(`64${to.length}`)
    // If the parcel fails to reload after the correction, only the parcel list contains the corrected data.
    if (to === 'Net') await dev('/dev/fault', { path: '/member-package/query', body: { success: false } })
    await page.getByRole('button', { name: 'OK' }).click()
    await page.getByRole('button', { name: 'Revise' }).waitFor()
    await page.getByText(to, { exact: true }).waitFor()
  }
  // Reads what the consolidation form receives. Waiting for its URL matters, because the storage
  // may still hold the previous selection before that.
  const ordered = async () => {
    await page.getByRole('button', { name: 'Submit' }).click()
    await page.waitForURL(/InitiationOfConsolidationStep1/)
    const stored = await page.evaluate(() => JSON.parse(localStorage.declarationOrderData))
    return [stored[77].itemName, stored[77].itemCustomsCode]
  }

  // The member submits before the list has reloaded.
  await correct('Cable', 'Rope')
  // For five seconds the list can't deliver the new name, so "Rope" must come from the parcel that
  // was loaded after the correction.
  await dev('/dev/fault', { path: 'page-list', delay: 5000 })
  await page.goBack()
  assert.deepEqual(await ordered(), ['Rope', '644'])
  await page.goBack()
  await correct('Rope', 'Net')
  await page.goBack()
  // This time the parcel itself couldn't be reloaded. The test has to wait until the list shows
  // the new name before it submits.
  await page.getByRole('link', { name: 'Net' }).waitFor()
  assert.deepEqual(await ordered(), ['Net', '643'])
})

test('filter, search and warehouse narrow the list, and the warehouse stays selected', async () => {
  const visitor = await visit()
  const { page, open, signIn } = visitor
  await signIn()
  await open(parcelList)
  await page.getByRole('button', { name: 'Free Storage Days' }).click()
  for (const name of ['Overdue', 'Not overdue'])
    await page.getByRole('checkbox', { name, exact: true }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByText('Free Storage Days:Overdue,Not overdue').waitFor()
  // Only `freeStorage` reflects the two ticked boxes. The other fields are sent with their
  // defaults although the member hasn't touched them.
  const filter = {
    orderCategory: 0,
    freeStorage: ['2', '0'],
    inboundDays: -1,
    inboundDaysMin: '0',
    inboundDaysMax: '160',
  }
  await page.getByRole('tab', { name: 'Arrived(9)' }).waitFor()
  assert.deepEqual(await lastBody(visitor, 'page-list/stats'), filter)
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('tab', { name: 'Arrived(10)' }).waitFor()
  // Removing the filter sends an empty array, and the field itself stays in the request.
  assert.deepEqual(await lastBody(visitor, 'page-list/stats'), { ...filter, freeStorage: [] })

  await page.getByRole('button', { name: 'All Warehouses' }).click()
  await page.getByText('Shenzhen(Packages that can apply:5)').click()
  await page.getByRole('button', { name: 'Search' }).click()
  const search = page.getByPlaceholder('Please input domestic tracking number')
  // Only the Shenzhen warehouse has this parcel, and so Shenzhen becomes the selected warehouse.
  await search.fill('YT8890129970145')
  await search.press('Enter')
  // The number in the label follows the search: 5 parcels before, 1 now.
  await page.getByRole('button', { name: 'Shenzhen(Packages that can apply:1)' }).waitFor()
  // Only the parcel that matches the search is selected, not the other Shenzhen parcels.
  await page.getByRole('checkbox', { name: 'Select All' }).click()
  await page.getByText('1 Piece').waitFor()
  // This parcel is in Guangzhou. Shenzhen has no match, so all warehouses are searched.
  await search.fill('SF1528839904415')
  await search.press('Enter')
  await page.getByRole('button', { name: 'All Warehouses' }).waitFor()
  await page.getByRole('checkbox', { name: 'SF1528839904415' }).waitFor()
})

const manyParcels = (length: number) =>
  Array.from({ length }, (_, index) => ({
    id: 20_000 + index,
    firstWaybillNo: `LONG${index}`,
    packageStatus: '120',
    warehouseCode: 'QVYT-GZ',
  }))

test('a list of 3,000 parcels renders few rows and restores its scroll position', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  await dev('/dev/data', { parcels: manyParcels(3000) })
  await signIn()
  await open(parcelList)
  // The prefix leaves out the parcels that exist besides the generated ones.
  const rows = page.getByRole('checkbox', { name: /^LONG/ })
  await rows.first().waitFor()
  // Wheel events go to whatever lies under the pointer, so it has to be above the list.
  await page.mouse.move(180, 400)
  for (const reached of [25, 45, 65]) {
    // Scrolls in small steps until the wanted row is rendered. The name must match exactly, as
    // LONG25 is also the start of LONG250.
    while (!(await page.getByRole('checkbox', { name: `LONG${reached}`, exact: true }).count())) {
      await page.mouse.wheel(0, 600)
      await page.waitForTimeout(30)
      // Checked after each step. A list that kept all rows it had passed would exceed the limit on
      // the way to LONG65.
      assert.ok((await rows.count()) < 60)
    }
  }
  // The browser still scrolls for a moment.
  await page.waitForTimeout(500)
  // Remembers the first rendered row by its name, because row elements are replaced during
  // scrolling and a position in the list would then mean another parcel.
  const name = (await rows.first().getAttribute('aria-label'))!
  const place = page.getByRole('checkbox', { name, exact: true })
  const before = (await place.boundingBox())!
  await page.getByRole('button', { name: 'Add' }).click()
  await page.getByLabel('Domestic Waybill No').waitFor()
  await page.goBack()
  await place.waitFor()
  await page.waitForTimeout(500)
  // A few pixels of difference are accepted, but not a shift by a whole row.
  assert.ok(Math.abs((await place.boundingBox())!.y - before.y) < 5)
})

test('in a low window, the end of the list loads one page, and a pull reloads only at the top of the screen', async () => {
  const { page, dev, open, signIn } = await visit({ width: 910, height: 433 })
  await dev('/dev/data', { parcels: manyParcels(200) })
  // The path also matches the requests for the statistics. Their bodies have no `pageNum`, and the
  // empty array removes them from the result.
  const loadedPages = async () =>
    (await dev('/dev/calls?path=page-list')).flatMap(({ body }: any) => body.pageNum ?? [])
  const row = page.getByRole('checkbox', { name: /^LONG/ }).first()
  await signIn()
  await open(parcelList)
  await row.hover()
  // Far more than the height of the loaded rows, so the list hits its end at once.
  await page.mouse.wheel(0, 20_000)
  // Leaves time for surplus requests, which would show up as a page 3.
  await page.waitForTimeout(2000)
  assert.deepEqual(await loadedPages(), [1, 2])

  await page.reload()
  // Simulates a finger that moves down by 200 pixels. The function runs inside the browser, so it
  // can't use variables of the test.
  const pull = () =>
    row.evaluate((element) => {
      for (const [type, clientY] of Object.entries({ touchstart: 0, touchmove: 200, touchend: 200 })) {
        const event = new Event(type, { bubbles: true, cancelable: true })
        // A plain `Event` has no `touches`, so the list is attached by hand.
        element.dispatchEvent(Object.assign(event, { touches: [{ clientX: 0, clientY }] }))
      }
    })
  await row.waitFor()
  await page.mouse.move(450, 20)
  await page.mouse.wheel(0, 300)
  await page.waitForTimeout(500)
  await pull()
  await page.waitForTimeout(500)
  // The last 1 comes from the page reload. The pull adds nothing while the screen is scrolled
  // down.
  assert.deepEqual(await loadedPages(), [1, 2, 1])
  await page.mouse.wheel(0, -300)
  await page.waitForTimeout(500)
  await pull()
  await page.waitForTimeout(500)
  // Back at the top, the same gesture requests the first page again.
  assert.deepEqual(await loadedPages(), [1, 2, 1, 1])
})

test('the order list is up to date after a payment and after a cancellation', async () => {
  const visitor = await visit()
  const { page, url, dev, open, signIn } = visitor
  const mistakenOrder = { id: 1, orderCode: 'MISTAKE', deliveryOrderCode: 'MISTAKE', parcelIds: [] }
  const unpaid = { createTime: '2024-02-03 10:00:00', orderStatus: '100', canBePayFlag: true }
  await dev('/dev/data', { orders: [{ ...mistakenOrder, ...unpaid, canBeCancelFlag: true }] })
  await signIn()
  await open(orderList)
  for (const name of ['All(7)', 'Yest(1)']) await page.getByRole('tab', { name }).waitFor()
  await page.getByRole('button', { name: 'Cancel' }).first().click()
  await page.getByText('Confirm to cancel order?').waitFor()
  // The order is cancelled, but the client doesn't hear of it. It must still report success and
  // refresh the counts.
  await dev('/dev/fault', { path: 'qzUserOrder/cancel', drop: 'after' })
  await page.getByRole('button', { name: 'Confirm' }).click()
  await page.getByText('Order cancelled successfully').waitFor()
  await page.getByRole('tab', { name: 'All(6)' }).waitFor()
  await page.getByText('MISTAKE').waitFor({ state: 'hidden' })
  const cancelled = await lastBody(visitor, 'qzUserOrder/cancel')
  assert.equal(cancelled.orderCode, 'MISTAKE')
  assert.ok(cancelled.dealerShopId)

  await page.getByRole('tab', { name: 'Today(1)' }).click()
  await page.getByText('Unpaid').waitFor()
  await page.getByRole('button', { name: 'Pay', exact: true }).click()
  await page.waitForURL(/InitiationOfConsolidationStep3/)
  // The newest list request provides both the filter of the "Today" tab and the member's
  // authorization for the requests below.
  const { body, headers } = (await dev('/dev/calls?path=queryOrdersOnPageByH5')).at(-1)
  assert.match(body.createTimeBegin, / 00:00:00$/)
  // Sends from Node and not from the page, so the app learns nothing of the payment and has to
  // fetch the new state itself.
  const send = async (path: string, params: object) => {
    const { authorization } = headers
    const request = { method: 'POST', headers: { authorization }, body: JSON.stringify(params) }
    return (await fetch(`${url}/api/mall/qzUserOrder/${path}`, request)).json()
  }
  // The same filter returns the same list, so its first order is the unpaid one on the screen.
  const [{ orderCode }] = (await send('queryOrdersOnPageByH5', body)).data.list
  await send('pay/v2', { orderCode, payType: '100' })
  // The order was paid on another device. The client still caches its own responses for three seconds.
  await page.waitForTimeout(3000)
  await page.goBack()
  await page.getByRole('tab', { name: 'Today(1)' }).waitFor()
  // Going back must load the list again. A list restored from memory would still offer the
  // payment.
  await page.getByText('Unpaid').waitFor({ state: 'hidden' })
  await page.getByRole('button', { name: 'Pay', exact: true }).waitFor({ state: 'hidden' })
})
