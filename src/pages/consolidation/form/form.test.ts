import { localStorage } from '@/base/storage'
import { initLanguage } from '@/i18n/language'
import type { MemberPackage } from '@/services/mainApi/types'

import { createConsolidationForm, isCanNextStep, type FormOptions } from './controller'

jest.mock('@/services/translation', () => ({
  getTransfersTextByKey: (text: string) => text,
  transferKeysConfigToSetMap: async () => {},
}))
beforeAll(() => initLanguage('en'))
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

const parcel = (id: number, grossWeight: number): MemberPackage => ({
  id,
  grossWeight,
  firstWaybillNo: `SF${id}`,
  warehouseCode: 'GZ',
  itemTypeName: '普货',
})
const home = {
  id: 501,
  country: '中國臺灣',
  province: '台北市',
  city: '台北',
  district: '大安區',
  postCode: '106',
  userRealname: '王小明',
  userMobile: '0912345678',
}
const option = (attrValue: string, userDef1: string) => ({ attrValue, userDef1 })
const ok = (data?: unknown) => ({ success: true, data })
const lost = () => Promise.reject(new Error('offline'))
const refused = () => ({ success: false, msg: 'Busy' })
const noQuote = expect.not.objectContaining({ productId: expect.anything() })

/**
 * Creates a form with a mock back end, whose price is 1 per gram, less coupon and points. Tests replace entries of
 * `responses` to change or delay responses.
 */
function shop(replies: Record<string, (body: any) => unknown> = {}) {
  const rules = {
    declarationCurrencyCode: 'TWD',
    freightType_Default: 'AIR',
    declarationVisibleConfig: JSON.stringify({ declarationItemName: false }),
  }
  const responses: Record<string, (body: any) => unknown> = {
    getPackageImagePaths: () => ok([{ firstWaybillNo: 'SF9001', url: 'photo' }]),
    queryCurrentShopCurrency: () => ok({ id: 1001, defaultCurrencySymbol: 'NT$' }),
    queryUserIntegral: () => ok({ integral: '1500' }),
    getDefaultAddr: () => ok(home),
    getSettlementDestCountryConfig: () => ok({ declarationInfoRule: JSON.stringify(rules) }),
    queryOrderProcessedList: () =>
      ok([
        { name: '先付款', code: '300' },
        { name: '後付款', code: '100' },
      ]),
    customerVerify: () => ok({ isSuc: true }),
    querySelectList: ({ level2, level3 }) =>
      ok(
        level3
          ? [option('C1', '黑猫')]
          : level2
            ? [option('SEA', '海运'), option('AIR', '空运')]
            : [option('PH', '普货')],
      ),
    queryProducts: ({ productType }) =>
      ok([{ id: { 3: 87, 4: 88 }[productType as 3 | 4] ?? 77, productName: '台灣空運' }]),
    queryOrderPayAmountV2: (body) => {
      const feeWeight = body.memberOrderIdList.length * 1750
      const userCouponFee = body.userCouponId ? '50.00' : 0
      const integralFee = Number(body.integral || 0)
      const price =
        feeWeight +
        (body.taxMode === '1' ? 175 : 0) +
        Number(body.compensationPrice || 0) * 0.02 -
        Number(userCouponFee) -
        integralFee
      const address = body.customerAddressId
      return ok({ productId: 77, serviceProductId: 7, feeWeight, price, userCouponFee, integralFee, address })
    },
    queryUserCouponList: ({ totalAmount }) => ok(totalAmount >= 3500 ? [{ id: 3, name: '50 off 3500' }] : []),
    getAddressPageList: () => ok({ dataList: [home], totalRecord: 1 }),
    getPackageList: () => ok({ list: [] }),
    ...replies,
  }
  const calls: { name: string; body: any }[] = []
  const api = new Proxy({} as FormOptions['api'], {
    get: (_, name: string) => async (body: unknown) => {
      calls.push({ name, body })
      return responses[name](body)
    },
  })
  const alerts: string[][] = []
  const form = createConsolidationForm({
    api,
    wait: async () => {},
    alert: (...texts) => alerts.push(texts as string[]),
    reportError: (_, key = '') => void alerts.push([key]),
    parcels: [parcel(9001, 1234), parcel(9002, 2000)],
    usesLogisticServices: false,
  })
  const bodies = (name: string) => calls.filter((call) => call.name === name).map(({ body }) => body)
  return { form, alerts, bodies, responses }
}

