/*
 * Tests the address form and the address book functions against a mock back end, without any
 * views. Most tests call open, act on the form as the screen would, and then check what was sent
 * and which messages or navigation followed. Many cases let a request fail after it was sent,
 * because the form then has to find out from the address book whether the change was made.
 */
import { $on } from '@/base/events'
import { localStorage } from '@/base/storage'
import { $t, initLanguage } from '@/i18n/language'
import type { UserAddress } from '@/services/mainApi/types'

import { loadCurrentAddress, setDefault } from './addressBook'
import { createAddressForm, type AddressFormOptions } from './addressForm'

// The expected messages below are the English texts.
beforeAll(() => initLanguage('en'))
// Failed loads of the rules or document types are logged as warnings, which would clutter the test
// output.
beforeEach(() => void jest.spyOn(console, 'warn').mockReturnValue())

/**
 * A stored address, as it has an id. Its document type is in cardType instead of cardTypeCode, so
 * the tests also cover that conversion.
 */
const tokyo: UserAddress = {
  id: 504,
  addressType: 0,
  userRealname: '佐藤健一',
  userMobile: '0901234567',
  country: '日本',
  province: '東京都',
  city: '港区',
  district: '芝公園',
  detailAddress: '4丁目2-8',
  postCode: '105-0011',
  cardType: '2',
  cardNo: 'TK1234567',
  defaultState: 1,
}
const path = (...names: string[]) => names.map((divisionName) => ({ divisionName }))
const ok = (data?: unknown) => ({ success: true, data })
/**
 * setImmediate runs after the pending promise callbacks, so replies that are already resolved have
 * been handled by then.
 */
const settle = () => new Promise<void>((resolve) => setImmediate(resolve))

/** Opens a form with a mock back end. */
async function open(
  options: Partial<AddressFormOptions> = {},
  replies: Record<string, (body: any) => unknown> = {},
) {
  // The document types are listed against their showSequence, so a form that didn't sort them
  // would preselect '2' instead of '1'.
  const responses: typeof replies = {
    getCardTypes: () =>
      ok([
        { cardTypeCode: '2', showSequence: 2 },
        { cardTypeCode: '1', showSequence: 1 },
      ]),
    // Only Hong Kong does without a post code here.
    getSettlementDestCountryConfig: ({ param }) => ok({ usePostCodeFlag: param.country !== '中国香港' }),
    ...replies,
  }
  const saved: { name: string; param: UserAddress }[] = []
  // Answers to any method name, so a test only has to define the replies that it cares about.
  const api = new Proxy({} as AddressFormOptions['api'], {
    get: (_, name: string) => async (body: any) => {
      // Requests are recorded before they are answered, so refused and lost ones count too.
      if (!name.startsWith('get')) saved.push({ name, param: body.param })
      // The default reply reports an approved address. A reply function that throws makes the
      // request reject, like a lost response.
      return (responses[name] ?? (() => ok({ auditStatus: 1 })))(body)
    },
  })
  const events: string[] = []
  const alerts: { text?: string; press: (button?: number) => void }[] = []
  const record = (name: string) => () => void events.push(name)
  const form = createAddressForm({
    api,
    // Resolves at once, so neither the delay before leaving nor the time limit for the country
    // rules slows the tests.
    wait: async () => {},
    alert: (_title, text, buttons) =>
      void alerts.push({ text, press: (at = 0) => buttons?.[at].onPress?.() }),
    translate: async (text = '') => text,
    toast: (text) => void events.push(text),
    // Records the text of the fallback key, not the error itself.
    reportError: (_, key = '') => void events.push($t(key)),
    // push returns the new length, so this is true.
    reportResult: ({ outcome }) => Boolean(events.push(outcome)),
    goBack: record('back'),
    openAddressBook: record('book'),
    postToHost: () => {},
    ...options,
  })
  // Opening starts its requests without returning a promise; settle lets them finish before the
  // test goes on.
  form.open()
  await settle()
  return { form, saved, events, alerts }
}

