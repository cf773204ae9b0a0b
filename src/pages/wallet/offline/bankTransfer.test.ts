import { runTimersUntil } from '@/base/fakeTimers'
import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'

import { createQuotes, fileApplication, rechargeAmounts } from './bankTransfer'

jest.useFakeTimers()
beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation(() => {}))
afterEach(() => jest.restoreAllMocks())

// One dollar buys 32 of the shop's.
const convert = (from: string, to: string, amount: unknown) =>
  from === to ? Number(amount) : from === 'USD' ? Number(amount) * 32 : Number(amount) / 32

test.each([
  ['handed over, other currency', '320', 'TWD', 'USD', '10', '320'],
  ['handed over, none', '', 'TWD', 'USD', '', ''],
  ['typed in the shop’s currency', '1.', 'TWD', 'TWD', '1.', '1.'],
  ['typed in another', '1.5', 'USD', 'USD', '1.5', '48'],
  ['typed, no number', 'abc', 'USD', 'USD', 'abc', '0'],
])('an amount %s: the field shows it, the application is in the shop’s currency', (...row) => {
  const [, text, currency, field, shown, rechargeAmount] = row
  expect(rechargeAmounts({ text, currency }, 'TWD', field, convert)).toEqual({ shown, rechargeAmount })
})

test('an amount is calculated once, and again after a failure', async () => {
  const rates = jest
    .spyOn(mainApi, 'getShopRate')
    .mockResolvedValue({ success: true, data: { dataList: [{ id: 7 }] } } as never)
  const calculate = jest
    .spyOn(mainApi, 'getShopRateCalc')
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValue({ success: true, data: 64 })
  const { quote } = createQuotes('TWD')
  expect([await quote('2'), await quote('2'), await quote('2'), await quote('-1')]).toEqual([
    '0',
    64,
    64,
    '0',
  ])
  expect([rates, calculate].map(({ mock }) => mock.calls.length)).toEqual([1, 2])
})

test('an application on file with another amount is told, not sent again nor taken for the corrected one', async () => {
  const lost = new RequestError('lost', 0, '')
  const application = { rechargeImageUrl: 'voucher.jpg', rechargeAmount: '500' }
  const filed = (...dataList: object[]) => ({ success: true, data: { dataList } }) as never
  const old = { id: 1, rechargeImageUrl: 'old.jpg' }
  const apply = jest.spyOn(mainApi, 'applyOfflineRecharge').mockRejectedValue(lost)
  const list = jest
    .spyOn(mainApi, 'queryOfflineRechargeApplyOnPage')
    .mockResolvedValueOnce(filed(old))
    .mockRejectedValueOnce(lost)
  const file = (one: typeof application) => runTimersUntil(fileApplication(one))
  expect(await file(application)).toMatchObject({ outcome: 'unknown' })

  list.mockResolvedValue(filed({ id: 2, ...application }, old))
  const corrected = { ...application, rechargeAmount: '5000' }
  expect(await file(corrected)).toMatchObject({ outcome: 'earlier', found: { id: 2 } })
  expect(apply).toHaveBeenCalledTimes(1)
  // Who sends it all the same wants it, and the first one does not stand for it.
  expect(await file(corrected)).toMatchObject({ outcome: 'failed' })
  expect(apply).toHaveBeenCalledTimes(2)
})