const settled = async ({ form }: ReturnType<typeof shop>) => {
  do await new Promise((resolve) => setImmediate(resolve))
  while (form.get().isLoading)
}

async function open(replies?: Parameters<typeof shop>[0]) {
  const setup = shop(replies)
  setup.form.initializeData()
  await settled(setup)
  return setup
}

const goods = { declarationItemQt: '2', declarationItemPrice: '10' }

test('selects a route for the default address, and includes route and price in the order', async () => {
  const outlet = {
    ...home,
    detailAddress: '復興南路一段1號',
    cardNo: 'A123456789',
    cardType: '身分證',
    ztAddrSiteCode: 'TPE3',
  }
  const setup = await open({ getDefaultAddr: () => ok(outlet) })
  const { form, bodies } = setup
  expect(bodies('querySelectList')[2]).toMatchObject({ level1: '中國臺灣', level2: '普货', level3: '空运' })
  expect(bodies('queryOrderPayAmountV2')[0]).toMatchObject({
    cargoType: 'PH',
    freightType: 'AIR',
    freightTypeName: '空运',
    carrierCode: 'C1',
    productId: 77,
    taxProductId: 87,
    compensationProductId: 88,
    orderProcessed: 300,
    payType: 1,
    town: '大安區',
    customerAddressId: 501,
    collectionPrice: null,
    memberOrderIdList: [9001, 9002],
  })
  expect(form.get()).toMatchObject({ usablePoints: 1500, quotation: { price: 3500 }, coupons: [{ id: 3 }] })

  const typed = {
    ...goods,
    declarationItemName: '鞋',
    declarationItemNameEn: 'Shoes',
    buyerMessage: '請輕放',
    collectionPrice: '20',
    compensationPrice: '1000',
    taxMode: '1',
    integral: '100',
    userCouponId: 3,
  }
  form.edit({ ...typed, declarationName: '', declarationTelephone: '02-27001234' })
  form.onUpdateAmountDetail()
  await settled(setup)
  expect(form.onNextBtnClick()).toEqual({
    ...typed,
    orderProcessed: 300,
    payType: 1,
    price: 3545,
    productId: 77,
    productName: '台灣空運',
    serviceProductId: 7,
    cargoTypeCode: 'PH',
    cargoType: '普货',
    freightTypeCode: 'AIR',
    freightType: '空运',
    carrierCode: 'C1',
    carrierName: '黑猫',
    memberOrderIdList: [9001, 9002],
    packages: [
      { ...parcel(9001, 1234), imagePaths: [{ firstWaybillNo: 'SF9001', url: 'photo' }] },
      { ...parcel(9002, 2000), imagePaths: [] },
    ],
    totalWeight: 3234,
    addressId: 501,
    customerAddressId: 501,
    siteCode: 'TPE3',
    name: '王小明',
    mobile: '0912345678',
    country: '中國臺灣',
    province: '台北市',
    city: '台北',
    town: '大安區',
    address: '復興南路一段1號',
    zipCode: '106',
    cardNo: 'A123456789',
    cardType: '身分證',
    declarationName: '王小明',
    declarationMobilePhone: '0912345678',
    declarationTelephone: '02-27001234',
    declarationCardNo: 'A123456789',
    declarationZipCode: '106',
    declarationAddress: '復興南路一段1號',
    declarationCurrencyCode: 'TWD',
  })

  form.edit({ orderProcessed: 100 })
  expect(form.onNextBtnClick()).toMatchObject({ orderProcessed: 100, payType: 0 })
})

