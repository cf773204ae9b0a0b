/*
 * Calls the real `mainApi` against a local test back end and checks both directions: the path and
 * body that arrive there, and what callers get from its replies. Tests set up replies per path
 * with `backend.reply` and read what was sent from `backend.calls` and `backend.called`. The
 * environment has to be set before the modules are loaded, so `beforeAll` requires them, and at
 * the top they are referred to as types alone. They then stay loaded for all tests, which is why
 * storage and back end are reset and a logout is emitted before each one.
 */
import i18next from 'i18next'

import { $emit, $on } from '@/base/events'
import { localStorage } from '@/base/storage'

import { startTestBackend, type TestBackend } from './testBackend'

type MainApi = typeof import('./mainApi')
type Translation = typeof import('./translation')

let backend: TestBackend
let mainApi: MainApi['mainApi']
let translation: Translation

beforeAll(async () => {
  backend = await startTestBackend()
  process.env.EXPO_PUBLIC_SITE_ROOT = backend.url
  process.env.EXPO_PUBLIC_SHOP_ID = '77'
  process.env.EXPO_PUBLIC_APP_TYPE = 'testApp'
  await i18next.init({ lng: 'zh-CN', showSupportNotice: false })
  // The settings are read when the modules are loaded, so they are set before.
  mainApi = jest.requireActual<MainApi>('./mainApi').mainApi
  translation = jest.requireActual<Translation>('./translation')
})

beforeEach(() => {
  backend.reset()
  localStorage.clear()
  $emit('user-logouted')
})

afterEach(() => jest.restoreAllMocks())
afterAll(() => backend.stop())

const reply = (data: unknown) => ({ body: { success: true, data } })

// Columns: title, call, the path with its query, and the body as it arrives. The form-encoded body
// is compared as text: a space becomes `+`, so a plus sign in the password has to become `%2B` to
// stay one.
it.each<[name: string, call: () => Promise<unknown>, path: string, body: unknown]>([
  [
    'the page number counted from 1, without `param`',
    () => mainApi.getPackageList({ param: { pageNo: 0, pageSize: 10 } }),
    '/api/mall/member-package/query/page-list',
    { pageNum: 1, pageSize: 10 },
  ],
  [
    'a waybill number with special characters as one value',
    () => mainApi.getStorageOfParcelImg({ firstWaybillNo: 'A&companyCode=B#+' }),
    '/api/mall/member-package/queryImages?firstWaybillNo=A%26companyCode%3DB%23%2B&companyCode=&warehouseCode=',
    {},
  ],
  [
    'a parcel query as a plain GET',
    () => mainApi.getParceDetailInfo({ id: 5, memberPackageNo: undefined }),
    '/api/mall/member-package/query?id=5',
    '',
  ],
  [
    'the photo query to the neighbouring service',
    () => mainApi.getPackageImagePaths({ firstWaybillNos: ['A'] }),
    '/api/platform/member-package/getImagePaths',
    { firstWaybillNos: ['A'] },
  ],
  [
    'a custom page size for the pickup points',
    () => mainApi.querySelfPickAddressList({ pageSize: 20 }),
    '/api/mall/admin/addressManage/dealer-shop-zt-address/pageList?untransfer=true',
    { param: { dealerShopId: '77', pageNo: 0, pageSize: 20 } },
  ],
  [
    'the shop id in both places of a country query',
    () => mainApi.getSettlementDestCountryConfig({ param: { country: '台湾' } }),
    '/api/mall/portal/destCountryConfig/queryByName',
    { param: { country: '台湾', dealerShopId: '77' }, dealerShopId: '77' },
  ],
  [
    'a currency conversion without an error toast',
    () => mainApi.getShopRateCalc({ fromCurrencyCode: 'CNY', toCurrencyCode: 'TWD', amount: 1 }),
    '/api/mall/portal/dealerShopCurrencyRate/calculate',
    { fromCurrencyCode: 'CNY', toCurrencyCode: 'TWD', amount: 1, param: { hideToastTip: true } },
  ],
  [
    "interests without the caller's other filters",
    () => mainApi.userLikesUpdate({ memberCode: 'M', param: { other: 1 } }),
    '/api/mall/frontserver/userLikes/update',
    { memberCode: 'M', appType: 'testApp', param: { hideToastTip: true } },
  ],
  [
    'a password form-encoded, with special characters',
    () => mainApi.getpwdLogin({ username: 'a b', password: 'p+&=é' }),
    '/api/mall/portal/auth/login',
    'username=a+b&password=p%2B%26%3D%C3%A9&shopId=77',
  ],
])('sends %s', async (_, call, path, body) => {
  await call()
  // Compares the whole list of calls, so a surplus request, such as a retry or a translation,
  // fails the case too.
  expect(backend.calls.map((sent) => [sent.path, sent.body])).toEqual([[path, body]])
})

