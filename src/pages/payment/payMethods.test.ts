/*
 * Checks how the shop's payment settings become the general list and the list for a country; the
 * API is mocked, so only the conversion runs.
 */
import { initLanguage } from '@/i18n/language'
import type { ShopPaymentConfig } from '@/services/mainApi/types'

import { mapPayConfigToMethod, payTypeOf, parseSceneMethods } from './payMethods'

jest.mock('@/services/mainApi', () => ({ mainApi: {} }))

beforeAll(() => initLanguage('en'))

const row = (payType: unknown, more?: object) => ({ payType, ...more }) as ShopPaymentConfig

test('the general list of payment methods accepts numeric codes, and leaves out methods that it does not offer', () => {
  const methods = [row(600), row('500'), row('300'), row('100'), undefined].map(mapPayConfigToMethod)
  // 600 matches because codes are converted to strings first; '500' is known but has no label, and
  // '300' is unknown.
  expect(methods.map((method) => method?.value)).toEqual([
    'weChat',
    undefined,
    undefined,
    'wallet',
    undefined,
  ])
  expect(methods[3]).toMatchObject({ name: 'Balance Payment', imgKey: 'wallet', serviceChargeType: '' })
  expect(payTypeOf(mapPayConfigToMethod(row('700'))!)).toBe('700')
})

test('the payment methods for a country are sorted as the shop has set, and include the link to its Taobao store', () => {
  const store = { taobaoShopLink: 'https://shop.example' }
  const { methods, taobao } = parseSceneMethods([
    row('100', { displaySeq: 1 }),
    row('500', { displaySeq: 5, otherConfigJson: JSON.stringify(store) }),
    row('700', { payTypeDisplay: 'Alipay' }),
    row('900', { displaySeq: 5 }),
    row('500', { displaySeq: 0, otherConfigJson: 'no JSON' }),
    row('300', { displaySeq: 9 }),
    row(600, { displaySeq: 9 }),
  ])
  // Ties keep the order of the rows, so 'taobao' precedes 'jkopay' at 5; 'alipay' has no
  // `displaySeq` and counts as 0. The number 600 is dropped, since codes are compared strictly
  // here.
  expect(methods.map(({ value }) => value)).toEqual(['taobao', 'jkopay', 'wallet', 'alipay', 'taobao'])
  expect(methods[3]).toMatchObject({ name: 'Alipay', imgKey: 'alipayIcon', payType: '700' })
  // The last '500' row has invalid JSON, so the earlier row's settings are used.
  expect(taobao).toEqual(store)
})