test('orders the current goods of the parcels, also if they are corrected on another device meanwhile', async () => {
  const record = { id: '9001', warehouseName: '广州仓', itemName: '耳机' }
  const { form } = await open({ getPackageList: () => ok({ list: [record] }) })
  const ordered = () => form.onNextBtnClick()?.packages
  form.edit(goods)
  expect(ordered()).toMatchObject([{ id: 9001, itemName: '耳机', grossWeight: 1234 }, { id: 9002 }])
  form.onParcelEdited({ id: 9001, data: { memberPackageDetailList: [{ itemName: '耳机' }] } })
  record.itemName = '线'
  form.reloadParcels()
  expect(await form.confirmAddress()).toBe(false)
  expect(ordered()).toMatchObject([{ itemName: '线', memberPackageDetailList: undefined }, {}])
  expect(await form.confirmAddress()).toBe(true)
})

/** Responds to all pending requests at once, round after round. Returns the requests of each round. */
async function rounds({ form, responses }: ReturnType<typeof shop>, until: () => boolean) {
  const waiting: { name: string; answer: () => void }[] = []
  for (const [name, reply] of Object.entries(responses)) {
    responses[name] = (body) =>
      new Promise((resolve) => waiting.push({ name, answer: () => resolve(reply(body)) }))
  }
  form.initializeData()
  const requests: string[][] = []
  while (!until()) {
    await new Promise((resolve) => setImmediate(resolve))
    const round = waiting.splice(0)
    requests.push(round.map(({ name }) => name))
    for (const { answer } of round) answer()
    await new Promise((resolve) => setImmediate(resolve))
  }
  return requests
}

test('loads the price in five rounds of parallel requests', async () => {
  const setup = shop()
  const { form } = setup
  const requests = await rounds(
    setup,
    () => form.get().quotation.price !== undefined && !form.get().isLoading,
  )
  expect(requests).toEqual([
    [
      'getDefaultAddr',
      'queryCurrentShopCurrency',
      'queryUserIntegral',
      'getPackageImagePaths',
      'getPackageList',
    ],
    [
      'getSettlementDestCountryConfig',
      'queryOrderProcessedList',
      'customerVerify',
      'querySelectList',
      'querySelectList',
    ],
    ['querySelectList'],
    ['queryProducts', 'queryProducts', 'queryProducts'],
    ['queryOrderPayAmountV2'],
  ])
  expect([isCanNextStep(form.get()), form.get().quotation.price]).toEqual([true, 3500])
})

test('leaves out a parcel that is removed while the address is loading', async () => {
  const setup = shop()
  const { form, responses, bodies } = setup
  const check = responses.customerVerify
  let answer = () => {}
  responses.customerVerify = (body) => new Promise((resolve) => (answer = () => resolve(check(body))))
  form.initializeData()
  while (!bodies('customerVerify').length) await new Promise((resolve) => setImmediate(resolve))
  form.removeParcels([9002])
  const before = bodies('querySelectList').length - 1
  answer()
  await settled(setup)
  const requests = [...bodies('querySelectList').slice(before), ...bodies('queryProducts')]
  expect(new Set(requests.map(({ memberOrderIdList }) => String(memberOrderIdList)))).toEqual(
    new Set(['9001']),
  )
  expect(form.get().quotation.price).toBe(1750)
})

test('drops the quote of an address once another one is selected', async () => {
  const setup = await open()
  const { form, responses } = setup
  const quote = responses.queryOrderPayAmountV2
  const late: (() => void)[] = []
  responses.queryOrderPayAmountV2 = async (body) => {
    if (body.customerAddressId === 1) await new Promise<void>((resolve) => late.push(resolve))
    return quote(body)
  }
  const submittable = new Set<unknown>()
  form.subscribe(() => {
    const state = form.get()
    if (isCanNextStep(state) && !state.isLoading) {
      submittable.add(`${state.address.id}: ${(state.quotation as { address?: number }).address}`)
    }
  })
  form.onSelectAddressSuccess({ ...home, id: 1 })
  while (!late.length) await new Promise((resolve) => setImmediate(resolve))
  form.onSelectAddressSuccess({ ...home, id: 2 })
  await settled(setup)
  late.forEach((answer) => answer())
  await settled(setup)
  expect(form.get().quotation).toMatchObject({ address: 2 })
  expect([...submittable]).toEqual(['2: 2'])
})

