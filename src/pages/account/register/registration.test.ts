/*
 * Tests the registration with a phone number: validation, request data, loading of the two lists,
 * and the link between dialling code and destination. Most tests create a form with `open`, whose
 * back end consists of stubs, change it with the form's own methods and compare the state from
 * `get`. Nothing loads until a test calls `loadDestinations` or `loadSources`, so both lists start
 * with the status "loading".
 */
import { traditionalized } from '@/base/chineseScript'

import { diallingCodesOf, localeJsonMap } from './diallingCodes'
import { createRegistration, destinationLabel, findDestination, isPhoneNumber } from './registration'

const area = (id: number, code: string, divisionName: string) => ({ id, code, divisionName })
/**
 * The names mix simplified and traditional characters on purpose of matching: in zh-TW they are
 * shortened to 香港 and 臺灣, and script differences must not prevent a match.
 */
const areas = [area(1, 'HK', '中国香港'), area(2, 'TW', '中國臺灣'), area(3, 'JP', '日本')]

/**
 * Creates a form with stubbed requests. `list` is a promise rather than data, so that a test can
 * decide when the destinations arrive.
 */
function open({
  shop = {},
  language = 'zh-TW',
  list = Promise.resolve({ success: true, data: areas }),
  sources = { success: true, data: { renderParams: { source: [{ label: 'A', value: 'a' }] } } } as object,
} = {}) {
  return createRegistration({ id: 7, ...shop }, language, {
    queryAddressCountryList: () => list,
    getCustomerSource: async () => sources,
    verifyMemberPhoneExists: async () => ({ success: true }),
  })
}
const withSettings = (otherJson: object) => ({ shop: { offiaccountFollowData: { otherJson } } })
/**
 * Complete values except for the SMS code. The spaces around the texts show whether validation and
 * request data use trimmed values.
 */
const filled = {
  username: ' amy ',
  password: ' secret ',
  phoneNo: ' 0912345678 ',
  email: ' amy@example.com ',
  defaultCountryCode: 'TW',
  sourceCode: 'a',
}

// Japan and Taiwan need 8 digits after separators are removed, other codes 7 to 15. The last row
// shows that the plus sign of the code is ignored: as Taiwan, 7 digits are too few, while the
// general pattern would accept them.
test.each([
  ['81', '0312345678', true],
  ['81', '123 4567', false],
  ['886', '0912-345-678', true],
  ['886', '123-4567', false],
  ['86', '13800138000', true],
  ['86', '1234567', true],
  ['86', '123456', false],
  ['+886', '1234567', false],
])('+%s %s is a phone number: %s', (code, number, expected) => {
  expect(isPhoneNumber(number, code)).toBe(expected)
})

test('the first validation error is returned, with the name of the field', () => {
  const form = open({ shop: { openSmsVerify: 1 } })
  // Values accumulate from step to step, so each row fixes the problem of an earlier one and
  // reveals the next. The order matters: the phone number "12" is reported after the missing
  // e-mail address, and the malformed address "amy@" comes last. " 12345 " has 7 characters but
  // counts as 5.
  const steps: [Partial<typeof filled> & { smsCode?: string }, string?][] = [
    [{}, 'text.account'],
    [{ username: 'amy' }, 'text.password'],
    [{ password: ' 12345 ' }, 'messages.passwordTooShort'],
    [{ password: '123456' }, 'text.phoneNumber'],
    [{ phoneNo: '12' }, 'text.email'],
    [{ email: 'amy@' }, 'common.formCheck.pleaseInputCorrectPhone'],
    [{ phoneNo: '0912345678' }, 'text.smsCode'],
    [{ smsCode: '123456' }, 'text.destination'],
    [{ defaultCountryCode: 'TW' }, 'text.source'],
    [{ sourceCode: 'a' }, 'common.formCheck.pleaseInputCorrectEmail'],
    [{ email: 'amy@example.com' }, undefined],
  ]
  for (const [values, expected] of steps) {
    form.set(values)
    const problem = form.validate()
    // Problems with a missing value are identified by their field, the others by their text.
    expect(problem?.field ?? problem?.text).toBe(expected)
  }
})

test('a source is required while the list is loading, and afterwards if it has entries', async () => {
  const missingField = async (options?: Parameters<typeof open>[0]) => {
    const form = open(options)
    form.set({ ...filled, sourceCode: '' })
    const whileLoading = form.validate()?.field
    await form.loadSources()
    return [whileLoading, form.validate()?.field]
  }
  expect(await missingField()).toEqual(['text.source', 'text.source'])
  // A successful reply without data counts as an empty list, so the member isn't asked for a
  // source that can't be selected.
  expect(await missingField({ sources: { success: true } })).toEqual(['text.source', undefined])
})

test('the request has trimmed values and the number with its dialling code, but no values of hidden fields', () => {
  // The source field is hidden and the shop doesn't ask for an SMS code, so the values "a" and "1"
  // must not reach the request.
  const form = open(withSettings({ regForm: { hiddenSourceSelect: true }, defaultPhoneFix: '81' }))
  form.set({ ...filled, smsCode: '1' })
  expect(form.param()).toEqual({
    account: 'amy',
    passwd: 'secret',
    confirmPasswd: 'secret',
    phoneNo: '810912345678',
    smsCode: null,
    email: 'amy@example.com',
    defaultCountryCode: 'TW',
    source: '',
    inviteCode: '',
    csPersonCode: '',
    shopId: 7,
  })
})

