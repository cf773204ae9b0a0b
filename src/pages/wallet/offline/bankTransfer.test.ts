import { RequestFailure } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'

import { createFiling, createQuotes, rechargeAmounts } from './bankTransfer'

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

const lost = new RequestFailure('lost', 0, '')
const application = { rechargeImageUrl: 'voucher.jpg' }
const records = (...urls: string[]) =>
  ({ success: true, data: { dataList: urls.map((rechargeImageUrl) => ({ rechargeImageUrl })) } }) as never

test('an application whose reply was lost is looked for, before it is sent again', async () => {
  const apply = jest.spyOn(mainApi, 'applyOfflineRecharge').mockRejectedValue(lost)
  const list = jest.spyOn(mainApi, 'queryOfflineRechargeApplyOnPage').mockRejectedValueOnce(lost)
  const file = createFiling()
  await expect(file(application)).rejects.toBe(lost)

  // It had not arrived: now it is sent.
  list.mockResolvedValueOnce(records('other.jpg')).mockRejectedValueOnce(lost)
  await expect(file(application)).rejects.toBe(lost)
  expect(apply).toHaveBeenCalledTimes(2)

  list.mockResolvedValueOnce(records('other.jpg', 'voucher.jpg'))
  expect(await file(application)).toMatchObject({ success: true })
  expect(apply).toHaveBeenCalledTimes(2)
})