it('converts the flags of a country to booleans and leaves missing ones out', async () => {
  // The flag comes as text, and `'0'` is truthy in JavaScript, so a plain truth test would turn it
  // into `true`.
  const data = { country: 'HK', usePostCodeFlag: '0' }
  backend.reply('/destCountryConfig/queryByName', { body: { success: true, data } })
  const rules = await mainApi.getSettlementDestCountryConfig({ param: { country: 'HK' } })
  expect(rules.data).toEqual({ country: 'HK', usePostCodeFlag: false })
})

it('uses cacheable URLs for the shop and for page designs', async () => {
  // A token is stored so that the missing `authorization` header at the end means something: the
  // design is requested without it although there is one.
  localStorage.setItem('h5-token', 'T')
  await mainApi.queryDealerShop({})
  await mainApi.getActivePage({ id: 1 })
  await mainApi.getActivePage({ id: 2 })
  const [shop, design, otherDesign] = backend.calls
  expect(shop.body).toEqual({ shopBackUrl: backend.url })
  expect(design.path).toMatch(
    /^\/api\/cmsadmin\/platform\/.*activePageList\?untransfer=true&___nf5mkey=\w+-\w+-\w+$/,
  )
  // The URL alone has to tell two designs apart, because a cache that goes by URL would otherwise
  // answer the request for id 2 with the design of id 1.
  expect(otherDesign.path).not.toBe(design.path)
  expect(design.headers.authorization).toBeUndefined()
})

it('keeps the host when it removes a path from a URL', () => {
  const { cutPath } = jest.requireActual<typeof import('./mainApi/addresses')>('./mainApi/addresses')
  // `/mall` also occurs in the host, as part of `//mall.example`, so removing the first match
  // would destroy it. Here the last `/mall` and the `/api` before it go, and the `/mall` in front
  // of them stays.
  expect(cutPath('https://mall.example/mall/api/mall', '/mall', '/api')).toBe('https://mall.example/mall')
  expect(cutPath('https://shop.example/api/mall/', '/mall', '/api/', '/api')).toBe('https://shop.example')
})

describe('a password sign-in', () => {
  const events: unknown[] = []
  // Registered once for the group: in `beforeEach`, a further pair of handlers would be added per
  // test and one sign-in would be recorded several times.
  beforeAll(() => {
    $on('user-login', () => events.push('user-login'))
    $on('member-signed-in', (member) => events.push(member))
  })
  beforeEach(() => void (events.length = 0))

  it('stores the member and emits the sign-in events', async () => {
    backend.reply('/login', reply({ id: 9, memberCode: 'M9' }))
    await mainApi.getpwdLogin({ username: 'a', password: 'b' })
    expect([localStorage.getItem('uid'), localStorage.getItem('ucode')]).toEqual(['9', 'M9'])
    expect(events).toEqual(['user-login', { id: 9, memberCode: 'M9' }])
  })

  it('changes nothing after an error response', async () => {
    // The response carries a member in spite of the error, so the test shows that `success`
    // decides and not the presence of `data`.
    backend.reply('/login', { body: { success: false, data: { id: 9 } } })
    expect(await mainApi.getpwdLogin({ username: 'a', password: 'b' })).toMatchObject({ success: false })
    expect([localStorage.getItem('uid'), events]).toEqual([null, []])
  })

  it("does not reuse the former member's cached record", async () => {
    const member = (id: string) => reply({ dataList: [{ id }] })
    // Two records are queued, but the second `getUserInfo` must still give A: it comes from the
    // cache and leaves B in the queue. The sign-in has to drop the cached record for the last call
    // to reach B.
    backend.reply('/queryCurrentUser', member('A'), member('B'))
    backend.reply('/login', { ...reply({ id: 'B' }), headers: { authorization: 'T' } })
    expect(await mainApi.getUserInfo()).toMatchObject({ data: { id: 'A' } })
    expect(await mainApi.getUserInfo()).toMatchObject({ data: { id: 'A' } })
    await mainApi.getpwdLogin({ username: 'b', password: 'b' })
    expect(await mainApi.getUserInfo()).toMatchObject({ data: { id: 'B' } })
  })
})