test('keeps the document type, and region names that the library lacks, until another region is selected', async () => {
  const { form, saved } = await open({ draft: tokyo })
  // The library contains Japan, but not Tokyo, so the picker removes the rest of the path.
  form.onAddressChange(path('日本', '東京都'))
  // The path has two names, so the city and the district are restored from the stored address,
  // while the province comes from the path.
  form.onInitTreeSuccess()
  await form.NewAddress()
  const { country, province, city, district } = tokyo
  expect(saved[0]).toMatchObject({
    name: 'editAddress',
    param: { id: 504, addressId: 504, country, province, city, district, cardTypeCode: '2', defaultState: 1 },
  })

  // The stored address supplies the document type, so it must survive even if the list of types
  // can't be loaded.
  const edited = await open({ draft: tokyo }, { getCardTypes: () => Promise.reject(new Error('lost')) })
  edited.form.onAddressChange(path('日本', '東京都'))
  edited.form.onInitTreeSuccess()
  edited.form.onAddressChange(path('日本', '大阪府'))
  await edited.form.NewAddress()
  // Another province clears the restored names. The city then falls back to the country, and the
  // district to '-'.
  expect(edited.saved[0].param).toMatchObject({
    country: '日本',
    province: '大阪府',
    city: '日本',
    district: '-',
    cardTypeCode: '2',
  })
})

test('saves additional fields of the form, and the region by its names only', async () => {
  const { form, saved } = await open({ draft: tokyo })
  // The form doesn't know this field, but must pass it on.
  form.change({ taxNumber: 'T1' } as object)
  await form.NewAddress()
  expect(saved[0].param).toMatchObject({ taxNumber: 'T1' })
  expect(saved[0].param).not.toHaveProperty('location')
})

test('loads the document types again after an error', async () => {
  const getCardTypes = jest.fn((): unknown => ({ success: false, msg: 'Busy' }))
  const { form } = await open({}, { getCardTypes })
  // The refused reply itself is kept as the error.
  expect(form.get().cardTypesLoad).toMatchObject({ loading: false, error: { msg: 'Busy' } })
  getCardTypes.mockReturnValue(ok([{ cardTypeCode: '3' }]))
  await form.loadCardTypes()
  // A form without a stored address selects the first loaded type.
  expect(form.get()).toMatchObject({ cardTypesLoad: { loading: false }, form: { cardTypeCode: '3' } })
  expect(form.get().cardTypesLoad.error).toBeUndefined()
})

test('shows one validation error at a time, then saves the address once', async () => {
  const { form, saved, alerts } = await open(
    {},
    { getSettlementDestCountryConfig: () => ok({ usePostCodeFlag: true, userIdentifyFlag: '1' }) },
  )
  form.onInitTreeSuccess()
  await settle()
  // Each step holds the error expected next and the change that corrects it. The order is that of
  // the checks in validateAddress. A name of one space is trimmed to nothing, so its error appears
  // twice.
  const steps = [
    ['Please fill in zip code', { postCode: '106' }],
    ['Please fill in recipient name', { userRealname: ' ' }],
    ['Please fill in recipient name', { userRealname: '王小明 ' }],
    ['Please fill in mobile number', { userMobile: '０９１２－３４５６７８' }],
    ['Please fill in detailed address', { detailAddress: '松仁路58號' }],
    ['Please input Certificate Number', { cardNo: 'A123456789' }],
    ['Please select country/region', { location: path('中國臺灣') }],
  ] as const
  for (const [text, next] of steps) {
    await form.NewAddress()
    expect(alerts.pop()?.text).toBe(text)
    form.change(next as Parameters<typeof form.change>[0])
  }
  expect(saved).toEqual([])
  // The first call sets isSaving before it waits for the rules of the new country, so the second
  // one returns at once.
  await Promise.all([form.NewAddress(), form.NewAddress()])
  expect(saved).toHaveLength(1)
  // Full-width digits and the full-width hyphen become plain ones, and the name loses its trailing
  // space. The path only has a country, which therefore also fills the province and the city.
  expect(saved[0]).toMatchObject({
    name: 'newAddress',
    param: {
      userRealname: '王小明',
      userMobile: '0912-345678',
      province: '中國臺灣',
      city: '中國臺灣',
      district: '-',
      cardTypeCode: '1',
    },
  })
})

