import assert from 'node:assert/strict'
import { test } from 'node:test'

import { parseWebViewMessage } from '../src/components/webview/webViewMessage'
import { createPageImport, type PageImport } from '../src/pages/import/pageImport'
import { buyerRules } from '../src/pages/import/rules/buyer'
import { jdRules } from '../src/pages/import/rules/jd'
import type { ImportRules } from '../src/pages/import/rules/imports'
import { pddRules } from '../src/pages/import/rules/pdd'
import { parseAnswers } from '../src/pages/import/rules/shapes'
import { cartRules } from '../src/pages/import/rules/taobaoCart'
import { taobaoOrderRules } from '../src/pages/import/rules/taobaoOrders'
import { loadParcels, buyerOrders } from '../src/pages/import/scripts/buyerOrders'
import {
  jdDetails,
  jdListPath,
  jdListQuery,
  jdOrders,
  openJdOrder,
} from '../src/pages/import/scripts/jdOrders'
import { pddOrders } from '../src/pages/import/scripts/pddOrders'
import { captureCart, captureOrders, captureParcels } from '../src/pages/import/scripts/captureResponses'
import { visit, type Visit } from './browser'

interface Import<Entry, Taken> {
  rules: ImportRules<Entry, Taken>
  script: string
  pageUrl: string
  domains?: string[]
  /** Whether the script runs before the page loads. A late script must find as much as an early one. */
  isEarly?: boolean
}

/** Opens a page of a marketplace site in the browser, together with the import that the native app would run. */
async function openPage<Entry, Taken>(
  { page }: Visit,
  { rules, script, pageUrl, isEarly = true }: Import<Entry, Taken>,
) {
  const run = (text: string) => void page.evaluate(text).catch(() => {})
  const model = createPageImport(rules, {
    run,
    loadDetail: (key) => run(loadParcels(key)),
    showTokenError() {},
    isAtEntries: () => true,
  })
  await page.exposeBinding('posted', ({ frame }, data: string) => {
    const message = parseWebViewMessage({ data, url: frame.url() }, page.url(), ['localhost'])
    if (message) model.handleMessage(message)
  })
  await page.addInitScript('window.ReactNativeWebView = { postMessage: (text) => window.posted(text) }')
  if (isEarly) await page.addInitScript(script)
  await page.goto(pageUrl)
  await page.evaluate(script)
  page.on('load', () => run(script))
  return model
}

