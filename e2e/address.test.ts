/*
 * Covers the address book: adding, editing, searching and deleting addresses, choosing the
 * default, and turning a pickup cabinet into an address. The tests work through the screens and,
 * where the screen does not tell enough, look at the requests that the back end received. Searches
 * narrow a list until one matching button is left, so their result has to be awaited before the
 * next click.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import type { Page } from 'playwright-core'

import { visit } from './browser'

const addressBook = '/pages/userPages/address/list'
/**
 * Takes the newest call, because earlier ones to the same path may be listed; it throws if there
 * was none.
 */
const lastParam = async (dev: (path: string) => Promise<any>, path: string) =>
  (await dev(`/dev/calls?path=${path}`)).at(-1).body.param

test('a new member adds an address with a region from the address library, and deletes it again', async () => {
  const { page, open, signIn, dev } = await visit()
  await signIn('demo02')
  await open(addressBook)
  await page.getByText('No address added yet').waitFor()
  await page.getByText('Add Address').click()
  await page.getByLabel('Recipient', { exact: true }).fill('林美玲')
  await page.getByLabel('Mobile Number').fill('0955666777')
  await page.getByText('Please select Location').click()
  // The city and the level below it share the name 高雄市. Leaving out checked entries skips the city
  // already picked, and `last` takes the deepest list, so the second 高雄市 lands one level further
  // down.
  for (const name of ['臺灣', '高雄市', '高雄市', '苓雅區']) {
    await page.getByRole('radio', { name, exact: true, checked: false }).last().click()
  }
  await page.getByText('Finish').click()
  await page.getByText('臺灣/高雄市/高雄市/苓雅區').waitFor()
  await page.getByLabel('Detailed Address').fill('四維三路2號')
  await page.getByText('Save', { exact: true }).click()
  await page.getByText('Please fill in zip code').waitFor()
  await page.getByRole('button', { name: /OK|Confirm/ }).click()
  await page.getByLabel('Zip Code').fill('802')
  await page.getByLabel('Certificate Number').fill('A223456789')
  await page.getByText('Save', { exact: true }).click()

  await page.getByText('中國臺灣 高雄市 高雄市 苓雅區 四維三路2號').waitFor()
  await page.getByRole('button', { name: 'Delete', exact: true }).click()
  await page.getByText('Confirm to delete address?').waitFor()
  await page.getByRole('button', { name: 'Confirm', exact: true }).click()
  await page.getByText('No address added yet').waitFor()
  // One call: the attempt without a zip code was refused before it reached the back end.
  assert.equal((await dev('/dev/calls?path=addressManage/add')).length, 1)
})

test('the default address only changes once the back end has saved it', async () => {
  const { page, open, signIn, dev } = await visit()
  await signIn()
  await open(addressBook)
  const first = page.getByRole('switch', { name: 'Default Address 王小明' })
  const second = page.getByRole('switch', { name: 'Default Address 王大華' })
  await second.waitFor()
  // With the fault the change fails and the switches must stay at true and false; the second
  // click, without it, swaps them.
  await dev('/dev/fault', { path: 'addressManage/modify', status: 503 })
  await second.click()
  await page.getByText('Update failed').waitFor()
  assert.deepEqual([await first.isChecked(), await second.isChecked()], [true, false])
  await second.click()
  await page.waitForFunction(() => !document.querySelector<HTMLInputElement>('[role=switch]')?.checked)
  assert.equal(await second.isChecked(), true)
})

test('an address abroad keeps its region, which the address library lacks', async () => {
  const { page, open, signIn, dev } = await visit()
  await signIn()
  await open(addressBook)
  await page.getByLabel('Press Enter or OK to search Recipient Name').fill('佐藤')
  await page.keyboard.press('Enter')
  // Waiting until the search has taken effect matters, as the click below needs a single Edit
  // Address button.
  await page.getByText('王小明').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Edit Address' }).click()
  await page
    .getByText(/日本\/東京都/)
    .first()
    .waitFor()
  // Nothing is edited, so the request shows whether the form sends back the region as it was
  // loaded.
  await page.getByText('Save', { exact: true }).click()
  await page.getByText('Save Success').waitFor()
  const { country, province, city, district, cardTypeCode } = await lastParam(dev, 'addressManage/modify')
  assert.deepEqual(
    [country, province, city, district, cardTypeCode],
    ['日本', '東京都', '港区', '芝公園', '2'],
  )
})

test('a member saves a smart cabinet as a shipping address', async () => {
  const { page, open, signIn, dev } = await visit()
  await signIn()
  await open('/pages/userPages/address/CourierPickupPointList')
  await page.getByText('Smart Cabinet').click()
  await page.getByLabel('Press Enter or OK to search').fill('三多')
  await page.keyboard.press('Enter')
  await page.getByText('公館智能櫃', { exact: false }).waitFor({ state: 'detached' })
  await page.getByText('Add as Shipping Address').click()
  await page.getByText('中國臺灣/高雄市/高雄市/苓雅區').waitFor()
  await page.getByLabel('Recipient', { exact: true }).fill('王小明')
  await page.getByLabel('Mobile Number').fill('0912345678')
  await page.getByLabel('Certificate Number').fill('A123456789')
  await page.getByText('Save', { exact: true }).click()
  await page.getByText('View Address List').click()
  await page.getByText('Self Pickup').click()
  await page.getByText('中國臺灣 高雄市 高雄市 三多四路21號').waitFor()
  // The site code ties the saved address to the chosen cabinet, which the texts alone do not show.
  assert.equal((await lastParam(dev, 'addressManage/add')).ztAddrSiteCode, 'KHH01')
})

test('a reloaded address form does not show the address that was opened in another tab', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open(addressBook)
  const openAddress = async (tab: Page, index: number) => {
    await tab.getByRole('button', { name: 'Edit Address' }).nth(index).click()
    await tab.getByLabel('Mobile Number').waitFor()
  }
  await openAddress(page, 0)
  // A second page of the same context shares the local storage with the first but has its own
  // session storage, so an address kept in the shared one would be overwritten here.
  const other = await page.context().newPage()
  await other.goto(page.url().replace(/EditAddress.*/, 'list'))
  await openAddress(other, 1)
  await other.close()
  await page.reload()
  // Edit Address is clicked again, so the reload has to lead back to the list. Index 0 is 王小明,
  // while the other tab opened index 1.
  await openAddress(page, 0)
  assert.equal(await page.getByLabel('Recipient', { exact: true }).inputValue(), '王小明')
})