it('reloads parcels and counts after a write, also if its response was lost', async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const read = () => Promise.all([mainApi.getPackageList({}), mainApi.getPackageListStats({})])
  await read()
  await read()
  await mainApi.packageCancel({ id: 1 })
  await read()
  backend.reply('/cancel', { lost: true })
  await expect(mainApi.packageCancel({ id: 1 })).rejects.toMatchObject({ status: 0 })
  await read()
  // Four rounds of two reads give 6 requests and not 8: the second round comes from the cache,
  // while the rounds after each cancellation are loaded again. A lost response has to count as a
  // write, since the back end may have carried it out.
  expect(backend.called('/page-list')).toHaveLength(6)
  expect(backend.called('/cancel')).toHaveLength(2)
})

it('returns a new shipping order at once and stores its goods as interests afterwards', async () => {
  let resolveInterests = () => {}
  const interests = new Promise<void>((resolve) => (resolveInterests = resolve))
  backend.reply('/createOrder/v2', reply({ orderId: 3 }))
  backend.reply(
    '/queryOrderById',
    reply({
      creatorCode: 'M',
      deliveryOrderCode: 'D3',
      details: [{ itemName: '鞋' }, {}, { itemName: '茶' }],
    }),
  )
  // Resolves when the back end gets the interests. The test needs this signal because the caller
  // of `createQzUserOrderV2` gets its result before that work is done.
  backend.reply('/userLikes/bind', { meanwhile: () => resolveInterests() })
  expect((await mainApi.createQzUserOrderV2({})).data).toEqual({ orderId: 3 })
  // When the order is returned, nothing but its own request has arrived; the look-up of the order
  // and the storing of interests come later.
  expect(backend.calls.map(({ body }) => body)).toEqual([{ dealerShopId: '77' }])
  await interests
  expect(backend.called('/bind')[0].body).toMatchObject({
    memberCode: 'M',
    orderCode: 'D3',
    goodsItems: '鞋;茶',
  })
})

it('fills in missing fields of responses', async () => {
  backend.reply('/querySelectList', reply(['海快', '普货', '新竹海快1'].map((userDef1) => ({ userDef1 }))))
  const options = await mainApi.querySelectList({ level1: '台湾' })
  expect(options.data?.map(({ userDef1 }) => userDef1)).toEqual(['新竹海快1', '普货', '海快'])

  backend.reply(
    '/dailyHistory',
    reply({ dataList: [{ changeTime: '2024-05-06 07:08:09' }, { changeTime: '' }, {}] }),
  )
  const flows = await mainApi.getFlowDailyHistory({})
  // The month is the start of `changeTime`, so `2024-05-06 07:08:09` gives `2024-05`; an empty and
  // a missing time both give `--`.
  expect(flows.data?.dataList?.map(({ monthDate }) => monthDate)).toEqual(['2024-05', '--', '--'])

  backend.reply('/fundInfo/queryByUserId', reply(null))
  expect((await mainApi.queryByCollectionUserId({ param: {} })).data).toEqual({})

  backend.reply('/queryCurrentShop', reply({ defaultCurrencyCode: 'TWD' }))
  expect((await mainApi.queryCurrentShopCurrency({})).data?.defaultCurrencySymbol).toBe('NT$')

  backend.reply('/pay/v2', { body: { success: false, msg: '订单正在支付中，请稍候' } })
  const payment = await mainApi.payQzUserOrderV2({ payType: '100' })
  // The refused payment resolves instead of throwing, and the back end's message is replaced by
  // the app's text in the current language.
  expect(payment.msg).toBe(i18next.t('messages.payingWaitAMomoent'))
})

