/*
 * Checks the helpers for transfers, amounts and calendar weeks without rendering a screen. The
 * mall API is mocked, so the resend cases can lose the response and choose what the list then
 * contains. The other tests compare plain inputs with expected results.
 */
import dayjs from 'dayjs'

import { initLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { RechargeRecord } from '@/services/mallApi/types'

import { weeksOf, wireDate } from './month'
import { amountText, convertToGold, isRejected, payerOf, resendTransfer, stateText } from './rechargeRecord'

jest.mock('@/services/mainApi', () => ({ mainApi: {} }))
jest.mock('@/services/mallApi', () => ({
  mallApi: { queryAllRechargeRecordListByPage: jest.fn(), rechargeRecordModify: jest.fn() },
}))

// `stateText` and `isRejected` use translated texts, so the language has to be set before they
// run.
beforeAll(() => initLanguage('en'))
const lost = new RequestError('Network Error', 0, '/')

// Each case overrides one field of the sent transfer in the mocked list. The text "1000" still
// matches 1000, as amounts are compared as numbers.
test.each<[string, RechargeRecord, boolean]>([
  ['the list has the corrected transfer', { denomination: '1000' }, true],
  ['the list has the former amount', { denomination: 100 }, false],
  ['the list has the former account', { userBankAccount: '1' }, false],
])('checks after a lost response whether a transfer was corrected: %s', async (_, found, hasArrived) => {
  const sent = {
    id: 7,
    evidenceLink: 'https://pictures/1.jpg',
    denomination: 1000,
    userBankAccount: '2',
    rmb: 3,
  }
  jest.mocked(mallApi.rechargeRecordModify).mockRejectedValue(lost)
  // The matching entry comes second and has its id as text, so the check must search beyond the
  // first entry and treat "7" and 7 as equal.
  jest.mocked(mallApi.queryAllRechargeRecordListByPage).mockResolvedValue({
    success: true,
    data: { dataList: [{ id: 8 }, { ...sent, ...found, id: '7' }] },
  })
  const reply = await resendTransfer(sent).catch((error: unknown) => error)
  expect(reply).toEqual(hasArrived ? expect.objectContaining({ success: true }) : lost)
})

// A digit typed before or after a lone 0 replaces it, so "05" and "50" both give "5". After "10"
// the typed zero stays.
test.each([
  ['0', '05', '5'],
  ['0', '50', '5'],
  ['0', '0.', '0.'],
  ['1', '1.', '1.'],
  ['1.', '1.5', '1.5'],
  ['10', '100', '100'],
  ['5', '', '0'],
])('an amount field with "%s" that changes to "%s" shows "%s"', (before, typed, shown) =>
  expect(amountText(before, typed)).toBe(shown),
)

test('rounds gold down to cents, without floating-point errors', () => {
  // A product that falls just below 6705 would be cut to 67.04, so the multiplication has to be
  // exact.
  expect(['100', '300', '3000'].map((amount) => convertToGold(amount, 0.2235))).toEqual([22.35, 67.05, 670.5])
  // 100 × 0.22357 is 22.357, which is cut to 22.35 and not rounded to 22.36. A missing rate gives
  // 0.
  expect([
    convertToGold(1000, '0.22357'),
    convertToGold(100, 0.22357),
    convertToGold(100, undefined),
  ]).toEqual([223.57, 22.35, 0])
})

test('shows the status of a transfer from a code or a text, and lets members correct only rejected ones', () => {
  const reason = 'Too dark'
  expect([0, '1', 'Vérification'].map((status) => stateText({ status }))).toEqual([
    'Recharging',
    'Recharge Successful',
    'Vérification',
  ])
  // A reason alone is not enough: the success code and both success texts rule out a rejection,
  // and so does a missing reason.
  expect(
    [
      { status: 2, reason },
      { status: 1, reason },
      { status: 'Recharge Successful', reason },
      { status: '充值成功', reason },
      { status: 2 },
    ].map(isRejected),
  ).toEqual([true, false, false, false, false])
})

test("copies only the payer from a transfer to the bank card, and keeps the card's branch if the transfer has none", () => {
  const record = { id: 7, status: 2, reason: 'x', userBankName: 'Wang', userBankAccount: '1', rmb: 3 }
  // The JSON round trip drops undefined fields, here the bank, which the record lacks.
  expect(JSON.parse(JSON.stringify(payerOf(record)))).toEqual({ userBankName: 'Wang', userBankAccount: '1' })
})

// February 2026 starts on a Sunday and fills exactly 4 weeks. August starts on a Saturday: 6 + 31
// = 37 days need 6 weeks, which end on 5 September.
test.each([
  ['2026-02', '2026-02-01', '2026-02-28'],
  ['2026-08', '2026-07-26', '2026-09-05'],
  ['2024-12', '2024-12-01', '2025-01-04'],
])('shows %s in weeks from %s to %s', (month, first, last) => {
  const days = weeksOf(dayjs(month)).flat()
  expect([days[0].format(wireDate), days.at(-1)!.format(wireDate)]).toEqual([first, last])
})