test('accepts no order if the new recipient fails the real-name check', async () => {
  const setup = await open()
  const { form, alerts, responses } = setup
  responses.customerVerify = () => ({ success: true, data: {}, msg: 'No such person' })
  form.onSelectAddressSuccess({ ...home, id: 2 })
  expect(form.get().isRealNameVerified).toBe(false)
  await settled(setup)
  expect(form.onNextBtnClick()).toBeUndefined()
  expect(alerts).toEqual([
    ['Notice', 'No such person'],
    ['Notice', 'Real-name verification failed, please check address information'],
  ])

  responses.queryOrderProcessedList = lost
  form.onSelectAddressSuccess({ ...home, id: 3 })
  await settled(setup)
  expect(form.get()).toMatchObject({ failedRun: 'address', isRealNameVerified: false, quotation: noQuote })
  expect(form.onNextBtnClick()).toBeUndefined()
})

test('a retry continues from the step that failed', async () => {
  const setup = await open()
  const { form, responses, bodies } = setup
  const noExtras = ({ productType }: { productType?: number }) => (productType ? refused() : ok([{ id: 77 }]))
  // The price of an earlier address must never remain. 3500 is the price of a quote without the data that failed to
  // load.
  for (const [name, failedRun, again, fail, price] of [
    ['getSettlementDestCountryConfig', 'address', 'customerVerify', lost, 3500],
    ['querySelectList', 'route', 'querySelectList', lost, undefined],
    ['querySelectList', 'route', 'querySelectList', refused, undefined],
    ['queryProducts', 'price', 'queryProducts', noExtras, 3500],
    ['queryOrderPayAmountV2', 'price', 'queryOrderPayAmountV2', lost, undefined],
    ['queryOrderPayAmountV2', 'price', 'queryOrderPayAmountV2', refused, undefined],
  ] as const) {
    const answer = responses[name]
    responses[name] = fail
    form.onSelectAddressSuccess(home)
    await settled(setup)
    expect([form.get().failedRun, form.get().quotation.price]).toEqual([failedRun, price])
    responses[name] = answer
    const requests = bodies(again).length
    form.retry()
    await settled(setup)
    expect(form.get()).toMatchObject({ failedRun: undefined, quotation: { price: 3500 } })
    expect(bodies(again).length).toBeGreaterThan(requests)
  }
})

test('a retry keeps the route and the declarant of the member', async () => {
  const setup = await open()
  const { form, responses } = setup
  const { getSettlementDestCountryConfig, querySelectList, queryProducts } = responses
  const retry = async () => {
    Object.assign(responses, { getSettlementDestCountryConfig, querySelectList, queryProducts })
    form.retry()
    await settled(setup)
  }
  form.edit({ declarationName: '陳小美' })
  responses.querySelectList = refused
  form.onFreightTypePickerChange('SEA')
  await settled(setup)
  await retry()
  const selected = { freightType: 'SEA', declarationName: '陳小美' }
  // The member has to select the carrier, as they would without an error.
  expect(form.get()).toMatchObject({ formData: { ...selected, carrierCode: '' }, failedRun: undefined })

  responses.queryProducts = refused
  form.onCarrierCodePickerChange('C1')
  await settled(setup)
  await retry()
  expect(form.get()).toMatchObject({ formData: { ...selected, productId: 77 }, failedRun: undefined })

  responses.getSettlementDestCountryConfig = refused
  form.onSelectAddressSuccess({ ...home, id: 2 })
  await settled(setup)
  form.onFreightTypePickerChange('SEA')
  form.edit(selected)
  await retry()
  expect(form.get()).toMatchObject({ formData: selected, isRealNameVerified: true, failedRun: undefined })
})

test('a retry reloads the rules of the country, even if the price failed first', async () => {
  const setup = await open()
  const { form, responses } = setup
  let lose = () => {}
  responses.getSettlementDestCountryConfig = () => new Promise((_, fail) => (lose = () => fail(new Error())))
  responses.queryOrderPayAmountV2 = lost
  form.onSelectAddressSuccess(home)
  form.removeParcels([9001])
  while (form.get().failedRun !== 'price') await new Promise((resolve) => setImmediate(resolve))
  responses.getSettlementDestCountryConfig = lost
  lose()
  await settled(setup)
  expect(form.get().failedRun).toBe('address')
})

