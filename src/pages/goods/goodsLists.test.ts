/*
 * Checks the rules behind the goods lists: search filters, photo results, favourites, suggestions,
 * footprints and search history. The pure converters get literal input. The favourites and
 * suggestions tests first assign a fake operation to the shared `mallApi` object, then record the
 * requests it receives, because the order and number of requests matter as much as the returned
 * rows.
 */
import { act, renderHook } from '@testing-library/react-native'
import dayjs from 'dayjs'

import { useSearchHistory } from '@/components/goods/useSearchHistory'
import { initLanguage } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'

import { createFavouritePages } from './favouritePages'
import { dayLabel, footprintRows } from './footprints'
import { noSearchFilters, photoCard, filterQuery } from './goodsSearch'
import { taobao } from './market'
import { useSuggestedGoods } from './useSuggestedGoods'

// Starts empty, so a request that no test has assigned fails instead of reaching a back end.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
/**
 * Jest lifts the mocks above the imports and lets their factories use outer variables only if the
 * names start with `mock`. The selector reads this one when it runs, so a test can set it just
 * before rendering.
 */
let mockLikes: string | undefined
jest.mock('@/store/hooks', () => ({
  useAppSelector: (select: (state: object) => unknown) =>
    select({ user: {}, userLike: { userLikeInfo: { likeTypes: mockLikes } } }),
}))

beforeAll(() => initLanguage('en'))

const inYuan = (amount: string) => Number(amount) || 0
/**
 * Cuts to two decimals: 100 / 4.5 gives 22.22, which `filterQuery` cuts to 22 yuan, hence 2200
 * fen.
 */
const inTaiwan = (amount: string) => Math.trunc((inYuan(amount) / 4.5) * 100) / 100

test.each([
  ['12.8', '', inYuan, ['min_price:1200']],
  ['100', '', inTaiwan, ['min_price:2200']],
  ['90', '5', inYuan, ['min_price:9000', 'max_price:500']],
  ['cheap', '', inYuan, ['min_price:0']],
  ['', '', inYuan, []],
])('converts a price filter from "%s" to "%s" to whole yuan', (minPrice, maxPrice, toYuan, filters) => {
  expect(filterQuery({ ...noSearchFilters, minPrice, maxPrice, isFiltered: true }, toYuan)).toEqual({
    sort: '',
    filters,
  })
  // The same prices without `isFiltered` must not leave even an empty `filters` array.
  expect(filterQuery({ ...noSearchFilters, minPrice, maxPrice }, toYuan)).toEqual({ sort: '' })
})

test('reads the results of a photo search with any of the known field names', () => {
  // The price of 0 counts as missing, so the search goes on to `sale_price`.
  expect(photoCard({ item_id: 7, mainImageUrl: 'a', itemTitle: 'Cup', price: 0, sale_price: '9.9' })).toEqual(
    {
      ...{ id: 7, itemId: 7, image: 'a', platform: '', title: 'Cup', desc: '', price: '9.9', sales: '' },
    },
  )
})

test('loads further favourites until some match the search, or none are left', async () => {
  const titles = ['Red cup', 'Hat', 'Bag', 'Shoe', 'Lamp', 'CUP']
  const requests: number[] = []
  mallApi.newCollectList = async (query) => {
    const { page, pageSize } = query!
    requests.push(page)
    const rows = titles.slice((page - 1) * pageSize, page * pageSize)
    return { success: true, data: { data: rows.map((itemTitle) => ({ itemTitle })), total: 6 } } as any
  }
  const fetchPage = createFavouritePages(1)
  const search = { memberCode: 'HT501', words: ' cup ', hasNextPage: true as const, pageSize: 2 }
  expect(await fetchPage({ ...search, pageNum: 1 })).toEqual({
    data: { list: [{ itemTitle: 'Red cup' }], total: Infinity },
  })
  // Takes two requests: back-end page 2 (Bag, Shoe) has no match, page 3 (Lamp, CUP) has one and
  // reaches the total of 6 rows.
  expect(await fetchPage({ ...search, pageNum: 2 })).toEqual({
    data: { list: [{ itemTitle: 'CUP' }], total: 0 },
  })
  expect(requests).toEqual([1, 2, 3])

  // A refresh loads all rows shown so far as one page. The next page continues after them.
  requests.length = 0
  await fetchPage({ ...search, pageNum: 1, pageSize: 4 })
  // Four rows are loaded by now, so with two per page the request is for page 4 / 2 + 1 = 3.
  await fetchPage({ ...search, pageNum: 3 })
  expect(requests).toEqual([1, 3])
})

test.each([
  ['Tea, ,Cups', true, ['Tea', 'Cups']],
  ['Tea, ,Cups', false, ['Hot']],
  [undefined, true, ['Hot']],
])(
  'suggests goods by the interests "%s" (enabled: %s), or else by the keyword',
  async (likes, byInterests, words) => {
    mockLikes = likes
    const requests: unknown[] = []
    mallApi.globalTbGoodsItemList = async (query) => {
      requests.push(query!.keyword)
      const dataList = query!.keyword === 'Tea' ? [] : [{ itemId: 1 }]
      return { success: true, data: { dataList, totalRecord: dataList.length } }
    }
    const { result } = renderHook(() => useSuggestedGoods({ keyword: 'Hot', byInterests }, taobao))
    // Lets the pending fake replies and the state updates they cause finish before the checks.
    await act(async () => {})
    expect(requests).toEqual(words)
    expect(result.current.items).toHaveLength(1)
  },
)

test('groups recently viewed goods by day, and those without a time last', () => {
  const at = (days: number, time: string) => `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`
  // The index becomes the `itemId`, so 0 and 4 are the visits without a time; they share the group
  // "--" in input order.
  const times = [undefined, at(3, '08:00:00'), at(0, '00:10:00'), at(1, '23:50:00'), '']
  const visits = times.map((lastVisitTime, itemId) => ({
    memberCode: 'HT501',
    behaviorType: 1,
    itemId,
    lastVisitTime,
  }))
  const rows = footprintRows(visits).map((row) => ('day' in row ? dayLabel(row.day) : row.visit.itemId))
  expect(rows).toEqual(['Today', 2, 'Yest', 3, dayjs().subtract(3, 'day').format('MM月DD日'), 1, '--', 0, 4])
})

test('keeps the last 20 search words, also of another open search, without duplicates', () => {
  const { result: other } = renderHook(() => useSearchHistory('words'))
  const { result } = renderHook(() => useSearchHistory('words'))
  const add = (text: string) => act(() => result.current.add(text))
  for (let number = 1; number <= 21; number++) add(` word ${number} `)
  // `other` was rendered before the 21 words were added. Its word must join them, not replace
  // them: "word 5" moves to the front, and "word 1" has already dropped out.
  act(() => other.current.add('word 5'))
  const { result: later } = renderHook(() => useSearchHistory('words'))
  const words = later.current.entries.map(({ text }) => text)
  expect([words.length, words.slice(0, 2), words.at(-1)]).toEqual([20, ['word 5', 'word 21'], 'word 2'])
})
