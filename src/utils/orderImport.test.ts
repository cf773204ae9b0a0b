/*
 * Covers both halves of the order import. Orders travel to the submit screen through storage and
 * come back as a one-time event, while a PDD link is decoded by two mocked API calls, the second
 * using the id found in the first one's reply.
 */
import { Alert } from 'react-native'

import { $emit } from '@/base/events'
import { localStorage } from '@/base/storage'
import { mallApi } from '@/services/mallApi'

import { navigationService } from './navigationService'
import { decodePddLinkData, goToThirdPartyOrderPredictionLogSubmit } from './orderImport'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('@/services/mallApi', () => ({
  mallApi: { pddDdkGoodsZsUnitUrlGen: jest.fn(), getPddGoodDetail: jest.fn() },
}))

const api = jest.mocked(mallApi)

test('passes the orders to the submit screen, and calls back once', () => {
  const navigate = jest.spyOn(navigationService, 'navigate').mockImplementation(() => {})
  const onSubmitted = jest.fn()
  goToThirdPartyOrderPredictionLogSubmit([{ orderNo: '1' }], 3, onSubmitted)
  expect(localStorage.getItem('thirdPartyImportOrderData')).toBe('[{"orderNo":"1"}]')
  expect(navigate).toHaveBeenCalledWith('ThirdPartyImportOrderSubmit', { orderPlatform: 3 })
  // `$once` drops the listener after the first event, so the second result must not arrive.
  for (const result of ['first', 'second']) $emit('thirdPartyImportOrderSubmitSuccess', result)
  expect(onSubmitted.mock.calls).toEqual([['first']])
})

const linkTo = (url: string) => ({ goodsZsUnitGenerateResponse: { url } })

// The two error rows mix text and numbers because the codes are converted before comparison:
// '50001' with 60001 prompts, 50001 with '7' doesn't.
test.each([
  ['returns the goods of a link', linkTo('https://p.example/?goods_sign=S1&x=2'), { title: 'Cup' }, false],
  ['returns false for a link without goods', linkTo('https://p.example/?x=2'), false, false],
  [
    'asks members to connect their account first',
    { errorResponse: { errorCode: '50001', subCode: 60001 } },
    false,
    true,
  ],
  ['returns false for other errors', { errorResponse: { errorCode: 50001, subCode: '7' } }, false, false],
])('PDD: %s', async (_, reply, goods, prompts) => {
  const alert = jest.spyOn(Alert, 'alert').mockReset()
  api.pddDdkGoodsZsUnitUrlGen.mockResolvedValue(reply as never)
  // Only the id S1 yields goods, so the first row also proves that the id ends before `&x=2`.
  api.getPddGoodDetail.mockImplementation(
    async (input: any) => ({ data: input.itemId === 'S1' && goods }) as never,
  )
  expect(await decodePddLinkData('https://p.example/1')).toEqual(goods)
  expect(alert).toHaveBeenCalledTimes(prompts ? 1 : 0)
})
