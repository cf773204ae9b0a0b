/*
 * Checks which request each goods feed sends, how replies become list pages, and how the rebate
 * card derives its coupon text and picture URL. The API is replaced by mocks, so `fetchGoods` runs
 * its real code up to the network call. `requestOf` resets the mocks, loads one page and returns
 * the request that was recorded. The other tests set up a reply themselves or call the pure
 * helpers directly.
 */
import { mallApi } from '@/services/mallApi'

import { fetchGoods, type FeedContext, type GoodsListConfig } from './goodsFeed'
import { cardPicture, couponValue } from './TbDistributionGoodsItem'

// Jest moves this call above the imports, so the factory builds its mocks without using constants
// of this module. An operation that `fetchGoods` calls must be listed here, or the call fails
// because the function is undefined.
jest.mock('@/services/mallApi', () => ({
  mallApi: Object.fromEntries(
    [
      'globalTbGoodsItemList',
      'optimusMaterial',
      'pddDdkGoodsRecommendGet',
      'productSearchKeywordQuery',
      'productSearchImageQuery',
      'productSearchOfferRecommend',
    ].map((name) => [name, jest.fn()]),
  ),
}))
/**
 * The same object as `mallApi`, typed so that the tests can loop over the mocks and set their
 * replies.
 */
const operations = mallApi as unknown as Record<string, jest.Mock>

const page = (pageNum: number) => ({ pageNum, pageSize: 40, hasNextPage: true }) as const
/**
 * Without a `totalRecord` the field is undefined, and the keyword feeds then return the reply
 * without replacing the total.
 */
const found = (dataList: object[], totalRecord?: number) => ({
  success: true,
  data: { dataList, totalRecord },
})

/** Returns the name and the body of the request that a list sends. */
async function requestOf(config: GoodsListConfig, context: FeedContext = {}, pageNum = 1) {
  // Resetting removes the calls of the previous request. Without this, the lookup below could find
  // an operation from an earlier case.
  for (const operation of Object.values(operations)) operation.mockReset().mockResolvedValue(found([]))
  await fetchGoods(config, context, page(pageNum))
  // If no operation was called, the fallback `[]` makes both name and body undefined. The cases
  // with an unknown or missing platform type rely on this.
  const [name, operation] = Object.entries(operations).find(([, { mock }]) => mock.calls.length) ?? []
  return [name, operation?.mock.calls[0][0]]
}

test("the search takes the member's interests in turn, even if the design has a keyword", async () => {
  // The page size of the design replaces the feed's 20, but its keyword gives way to the
  // interests.
  const config = { platformType: 'tbGlobal', isULike: true, mergeListData: '{"pageSize":10,"keyword":"x"}' }
  const wordOf = async (likes: string, pageNum: number) => (await requestOf(config, { likes }, pageNum))[1]
  // The empty entry in 'shoes,bags,,hats' is dropped, which leaves three interests. Page 4 gives
  // index (4 - 1) % 3 = 0, 'shoes' again, and page 17 gives 16 % 3 = 1, 'bags'.
  for (const [pageNum, keyword] of [
    [1, 'shoes'],
    [2, 'bags'],
    [3, 'hats'],
    [4, 'shoes'],
    [17, 'bags'],
  ] as const) {
    // `toEqual` compares the whole body, so an additional field in the request would fail here.
    expect(await wordOf('shoes,bags,,hats', pageNum)).toEqual({ pageNo: pageNum, pageSize: 10, keyword })
  }
  // Blank interests are all dropped. The index is then 0 % 0, NaN, which finds nothing, so the
  // design's keyword is used.
  expect(await wordOf(' , ,', 1)).toMatchObject({ keyword: 'x' })
  // Text in the search field takes precedence over the interests.
  const typed = await requestOf(config, { likes: 'shoes', filter: 'cup' })
  expect(typed[1]).toMatchObject({ keyword: 'cup' })
})