test('accepts no prepaid order until its currency has loaded', async () => {
  const setup = await open({ queryCurrentShopCurrency: () => ({ success: false }) })
  const { form, responses } = setup
  expect(form.get()).toMatchObject({ missing: ['shop'], quotation: { price: 3500 } })
  form.edit(goods)
  expect(form.onNextBtnClick()).toBeUndefined()
  responses.queryCurrentShopCurrency = () => ok({ id: 1001, defaultCurrencySymbol: 'NT$' })
  form.retry()
  await settled(setup)
  expect(form.onNextBtnClick()).toMatchObject({ price: 3500 })
})

test('limits the points to the balance, and removes a coupon once the order is too cheap for it', async () => {
  const setup = await open()
  const { form, bodies } = setup
  for (const [typed, kept] of [
    ['2000', '1500'],
    ['-3', '0'],
    ['12.9', '12'],
    ['', '0'],
  ]) {
    form.edit({ integral: typed })
    form.onPointsBlur()
    await settled(setup)
    expect(bodies('queryOrderPayAmountV2').at(-1).integral).toBe(kept)
  }
  // The minimum of a coupon applies to the amount before deductions.
  form.edit({ userCouponId: 3, integral: '100' })
  form.onUpdateAmountDetail()
  await settled(setup)
  expect(form.get()).toMatchObject({ formData: { userCouponId: 3 }, quotation: { price: 3350 } })

  form.edit({ integral: '' })
  form.removeParcels([9002])
  await settled(setup)
  expect(form.get()).toMatchObject({
    coupons: [],
    formData: { userCouponId: '' },
    quotation: { price: 1750 },
  })
})

test('normalises amounts, even if their field is still being edited', async () => {
  const setup = await open()
  const { form, alerts } = setup
  for (const [typed, sent] of [
    ['1,000.50', '1000.5'],
    ['１００', '100'],
    ['12,5', '12.5'],
    ['-5', '5'],
    ['１０、０００', '10000'],
  ]) {
    form.edit({ ...goods, compensationPrice: typed, collectionPrice: typed })
    if (form.onNextBtnClick()) throw new Error('ordered before it was priced')
    await settled(setup)
    expect(form.onNextBtnClick()).toMatchObject({ compensationPrice: sent, collectionPrice: sent })
  }
  form.edit({ declarationItemQt: '1,000', declarationItemPrice: '2,5' })
  expect(form.onNextBtnClick()).toMatchObject({ declarationItemQt: '1000', declarationItemPrice: '2.5' })
  // "3-4" must not be parsed as 34.
  form.edit({ declarationItemQt: '3-4' })
  expect(form.onNextBtnClick()).toBeUndefined()
  expect(alerts).toEqual([['Tip', 'Please input declared quantity']])
})

test.each(['collectionPrice', 'compensationPrice'] as const)(
  'keeps an invalid %s, and accepts no order with it',
  async (field) => {
    const setup = await open()
    const { form, alerts } = setup
    // Web: the field loses focus before the button is pressed.
    for (const leave of [() => {}, form.onAmountBlur]) {
      form.edit({ ...goods, [field]: '100' })
      await form.onAmountBlur()
      form.edit({ [field]: '100-200' })
      void leave()
      expect(form.onNextBtnClick()).toBeUndefined()
      expect(alerts.splice(0)).toEqual([
        ['Notice', expect.stringContaining('"100-200" is not a valid number')],
      ])
      await settled(setup)
      expect(form.get().formData[field]).toBe('100-200')
    }
  },
)

