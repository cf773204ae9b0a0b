/*
 * Checks link recognition, card building and id parsing. Only the two back-end calls are mocked
 * here, so domain checks and link decoding run with the imported code.
 */
import { mallApi } from '@/services/mallApi'

import { parseGoodsIdUrl, isProductLink, parseProductInfo } from './goodsLink'

// Jest hoists this call above the imports, so `goodsLink` already gets the mocked calls.
jest.mock('@/services/mallApi', () => ({
  mallApi: { globalTbGoodsItemDetail: jest.fn(), productSearchQueryProductDetail: jest.fn() },
}))
const taobao = mallApi.globalTbGoodsItemDetail as jest.Mock
const alibaba = mallApi.productSearchQueryProductDetail as jest.Mock

test.each([
  ['【包】 https://e.tb.cn/h.abc?tk=1 ZH4', true],
  ['https://detail.1688.com/offer/12.html', true],
  ['see you at eight', false],
  [undefined, false],
])('recognises "%s" as a goods link: %s', (text, expected) => expect(isProductLink(text)).toBe(expected))

test('turns a goods link into a card with the promotion price in yuan', async () => {
  // Amounts are in hundredths of a yuan: the promotion price wins over 1690, and 1250 / 100 gives
  // "12.5".
  const prices = { price: 1690, promotionPrice: 1250 }
  taobao.mockResolvedValue({ data: { itemId: 678, title: 'Bag', picUrls: ['a.jpg'], ...prices } })
  const card = await parseProductInfo('https://item.taobao.com/item.htm?id=678', async () => '')
  expect(card).toMatchObject({ id: '678', itemId: '678', price: '12.5', image: 'a.jpg', platform: 'taobao' })
})

test('follows short links only on marketplace domains', async () => {
  taobao.mockResolvedValue({ data: { itemId: 9, price: 100 } })
  // A response without `data` yields no 1688 card.
  alibaba.mockResolvedValue({})
  const follow = jest.fn(async () => '9')
  expect(await parseProductInfo('https://e.tb.cn/h.abc', follow)).toMatchObject({ itemId: '9' })
  // The marketplace domain is only part of the path here, and in the next case only the start of
  // another host name.
  expect(await parseProductInfo('https://evil.example/tb.cn/h.abc', follow)).toBeUndefined()
  expect(await parseProductInfo('https://tb.cn.evil.example/h.abc', follow)).toBeUndefined()
  // The single call belongs to the first link, so neither foreign host was opened.
  expect(follow).toHaveBeenCalledTimes(1)
})

test('reads the goods id of marketplace URLs only', () => {
  const urls = [
    'https://m.taobao.com/x?id=12',
    'https://m.1688.com/offer/34.html',
    'https://evil.example/?id=5',
  ]
  expect(urls.map(parseGoodsIdUrl)).toEqual(['12', '34', ''])
})