test('loads the rules of the country again before saving if they failed to load', async () => {
  // Opening the form uses up both failures, the second one in the retry. The rules that allow an
  // empty post code only arrive with the load that saving starts.
  const rules = [{ success: false }, { success: false }, ok({ usePostCodeFlag: false })]
  // Saving waits for the rules or the time limit, whichever ends first. Here the limit takes as
  // long as settle, which gives the rules time to arrive.
  const { form, saved } = await open(
    { draft: { ...tokyo, country: '中国香港', postCode: '' }, wait: settle },
    { getSettlementDestCountryConfig: () => rules.shift() },
  )
  await form.NewAddress()
  expect(saved).toHaveLength(1)
})

test('takes the region of a self-pickup address from its outlet', async () => {
  const { form, saved, alerts, events } = await open({
    draft: { ...tokyo, id: undefined, addressType: 1, ztAddrSiteCode: 'HK01' },
    addPickSite: true,
  })
  await form.NewAddress()
  // The draft has an outlet code, but that isn't enough: the outlet itself must have been passed
  // to the form.
  expect(alerts.pop()?.text).toBe('Please select self-pickup outlet')
  form.onSelfPickupChangeNew('HK01', {
    siteCode: 'HK01',
    dealerShopId: 1001,
    contactPhone: '2345',
    country: '中国香港',
    province: '九龍',
    district: '觀塘區',
    detailAddress: '巧明街1號',
  })
  // Valid only once the rules for Hong Kong have loaded, hence the settle below.
  form.change({ postCode: '' })
  await settle()
  await form.NewAddress()
  await settle()
  expect(saved[0].param).toMatchObject({
    addressType: 1,
    ztAddrDealerShopId: 1001,
    ztAddrSiteCode: 'HK01',
    userPhone: '2345',
    country: '中国香港',
    province: '九龍',
    city: '中国香港',
    district: '-',
    detailAddress: '巧明街1號',
  })
  // The second button opens the address book. No toast is recorded, since the dialog reports the
  // success.
  alerts.pop()?.press(1)
  expect(events).toEqual(['book'])
})

test('goes back after a successful save only, and shows the message of a review or an error', async () => {
  const reloads = jest.fn()
  // Counts the reloads over all forms of this test, so the expected numbers add up.
  const stop = $on('reload-address-list', reloads)
  const waiting = await open(
    { draft: tokyo },
    { editAddress: () => ok({ auditStatus: 0, auditStatusTips: 'Wait for the review' }) },
  )
  await waiting.form.NewAddress()
  await settle()
  // While the review message is open, the form neither reports a success nor goes back.
  expect(waiting.events).toEqual([])
  const review = waiting.alerts.pop()
  expect(review?.text).toBe('Wait for the review')
  review?.press()
  await settle()
  expect(waiting.events).toEqual(['back'])
  expect(reloads).toHaveBeenCalledTimes(1)

  for (const editAddress of [
    () => ({ success: false, msg: 'Refused' }),
    () => Promise.reject(new Error('failed')),
  ]) {
    // The stored address still exists, but with another mobile number. So it hasn't been deleted,
    // and the edit can't have been saved.
    const getAddressPageList = () => ok({ dataList: [{ ...tokyo, userMobile: '1' }] })
    const failing = await open({ draft: tokyo }, { editAddress, getAddressPageList })
    await failing.form.NewAddress()
    await settle()
    expect(failing.events).not.toContain('back')
    // A refusal is shown in an alert, whereas a failure is recorded as an event, so both are
    // searched.
    expect([...failing.events, failing.alerts.pop()?.text]).toContainEqual(
      expect.stringMatching(/Refused|failed/),
    )
    expect(failing.form.get().isSaving).toBe(false)
  }
  // Only a lost response reloads the address book, since its outcome is unknown.
  expect(reloads).toHaveBeenCalledTimes(2)

  // Closing the form during the save must not navigate. With addPickSite, a toast takes the place
  // of the dialog, so both cases record the same event.
  for (const addPickSite of [false, true]) {
    const left = await open({ draft: tokyo, addPickSite })
    const saving = left.form.NewAddress()
    left.form.close()
    await saving
    await settle()
    expect(left.events).toEqual(['Save Success'])
  }
  stop()
})

test.each([
  ['succeeds if it is gone', () => ok({ dataList: [] }), ['Deleted successfully', 'back']],
  ['fails if it still exists', () => ok({ dataList: [tokyo] }), ['Failed to delete address']],
])('after a lost response, deleting an address %s', async (_, getAddressPageList, expected) => {
  const { form, alerts, events } = await open(
    { draft: tokyo },
    { deleteAddress: () => Promise.reject(new Error('lost')), getAddressPageList },
  )
  form.handleAlert()
  // The first button cancels, the second one confirms.
  alerts.pop()?.press(1)
  await settle()
  expect(events).toEqual(expected)
})