test('charges tax and insurance only on routes that offer them', async () => {
  const setup = await open()
  const { form, responses } = setup
  const { queryProducts } = responses
  const order = async () => {
    await settled(setup)
    form.edit(goods)
    return form.onNextBtnClick()
  }
  form.edit({ taxMode: '1', compensationPrice: '1000' })
  form.onUpdateAmountDetail()
  expect(await order()).toMatchObject({ price: 3695, taxMode: '1', compensationPrice: '1000' })

  const refuseServices = (body: any) => (body.productType ? refused() : queryProducts(body))
  responses.queryProducts = refuseServices
  form.onUpdateAmountDetail()
  expect(await order()).toMatchObject({ price: 3695, taxMode: '1', compensationPrice: '1000' })

  responses.queryProducts = (body) => (body.productType ? ok([]) : queryProducts(body))
  form.removeParcels([9002])
  expect(await order()).toMatchObject({ price: 1750, taxMode: '', compensationPrice: '' })

  responses.queryProducts = queryProducts
  form.onSelectAddressSuccess({ ...home, id: 2 })
  expect(await order()).toMatchObject({ price: 1925, taxMode: '1', compensationPrice: '' })

  // Tax and insurance products of one country must not be used for another.
  responses.queryProducts = refuseServices
  form.onSelectAddressSuccess({ ...home, country: '日本' })
  expect(await order()).toBeUndefined()
  await settled(setup)
  responses.queryProducts = queryProducts
  form.retry()
  expect(await order()).toMatchObject({ price: 1925, taxMode: '1' })
})

const corrected = { ...home, userMobile: '7', city: '新竹市' }

test.each<[string, () => unknown, object]>([
  ['unchanged', () => ok({ dataList: [{ ...home, postCode: 106, defaultState: 0 }] }), home],
  ['edited', () => ok({ dataList: [corrected] }), corrected],
  ['under review', () => ok({ dataList: [{ ...home, userMobile: '7', auditStatus: 0 }] }), {}],
  ['deleted', () => ok({ dataList: [] }), {}],
])(
  'updates the order after a change of the address book if its address is %s',
  async (_, getAddressPageList, expected) => {
    const setup = await open({ getAddressPageList })
    const { form, bodies } = setup
    form.edit({ ...goods, integral: '100' })
    form.onPointsBlur()
    await settled(setup)
    void form.checkAddress()
    // Accepts no order while the address is being checked.
    expect([form.get().isLoading, form.onNextBtnClick()]).toEqual([true, undefined])
    await settled(setup)
    form.edit(goods)
    const { address, formData } = form.get()
    expect(address).toEqual(expected)
    // A new phone number doesn't reset the member's selections.
    expect(formData.integral).toBe('id' in expected ? '100' : '')
    expect(form.onNextBtnClick()?.mobile).toBe((expected as typeof home).userMobile)
    expect(bodies('getDefaultAddr')).toHaveLength(1)
  },
)

test('keeps an address that fails to load, but checks it before an order', async () => {
  let answer: () => unknown = lost
  const setup = await open({ getAddressPageList: () => answer() })
  const { form, alerts } = setup
  form.edit(goods)
  for (const [check, expectedAlerts] of [
    [form.onForeground, []],
    [form.checkAddress, []],
    [form.confirmAddress, ['feedback.loadFailed']],
  ] as const) {
    expect(form.onNextBtnClick()?.mobile).toBe(home.userMobile)
    expect(await check()).toBeFalsy()
    await settled(setup)
    expect(form.get()).toMatchObject({ address: home, quotation: { price: 3500 } })
    expect(alerts.flat()).toEqual(expectedAlerts)
  }
  for (const mobile of ['7', '8']) {
    answer = () => ok({ dataList: [{ ...home, userMobile: mobile }] })
    expect(await form.confirmAddress()).toBe(false)
    await settled(setup)
    // The order that was passed to the payment sheet still contains the former address.
    expect(await form.confirmAddress()).toBe(false)
    form.edit(goods)
    expect(form.onNextBtnClick()?.mobile).toBe(mobile)
    const confirmed = form.confirmAddress()
    form.onForeground()
    expect(await confirmed).toBe(true)
  }
})

test('keeps an address that is selected while the former one is being checked', async () => {
  let answer = () => {}
  const late = new Promise((resolve) => (answer = () => resolve(ok({ dataList: [] }))))
  const setup = await open({ getAddressPageList: () => late })
  const { form } = setup
  void form.checkAddress()
  form.onSelectAddressSuccess({ ...home, id: 2 })
  await settled(setup)
  answer()
  await settled(setup)
  expect(form.get()).toMatchObject({ address: { id: 2 }, quotation: { price: 3500 } })
})

test.each([0, '2'])('ignores a default address with review state %s', async (auditStatus) => {
  const { form } = await open({ getDefaultAddr: () => ok({ ...home, auditStatus }) })
  expect(form.get()).toMatchObject({ address: {}, quotation: noQuote, failedRun: undefined })
  expect(form.get().address).toEqual({})
})

