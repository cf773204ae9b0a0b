/*
 * Runs the purchase request form from validation and link search to the saved request. The API
 * calls, messages, rates and store are mocked, while the form, its funds check, the address text
 * and the duplicate check run for real. The mocked default funds cover the default price exactly,
 * so a test changes one value to tip the result. Stored rates and `localStorage` are shared by the
 * tests and are reset before each of them.
 */
import { SessionChangedError, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import { RequestError } from '@/services/response'
import { translationCache } from '@/services/translation'
import { loadShopRates } from '@/store/shopRates'
import { showAlert, showToast } from '@/utils/messages'

import { createRequestForm, validateRequest, type RequestFields } from './requestForm'
import { saveRequest } from './saveRequest'
import { chineseShipToLabels, shipToText, translatedShipTo } from './shipTo'

jest.mock('@/i18n/language', () => ({
  // Returns the key plus the `text` option, so that expectations compare keys and don't depend on
  // a translation.
  $t: (key: string, { text = '' } = {}) => key + text,
  currentLanguage: () => 'en',
}))
jest.mock('@/services/mainApi', () => ({ mainApi: { queryByCollectionUserId: jest.fn() } }))
jest.mock('@/services/mallApi', () => ({
  mallApi: {
    queryByUserId: jest.fn(),
    productSearchQueryProductDetail: jest.fn(),
    queryWaitPayOrderList: jest.fn(),
    saveWaitPayOrder: jest.fn(),
  },
}))
jest.mock('@/utils/messages', () => ({ showAlert: jest.fn(), showToast: jest.fn() }))
jest.mock('@/store/shopRates', () => ({ loadShopRates: jest.fn() }))
/**
 * With this rate, a balance of 180 TWD is 180 / 4.5 = 40 yuan. Together with 60 in gold, that is
 * exactly the price of 100 in `filled`.
 */
const rates = [{ fromCurrencyCode: 'CNY', toCurrencyCode: 'TWD', exchangeRate: 4.5 }]
const mockApp = { shopInfor: { defaultCurrencyCode: 'TWD' }, currencyList: rates }
jest.mock('@/store/store', () => ({
  // The code contains `$&`, which `String.replace` expands to the matched text if it stands in a
  // replacement string. The address tests fail if the code is inserted that way.
  getStore: () => ({ user: { memberCode: 'HT$&1' }, app: mockApp }),
  store: {
    // Stores newly loaded rates in the object that `getStore` exposes, so the form sees them when
    // it adds up the funds a second time.
    dispatch: ({ payload }: { payload: typeof rates }) => void (mockApp.currencyList = payload),
  },
}))

jest.useFakeTimers()
const mall = mallApi as unknown as Record<string, jest.Mock>
const balance = mainApi.queryByCollectionUserId as unknown as jest.Mock
const lost = () => new RequestError('Network Error', 0, '/')
const kind = { prefillKey: 'filledForm', platform: '1', sendsOrderNo: true } as const
const filled: RequestFields = {
  itemLink: 'https://a.test/offer/11.html',
  price: '100',
  waitPayPicLink: 'red',
  title: 'tea',
  remark: '',
  itemPic: '',
}
const warehouse = { warehouseName: '广州仓', address: '一路{ClientID}号' }

beforeEach(() => {
  // This removes implementations as well as recorded calls, so the default replies below have to
  // be set after it.
  jest.resetAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  localStorage.clear()
  // Tests replace this list, directly or through `dispatch`. Without the reset, later tests would
  // start with the wrong rates.
  mockApp.currencyList = rates
  jest.mocked(loadShopRates).mockResolvedValue(rates as ShopCurrencyRate[])
  mall.queryByUserId.mockResolvedValue({ success: true, data: { paymentAmount: 60 } })
  balance.mockResolvedValue({ success: true, data: { fundBalance: 180 } })
  mall.queryWaitPayOrderList.mockResolvedValue({ success: true, data: { dataList: [{ id: 1 }] } })
  mall.saveWaitPayOrder.mockResolvedValue({ success: true })
})

test.each<[Partial<RequestFields>, string | undefined]>([
  [{}, undefined],
  [{ price: '-5', title: '' }, 'waitPay.goodsPrice'],
  [{ price: '0' }, 'waitPay.goodsPrice'],
  [{ price: '1e3' }, 'waitPay.goodsPrice'],
  [{ waitPayPicLink: '', title: '' }, 'waitPay.purchaseParameters'],
  [{ title: '', itemLink: '' }, 'waitPay.goodsTitle'],
  [{ itemLink: '' }, 'waitPay.goodsLink'],
  [{ itemLink: 'HTTP://X' }, 'waitPay.correctGoodsLink'],
])('validates %j: %s', (fields, missing) =>
  expect(validateRequest({ ...filled, ...fields }, true)).toBe(missing),
)

// The repeated note in the address appears once in the result, the contact name gives way to the
// member's code, and the missing phone number becomes a dash.
test("puts the member's code into the delivery address", () =>
  expect(
    shipToText(
      {
        warehouseName: '广州仓',
        address: '88号（务必要写上哦）（务必要写上哦）',
        concatInfos: [{ contactName: '您的会员ID' }],
      },
      chineseShipToLabels,
      'HT$&1',
    ),
  ).toBe('广州仓 收件人：HT$&1  \n        联系电话：- \n        集运仓地址：88号（务必要写上哦） \n      '))

test("shows the delivery address in the member's language, with their code", () => {
  const words = translationCache.data.get('en')!
  // The cached text still has its `{ClientID}` placeholder, so the address must be looked up
  // before the code is filled in.
  words.set('广州仓', 'Guangzhou').set('一路{ClientID}号', 'No. {ClientID}, First Road')
  words.set('你的会员收', 'for your member')
  expect(translatedShipTo(warehouse, 'HT1')).toMatch(/^Guangzhou .*No. HT1, First Road$/s)
  // The code must appear even though a translation of the whole address is cached, since that
  // translation has no place for it.
  expect(translatedShipTo({ address: '你的会员收' }, 'HT1')).toMatch(/HT1收$/)
})

function openForm(params = {}) {
  const form = createRequestForm(kind, params)
  // Changing the link marks it as new, so `submit` starts a search by itself unless
  // `recogniseLink` or `setGoods` has run since.
  form.change(filled)
  form.chooseWarehouse(warehouse)
  return form
}

test('sends goods data only with the link to which it belongs', async () => {
  const form = openForm({ orderSource: '4' })
  let respond = (_: object) => {}
  // Holds back the reply to the first search until `respond` is called, after the second search
  // has ended.
  mall.productSearchQueryProductDetail.mockReturnValueOnce(new Promise((resolve) => (respond = resolve)))
  const older = form.recogniseLink()
  form.change({ itemLink: 'https://a.test/other' })
  await form.recogniseLink()
  // The late reply reports success, yet it belongs to the former link and must not set an offer or
  // an item id.
  respond({ success: true })
  await older
  expect(form.get().offer).toBeUndefined()
  await form.submit()
  expect(mall.saveWaitPayOrder.mock.lastCall[0].param).toMatchObject({ orderNo: '', itemId: '' })

  // The link is entered right before the submit, while its field still has the focus.
  mall.productSearchQueryProductDetail.mockResolvedValue({ success: true })
  form.change({ itemLink: 'https://a.test/offer/22.html' })
  await form.submit()
  expect(mall.saveWaitPayOrder.mock.lastCall[0].param).toMatchObject({
    orderNo: '22',
    itemId: '22',
    orderSource: '4',
    waitPayMoney: '100',
    address: expect.stringContaining('一路HT$&1号'),
  })
})

test('converts a price with a thousands separator, as marketplace sites write it', async () => {
  // Gold alone covers 1280.50 here. With the default funds, the submit would stop before the save.
  mall.queryByUserId.mockResolvedValue({ success: true, data: { paymentAmount: 2000 } })
  const form = openForm()
  form.setGoods({ ...filled, price: '1,280.50' })
  await form.submit()
  expect(mall.saveWaitPayOrder.mock.lastCall[0].param).toMatchObject({ waitPayMoney: '1280.50' })
})

// 179 TWD is about 39.78 yuan, so the sum of 99.78 is just below 100. If the balance fails to
// load, the 60 in gold is too little and the member sees a network error, not a claim that they
// lack money.
test.each([
  [
    'the member has too little money',
    () => balance.mockResolvedValue({ success: true, data: { fundBalance: 179 } }),
    true,
  ],
  ['the balance is unknown', () => balance.mockRejectedValue(lost()), false],
])('sends no request if %s', async (_, prepare, isKnown) => {
  prepare()
  expect(await openForm().submit()).toBeUndefined()
  expect(mall.saveWaitPayOrder).not.toHaveBeenCalled()
  if (isKnown)
    expect(showAlert).toHaveBeenCalledWith(
      expect.anything(),
      'WaitPay.insufficientBalance',
      expect.anything(),
    )
  else expect(showToast).toHaveBeenCalledWith('common.messages.networkError')
})

// Without a rate, a balance of 179 can't be compared with the price, so the request goes out and
// the back end decides. A balance of 0 needs no rate: the sum is known to be 60, and the request
// is stopped.
test.each([
  ['load now, and the balance covers the price', 180, async () => rates, true],
  ['load now, and the balance is too low', 179, async () => rates, false],
  ['fail again, and the member has a balance', 179, () => Promise.reject(lost()), true],
  ['do not include the currency, and the member has a balance', 179, async () => [], true],
  ['do not include the currency, and the member has no balance', 0, async () => [], false],
])('after a start without exchange rates: if they %s (%d)', async (_, fundBalance, load, isSent) => {
  mockApp.currencyList = []
  balance.mockResolvedValue({ success: true, data: { fundBalance } })
  jest.mocked(loadShopRates).mockImplementation(load as typeof loadShopRates)
  await openForm().submit()
  // Exactly one of the two must happen: a saved request or an alert.
  expect([mall.saveWaitPayOrder, jest.mocked(showAlert)].map(({ mock }) => mock.calls.length)).toEqual(
    isSent ? [1, 0] : [0, 1],
  )
})

test('ignores an unreadable prefilled form and uses the route parameters', () => {
  // An unreadable text is removed from storage, and only then do the route parameters count. A
  // readable prefill would take precedence over them.
  localStorage.setItem('filledForm', '{')
  // `%25` must stay as it is, because decoding the link once more would change it.
  const form = createRequestForm(kind, { orderSource: '2', itemLink: 'https://a.test/%25' })
  expect(form.get()).toMatchObject({ platform: '2', fields: { itemLink: 'https://a.test/%25' } })
  expect(localStorage.getItem('filledForm')).toBeNull()
})

test('finds a request after a lost response, even if the back end has converted its Chinese script', async () => {
  const request = {
    handWork: 1,
    itemPic: '',
    itemTitle: '保温杯',
    itemLink: 'https://a.test/1',
    waitPayLink: '',
    waitPayMoney: '12.50',
    waitPayPicLink: '藍色',
    address: '',
    remark: '',
    itemId: '',
    orderSource: '6',
  } as const
  // The row differs from the request in number format and script, but both give the same
  // fingerprint: 12.5 and `蓝色`.
  const row = { ...request, id: 1, waitPayMoney: 12.5, waitPayPicLink: '蓝色' }
  const rows = (...ids: number[]) => ({
    success: true,
    data: { dataList: ids.map((id) => ({ ...row, id })) },
  })
  mall.saveWaitPayOrder.mockRejectedValue(lost())
  // The first list is read before the save and the second after the lost response. Row 2 is only
  // in the second, so it is the new request.
  mall.queryWaitPayOrderList.mockResolvedValueOnce(rows(1)).mockResolvedValueOnce(rows(2, 1))
  expect(await runTimersUntil(saveRequest(request))).toMatchObject({ outcome: 'added', found: { id: 2 } })
  // The matching rows 1 and 2 were there before this save, so they don't prove that it worked.
  mall.queryWaitPayOrderList.mockResolvedValue(rows(2, 1))
  expect(await runTimersUntil(saveRequest(request))).toMatchObject({ outcome: 'failed' })

  // The member has selected another warehouse. They must see that the existing request has the former address.
  mall.queryWaitPayOrderList.mockResolvedValue(rows(3, 2, 1))
  // The fingerprint leaves out the address, so row 3 still matches. It is reported as `earlier`,
  // and nothing is sent: the count below stays at 2.
  const elsewhere = { ...request, address: '深圳仓' }
  expect(await runTimersUntil(saveRequest(elsewhere))).toMatchObject({ outcome: 'earlier', found: { id: 3 } })
  expect(mall.saveWaitPayOrder).toHaveBeenCalledTimes(2)
})

test('sends no request if another member signs in during the submit', async () => {
  startSession('A')
  let respond = (_: object) => {}
  balance.mockReturnValue(new Promise((resolve) => (respond = resolve)))
  // Not awaited, because the session has to change while the funds are still loading.
  const submitted = openForm().submit()
  startSession('B')
  // These funds would cover the price, so only the change of session can stop the request.
  respond({ success: true, data: { fundBalance: 180 } })
  expect(await submitted).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  expect(mall.saveWaitPayOrder).not.toHaveBeenCalled()
})
