/*
 * Drives the affiliate mall in a browser against the mock server that each visit starts: finding,
 * saving, sharing and buying goods, searching with sorting and paging, and recognising a pasted
 * link. Each test signs in before it opens a screen, then checks the visible text and, in two of
 * them, the request bodies the server has logged. Faults set through the control endpoint produce
 * error replies, failing statuses and lost requests. Since no other test uses the same server, the
 * logged bodies can be compared as complete lists.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { visit, type Visit } from './browser'

const detailPath = '/pages/mall/good/common/detail'
/**
 * Requests that were answered with a fault are in the log too, so a failed call and its repeat
 * give two entries.
 */
const bodies = async ({ dev }: Visit, path: string) =>
  (await dev(`/dev/calls?path=${path}`)).map((call: any) => call.body)

test('a member finds, saves and shares affiliate goods, and never sees one item under the name of another', async () => {
  const member = await visit()
  const { page, dev, open, signIn } = member
  // Skips hidden matches and takes the first of the rest, because a Playwright click fails if its
  // locator matches several elements.
  const visibleText = (text: string) => page.getByText(text).locator('visible=true').first()
  await signIn()
  await open()
  await page.getByRole('tab', { name: 'My' }).click()
  await visibleText('Rebate mall').click()
  await page.getByRole('tab', { name: 'My' }).locator('visible=true').click()
  await visibleText('128.5').waitFor()
  await page.getByRole('tab', { name: 'Rebate Mall' }).click()
  await visibleText('Pinduoduo').click()
  await page.getByText('Light running shoes').locator('visible=true').nth(1).click()
  await page.getByText('满50元减10元').waitFor()

  // After an error response the item is not a favourite, and the second tap of a double tap sends nothing.
  const star = page.getByRole('button', { name: 'Collect' })
  const errorResponse = { success: false, msg: '商品不存在' }
  // The delay keeps the first request pending while the second tap of the double click lands. With
  // a quick reply, that tap could count as a new, legitimate attempt.
  await dev('/dev/fault', { path: 'insertUserCollect', body: errorResponse, delay: 1500 })
  await star.dblclick()
  // The server's message is Chinese, so this text also shows that the app translates it for an
  // English page.
  await page.getByText('The item does not exist').waitFor()
  assert.equal(await star.getAttribute('aria-pressed'), 'false')
  assert.deepEqual(await bodies(member, 'pddDdkGoodsDetail'), [{ goodsSign: 'sign-620000000001' }])
  await star.click()
  await page.getByText('Collected Successfully').waitFor()
  // One entry comes from the double click and one from the later single click. A third would mean
  // that the second tap got through.
  assert.deepEqual(
    await bodies(member, 'insertUserCollect'),
    Array(2).fill({ itemId: 'sign-620000000001', source: '3' }),
  )

  const copyShareLink = async () => {
    await page.getByRole('button', { name: /^Share/ }).click()
    // The clipboard is read only after this message, or it could still hold what was there before.
    await page.getByText('Copy Success').waitFor()
    return page.evaluate(() => navigator.clipboard.readText())
  }
  assert.match(await copyShareLink(), /^https:.*sign-620000000001/)
  await page.getByRole('button', { name: /^Buy with Coupon/ }).click()
  // Browsers inside chat apps can't open tabs.
  await page.evaluate(() => void (window.open = () => null))
  // The wait starts before the click, since a request sent earlier than the wait would be missed.
  const download = page.waitForRequest(/member\.apk/)
  await page.getByRole('alertdialog').getByText('Confirm').click()
  await download

  // Four lost requests use up the opening and the first Retry, at two attempts each, so the second
  // Retry loads the item.
  await dev('/dev/fault', { path: 'queryByItemId', drop: 'before', times: 4 })
  await open(`${detailPath}?itemId=620000000014`)
  await page.getByText('No Product Info').waitFor()
  // `count()` does not wait, so this check is only meaningful once the screen has settled on its
  // empty state.
  assert.equal(await page.getByText('Light running shoes').count(), 0)
  await page.getByText('Retry').click()
  await page.getByText('Retry').click()
  await page.getByText('Loose cotton T-shirt').waitFor()
  await page.getByText('10Coupon').waitFor()
  assert.match(await copyShareLink(), /^￥.*620000000014￥$/)
})