test('keeps a coupon after loading errors, and removes one that the back end rejects', async () => {
  const setup = await open()
  const { form, responses } = setup
  const { queryOrderPayAmountV2: quote, queryUserCouponList: listed } = responses
  form.edit({ userCouponId: 3 })
  responses.queryOrderPayAmountV2 = lost
  form.onUpdateAmountDetail()
  await settled(setup)
  expect(form.get()).toMatchObject({ failedRun: 'price', formData: { userCouponId: 3 }, quotation: noQuote })
  responses.queryOrderPayAmountV2 = quote
  responses.queryUserCouponList = refused
  form.retry()
  await settled(setup)
  expect(form.get()).toMatchObject({ failedRun: 'coupons', quotation: { price: 3450 } })

  responses.queryUserCouponList = listed
  responses.queryOrderPayAmountV2 = () => {
    responses.queryOrderPayAmountV2 = quote
    return refused()
  }
  form.onUpdateAmountDetail()
  await settled(setup)
  expect(form.get()).toMatchObject({ failedRun: undefined, quotation: { price: 3450 } })

  responses.queryOrderPayAmountV2 = (body) => (body.userCouponId ? { success: false } : quote(body))
  form.onUpdateAmountDetail()
  await settled(setup)
  expect(form.get()).toMatchObject({
    failedRun: undefined,
    formData: { userCouponId: '' },
    quotation: { price: 3500 },
  })
  // The order can be paid immediately.
  form.edit(goods)
  expect(form.onNextBtnClick()).toMatchObject({ price: 3500, userCouponId: '' })
})

test('loads the price of an amount that is being edited before the order can be paid', async () => {
  const setup = await open()
  const { form } = setup
  form.edit({ ...goods, integral: '9999' })
  expect(form.onNextBtnClick()).toBeUndefined()
  await settled(setup)
  expect(form.get().quotation.price).toBe(2000)
  // Leaving the field without a change doesn't delay the payment.
  form.onPointsBlur()
  expect(form.onNextBtnClick()).toMatchObject({ price: 2000, integral: '1500' })
})

test('keeps a route that is selected while the default one is loading', async () => {
  const setup = shop()
  const { form, responses, bodies } = setup
  const select = responses.querySelectList
  let answer = () => {}
  responses.querySelectList = (body) =>
    body.level3 ? new Promise((resolve) => (answer = () => resolve(select(body)))) : select(body)
  form.initializeData()
  while (!form.get().freightTypes.length) await new Promise((resolve) => setImmediate(resolve))
  responses.querySelectList = select
  form.onFreightTypePickerChange('SEA')
  answer()
  await settled(setup)
  expect(form.get()).toMatchObject({ formData: { freightType: 'SEA', carrierCode: '' }, quotation: noQuote })
  form.onCarrierCodePickerChange('C1')
  await settled(setup)
  expect(bodies('queryOrderPayAmountV2').at(-1)).toMatchObject({ freightTypeName: '海运', productId: 77 })
})

test('accepts the order once the customs codes have been filled in on the parcel screen', async () => {
  const setup = await open({
    queryOrderPayAmountV2: () => ok({ productId: 77, price: 10, itemCustomsCodeModel: 1 }),
  })
  const { form, alerts } = setup
  form.edit(goods)
  expect(form.onNextBtnClick()).toBeUndefined()
  expect(alerts).toEqual([['Notice', 'Please fill in the customs code of the product']])
  for (const id of ['9001', 9002]) {
    const detailList = [
      { itemName: '鞋', itemQty: '2' },
      { itemName: '帽', itemQty: '' },
    ]
    form.onParcelEdited({ id, data: { itemCustomsCode: '64', grossWeight: 1, detailList } })
  }
  expect(form.onNextBtnClick()?.packages).toMatchObject([
    { itemCustomsCode: '64', itemName: '鞋,帽', itemQty: '2', grossWeight: 1234 },
    { itemCustomsCode: '64', grossWeight: 2000 },
  ])
})