async function waitUntil(condition: () => boolean | Promise<boolean>, description: string) {
  for (const end = Date.now() + 12_000; Date.now() < end;) {
    if (await condition()) return
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  assert.fail(`Timed out waiting for ${description}`)
}

const keysOf = <Entry>(model: PageImport<Entry>, rules: ImportRules<Entry, unknown>) =>
  model.get().entries.map(rules.keyOf)

for (const isEarly of [true, false]) {
  const moment = isEarly ? 'before' : 'after'

  test(`PDD orders are imported once, by a script that runs ${moment} the page loads`, async () => {
    const visitor = await visit()
    const site = `${visitor.url}/storage/market/pdd`
    const pageUrl = `${site}/orders.html?type=3&comment_tab=1&order_index=1&hostile`
    const model = await openPage(visitor, { rules: pddRules, script: pddOrders(site), pageUrl, isEarly })
    await waitUntil(() => !model.get().isSiteVisible, 'the list')
    assert.deepEqual(keysOf(model, pddRules), ['240501-1001', '240501-1002'])
    await waitUntil(() => !visitor.page.url().includes('type=3'), 'the tab of all orders')

    const all = ['240501-1001', '240501-1002', '240420-1003']
    model.loadMore()
    await waitUntil(() => model.get().entries.length === 3, 'the second page')
    model.loadMore()
    await waitUntil(() => !model.get().hasMore, 'the end')
    assert.deepEqual(keysOf(model, pddRules), all)
    model.refresh()
    await waitUntil(() => model.get().entries.length === 3, 'the orders after a refresh')

    model.toggleAll()
    const [first, , bare] = model.records()
    assert.deepEqual(first, {
      goodsName: '棉质T恤,帆布袋{大号};米色',
      goodsPrice: 18,
      goodsAccount: 3,
      expressName: '-',
      expressNo: 'PDDSF1001',
      orderNo: '240501-1001',
    })
    assert.deepEqual([bare.goodsName, bare.goodsPrice, bare.goodsAccount], ['快递包裹', '1', '1'])
    model.end()
  })
}

test('1688 orders are imported with their parcels, which become forecasts in the parcel list', async () => {
  const visitor = await visit()
  const { page, url } = visitor
  const site = `${url}/storage/market/1688`
  const rules = buyerRules()
  const script = buyerOrders({ gateway: site, referrer: `${site}/`, appKey: '30968213' })
  const pageUrl = `${site}/page/buyerOrderList.html?hostile`
  const model = await openPage(visitor, { rules, script, pageUrl })
  await waitUntil(() => model.get().entries.length === 3, 'both pages of orders')
  model.loadMore()
  await waitUntil(() => !model.get().hasMore, 'the end')

  model.toggle('123')
  model.toggle('124')
  await waitUntil(() => model.records().length === 4, 'the parcels')
  const records = model.records()
  assert.deepEqual(records[0], {
    goodsName: '收纳盒 (颜色:透明 规格:大号)',
    goodsPrice: 90,
    goodsAccount: 3,
    expressName: '-',
    expressNo: 'SF1',
    orderNo: '123',
  })
  assert.deepEqual(
    records.slice(1).map(({ orderNo, expressNo }) => `${orderNo} ${expressNo}`),
    ['124_1 YT2401', '124_2 YT2402', '124_3 YT2403'],
  )
  model.end()

  await visitor.signIn()
  await page.evaluate(
    (text) => localStorage.setItem('thirdPartyImportOrderData', text),
    JSON.stringify(records.slice(0, 1)),
  )
  await visitor.open('/pages/personalSon/ThirdPartyImportOrderSubmit?orderPlatform=4')
  await page.getByText('Submit', { exact: true }).click()
  await page.getByText('Please select Warehouse').last().waitFor()
  await page.getByRole('button', { name: 'Please select Warehouse' }).click()
  await page
    .getByText(/Shenzhen|深圳/)
    .first()
    .click()
  await page.getByText('Submit', { exact: true }).click()
  await page.getByText('View Packages').click()
  await page.getByText('SF1', { exact: true }).first().waitFor()
  const [{ body }] = await visitor.dev('/dev/calls?path=/member-package/save')
  assert.deepEqual(
    [body.param[0].plfCode, body.param[0].plfFullfillOrderno, body.param[0].detailList[0].itemPrice],
    ['ds_1688', '123', '30'],
  )
})

test('JD orders are imported after the sign-in, and an order is opened for its details', async () => {
  const visitor = await visit()
  const { page, url } = visitor
  const site = `${url}/storage/market/jd`
  const pageUrl = `${site}${jdListPath}?${jdListQuery}`
  const script = jdOrders(site, `${site}/login`)
  const model = await openPage(visitor, { rules: jdRules, script, pageUrl })
  assert.equal(model.get().isSiteVisible, true)
  await page.getByRole('button').click()
  // Loads more orders repeatedly, like a member who keeps scrolling.
  await waitUntil(() => {
    model.loadMore()
    return model.get().entries.length === 3 && !model.get().hasMore
  }, 'the end of the list')
  assert.deepEqual(keysOf(model, jdRules), ['30011', '30012', '30013'])
  assert.equal(model.get().isSiteVisible, false)
  model.end()

  const other = await page.context().newPage()
  await other.addInitScript(
    'window.received = []; window.ReactNativeWebView = { postMessage: (text) => received.push(text) }',
  )
  await other.goto(pageUrl)
  const details = jdDetails(site, { listUrl: pageUrl, openDelayMs: 600, returnDelayMs: 800 })
  await other.evaluate(details)
  // Native web views report the end of loading again after each navigation inside the marketplace site.
  for (let end = 0; end < 5; end++) {
    await other.evaluate(openJdOrder('30012'))
    await other.waitForTimeout(300)
  }
  await other.waitForURL(pageUrl)
  assert.equal(await other.evaluate('details'), 1)
  assert.match(String(await other.evaluate('received.join()')), /^{"jdDetailData":.*"orderId":"30012"/)
})

for (const [method, isEarly] of [
  ['xhr', true],
  ['fetch', false],
  ['jsonp', true],
  ['jsonp', false],
] as const) {
  test(`the whole Taobao cart is imported from a page that uses ${method}, by ${isEarly ? 'an early' : 'a late'} script`, async () => {
    const visitor = await visit()
    const model = await openPage(visitor, {
      rules: cartRules(({ itemId }) => String(itemId)),
      script: captureCart,
      pageUrl: `${visitor.url}/storage/market/taobao/cart/index.html?by=${method}&hostile`,
      isEarly,
    })
    await waitUntil(() => model.get().entries.length === 4, 'both pages of the cart')
    model.toggleAll()
    const lines = model
      .records()
      .map(({ title, itemSkuId, price, shopNick }) => [title, itemSkuId, price, shopNick].join())
    assert.deepEqual(lines.sort(), [
      '低帮百搭帆布鞋,6100000000031,8900,步履鞋服店',
      '手冲咖啡滤纸100片,0,1290,山间茶器',
      '重磅纯棉T恤,6100000000041,4900,步履鞋服店',
    ])
    // The marketplace's own script must also receive the responses that the import reads.
    assert.equal(await visitor.page.evaluate('shown'), 2)
    model.end()
  })
}

test('Taobao orders are recognised by the structure of their data, and their waybill numbers come from another page', async () => {
  const visitor = await visit()
  const rules = taobaoOrderRules()
  const pageUrl = `${visitor.url}/storage/market/taobao/orders.html?by=xhr&hostile`
  const model = await openPage(visitor, { rules, script: captureOrders, pageUrl })
  await waitUntil(() => model.get().entries.length === 3, 'both pages of orders')
  model.end()

  const { trackingUrl } = model.get().entries[1]
  const other = await visitor.page.context().newPage()
  await other.addInitScript(
    'window.received = []; window.ReactNativeWebView = { postMessage: (text) => received.push(text) }',
  )
  await other.addInitScript(captureParcels)
  await other.goto(String(trackingUrl))
  await waitUntil(() => other.evaluate('received.length > 0'), 'the parcels')
  const { answers } = JSON.parse(await other.evaluate('received[0]'))
  model.handleMessage({ type: 'getLogisticsByTradeIdData', tradeId: '124', data: parseAnswers(answers) })
  model.toggle('124')
  assert.deepEqual(
    model.records().map(({ orderNo, expressNo, goodsPrice }) => `${orderNo} ${expressNo} ${goodsPrice}`),
    ['124_1 YT2401 128', '124_2 YT2402 128', '124_3 YT2403 128'],
  )
})
