/*
 * Checks two ways to request a purchase from a marketplace. The first test fills the manual form,
 * is stopped by a low balance, raises the balance while on another screen and returns, then
 * compares the saved request field by field. The second shows that the web app points members to a
 * download for pages it can't read.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit } from './browser'

test('a purchase request that is entered manually is submitted once, also when its response is lost', async () => {
  const { page, dev, open, signIn } = await visit()
  const field = (name: string) => page.getByRole('textbox', { name })
  const submit = page.getByRole('button', { name: 'submit' })
  await signIn()
  const link = 'https://detail.1688.com/offer/65001.html'
  await open(`/pages/mall/center/ManualWaitPaySubmit?orderSource=4&itemLink=${encodeURIComponent(link)}`)
  assert.equal(await field('Product link').inputValue(), link)

  // Exactly the balance of 2612.1, which is still enough for the form to offer submit. The next
  // price, 2612.11, exceeds it by 0.01.
  await field('Product price').fill('2612.1')
  await page.getByText(/88 Qingfeng 1st Road, Shijing, B2/).waitFor()
  await submit.waitFor()
  await field('Product price').fill('2612.11')
  await page
    .getByText('Insufficient shopping gold balance, please recharge, Balance: 2612.1¥', { exact: true })
    .click()
  await page.waitForURL(/gold/i)
  await dev('/dev/data', { goldFunds: [{ paymentAmount: 1166 }] })
  // The client caches responses for three seconds.
  await page.waitForTimeout(3000)
  await page.goBack()
  // The price has survived the visit to the other screen, but the required parameters are still
  // missing.
  await submit.click()
  await page.getByText('Please enter Purchase parameters').last().waitFor()
  await field('Purchase parameters').fill('blue, 2 pieces')
  await field('Product title').fill('Tea set')
  // The form loads the item when the link field loses the focus.
  await field('Product link').focus()
  await field('Remark').fill('gift')
  await page.getByText('Buy directly').waitFor()

  await dev('/dev/fault', { path: 'saveWaitPayOrder', drop: 'after' })
  // Neither the second click nor the lost response may lead to another request. `orderNo` and
  // `itemId` below, 65001, match the number in the link.
  await submit.dblclick()
  await page.getByText('Payment successful').waitFor()
  const saved = await dev('/dev/calls?path=saveWaitPayOrder')
  assert.equal(saved.length, 1)
  assert.deepEqual(saved[0].body.param, {
    handWork: 1,
    orderNo: '65001',
    itemPic: '',
    itemTitle: 'Tea set',
    itemLink: link,
    waitPayLink: '',
    waitPayMoney: '2612.11',
    waitPayPicLink: 'blue, 2 pieces',
    address:
      '广州仓 Recipient：陈志强HT501  \n        Phone：13800138001 \n       Warehouse Address ：石井街道庆丰一路88号 B2 \n      ',
    remark: 'gift',
    itemId: '65001',
    orderSource: '4',
  })
  await page.getByText('View order list').click()
  await page.waitForURL(/WaitPayList/)
})

test('the web app, which can’t read marketplace sites, offers the native app instead', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/pages/webview/CrawlXhsProductWebview')
  await page.getByRole('textbox').fill('https://www.xiaohongshu.com/goods-detail/1')
  await page.getByRole('button', { name: 'identify' }).click()
  await page.getByText(/download/i).waitFor()
  // No attempt is made to embed the site.
  assert.equal(await page.locator('iframe').count(), 0)
})
