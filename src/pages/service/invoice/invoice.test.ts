/*
 * Tests the rules behind the invoice form: filling the draft, building and submitting the
 * application, and the texts for balance changes and times. The invoice API is mocked and timers
 * are fake, so a submission that checks the server after a lost response runs without network or
 * real waiting. The sample flows and buyers below are shared by several tests, which derive new
 * objects from them.
 */
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { initLanguage } from '@/i18n/language'
import { flowKind } from '@/pages/wallet/balanceFlow'
import { RequestError } from '@/services/response'
import { invoiceApi, type InvoiceApplyRecord } from '@/services/mainApi/invoice'
import type { BalanceFlow } from '@/services/mainApi/types'

import {
  applicationOf,
  submitApplication,
  isComplete,
  newDraft,
  readSelectedFlows,
  totalOf,
  withDefaultTitle,
  withText,
  withTitle,
  withType,
} from './application'
import { costText, movementKeywords } from './movements'
import { applyTimeText, isEmailAddress } from './titles'

jest.useFakeTimers()

// Jest moves this call above the imports, so `application.ts` also receives the mock. Only the two
// methods that a submission uses exist on it.
jest.mock('@/services/mainApi/invoice', () => ({
  invoiceApi: { queryInvoiceApplyList: jest.fn(), createInvoiceApply: jest.fn() },
}))
const api = jest.mocked(invoiceApi)

// The expected texts further down are English, so the language has to be set before any test runs.
beforeAll(() => initLanguage('en'))

const flow = (more: object) => ({ monthDate: '--', ...more }) as BalanceFlow
/**
 * The amounts mix a number, a numeric string and a missing value, to show that the total copes
 * with all three.
 */
const flows = [
  flow({ id: 1, changeFundBalanceAmount: 100.1 }),
  flow({ id: 2, changeFundBalanceAmount: '50.2' }),
  flow({ id: 3 }),
]
const company = {
  id: 7,
  titleType: 2,
  titleName: 'Ltd',
  taxNumber: 'T1',
  email: 'a@b.co',
  bankName: 'B',
  isDefault: 1,
}
/**
 * Has no default flag, but does have a tax number, which matters in the tests of automatic filling
 * and of saved persons.
 */
const person = { id: 8, titleType: '1', titleName: 'Wang', taxNumber: 'T2', email: 'w@b.co' }

test('fills only an untouched form with the default buyer', () => {
  // The person comes first but is not a default, and two buyers are. The first default in list
  // order wins, hence id 7 and not 9.
  const filled = withDefaultTitle(newDraft(), [person, company, { ...company, id: 9 }])
  expect(filled).toMatchObject({ titleId: 7, isChosen: true, fields: { titleType: '2', titleName: 'Ltd' } })
  // Choosing type '2' on a new draft changes no value, yet still counts as a touch. The third
  // draft was filled automatically and then edited, which protects it as well.
  const touched = [withText(newDraft(), 'email', 'x'), withType(newDraft(), '2'), withType(filled, '1')]
  // `toBe` requires the very same object, so an unsuitable draft must be returned as it is and not
  // as an equal copy.
  for (const draft of [...touched, withTitle(person)]) expect(withDefaultTitle(draft, [company])).toBe(draft)
  expect(withDefaultTitle(newDraft(), [person])).toEqual(newDraft())
})

test('sends the buyer as entered, and the exact total', () => {
  // Switching to a person clears the tax number and bank name of the company but keeps `titleId`
  // 7, and the spaces around the address are sent as typed.
  const draft = withType(withText(withTitle(company), 'email', ' a@b.co '), '1')
  expect(applicationOf(draft, flows)).toEqual({
    flowIdList: [1, 2, 3],
    titleId: 7,
    titleSnapshot: {
      titleType: '1',
      titleName: 'Ltd',
      taxNumber: '',
      address: '',
      email: ' a@b.co ',
      phone: '',
      bankName: '',
      bankAccount: '',
    },
    applyAmount: 150.3,
    invoiceType: '2',
  })
  expect(applicationOf(newDraft(), flows)).not.toHaveProperty('titleId')
  // The tax number survives here, because it is cleared by switching the type and not by choosing
  // a saved person.
  expect(applicationOf(withTitle(person), flows).titleSnapshot.taxNumber).toBe('T2')
  expect(isComplete(draft, flows)).toBe(true)
  expect(isComplete(draft, [])).toBe(false)
  // Switching back to a business does not restore the cleared tax number, so the draft is
  // incomplete until it is entered again.
  expect(isComplete(withType(draft, '2'), flows)).toBe(false)
})

