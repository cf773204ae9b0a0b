/*
 * Runs functions of `mallApi` against a local test server and checks what they return and what
 * they send. A test queues replies with `mall.reply`, calls the API, and then looks at the result
 * or at `mall.calls`, which records the requests. Server, storage and language are shared by all
 * tests and reset before each one. Replies to the same path are used up in order, so the order of
 * calls within a test matters.
 */
import { changeLanguage, init } from 'i18next'

import { $emit, $on } from '@/base/events'
import { localStorage } from '@/base/storage'
import type { AppState } from '@/config/stateTypes'

import { mallApi } from './mallApi'
import { invalidateCache } from './requestCache'
import { setStateReader } from './state'
import { startTestBackend, type TestBackend } from './testBackend'

let mall: TestBackend

beforeAll(async () => {
  // The server has to run first, because its URL goes into the state below, from which `mallApi`
  // learns where to send requests.
  mall = await startTestBackend()
  await init({ lng: 'zh-CN', showSupportNotice: false })
  const shopInfor = { offiaccountFollowData: { otherJson: { mallApiUrl: mall.url } } }
  setStateReader(() => ({ app: { shopInfor, config: {} }, user: {} }) as unknown as AppState)
})

beforeEach(async () => {
  mall.reset()
  localStorage.clear()
  $emit('user-logouted')
  await changeLanguage('zh-CN')
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

afterAll(() => mall.stop())

const successReply = (data: unknown) => ({ body: { success: true, data } })
/**
 * Has no `success`: after a lost connection a search resolves to exactly this, while an empty
 * answer from the back end adds `success: true`.
 */
const emptyPage = { data: { dataList: [], totalRecord: 0 } }

describe('goods searches', () => {
  // Functions, not promises, so that a test can queue its replies before a search starts.
  const searches = {
    globalTbGoodsItemList: () => mallApi.globalTbGoodsItemList({ param: { pageNo: 1 } }),
    productSearchKeywordQuery: () => mallApi.productSearchKeywordQuery({ param: { beginPage: 1 } }),
    productSearchImageQuery: () => mallApi.productSearchImageQuery({ param: { beginPage: 1 } }),
    productSearchOfferRecommend: () => mallApi.productSearchOfferRecommend({ param: { beginPage: 1 } }),
    productSearchQuerySellerOfferList: () =>
      mallApi.productSearchQuerySellerOfferList({ param: { beginPage: 1 } }),
  }

  it.each(Object.entries(searches))(
    '%s resolves to an empty page if nothing is found, and after a lost connection',
    async (_, search) => {
      // Three replies for two searches: the second search may lose its connection twice, so that a
      // repeated attempt fails as well.
      mall.reply('/', successReply(null), { lost: true }, { lost: true })
      expect(await search()).toEqual({ success: true, ...emptyPage })
      // Without this, the second search, which has equal parameters, could be answered from the
      // cache.
      invalidateCache()
      expect(await search()).toEqual(emptyPage)
    },
  )

  it('load different pages at the same time, and an equal page once', async () => {
    const page = (pageNo: number) => mallApi.globalTbGoodsItemList({ param: { pageNo } })
    let second: ReturnType<typeof page> | undefined
    // `meanwhile` starts page 2 while the reply for page 0 is still pending. Pages 0 and 1 both
    // mean the first page, so page 1 needs no request of its own and the server sees only 1 and 2.
    mall.reply(
      '/traffic-item-search',
      { ...successReply({ data: [{ itemId: 1 }] }), meanwhile: () => (second = page(2)) },
      successReply({ data: [{ itemId: 2 }] }),
    )
    // The elements are evaluated in order, so `second` is set by the time it is awaited.
    const replies = [await page(0), await page(1), await second]
    expect(replies.map((reply) => reply?.data?.dataList?.map((item) => item.itemId))).toEqual([[1], [1], [2]])
    expect(mall.calls.map((call) => call.body.pageNo)).toEqual([1, 2])
    expect(new Set(mall.calls.map((call) => call.path)).size).toBe(2)
  })

  it("format prices without trailing zeros and use titles in the member's language", async () => {
    await changeLanguage('en')
    const multiLanguageInfo = { language: 'en', title: 'Cup' }
    // Only the first row has a title in the member's language, en. The second is translated to ja
    // and the third not at all, so both keep their own titles. Prices become strings: '12.50'
    // gives '12.5' and 100 gives '100'.
    const rows = [
      { itemId: 1, title: '杯', price: '12.50', multiLanguageInfo },
      { itemId: 2, title: '碗', price: 100, multiLanguageInfo: { language: 'ja', title: 'x' } },
      { itemId: 3, title: '盘', price: '12.00' },
    ]
    mall.reply('/traffic-item-search', successReply({ data: rows }))
    const { data } = await mallApi.globalTbGoodsItemList({ keyword: '杯' })
    expect(data?.dataList?.map((item) => [item.title, item.price])).toEqual([
      ['Cup', '12.5'],
      ['碗', '100'],
      ['盘', '12'],
    ])
    // The reply has no total, so 10,000 is reported in its place.
    expect(data?.totalRecord).toBe(10_000)
    expect(mall.calls[0].body).toEqual({ keyword: '杯', language: 'en' })
  })

  it('parse the offers of each 1688 search', async () => {
    // The price depends on the search: by image, `couponPrice` is the `consignPrice` '2', but for
    // recommendations it is the `price` '3'.
    const offer = { itemId: 5, subject: 'S', imageUrl: 'I', priceInfo: { price: '3', consignPrice: '2' } }
    // Offers come either in an object, whose `scrollId` is copied to the row, or as a bare array,
    // for which one offer gives a total of 1.
    mall.reply('/productSearchImageQuery', successReply({ data: [offer], scrollId: 'next' }))
    mall.reply('/productSearchOfferRecommend', successReply([offer]))
    mall.reply(
      '/productSearchKeywordQuery',
      successReply({ data: [], totalRecords: 0 }),
      successReply({ data: [offer], dataList: [offer] }),
    )
    const byImage = await searches.productSearchImageQuery()
    expect(byImage.data).toMatchObject({
      totalRecord: 10_000,
      dataList: [{ id: 5, title: 'S', pictUrl: 'I', couponPrice: '2', scrollId: 'next', openType: '1688' }],
    })
    expect((await searches.productSearchOfferRecommend()).data).toMatchObject({
      totalRecord: 1,
      dataList: [{ id: 5, couponPrice: '3', place: 5 }],
    })
    expect((await searches.productSearchKeywordQuery()).data).toMatchObject({
      dataList: [],
      totalRecord: undefined,
    })
    expect(await searches.productSearchKeywordQuery()).toEqual({ success: true, ...emptyPage })
  })
})

describe('the goods detail', () => {
  it("uses the seller's translations where there are any", async () => {
    await changeLanguage('ja')
    const translated = [{ valueName: '赤' }]
    // The empty `properties` translation must not blank the original ones. SKU translations match
    // although one `sku_id` is a number and the other a string; SKU 2 has no translation and keeps
    // its own text.
    mall.reply(
      '/traffic-item-get',
      successReply({
        title: '杯',
        properties: [{ valueName: '瓷' }],
        skuList: [
          { sku_id: 1, properties: [{ valueName: '红' }] },
          { sku_id: 2, properties: [{ valueName: '蓝' }] },
        ],
        multiLanguageInfo: {
          language: 'ja',
          title: 'カップ',
          properties: [],
          skuProperties: [{ sku_id: '1', properties: translated }],
        },
      }),
    )
    const { data } = await mallApi.globalTbGoodsItemDetail({ itemId: 9 })
    expect(data).toMatchObject({ title: 'カップ', properties: [{ valueName: '瓷' }] })
    expect(data?.skuList?.map((sku) => sku.properties)).toEqual([translated, [{ valueName: '蓝' }]])
    expect(mall.calls[0].body).toEqual({ itemId: 9, language: 'ja', param: { hideToastTip: 1 } })
  })

  it('comes from the simpler query, sent as a form, if the full one returns an error', async () => {
    mall.reply('/traffic-item-get', { body: { success: false, msg: 'X' } })
    mall.reply(
      '/product-get',
      successReply({
        skuList: [{ skuId: 3, promotionPrice: 900, picUrl: 'P', properties: [{ valueName: '红' }] }],
      }),
    )
    const { data } = await mallApi.globalTbGoodsItemDetail({ itemId: 9, itemResource: 'taobao' })
    // A form arrives as a string, whereas the JSON bodies in the other tests arrive parsed.
    expect(mall.calls[1].body).toBe('itemId=9&itemResource=taobao')
    // The result takes the field names of the full query, so `skuId` becomes `sku_id` and
    // `valueName` becomes `valueDesc`. The picture of the SKU fills `picUrls`, as the reply has no
    // pictures of its own for the item.
    expect(data).toMatchObject({
      simpleDetail: true,
      picUrls: ['P'],
      skuList: [{ sku_id: 3, promotion_price: 900, properties: [{ valueDesc: '红' }] }],
    })
  })
})

it('shows purchase orders in the display currency if the mall has converted them', async () => {
  const dataList = [{ purchaseId: '1', purchaseMoney: 5000 }]
  const converted = [{ purchaseId: '1', purchaseMoney: 22500 }]
  // The converted row replaces the original, 22500 for 5000, while the total still comes from the
  // outer page. Each of the two functions takes one of the replies.
  const page = successReply({ dataList, totalRecord: 1, convertData: { dataList: converted } })
  mall.reply('/', page, page)
  for (const list of [mallApi.getGlobalTbGoodsOrderList2, mallApi.queryQzOrderAlibaba2]) {
    expect((await list()).data).toMatchObject({ dataList: converted, totalRecord: 1 })
  }
})

describe('requests', () => {
  const wallet = { param: { pageNo: 0, pageSize: 10, keyword: 'k' } }

  // Each row holds a title, a call and the body expected in the first request; no replies are
  // queued, since only that body is checked. Page numbers go up by one on the way, from -1 to 0
  // for purchase orders and from 0 to 1 for parcels. For PDD, ascending price turns into
  // `sortType` 9, with `orderByKey` set to 'volume'.
  it.each([
    [
      'count the pages of purchase orders from 0',
      () => mallApi.getGlobalTbGoodsOrderList2({ pageNo: -1, param: { pageSize: 5 } }),
      { pageNo: 0, pageSize: 5, param: { pageSize: 5 } },
    ],
    [
      'send the consolidation token for the parcels of purchase orders',
      () => mallApi.getPackageTbOrderList(wallet),
      { pageNum: 1, pageSize: 10, keyword: 'k', authorization: 'Q' },
    ],
    [
      'send the keyword of affiliate goods twice',
      () => mallApi.getAppAllGoods({ param: { keyWord: 'cup', pageNo: 0 } }),
      { keyWord: 'cup', q: 'cup', pageNo: 1 },
    ],
    [
      'sort PDD goods by price',
      () =>
        mallApi.searchPddGoods({
          param: { pageNo: 1, pageSize: 20, sortType: 'asc', orderByKey: 'zk_final_price' },
        }),
      { pageNo: 2, pageSize: 20, sortType: 9, orderByKey: 'volume' },
    ],
    [
      "don't sort PDD goods by default",
      () => mallApi.searchPddGoods({ param: { pageNo: 0, setPageSize: 4 } }),
      { pageNo: 1, pageSize: 4, setPageSize: 4, sortType: 0, orderByKey: 'volume' },
    ],
    ['send an array as an array', () => mallApi.tbGlobalCheckProductExpire([1, 2]), [1, 2]],
  ])('%s', async (_, call, body) => {
    localStorage.setItem('h5-qz-token', 'Q')
    await call()
    expect(mall.calls[0].body).toEqual(body)
  })
})

describe('affiliate responses', () => {
  it('get totals over all marketplaces', async () => {
    // Amounts arrive as strings and must be added as numbers: '2' and '3' give 5, not '23', and
    // the empty profit counts as 0, which leaves 1.5. Own orders are missing and give zeros, but a
    // missing month stays undefined.
    const userProfitDetail = {
      fansOrder: { TaoBao: { numOfOrder: '2', estProfit: '1.5' }, JD: { numOfOrder: '3', estProfit: '' } },
    }
    mall.reply('/queryUserProfitSummary', successReply({ allProfit: '9', daySummary: { userProfitDetail } }))
    const { data } = await mallApi.queryProfit({ userId: 7 })
    expect(data?.daySummary).toMatchObject({
      numOfFansOrder: 5,
      fansOrderEstProfit: 1.5,
      numOfMyOrder: 0,
      myOrderEstProfit: 0,
    })
    expect(data?.monthSummary).toBeUndefined()
  })

  it('list the image URLs of an item, or say that there is no such item', async () => {
    const withPictures = (smallImages: string) => successReply({ dataList: [{ smallImages }] })
    // Each of the three equal calls takes the next reply. The JSON list keeps the URLs A and B and
    // drops the number 1, while 'A,B' is not JSON and stays as it is. The empty list turns a
    // successful reply into a failure.
    mall.reply(
      '/unionOpenGoodsQuery',
      withPictures('[{"url":"A"},"B",1]'),
      withPictures('A,B'),
      successReply({ dataList: [] }),
    )
    const replies = [
      await mallApi.getJdGoodDetail({ itemId: 1 }),
      await mallApi.getJdGoodDetail({ itemId: 1 }),
    ]
    expect(replies.map((reply) => reply.data?.smallImages)).toEqual(['["A","B"]', 'A,B'])
    expect(await mallApi.getJdGoodDetail({ itemId: 1 })).toMatchObject({ success: false, data: null })
  })
})

describe('the mall account', () => {
  it('caches fund record and mall user separately, and reloads the fund after a conversion', async () => {
    mall.reply(
      '/fundInfo/queryByUserId',
      successReply({ paymentAmount: '10' }),
      successReply({ paymentAmount: '4' }),
    )
    mall.reply('/queryCurrentUser', successReply({ dataList: [{ id: 'M7' }] }))
    // Both start together, so a cache entry shared by the two would give one of them the other's
    // data.
    const [fund, user] = await Promise.all([
      mallApi.queryByUserId({ param: {} }),
      mallApi.queryCurrentUser({}),
    ])
    expect([fund.data?.paymentAmount, user.data?.dataList?.[0].id]).toEqual(['10', 'M7'])
    await mallApi.queryByUserId({ param: {} })
    expect(mall.called('/fundInfo')).toHaveLength(1)

    // The conversion must drop the cached fund, or the next read would return '10' again.
    await mallApi.handleApp2Qz({ param: { changeAmount: 6, orderDetailRemark: '' } })
    expect((await mallApi.queryByUserId({ param: {} })).data?.paymentAmount).toBe('4')
  })

  it('does not convert texts that members typed to traditional Chinese, since they are sent again', async () => {
    await changeLanguage('zh-TW')
    const page = { param: { pageNo: 0, pageSize: 10 } }
    const typed = { userBankName: '范志明', itemTitle: '台灯' }
    for (const read of [
      mallApi.queryByUserId,
      mallApi.queryAllRechargeRecordListByPage,
      mallApi.queryWaitPayOrderList,
    ]) {
      // `toEqual` compares the exact characters: with conversion, 灯 would come back as 燈.
      mall.reply('/', successReply(typed))
      expect((await read(page)).data).toEqual(typed)
    }
  })

  it('emits an event after a successful sign-in by phone', async () => {
    const signedIn = jest.fn()
    $on('mall-member-signed-in', signedIn)
    // The first reply has no `id`, so the sign-in rejects despite `success: true` and emits
    // nothing; the second brings the ID that the listener receives.
    mall.reply('/portal/auth/login', successReply({}), successReply({ id: 'M7' }))
    await expect(mallApi.loginByPhone({ phone: '1' })).rejects.toMatchObject({ success: true })
    expect(signedIn).not.toHaveBeenCalled()
    await mallApi.loginByPhone({ phone: '1' })
    expect(signedIn).toHaveBeenCalledWith('M7')
  })
})