test.each([
  ['is saved if the address book contains it', { id: 505 }, ['Save Success', 'back'], undefined],
  ['shows that its review is pending', { id: 505, auditStatus: 0, auditStatusTips: 'Wait' }, [], 'Wait'],
  ['is not saved if the address book lacks it', undefined, ['failed'], undefined],
])('after a lost response, a new address %s', async (_, added, expected, alertText) => {
  // An older address of the same recipient doesn't prove that the new one was saved.
  const book = [tokyo]
  const { form, events, alerts } = await open(
    { draft: { ...tokyo, id: undefined } },
    {
      // Adds the address before it throws: the back end has saved it, but the response is lost.
      newAddress() {
        if (added) book.push({ ...tokyo, ...added })
        throw new Error('lost')
      },
      // A copy, so that a list loaded before the save doesn't grow when newAddress adds to the
      // book.
      getAddressPageList: () => ok({ dataList: [...book] }),
    },
  )
  await form.NewAddress()
  await settle()
  // Without a reply, the review status can only come from the address that was found in the book.
  expect([events, alerts.pop()?.text]).toEqual([expected, alertText])
  localStorage.clear()
})

test.each([
  [
    'is saved if the address book contains all changes',
    { detailAddress: '8 Shiba Park', cardType: '1' },
    ['Save Success', 'back'],
  ],
  ['is not saved if the address book is unchanged', {}, ['failed']],
  ['is not saved if its document type differs', { detailAddress: '8 Shiba Park' }, ['failed']],
  [
    'is not saved if its phone number differs',
    { detailAddress: '8 Shiba Park', cardType: '1', userPhone: '2345' },
    ['failed'],
  ],
])('after a lost response, an edited address %s', async (_, inBook, expected) => {
  // Every submitted field has to match. The book has the document type in cardType, which is
  // converted before the comparison. The submitted phone number is null, which equals a missing
  // one but not '2345'.
  const { form, events } = await open(
    { draft: tokyo },
    {
      editAddress: () => Promise.reject(new Error('lost')),
      getAddressPageList: () => ok({ dataList: [{ ...tokyo, ...inBook }] }),
    },
  )
  form.change({ detailAddress: '8 Shiba Park', cardTypeCode: '1' })
  await form.NewAddress()
  await settle()
  expect(events).toEqual(expected)
})

test('finds an address on a later page of the address book', async () => {
  // Ids equal positions. With 50 addresses per page, 119 is on the third page, whose pageNo is 2.
  const book = Array.from({ length: 120 }, (_, id) => ({ ...tokyo, id }))
  // Only a search for self-pickup addresses gets results, so the type must be derived from the
  // outlet code.
  const getAddressPageList = ({ param: { addressType, pageNo, pageSize } }: any) =>
    ok({
      dataList: addressType === '1' ? book.slice(pageNo * pageSize).slice(0, pageSize) : [],
      totalRecord: 120,
    })
  // The default address may come without `addressType`.
  const find = (id: number) =>
    loadCurrentAddress({ getAddressPageList } as any, { id, ztAddrSiteCode: 'KHH01' })
  // The unknown id 500 shows that the search ends after the last page.
  expect([await find(119), await find(500)]).toEqual([book[119], undefined])
})

test('keeps corrections from another device when an address becomes the default', async () => {
  const corrected = { ...tokyo, userMobile: '0909999999', defaultState: 0 }
  const editAddress = jest.fn(async () => ok())
  const api = { getAddressPageList: async () => ok({ dataList: [corrected] }), editAddress } as any
  // The caller passes its outdated copy, but the request must contain the corrected mobile number.
  expect(await setDefault(api, tokyo, true)).toMatchObject({ success: true })
  expect(editAddress).toHaveBeenCalledWith({ param: { ...corrected, defaultState: 1 } })
  // An address that is no longer in the book is reported as a failure, without sending an edit.
  expect(await setDefault(api, { ...tokyo, id: 9 }, true)).toMatchObject({ success: false })
  expect(editAddress).toHaveBeenCalledTimes(1)
})
