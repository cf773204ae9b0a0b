/*
 * Covers parcels, their declarations, waybill tracking and warehouse addresses. Most tests begin
 * with `start()`, which loads the fixtures below before signing in; the warehouse test sets its
 * own responses instead. The tests act on the screens first and then use `calls` and `bodies` to
 * compare what the app has sent. Expected texts and request bodies are worked out from the
 * fixtures, so a changed fixture value needs its assertions changed as well.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

/**
 * The comma inside the first name shows whether names are joined and split again by mistake. The
 * total is 2 × 45 + 3 × 7 = 111, while the unit prices alone add up to 52.
 */
const goods = [
  { itemName: 'Raincoat,blue', itemEnName: '', itemQty: '2', itemPrice: '45' },
  { itemName: 'Boots', itemEnName: '', itemQty: '3', itemPrice: '7' },
]
/**
 * The `&` in the number would break a query that isn't encoded. There is no height, so the volume
 * is shown as 0 cm³, and the weight of 1234 appears as 1.234 kg.
 */
const parcel = {
  id: 901,
  memberPackageNo: 'HT&901',
  firstWaybillNo: 'SF901',
  companyCode: 'HT',
  warehouseCode: 'QVYT-SZ',
  packageStatus: '110',
  grossWeight: 1234,
  length: 10,
  width: 20,
  memberPackageDetailList: goods,
}
/**
 * T1 has three events, oldest first, and T3 has one. T2 has none, so it stands for a number
 * without tracking.
 */
const trajectories = [
  {
    waybillNo: 'T1',
    infoResDTOS: ['Left the port', 'At customs', 'Delivered'].map((outerOpDesc, index) => ({
      outerOpDesc,
      opTime: `2024-03-0${index + 1} 08:00:00`,
    })),
  },
  { waybillNo: 'T3', infoResDTOS: [{ outerOpDesc: 'Picked up', opTime: '2024-03-09 08:00:00' }] },
]

async function start() {
  const visitor = await visit()
  // The data has to be in place before the sign-in, so that no screen loads other parcels first.
  await visitor.dev('/dev/data', { parcels: [parcel], trajectories })
  await visitor.signIn()
  return visitor
}
const calls = ({ dev }: Visit, path: string) => dev(`/dev/calls?path=${path}`)
const bodies = async (visitor: Visit, path: string) =>
  (await calls(visitor, path)).map((call: any) => call.body)

test('a member corrects a declaration once, with commas in its names, and returns to the parcel', async () => {
  const visitor = await start()
  const { page, dev, open } = visitor
  await open('/pages/collectiveTransport/ParcelDetail?id=901')
  for (const text of ['Raincoat,blue, Boots', '1.234 kg', '52 CNY', '0 cm³', 'No pictures to view yet']) {
    await page.getByText(text, { exact: true }).waitFor()
  }
  await page.getByRole('button', { name: 'Revise' }).click()
  // The form shows the sum of quantity times price, unlike the 52 CNY on the detail screen.
  await page.getByText('111.00').waitFor()
  assert.deepEqual(
    await page
      .getByLabel('Product Name', { exact: true })
      .evaluateAll((fields: any[]) => fields.map(({ value }) => value)),
    ['Raincoat,blue', 'Boots'],
  )
  await page.getByRole('button', { name: 'Delete Product Type2' }).click()
  await page.getByLabel('Product unit price').fill('2.5')
  // One product is left: 2 × 2.5 = 5.00.
  await page.getByText('5.00').waitFor()
  // Typed key by key, so the field has to filter as it goes. Dashes, spaces and letters are
  // dropped and the rest is cut to 13 digits, which gives 6403991234567.
  await page.getByLabel('Product Customs Code').pressSequentially('64-03 a99123456789')
  await page.getByLabel('Notes').fill('fragile')

  // An error response leaves the form as it is.
  await dev('/dev/fault', { path: '/update/item', body: { success: false, msg: 'Not now' } })
  const ok = page.getByRole('button', { name: 'OK' })
  await ok.click()
  await page.getByText('Not now').waitFor()
  await ok.click()
  // The button stays disabled until the form has closed.
  await page.getByRole('button', { name: 'Loading', disabled: true }).waitFor()
  await page.getByText('fragile').first().waitFor()
  await page.getByText('2.5 CNY').waitFor()
  // The first request is the one that was refused, so it is skipped. Exactly one more may follow,
  // and it holds only the product that was kept, with its new price.
  assert.deepEqual((await bodies(visitor, '/update/item')).slice(1), [
    {
      detailList: [{ ...goods[0], itemPrice: '2.5' }],
      id: 901,
      itemCustomsCode: '6403991234567',
      remark: 'fragile',
    },
  ])
})

