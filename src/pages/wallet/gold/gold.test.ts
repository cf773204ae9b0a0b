import dayjs from 'dayjs'

import { subtraction } from '@/base/decimal'
import { startLanguages } from '@/i18n/language'
import { RequestFailure } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'
import type { RechargeRecord } from '@/services/mallApi/types'

import { createMover } from '../moveAmount'
import { directions, refusalOf } from './conversion'
import { weeksOf, wireDate } from './month'
import { amountText, createFiling, goldFor, isRefused, payerOf, stateText } from './rechargeRecord'

jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
jest.mock('@/services/mallApi', () => ({ mallApi: { queryAllRechargeRecordListByPage: jest.fn() } }))

beforeAll(() => startLanguages('en'))
const lost = new RequestFailure('Network Error', 0, '/')
const signedOut = new RequestFailure('Unauthorized', 401, '/')

const { toGold, toBalance } = directions
test.each([
  [toGold, '1', '500', toGold.tooSmall],
  [toGold, '1.01', '500', undefined],
  [toGold, '500', '500.00', undefined],
  [toGold, '500.01', '500', toGold.insufficient],
  [toGold, '2', undefined, toGold.insufficient],
  [toBalance, '.', 500, toBalance.tooSmall],
  [toBalance, '1.2.3', 500, toBalance.tooSmall],
  [toBalance, '1e2', 500, toBalance.tooSmall],
])('converting %# "%s" of %s', (direction, typed, balance, refusal) =>
  expect(refusalOf(direction, typed, balance)).toBe(refusal),
)

describe('a conversion of 0.1 out of 100.3', () => {
  const bank = { balance: '100.3', sent: 0, readable: true }
  type Course = 'done' | 'refused' | 'lost after' | 'lost before' | 'signed out'
  const convertWith = (...courses: Course[]) => {
    Object.assign(bank, { balance: '100.3', sent: 0, readable: true })
    return createMover({
      name: 'balance',
      readBalance: async () => {
        if (!bank.readable) throw lost
        return bank.balance
      },
      send: async (amount, ..._way: string[]) => {
        const course = courses[bank.sent++]
        if (course === 'signed out') throw signedOut
        if (course === 'done' || course === 'lost after')
          bank.balance = String(subtraction(bank.balance, amount))
        if (course.startsWith('lost')) throw lost
        return { success: course === 'done', msg: course }
      },
    })
  }

  test.each<[Course, boolean]>([
    ['done', true],
    ['refused', false],
    ['lost after', true],
    ['lost before', false],
    ['signed out', false],
  ])('%s: moved %s', async (course, moved) => {
    const convert = convertWith(course)
    expect((await convert(0.1, bank.balance)).moved).toBe(moved)
  })

  test('is not sent again while nobody knows whether it moved, nor once it has', async () => {
    const convert = convertWith('lost before', 'done', 'done')
    bank.readable = false
    await convert(0.1, '100.3')
    expect(await convert(0.1, '100.3')).toEqual({ moved: false, error: lost })
    // The back end was slow: the money has moved meanwhile.
    Object.assign(bank, { readable: true, balance: '100.2' })
    expect(await convert(0.1, '100.2')).toEqual({ moved: true })
    expect(bank.sent).toBe(1)
    // From here on the same amount is a new wish each time.
    for (const balance of ['100.2', '100.1']) {
      expect(await convert(0.1, balance)).toMatchObject({ moved: true, reply: { msg: 'done' } })
    }
    expect(bank.sent).toBe(3)
  })

  test.each([
    ['amount', 5, ''],
    ['way', 0.1, 'to somebody else'],
  ])('in doubt does not stand for another %s', async (_, amount, way) => {
    const convert = convertWith('lost after', 'lost after')
    bank.readable = false
    await convert(0.1, '100.3', '')
    bank.readable = true
    // The screen still shows what there was before.
    expect(await convert(amount, '100.3', way)).toEqual({ moved: true, error: lost })
    expect(bank.sent).toBe(2)
  })

  test('that is still on its way when the page is loaded again is waited for, not sent again', async () => {
    jest.useFakeTimers()
    const convert = convertWith()
    const sendLate = () => new Promise<never>(() => {})
    void createMover({ name: 'balance', send: sendLate, readBalance: async () => '' })(0.1, '100.3')
    // For a minute an answer may come.
    await jest.advanceTimersByTimeAsync(50_000)
    const outcome = convert(0.1, '100.3')
    await jest.advanceTimersByTimeAsync(3000)
    bank.balance = '100.2'
    await jest.advanceTimersByTimeAsync(3000)
    expect([await outcome, bank.sent]).toEqual([{ moved: true }, 0])
    jest.useRealTimers()
  })
})

test('a transfer whose reply was lost is filed if its voucher is under review, and not filed twice', async () => {
  const record: RechargeRecord = { evidenceLink: 'https://pictures/1.jpg', denomination: 1000 }
  const listed = jest.mocked(mallApi.queryAllRechargeRecordListByPage)
  const other = { ...record, evidenceLink: 'https://pictures/0.jpg' }
  const send = jest.fn().mockRejectedValue(lost)
  const file = createFiling(send)

  listed.mockResolvedValue({ success: true, data: { dataList: [other] } })
  await expect(file(record)).rejects.toBe(lost)
  listed.mockResolvedValue({
    success: true,
    data: { dataList: [other, { ...record, denomination: '1000' }] },
  })
  expect(await file(record)).toMatchObject({ success: true })
  expect(send).toHaveBeenCalledTimes(1)
  expect(await createFiling(send)(record)).toMatchObject({ success: true })
})

test.each([
  ['0', '05', '5'],
  ['0', '50', '5'],
  ['0', '0.', '0.'],
  ['1', '1.', '1.'],
  ['1.', '1.5', '1.5'],
  ['10', '100', '100'],
  ['5', '', '0'],
])('an amount field with %s that gets "%s" shows %s', (before, typed, shown) =>
  expect(amountText(before, typed)).toBe(shown),
)

test('gold for an amount is exact and cut to cents', () => {
  expect(['100', '300', '3000'].map((amount) => goldFor(amount, 0.2235))).toEqual([22.35, 67.05, 670.5])
  expect([goldFor(1000, '0.22357'), goldFor(100, 0.22357), goldFor(100, undefined)]).toEqual([
    223.57, 22.35, 0,
  ])
})

test('records name their state whether it comes as a code or as text, and only refused ones can be sent again', () => {
  const reason = 'Too dark'
  expect([0, '1', 'Vérification'].map((status) => stateText({ status }))).toEqual([
    'Recharging',
    'Recharge Successful',
    'Vérification',
  ])
  expect(
    [
      { status: 2, reason },
      { status: 1, reason },
      { status: 'Recharge Successful', reason },
      { status: 2 },
    ].map(isRefused),
  ).toEqual([true, false, false, false])
})

test('the bank card takes over payer fields only, and keeps a branch that the record does not name', () => {
  const record = { id: 7, status: 2, reason: 'x', userBankName: 'Wang', userBankAccount: '1', rmb: 3 }
  expect(JSON.parse(JSON.stringify(payerOf(record)))).toEqual({ userBankName: 'Wang', userBankAccount: '1' })
})

test.each([
  ['2026-02', '2026-02-01', '2026-02-28'],
  ['2026-08', '2026-07-26', '2026-09-05'],
  ['2024-12', '2024-12-01', '2025-01-04'],
])('the weeks of %s reach from %s to %s', (month, first, last) => {
  const days = weeksOf(dayjs(month)).flat()
  expect([days[0].format(wireDate), days.at(-1)!.format(wireDate)]).toEqual([first, last])
})