describe('translations of back-end texts', () => {
  beforeAll(() => i18next.changeLanguage('zh-TW'))
  afterAll(() => i18next.changeLanguage('zh-CN'))

  const translated = (...texts: string[]) =>
    reply({ results: texts.map((sourceText) => ({ sourceText, translatedText: `[${sourceText}]` })) })

  it('load each text of a response once, and leave the response unchanged', async () => {
    const order = {
      orderStatusName: '已付款',
      itemName: '鞋',
      details: [{ itemName: '鞋', warehouseName: '东莞仓' }, { itemName: '茶' }],
    }
    backend.reply('/queryOrderById', reply(order))
    // The first reply answers the request for system texts, the second that for goods and
    // warehouses. The second lists its results in another order than the request does, so they
    // have to be matched by `sourceText` and not by position.
    backend.reply('/translate/batch', translated('已付款'), translated('鞋', '东莞仓', '茶'))
    expect((await mainApi.getParceOrderDetailInfo({ id: 1 })).data).toEqual(order)
    expect(
      backend.called('/translate').map(({ body }) => [body.isSystemText, body.targetLanguage, body.texts]),
    ).toEqual([
      [1, 'zh-tw', ['已付款']],
      [0, 'zh-tw', ['鞋', '茶', '东莞仓']],
    ])
    expect(translation.getTransfersTextByKey('东莞仓')).toBe('[东莞仓]')

    backend.reply('/queryOrderById', reply(order))
    await mainApi.getParceOrderDetailInfo({ id: 1 })
    // The four texts are known by now, so the same order causes no third translation request.
    expect(backend.called('/translate')).toHaveLength(2)
  })

  it('keep the original text after an error, and load it again next time', async () => {
    const countries = reply([{ divisionName: '日本' }, { divisionName: '火星' }])
    backend.reply('/queryAddressList', countries, countries)
    backend.reply('/translate/batch', { status: 500 }, translated('日本'))
    jest.spyOn(console, 'warn').mockImplementation(() => {})
    await mainApi.queryAddressCountryList({})
    expect(translation.getTransfersTextByKey('日本')).toBe('日本')
    await mainApi.queryAddressCountryList({})
    expect(translation.getTransfersTextByKey('日本')).toBe('[日本]')
    // The failure isn't stored as a translation, so 日本 is asked for again. 火星 is in neither
    // request, although it is in both replies.
    expect(backend.called('/translate').map(({ body }) => body.texts)).toEqual([['日本'], ['日本']])
  })

  it('are not loaded with `untranslated`', async () => {
    // 杯子 appears in no earlier test: a text that is already translated could pass without a
    // request even if the option had no effect.
    backend.reply('/userLikes/find', reply({ memberCode: 'M', likeTypes: '杯子' }))
    backend.reply('/queryOrderById', reply({ itemName: '杯子' }))
    await mainApi.userLikes({ memberCode: 'M' }, { untranslated: true })
    await mainApi.getParceOrderDetailInfo({ id: 1 }, { untranslated: true })
    expect(backend.called('/translate')).toEqual([])
  })

  it('replace special characters literally', () => {
    // Parentheses and `$` have a meaning in a regular expression: read as a pattern, `(1)` would
    // match `1` without parentheses, and the key wouldn't be found in the text.
    translation.translationCache.data.get('zh-TW')?.set('仓(1)$&', '倉')
    expect(translation.filterToReplaceTransferText('广东 仓(1)$& 号', '仓(1)$&')).toBe('广东 倉 号')
    // If the text doesn't contain the key, the translation of the key is returned alone; a key
    // without a translation leaves the text as it is.
    expect(translation.filterToReplaceTransferText('广东', '仓(1)$&')).toBe('倉')
    expect(translation.filterToReplaceTransferText('广东', '别处')).toBe('广东')
    expect(translation.getTransfersTextByKey(undefined)).toBe('')
  })
})