test('every page of an affiliate search uses the submitted keyword, at Taobao and at PDD', async () => {
  const member = await visit()
  const { page, open, dev, signIn } = member
  await signIn()
  await open('/pages/mall/distributionMall/category')
  await page.getByText('Bags').click()
  await page.getByText('Canvas tote bag').click()
  const field = page.getByRole('textbox')
  assert.equal(await field.inputValue(), 'Canvas tote bag')
  await field.fill(' bag ')
  await dev('/dev/fault', { path: 'tbItemList', status: 500 })
  await page.getByRole('button', { name: 'Search', exact: true }).click()
  await page.getByRole('button', { name: 'Retry' }).click()
  await page.getByText('bag 1-1', { exact: false }).first().waitFor()
  // This keyword is typed but not submitted. The request for page 2 must still carry ' bag '.
  await field.fill('shoe')
  // Wheel events go to the element under the pointer, so the pointer has to be over the list
  // first.
  await page.mouse.move(180, 500)
  while (!(await page.getByText('bag 2-', { exact: false }).count())) await page.mouse.wheel(0, 1500)
  const taobao = { pageSize: 20, keyWord: ' bag ', q: ' bag ' }
  // Page 1 appears twice: the request that got status 500, and the one from the Retry button.
  // Neither the prefilled 'Canvas tote bag' nor the unsubmitted 'shoe' was ever sent.
  assert.deepEqual(await bodies(member, 'tbItemList'), [
    { ...taobao, pageNo: 1 },
    { ...taobao, pageNo: 1 },
    { ...taobao, pageNo: 2 },
  ])

  await field.fill(' bag ')
  await page.getByRole('tab', { name: 'Price Low' }).click()
  await page.getByRole('tab', { name: 'Pinduoduo' }).click()
  await page.getByRole('tab', { name: 'Default' }).click()
  await page.waitForFunction(() => document.body.innerText.includes('1-1'))
  assert.deepEqual((await bodies(member, 'tbItemList')).at(-1), {
    ...taobao,
    pageNo: 1,
    orderByKey: 'zk_final_price',
    sortType: 'asc',
  })
  const pdd = { pageNo: 1, pageSize: 20, keyword: ' bag ', orderByKey: 'volume' }
  // The sort order carries over between shops: the first PDD request goes out while Price Low is
  // selected (9), the second after the tap on Default (2).
  assert.deepEqual(await bodies(member, 'pddDdkGoodsSearch'), [
    { ...pdd, sortType: 9 },
    { ...pdd, sortType: 2 },
  ])
  await page.getByRole('button', { name: 'Back' }).click()
  // Without `exact`, the name would also match 'Canvas tote bag'.
  await page.getByRole('button', { name: 'bag', exact: true }).waitFor()
})

test('a copied link leads to the item and its coupon', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/pages/mall/distributionMall/FindMallGoodsLink')
  const button = page.getByRole('button', { name: 'Identify Product Link' })
  for (const [text, name, coupon] of [
    ['https://item.jd.com/620000000011.html', 'Light running shoes', '10¥'],
    [
      '看看 https://mobile.yangkeduo.com/goods.html?goods_id=620000000005',
      'Noise-cancelling headphones',
      '10¥',
    ],
  ]) {
    await page.getByRole('textbox').fill(text)
    await button.click()
    await page.getByRole('dialog').getByText(name).waitFor()
    await page.getByRole('dialog').getByText(coupon, { exact: true }).waitFor()
    await page.getByRole('button', { name: 'Close' }).click()
    // Both rounds expect the same coupon text, so a dialog left over from the first round could
    // satisfy the check of the second.
    await page.getByRole('dialog').waitFor({ state: 'detached' })
  }
})