test('leaving right after a save goes back one screen only, and a parcel that failed to load can’t be saved', async () => {
  const visitor = await start()
  const { page, dev, open } = visitor
  await open('/pages/collectiveTransport/ParcelList')
  await page.getByRole('tab', { name: /^Not arrived/ }).click()
  await page.getByRole('link', { name: 'Boots' }).click()
  await page.getByRole('button', { name: 'Revise' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  await page.getByRole('button', { name: 'Loading', disabled: true }).waitFor()
  const saved = Date.now()
  await page.getByRole('button', { name: 'Cancel' }).click()
  // Waits until 1.3 s after the save, so that a delayed step back by the saved form would have
  // happened by now. After "Cancel" it would lead from the parcel to the list.
  await page.waitForFunction((since) => Date.now() - since > 1300, saved)
  assert.match(page.url(), /ParcelDetail/)

  await dev('/dev/fault', { path: '/member-package/query', body: { success: false, msg: 'Busy' } })
  await open('/pages/collectiveTransport/DeclarationEditItemForm?id=901')
  await page.getByRole('button', { name: 'Retry' }).waitFor()
  // The form can't be saved without its parcel: "Retry" takes the place of "OK".
  assert.equal(await page.getByRole('button', { name: 'OK' }).count(), 0)
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('SF901').waitFor()

  // With neither stored data nor an id, the form has no parcel to work on. It still shows an empty
  // product, but "OK" must be disabled.
  await page.evaluate(() => window.localStorage.removeItem('editDeclarationItemData'))
  await open('/pages/collectiveTransport/DeclarationEditItemForm')
  await page.getByText('Product Type1').waitFor()
  assert.ok(await page.getByRole('button', { name: 'OK' }).isDisabled())
  // Counts over the whole test: only the first, successful save was sent.
  assert.equal((await calls(visitor, '/update/item')).length, 1)
})

test('special characters in a linked parcel number can’t change the request, and a forecast can be deleted', async () => {
  const visitor = await start()
  const { page, open } = visitor
  // `%26` is an encoded `&`. If the app put the decoded number into its request as it is, the
  // server would read `HT` and a separate parameter `901`.
  await open('/pages/collectiveTransport/ParcelDetail?memberPackageNo=HT%26901')
  await page.getByText('SF901').waitFor()
  const [{ query }] = await calls(visitor, '/member-package/query')
  assert.equal(query.memberPackageNo, 'HT&901')
  assert.equal(query.id, '')
  await page.getByRole('button', { name: 'delete' }).click()
  await page.getByRole('button', { name: 'Confirm', exact: true }).click()
  await page.getByText('SF901').waitFor({ state: 'detached' })
  assert.deepEqual(await bodies(visitor, '/member-package/cancel'), [{ id: 901 }])
})

test('each waybill number of an order shows its tracking, with the latest event as the current one', async () => {
  const visitor = await start()
  const { page, open } = visitor
  await open('/pages/collectiveTransport/TailWaybillNoListLog?expressNoList=T1,T2')
  await page.getByText('Delivered').waitFor()
  // The two earlier events of T1 are ticked off, and the latest keeps its number, 3. T2 adds no
  // marks, only the "No data" text.
  assert.deepEqual(await page.getByText(/^(✓|\d)$/).allTextContents(), ['✓', '✓', '3'])
  await page.getByText('No data currently').waitFor()
  // Both numbers go out in a single request.
  assert.deepEqual(await bodies(visitor, 'queryTrajectory'), [{ tailWaybillNoList: ['T1', 'T2'] }])
  await page.getByRole('button', { name: 'Copy T2' }).click()
  await page.getByText('Copy Success').waitFor()
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), 'T2')
})

