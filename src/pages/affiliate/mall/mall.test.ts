/*
 * Checks the helpers of the affiliate mall with small literal inputs: stored items, display texts,
 * the state of the Taobao binding and the conversion of search replies.
 */
import { localStorage } from '@/base/storage'
import { mallApi } from '@/services/mallApi'

import { findGoods, type RebateSearch } from './goodsSearch'
import { couponText, readTappedGoods, picturesOf, salesText } from './rebatedGoods'
import { taobaoBinding } from './taobaoBinding'

test('ignores the stored data of another item', () => {
  const storeTapped = (item: object) =>
    localStorage.setItem('fastDistributionGoodsItemData', JSON.stringify(item))
  // `itemId` takes precedence over `id`, so this item answers to 7 but not to 8. Numbers and
  // strings are compared as text.
  storeTapped({ itemId: 7, id: 8, title: 'A' })
  expect([readTappedGoods('7')?.title, readTappedGoods(8), readTappedGoods(undefined)]).toEqual([
    'A',
    undefined,
    undefined,
  ])
  storeTapped({ id: 8 })
  expect(readTappedGoods('8')).toEqual({ id: 8 })
  // Unreadable JSON has to count as no stored item and not throw.
  localStorage.setItem('fastDistributionGoodsItemData', '{broken')
  expect(readTappedGoods('7')).toBeUndefined()
})

test('reads sales, coupons and images in the formats of the marketplaces', () => {
  // 10000 stays as it is because the short form starts above it. 12500 / 10000 gives 1.25.
  for (const [volume, text] of [
    ['', '0'],
    [10000, '10000'],
    ['12500', '1.25万'],
  ] as const) {
    expect(salesText({ volume })).toBe(text)
  }
  // The unit is added only to plain word characters. A dot or Chinese text prevents that, so the
  // last two amounts come back unchanged.
  for (const [couponAmount, text] of [
    ['0.00', ''],
    [0, ''],
    ['0.0', '0.0'],
    ['满100元减20元', '满100元减20元'],
  ] as const) {
    expect(couponText({ couponAmount })).toBe(text)
  }
  expect(picturesOf({ smallImages: '["a","b"]', pictUrl: 'c' })).toEqual(['a', 'b'])
  // Valid JSON that isn't an array falls back to the card's image.
  expect(picturesOf({ smallImages: '{"a":1}', pictUrl: 'c' })).toEqual(['c'])
  expect(picturesOf({})).toEqual([])
})

test('asks to renew a bound Taobao account that is not authorised to earn commission', () => {
  const bound = [{ thirdParty: 1 }, { thirdParty: 3 }]
  // The third row has an authorisation, but for a platform other than the one for commission, so
  // renewal is still needed.
  for (const [extendList, userAuthPlatformList, state] of [
    [[], [], { isBound: false, needsRenewal: false }],
    [bound, [], { isBound: true, needsRenewal: true }],
    [bound, [{ authPlatform: 2 }], { isBound: true, needsRenewal: true }],
    [bound, [{ authPlatform: 1 }], { isBound: true, needsRenewal: false }],
  ] as const) {
    expect(
      taobaoBinding({ extendList: [...extendList], userAuthPlatformList: [...userAuthPlatformList] }),
    ).toEqual(state)
  }
})

test('returns an error response as an error, and adds the marketplace to each item', async () => {
  const page = { pageNum: 1, pageSize: 20, hasNextPage: true } as const
  const search: RebateSearch = { market: 'taobao', keyword: 'bag', sort: '' }
  const loadGoods = jest.spyOn(mallApi, 'getAppAllGoods')
  loadGoods.mockResolvedValueOnce({ success: false })
  expect(await findGoods({ ...page, ...search })).toEqual({ error: { success: false } })
  // Without `totalRecord` in the reply, the total comes from `totalResults`.
  loadGoods.mockResolvedValueOnce({ success: true, data: { dataList: [{ id: 1 }], totalResults: 1 } })
  expect(await findGoods({ ...page, ...search })).toEqual({
    data: { list: [{ id: 1, type: 'tb' }], total: 1 },
  })
})
