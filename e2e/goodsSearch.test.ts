/*
 * Checks the three ways to find an item in the mall: by keyword, by photo and by a pasted link.
 * The keyword test compares the requests that the backend recorded, because the point is which
 * search state each page was loaded with. The photo test delays responses to make them overlap,
 * then waits until the late ones must have arrived and asserts that their results are absent. The
 * link test follows the navigation that results from the pasted text.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const searchPath = '/pages/mall/tb/goods/Search/SearchPage'

const searchRequests = async ({ dev }: Visit) =>
  (await dev('/dev/calls?path=traffic-item-search')).map(({ body }: any) => {
    // The strict `deepEqual` tells a key that is undefined from a missing one. The round trip
    // through JSON drops undefined keys, so the expected objects can leave out `filters` and
    // `shopId`.
    const { keyword, pageNo, sort, filters, shopId } = body
    return JSON.parse(JSON.stringify({ keyword, pageNo, sort, filters, shopId }))
  })

test('every page of a search uses the keyword, the sort order and the prices with which it began', async () => {
  const member = await visit()
  const { page, dev, open, signIn } = member
  await signIn()
  await open(searchPath)
  await page.getByRole('textbox').fill('cup')
  await page.getByRole('textbox').press('Enter')
  await page.getByText('· cup 1-1', { exact: false }).first().waitFor()

  // The new keyword is typed but not submitted, so the second page still has to be one of "cup".
  await page.getByRole('textbox').fill('shoe')
  // Wheel events go to what is under the pointer, so it has to be over the list before scrolling.
  await page.mouse.move(180, 500)
  while (!(await page.getByText('cup 2-', { exact: false }).count())) await page.mouse.wheel(0, 1500)
  assert.deepEqual(await searchRequests(member), [
    { keyword: 'cup', pageNo: 1, sort: '' },
    { keyword: 'cup', pageNo: 2, sort: '' },
  ])

  // Confirming the filter begins a new search, which now takes up "shoe" from the text box and
  // starts again at page 1.
  await page.getByText('Filter', { exact: true }).click()
  await page.getByPlaceholder('Min Price').fill('100')
  await page.getByText('Confirm', { exact: true }).click()
  await page.getByText('shoe 1-1', { exact: false }).first().waitFor()
  await page.getByText('Price Low').click()
  await page.getByText('Light running shoes', { exact: false }).first().waitFor()
  // `slice(2)` skips the two "cup" requests compared above. The minimum is typed as 100 in the
  // displayed currency but sent as 2200, in the unit of the item prices.
  assert.deepEqual((await searchRequests(member)).slice(2), [
    { keyword: 'shoe', pageNo: 1, sort: '', filters: ['min_price:2200'] },
    { keyword: 'shoe', pageNo: 1, sort: 'PRICE_ASC', filters: ['min_price:2200'] },
  ])

  // The search screen offers earlier keywords.
  await page.getByRole('button', { name: 'Back' }).click()
  // The failure is set up before the earlier keyword is tapped, so that this search fails and
  // Retry has to repeat it.
  await dev('/dev/fault', { path: 'traffic-item-search', status: 500 })
  await page.getByRole('button', { name: 'cup' }).click()
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('cup 1-1', { exact: false }).first().waitFor()
})

test('the results for a photo are replaced by those for a newer photo or for a keyword', async () => {
  const { page, dev, open, signIn } = await visit()
  await signIn()
  // The photo search also opens from the camera button of a store.
  await open('/pages/mall/tbGlobal/TbGlobalStoreDetail?shopId=8801')
  const searchPhoto = async (colour: string) => {
    // Draws a picture in the page, so each search uploads a different photo without fixture files.
    // A data URL has its Base64 content after the comma, hence `[1]`.
    const photo = await page.evaluate((fill) => {
      const canvas = document.createElement('canvas')
      const context = canvas.getContext('2d')!
      context.fillStyle = fill
      context.fillRect(0, 0, 50, 50)
      return canvas.toDataURL('image/png').split(',')[1]
    }, colour)
    // Waiting for the file chooser starts before the click, since the event could otherwise be
    // missed. Awaiting it here would block, because the click comes later.
    const dialog = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Search by image' }).click()
    const file = { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(photo, 'base64') }
    await (await dialog).setFiles(file)
  }
  await dev('/dev/fault', { path: 'img-search', delay: 2000 })
  await searchPhoto('red')
  await page.getByText('Loading').waitFor()
  await searchPhoto('blue')
  await page.getByText('图片2').first().waitFor()
  // The first search was delayed by 2000 ms, so after 2200 ms its response has had time to arrive
  // and must have been ignored.
  await page.waitForTimeout(2200)
  assert.equal(await page.getByText('图片1').count(), 0)

  await dev('/dev/fault', { path: 'img-search', delay: 1000 })
  await searchPhoto('green')
  // The keyword search starts while the green photo's search is still held back by 1000 ms. The
  // wait of 1200 ms below outlasts that delay.
  await page.getByRole('textbox').fill('cup')
  await page.getByRole('textbox').press('Enter')
  await page.getByText('cup 1-1', { exact: false }).first().waitFor()
  await page.waitForTimeout(1200)
  assert.equal(await page.getByText('图片3').count(), 0)

  // The upload succeeds but returns no data, and the member must be told so.
  await dev('/dev/fault', { path: 'upload-image', body: { success: true } })
  await searchPhoto('yellow')
  await page.getByRole('alertdialog').getByText('No data').waitFor()
})

test('a pasted marketplace link opens the item, and links to other sites are rejected', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/pages/mall/tbGlobal/FindTbGlobalDetailPagePage')
  const identify = async (text: string) => {
    await page.getByRole('textbox').fill(text)
    await page.getByText('Identify', { exact: true }).click()
  }
  // The text contains "tb" and an `itemId`, yet the host is not the marketplace, so neither may be
  // enough for acceptance.
  await identify('tb https://evil.example/tb?itemId=5')
  await page.getByText('Failed', { exact: true }).waitFor()
  // The link stands between other words, as in a shared message, and has to be extracted from
  // them.
  await identify('看看这个 https://item.taobao.com/item.htm?itemId=620000000014 很好')
  await page.waitForURL(/itemId=620000000014/)
})