test.each([
  ['no json', 0],
  ['{"id":1}', 0],
  ['[{"id":1,"changeFundBalanceAmount":5}]', 5],
])('reads stored balance changes: %s has a total of %i', (text, total) => {
  // Text that is not JSON and JSON that is not an array both have to read as an empty list, which
  // gives the total 0 instead of an exception.
  localStorage.setItem('invoice_order_data', text)
  expect(totalOf(readSelectedFlows())).toBe(total)
})

// Order must not matter: '3,1,2' and the submitted ids 1, 2, 3 both sort to '1,2,3', so the new
// record proves that the application arrived. '1,2' belongs to another application, so the outcome
// is a failure.
test.each([
  ['3,1,2', 'added'],
  ['1,2', 'failed'],
])(
  'after a lost response, a new application for the balance changes %s means: %s',
  async (flowIds, outcome) => {
    const list = (...dataList: InvoiceApplyRecord[]) => ({ success: true, data: { dataList } })
    // Has the same flow ids as the new application but is already in the first reply, so it must
    // not be mistaken for the result of this submission.
    const old = { id: 1, flowIds: '1,2,3', status: 3 }
    // The first reply is the list before the creation; later queries also contain record 2, as if
    // the server had handled the request whose response was lost.
    api.queryInvoiceApplyList
      .mockResolvedValueOnce(list(old))
      .mockResolvedValue(list({ id: 2, flowIds, status: 0 }, old))
    api.createInvoiceApply.mockRejectedValueOnce(new RequestError('Network Error', 0, '/'))
    // Not awaited here, because the submission waits on fake timers; the helper in the next line
    // advances them until the promise settles.
    const filing = submitApplication(applicationOf(withTitle(company), flows))
    expect(await runTimersUntil(filing)).toMatchObject({ outcome })
    localStorage.clear()
  },
)

test('describes the type and the cost of a balance change', () => {
  // Remarks are matched in Chinese as well as English, although the language is English. Those
  // that mention both payment and top-up count as 'pay', so that keyword has to take precedence. A
  // missing remark falls back to 'change'.
  const kinds = ['支付充值', '余额充值', 'My Top-up', 'Payment by Top-up', '退款', undefined].map(
    (orderDetailRemark) => flowKind(flow({ orderDetailRemark }), movementKeywords()),
  )
  expect(kinds).toEqual(['pay', 'recharge', 'recharge', 'pay', 'change', 'change'])
  expect(costText(flow({ serviceChargeFee: 2 }))).toBe('Service Fee:2 CNY')
  // A fee of '0.00' is left out although it is a non-empty string, leaving only the exchange rate
  // and the total.
  expect(costText(flow({ serviceChargeFee: '0.00', exchangeRate: 4.5, snapshotTotalAmount: 450 }))).toBe(
    'Exchange Rate: (1:4.5) 450TWD',
  )
})

test('validates e-mail addresses and formats times', () => {
  // Spaces around an address are tolerated. The others fail for a one-letter ending, a digit in
  // the ending, a space inside, and nothing before the @.
  const addresses = [' a.b+c@x-y.co ', 'a@b.c', 'a@b.c1', 'a b@c.de', '@b.co']
  expect(addresses.filter(isEmailAddress)).toEqual([' a.b+c@x-y.co '])
  // The fraction is dropped together with its Z, a Z directly after the seconds stays, and a
  // missing time gives an empty string.
  const times = ['2024-05-01T10:20:30.123Z', '2024-05-01T10:20:30', '2024-05-01T10:20:30Z', undefined]
  expect(times.map(applyTimeText)).toEqual([
    '2024-05-01 10:20:30',
    '2024-05-01 10:20:30',
    '2024-05-01 10:20:30Z',
    '',
  ])
})
