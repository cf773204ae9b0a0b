import assert from 'node:assert/strict'
import { test } from 'node:test'

import { parseWebViewMessage } from '../src/components/webview/webViewMessage'
import { parseGoofishMessage, parseGoofishGoods } from '../src/pages/waitpay/items/goofishRules'
import type { MessageParser, ParsedMessage, Item } from '../src/pages/waitpay/items/itemRules'
import { goofishImport, goofishItem } from '../src/pages/waitpay/items/scripts/goofishItem'
import { xhsItem } from '../src/pages/waitpay/items/scripts/xhsItem'
import { parseXhsMessage } from '../src/pages/waitpay/items/xhsRules'
import { visit } from './browser'

interface ReadOptions {
  path: string
  script: (root: string) => string
  parse?: MessageParser
  /** Whether the script runs before the page loads. A late script must find as much as an early one. */
  isEarly?: boolean
  isDone: (parsed: ParsedMessage[], messages: Record<string, any>[]) => boolean
  /** Number of responses that the marketplace's own script must have received. */
  shown?: number
}

/**
 * Opens an item page of a marketplace with the script of the native app. Returns the messages of the script and the
 * parsed results.
 */
async function read({
  path,
  script,
  parse = () => undefined,
  isEarly = true,
  isDone,
  shown = 0,
}: ReadOptions) {
  const { page, url } = await visit()
  const text = script(`${url}/storage/market`)
  const parsed: ParsedMessage[] = []
  const messages: Record<string, any>[] = []
  let item: Item | undefined
  const done = new Promise<void>((resolve, reject) => {
    const timeout = setTimeout(
      () => reject(new Error(`Timed out. Parsed so far: ${JSON.stringify(parsed)}`)),
      25_000,
    )
    void page.exposeBinding('posted', ({ frame }, data: string) => {
      const message = parseWebViewMessage({ data, url: frame.url() }, page.url(), ['localhost'])
      if (!message) return
      messages.push(message)
      const result = parse(message, item)
      if (result) parsed.push(result)
      item = result?.item ?? item
      if (!isDone(parsed, messages)) return
      clearTimeout(timeout)
      resolve()
    })
  })
  const errors: string[] = []
  // Ignores errors of the scripts that `visit` adds to all frames: they fail in frames from other origins.
  page.on('pageerror', ({ message }) => void (message.includes('localStorage') || errors.push(message)))
  await page.addInitScript('window.ReactNativeWebView = { postMessage: (text) => window.posted(text) }')
  if (isEarly) await page.addInitScript(text)
  page.on('load', () => void page.evaluate(text).catch(() => {}))
  await page.goto(`${url}/storage/market/${path}`)
  await done
  await page.waitForFunction(`(window.shown || 0) === ${shown}`)
  assert.deepEqual(errors, [])
  return { parsed, messages, item }
}

const goofish = (root: string) =>
  goofishItem({
    site: `${root}/goofish`,
    domains: ['goofish.com'],
    transitHost: 'h5.m.goofish.com',
    pictureDomain: 'alicdn.com',
  })
const hasItem = (parsed: ParsedMessage[]) => parsed.some(({ item }) => item)

for (const isEarly of [true, false]) {
  test(`a Xiaohongshu item is read with its variants, by ${isEarly ? 'an early' : 'a late'} script`, async () => {
    const { parsed, item } = await read({
      path: 'xhs/goods-detail?id=65f0c2&hostile',
      script: (root) => xhsItem(`${root}/xhs`),
      parse: parseXhsMessage,
      isEarly,
      isDone: (all) => all.length === 2,
      shown: 1,
    })
    assert.deepEqual(
      parsed.map(({ message }) => message),
      ['xhs.parseSuccess', '已加载3个规格'],
    )
    assert.equal(parsed[0].fields?.name, '手工编织包')
    assert.equal(parsed[0].fields?.couponInfo, '满200减20, 包邮')
    assert.deepEqual(parsed[1].fields, { price: '128', dealPrice: '99.90', skuText: '米色 小号' })
    assert.deepEqual(
      item?.skus.map(({ text, stock }) => `${text} ${stock}`),
      ['米色 小号 free', '米色 大号 free', '棕色 小号 soldOut'],
    )
  })
}

test('a Goofish item is found in the responses to its page, also behind a short link', async () => {
  const { parsed, item, messages } = await read({
    path: 'goofish/transit?id=73&hostile',
    script: goofish,
    parse: parseGoofishMessage,
    isDone: hasItem,
    shown: 2,
  })
  assert.deepEqual(
    parsed.map(({ message }) => message),
    ['解析成功'],
  )
  assert.equal(messages.filter(({ type }) => type === 'goofishProductData').length, 1)
  assert.equal(item?.itemId, '73')
  assert.deepEqual(item?.skus, [
    { id: '1', text: '轴体:茶轴', price: '19.99', stock: 'free' },
    { id: '2', text: '轴体:青轴', price: '150', stock: 'soldOut' },
  ])
})

for (const [from, source, name, price] of [
  ['data', 'pageData', '二手87键机械键盘', '216'],
  ['text', 'dom', '二手露营折叠椅', '12800.5'],
]) {
  test(`a Goofish item is found in the ${from} of the page`, async () => {
    const { messages, parsed, item } = await read({
      path: `goofish/item?id=74&from=${from}`,
      script: goofish,
      parse: parseGoofishMessage,
      isDone: hasItem,
    })
    assert.equal(messages.at(-1)?.source, source)
    assert.deepEqual([parsed[0].fields?.name, parsed[0].fields?.price], [name, price])
    if (from === 'text') assert.deepEqual([item?.itemId, item?.pictures.length], ['74', 1])
  })
}

test('both Goofish scripts report a deleted item', async () => {
  const path = 'goofish/item?id=0'
  const { parsed } = await read({
    path,
    script: goofish,
    parse: parseGoofishMessage,
    isDone: (all) => all.length === 1,
    shown: 2,
  })
  assert.deepEqual(parsed, [{ message: '未获取到商品数据' }])
  const { messages } = await read({
    path,
    script: () => goofishImport,
    isDone: (_, all) => all.length === 1,
    shown: 2,
  })
  assert.equal(parseGoofishGoods(messages[0].data, ''), undefined)
})

test('the request form gets the item together with the link that the member entered', async () => {
  const { messages } = await read({
    path: 'goofish/item?id=75',
    script: () => goofishImport,
    isDone: (_, all) => all.length === 1,
    shown: 2,
  })
  const { itemId, title, price, itemPic, itemLink } = parseGoofishGoods(
    messages[0].data,
    'https://a.test/75',
  )!
  assert.deepEqual([itemId, title, price], [75, '二手87键机械键盘', '216.00'])
  assert.match(itemPic, /^https:\/\/localhost.*keyboard.svg$/)
  assert.equal(itemLink, 'https://a.test/75')
})