test('pasted waybill numbers are searched, and a single result opens at once', async () => {
  const visitor = await start()
  const { page, open } = visitor
  await open('/pages/userPages/findTrajectory/index')
  const field = page.getByRole('textbox')
  const search = page.getByRole('button', { name: 'Search' })
  // Only separators, so there is nothing to search for. The list of requests at the end has no
  // entry for this click.
  await field.fill(',;，')
  await search.click()
  // Mixes a full-width comma, a semicolon, a space and a line break, which must all split the
  // numbers.
  await field.fill('SF1，SF2;SF3 SF4\nSF5')
  await search.click()
  await page.getByText('No Records').waitFor()
  await field.fill('SF1；SF2')
  await field.press('Enter')
  // Only T1 has events among these three, so its sheet opens without a choice.
  await field.fill('T1 T2 T9')
  await search.click()
  const sheet = page.getByRole('dialog')
  await sheet.getByText('Left the port').waitFor()
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'hidden' })
  // Two numbers have events now, so the member has to pick one from the results.
  await field.fill('T1 T3')
  await search.click()
  await page.getByRole('button', { name: /T3.*Picked up/ }).click()
  await sheet.getByText('Picked up').waitFor()
  // The sheet must not keep the events of T1 from the search before.
  assert.equal(await sheet.getByText('Left the port').count(), 0)
  assert.deepEqual(
    (await bodies(visitor, 'queryTrajectory')).map((body: any) => body.tailWaybillNoList),
    [
      ['SF1', 'SF2', 'SF3', 'SF4', 'SF5'],
      ['SF1', 'SF2'],
      ['T1', 'T2', 'T9'],
      ['T1', 'T3'],
    ],
  )
})

test('a warehouse address is copied completely and untranslated, and its note is shown afterwards', async () => {
  const visitor = await visit()
  const { page, dev, open, signIn } = visitor
  await signIn()
  const contact = {
    contactName: '张三',
    contactMobile: '138',
    country: '中国',
    province: '广东省',
    city: '深圳市',
    district: '宝安区',
    address: 'A仓',
  }
  const warehouse = { id: 1, warehouseName: '一号仓', description: '请写会员号', concatInfos: [contact] }
  // The two responses are used up in order: the first request fails with a message, and "Retry"
  // gets the address.
  await dev('/dev/fault', { path: 'warehouseList', body: { success: false, message: 'Closed today' } })
  await dev('/dev/fault', { path: 'warehouseList', body: { success: true, data: [warehouse] } })
  await open('/pages/warehouse/list')
  await page.getByText('Closed today').waitFor()
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByRole('button', { name: 'Copy All' }).click()
  await page.getByText('Copy to clipboard successfully').waitFor()
  // Compared character by character, including the different line breaks after the name and the
  // phone number and the two spaces before the street address.
  assert.equal(
    await page.evaluate(() => navigator.clipboard.readText()),
    '张三\r\n138\n中国-广东省-深圳市-宝安区  A仓',
  )
  // Accepts either role, so the test doesn't depend on which kind of dialog shows the note.
  const note = page.getByRole('alertdialog').or(page.getByRole('dialog'))
  await note.getByText('请写会员号').waitFor()
  await note.getByText('确定').click()
})