test('the dialling code suggests a destination, which the member can change', async () => {
  const form = open(withSettings({ defaultPhoneFix: '886' }))
  await form.loadDestinations()
  expect(form.get().values.defaultCountryCode).toBe('TW')

  // Japan's code matches the destination 日本, which replaces TW. Loading the sources later must
  // keep the member's own choice HK, since that step makes no suggestion.
  form.selectDialCode(form.dialCodes.find(({ value }) => value === '81')!)
  expect(form.get().values.defaultCountryCode).toBe('JP')
  form.set({ defaultCountryCode: 'HK' })
  await form.loadSources()
  expect(form.get()).toMatchObject({ dialCode: '81', values: { defaultCountryCode: 'HK' } })
})

test('a dialling code that is selected while the destinations are loading determines the destination', async () => {
  // The promise below replaces this placeholder with its resolver at once, so the test can answer
  // after the selection.
  let respond = (_: { success: boolean; data: typeof areas }) => {}
  const form = open({ list: new Promise((resolve) => (respond = resolve)) })
  const loaded = form.loadDestinations()
  // There are no destinations to match yet. The suggestion runs again after loading and must use
  // Japan instead of the default 886, which would give TW.
  form.selectDialCode(form.dialCodes.find(({ value }) => value === '81')!)
  respond({ success: true, data: areas })
  await loaded
  expect(form.get()).toMatchObject({ dialCode: '81', values: { defaultCountryCode: 'JP' } })
})

test('a list that failed to load can be loaded again', async () => {
  // The stub reads this variable at each call, so assigning a new promise changes the outcome of
  // the second attempt.
  let list: Promise<any> = Promise.reject(new Error('lost'))
  const form = createRegistration({}, 'en', {
    queryAddressCountryList: () => list,
    getCustomerSource: async () => ({}),
    verifyMemberPhoneExists: async () => ({}),
  })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  await form.loadDestinations()
  expect(form.get().destinations.status).toBe('failed')
  list = Promise.resolve({ data: areas })
  await form.loadDestinations()
  expect(form.get().destinations).toMatchObject({ status: 'loaded', options: [{ value: 'HK' }, {}, {}] })
})

// With "+" or "00", the longest matching dialling code is removed. Without a prefix, the current
// code is removed only if there are more than 11 digits. A leading 0 is dropped only above that
// limit: "0912345678901" has 13 digits, loses the 0 and is cut to 11, while "0912-345-678" keeps
// it.
test.each([
  ['+886912345678', '886', '912345678'],
  ['886912345678', '886', '912345678'],
  ['00886912345678', '886', '912345678'],
  ['912345678', '886', '912345678'],
  ['+852 9123 4567', '852', '91234567'],
  ['00 852 9123-4567', '852', '91234567'],
  ['0812-3456-7890', '886', '81234567890'],
  ['+62 0812-3456-7890', '62', '81234567890'],
  ['0912-345-678', '886', '0912345678'],
  ['0912345678901', '886', '91234567890'],
  ['+88', '886', '+88'],
  ['+', '886', '+'],
])('the input %s results in the dialling code %s and a number without it', (text, dialCode, phoneNo) => {
  const form = open()
  form.setPhoneNo(text)
  expect([form.get().dialCode, form.get().values.phoneNo]).toEqual([dialCode, phoneNo])
})

// An alias is added in parentheses only in Chinese and only if it differs from the name. The
// search compares labels without the part in parentheses of the dialling code, so "(+66) 泰國" finds
// "泰国(Thailand)".
test('destinations have short names, and are found in simplified and traditional Chinese', () => {
  expect(destinationLabel({ id: 1, divisionName: '中國臺灣', aliasName: '中國臺灣' }, 'zh-TW')).toBe('臺灣')
  expect(destinationLabel({ id: 1, divisionName: '日本', aliasName: 'Japan' }, 'zh-CN')).toBe('日本(Japan)')
  expect(destinationLabel({ id: 1, divisionName: '中国香港', aliasName: 'HK' }, 'en')).toBe('中国香港')
  const destinations = [
    { value: 'MY', label: '马来西亚' },
    { value: 'TH', label: '泰国(Thailand)' },
  ]
  const find = (label: string) => findDestination({ value: '', label }, destinations, traditionalized)?.value
  expect([find('(+60) 馬來西亞'), find('(+66) 泰國'), find('(+1) 美國')]).toEqual(['MY', 'TH', undefined])
})

// The codes must also have the same order in each table. The counts are fixed, so adding or
// removing a country means changing them here too.
test('all languages have the same dialling codes and no duplicate countries', () => {
  const codes = (language: string) => diallingCodesOf(language).map(({ code }) => code)
  for (const [language, table] of Object.entries(localeJsonMap)) {
    expect(new Set(table.map(({ name }) => name)).size).toBe(211)
    expect(codes(language)).toEqual(codes('en'))
  }
  expect(new Set(codes('en')).size).toBe(204)
  const second = (language: string) => diallingCodesOf(language)[1].name
  expect(['en-US', 'ja-JP', 'zh-Hans-TW', 'fr', 'vi'].map(second)).toEqual([
    'Taiwan',
    '台湾',
    '臺灣',
    '台湾',
    'Đài Loan',
  ])
})