test('updates the declared goods with the parcels and the country, once they have been filled in', async () => {
  const setup = await open()
  const { form, responses } = setup
  const correct = (id: number, itemName: string, itemQty: string) =>
    form.onParcelEdited({ id, data: { detailList: [{ itemName, itemQty, itemPrice: '10' }] } })
  const declared = () => {
    const { declarationItemName, declarationItemQt, declarationItemPrice } = form.onNextBtnClick() ?? {}
    return [declarationItemName, declarationItemQt, declarationItemPrice]
  }
  correct(9001, '鞋', '2')
  correct(9002, '帽', '1')
  expect(form.get().formData.declarationItemName).toBeUndefined()
  form.fillDeclaration()
  expect(declared()).toEqual(['鞋,帽', 3, 20])
  correct(9002, '手套', '3')
  expect(declared()).toEqual(['鞋,手套', 5, 20])
  form.edit({ declarationItemPrice: '7' })
  form.removeParcels([9001])
  await settled(setup)
  expect(declared()).toEqual(['手套', 3, '7'])

  const rules = { declarationItemName_Default: '日用品', declarationItemQt_Default: '1' }
  responses.getSettlementDestCountryConfig = () => ok({ declarationInfoRule: JSON.stringify(rules) })
  form.onSelectAddressSuccess({ ...home, id: 2 })
  await settled(setup)
  expect(declared()).toEqual(['日用品', '1', '7'])
})

test('selects the logistics service that the address had last', async () => {
  const service = (code: string) => ({
    id: code,
    code,
    cargoTypeName: '普货',
    cargoTypeCode: 'PH',
    freightTypeName: '空运',
    freightTypeCode: 'AIR',
    carrierName: code,
    carrierCode: code,
  })
  const { responses } = shop()
  const alerts: string[] = []
  let weight = 0
  const firstPage = ok({ dataList: [service('A')], totalRecord: 2 })
  let services = ({ pageNum }: { pageNum?: number }): unknown =>
    pageNum === 2 ? ok({ dataList: [service('B')], totalRecord: 2 }) : firstPage
  const form = createConsolidationForm({
    api: new Proxy({} as FormOptions['api'], {
      get: (_, name: string) => async (body: any) => {
        if (name !== 'logisticServiceQueryPageList') return responses[name](body)
        weight = body.param.weight
        return services(body.param)
      },
    }),
    wait: async () => {},
    alert: (_, message = '') => alerts.push(message),
    reportError: () => {},
    parcels: [parcel(1, 2014), parcel(2, 0)],
    usesLogisticServices: true,
  })
  localStorage.setItem('userStorage', JSON.stringify({ 'user-select-express-501': 'B' }))
  form.initializeData()
  await settled({ form } as ReturnType<typeof shop>)
  expect(weight).toBe(2010)
  expect(form.get()).toMatchObject({ formData: { carrierCode: 'B' }, quotation: { price: 3500 } })
  // An error response doesn't mean that there are no services. Members who remove the last parcel need no message.
  const none = () => ok({ dataList: [] })
  const refusedNextPage = ({ pageNum }: { pageNum?: number }) => (pageNum ? refused() : firstPage)
  const chooseAddress = () => form.onSelectAddressSuccess(home)
  for (const [answer, change, failedRun, expectedAlerts] of [
    [none, () => form.removeParcels([2]), undefined, ['No logistics quote available']],
    [refused, chooseAddress, 'route', []],
    [refusedNextPage, chooseAddress, 'route', []],
    [none, chooseAddress, undefined, ['No logistics quote available']],
    [none, () => form.removeParcels([1]), undefined, []],
  ] as const) {
    services = answer
    void change()
    await settled({ form } as ReturnType<typeof shop>)
    expect(form.get()).toMatchObject({ failedRun, logisticService: undefined, formData: { productId: '' } })
    expect(alerts.splice(0)).toEqual(expectedAlerts)
  }
})

test('shows a message if no route is available, and removes the former one from the order', async () => {
  const setup = await open()
  const { form, alerts, responses } = setup
  responses.querySelectList = () => ok([])
  form.removeParcels([9001])
  await settled(setup)
  expect(alerts).toEqual([['Notice', 'No logistics quote available']])
  expect(form.get()).toMatchObject({ formData: { productId: '' }, quotation: noQuote })
})
