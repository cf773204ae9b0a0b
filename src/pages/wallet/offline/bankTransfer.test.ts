/*
 * Tests the amounts, the cached quotes and the handling of lost responses in `bankTransfer`, with
 * spies in place of the API methods. Each test sets up its own spies, and all of them are restored
 * afterwards, so replies queued in one test can't leak into the next.
 */
import { runTimersUntil } from '@/base/fakeTimers'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { createQuotes, submitApplication, rechargeAmounts } from './bankTransfer'

jest.useFakeTimers()
// Silences the warning that `quote` logs for the calculation that fails on purpose.
beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

// 1 USD is 32 TWD, the shop's currency.
const convert = (from: string, to: string, amount: unknown) =>
  from === to ? Number(amount) : from === 'USD' ? Number(amount) * 32 : Number(amount) / 32

test.each([
  ['from the previous screen, if the field has another currency', '320', 'TWD', 'USD', '10', '320'],
  ['from the previous screen, where none was entered', '', 'TWD', 'USD', '', ''],
  ['entered in the shop’s currency', '1.', 'TWD', 'TWD', '1.', '1.'],
  ['entered in another currency', '1.5', 'USD', 'USD', '1.5', '48'],
  ['no number', 'abc', 'USD', 'USD', 'abc', '0'],
])('converts an amount for the field and the application: %s', (...row) => {
  // The first column only names the case. For the first row, 320 TWD / 32 gives "10" in the USD
  // field, while the amount to credit stays "320". The unfinished "1." has to come back unchanged,
  // or the member could not type a decimal.
  const [, text, currency, field, shown, rechargeAmount] = row
  expect(rechargeAmounts({ text, currency }, 'TWD', field, convert)).toEqual({ shown, rechargeAmount })
})

test('calculates an amount once, but again after an error', async () => {
  const rates = jest
    .spyOn(mainApi, 'getShopRate')
    .mockResolvedValue({ success: true, data: { dataList: [{ id: 7 }] } } as never)
  const calculate = jest
    .spyOn(mainApi, 'getShopRateCalc')
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValue({ success: true, data: 64 })
  const { quote } = createQuotes('TWD')
  // The first reply fails and gives "0" without being cached, the second call requests 64, and the
  // third takes it from the cache. "-1" is answered without a request, which leaves one rate
  // request and two calculations.
  expect([await quote('2'), await quote('2'), await quote('2'), await quote('-1')]).toEqual([
    '0',
    64,
    64,
    '0',
  ])
  expect([rates, calculate].map(({ mock }) => mock.calls.length)).toEqual([1, 2])
})

test('reports an existing application with another amount, and does not send the corrected one', async () => {
  const lost = new RequestError('lost', 0, '')
  const application = { rechargeImageUrl: 'voucher.jpg', rechargeAmount: '500' }
  const listOf = (...dataList: object[]) => ({ success: true, data: { dataList } }) as never
  const old = { id: 1, rechargeImageUrl: 'old.jpg' }
  const apply = jest.spyOn(mainApi, 'applyOfflineRecharge').mockRejectedValue(lost)
  // The first list is the state before sending. The second, after the lost response, fails as
  // well, so the outcome stays unknown.
  const list = jest
    .spyOn(mainApi, 'queryOfflineRechargeApplyOnPage')
    .mockResolvedValueOnce(listOf(old))
    .mockRejectedValueOnce(lost)
  const submit = (one: typeof application) => runTimersUntil(submitApplication(one))
  expect(await submit(application)).toMatchObject({ outcome: 'unknown' })

  // Now the list has a new entry with the same voucher, so the first send did arrive.
  list.mockResolvedValue(listOf({ id: 2, ...application }, old))
  const corrected = { ...application, rechargeAmount: '5000' }
  expect(await submit(corrected)).toMatchObject({ outcome: 'earlier', found: { id: 2 } })
  expect(apply).toHaveBeenCalledTimes(1)
  // If the member submits the corrected application again, they want a second application.
  expect(await submit(corrected)).toMatchObject({ outcome: 'failed' })
  // Entry 2 has been reported by now and no longer counts as new, so the application is really
  // sent again, and its lost response ends as failed.
  expect(apply).toHaveBeenCalledTimes(2)
})