test('each feed sends its own request, and fields of the design override it', async () => {
  const member = { memberCode: 'HT1' }
  const photo = { search: { imageId: '7' } }
  const cases: [GoodsListConfig, FeedContext, string | undefined, object | undefined][] = [
    [{ platformType: 'tb' }, {}, 'optimusMaterial', { materialId: 86637, pageSize: 40, keyword: '热销商品' }],
    [
      { platformType: 'pdd' },
      { filter: 'cup' },
      'pddDdkGoodsRecommendGet',
      { channelType: 5, keyword: 'cup' },
    ],
    [
      { platformType: '1688SearchGoods', searchKeyword: 'box' },
      member,
      'productSearchKeywordQuery',
      { param: { keyword: 'box', beginPage: 1, pageSize: 20, country: 'en', outMemberId: 'HT1' } },
    ],
    [
      { platformType: '1688SearchGoods', mergeListData: '{"keyword":"always"}' },
      { search: { text: 'cup' } },
      'productSearchKeywordQuery',
      { param: { keyword: 'always' } },
    ],
    [{ platformType: '1688SearchGoods' }, photo, 'productSearchImageQuery', { param: { imageId: '7' } }],
    [{ platformType: 'tbGlobal', mergeListData: '{broken' }, {}, 'globalTbGoodsItemList', { pageSize: 20 }],
    [{ platformType: 'constructor' }, {}, undefined, undefined],
    [{}, {}, undefined, undefined],
  ]
  // `toMatchObject` checks only the listed fields, so each case names just those that matter to
  // it. 'constructor' exists on every plain object by inheritance, so this case fails if the feed
  // lookup accepts inherited names.
  for (const [config, context, operation, request] of cases) {
    const sent = await requestOf(config, context)
    expect(sent[0]).toBe(operation)
    if (request) expect(sent[1]).toMatchObject(request)
  }
})

test('offers are converted to goods, and a page that failed to load is an error', async () => {
  const offer = { offerId: 5, subject: 'Cup', priceInfo: { price: '9.9' }, pictUrl: 'cup.jpg', monthSales: 3 }
  operations.productSearchOfferRecommend.mockResolvedValue(found([offer], 1))
  const feed = { platformType: '1688HotSellGoods' }
  const cup = { id: 5, title: 'Cup', price: '9.9', image: 'cup.jpg', sales: 3 }
  // The reply says that there is 1 record, but this feed replaces the total with Infinity so that
  // the list can go on loading.
  expect((await fetchGoods(feed, {}, page(1))).data).toMatchObject({ total: Infinity, list: [cup] })

  // After a lost connection the search resolves to an empty result.
  operations.productSearchOfferRecommend.mockResolvedValue({ data: { dataList: [], totalRecord: 0 } })
  // This reply has no `success`, which tells a failed page from a successful search without
  // results.
  expect(await fetchGoods(feed, {}, page(2))).toEqual({ error: expect.anything() })
})

test("cards with a rebate show the coupon's value and a small image, whatever the marketplace", () => {
  // The third text stays whole because the pattern accepts no decimal point in the minimum total.
  for (const [couponAmount, value] of [
    ['满100元减10元', '10'],
    ['滿100元減10元', '10'],
    ['满99.5元减10元', '满99.5元减10元'],
    ['0.00', ''],
    [0, ''],
    [5, '5'],
    [undefined, ''],
  ] as const) {
    expect(couponValue({ couponAmount })).toBe(value)
  }
  // The cases cover a resized path, an unchanged URL, a URL without a scheme, and an empty one
  // that gives no picture.
  for (const [place, pictUrl, url] of [
    [1, 'https://img/jfs/a.jpg', 'https://img/s400x400_jfs/a.jpg'],
    [2, 'https://img/a.jpg', 'https://img/a.jpg'],
    [undefined, '//img/a.jpg', 'https://img/a.jpg_400x400q50.jpg'],
    [5, '', undefined],
  ] as const) {
    expect(cardPicture({ place, pictUrl })).toBe(url)
  }
})
