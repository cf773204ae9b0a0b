/*
 * Checks how refund amounts, service responses and states are read, including malformed input.
 */
import { initLanguage } from '@/i18n/language'

import { parseCarriers, parseRefund, parseRefundTemplate } from './refundRecords'
import { parseFen, refundStateText } from './refundRules'

beforeAll(() => initLanguage('en'))

// 1.005 yuan would be 100.5 fen, which isn't whole and is rejected. A comma counts as a decimal
// separator, so '1,5' gives 150.
test.each([
  ['12.5', 1250],
  [' 0.07 ', 7],
  ['1.005', undefined],
  ['0', undefined],
  ['1,5', 150],
  ['', undefined],
])('reads the amount "%s" as %s fen', (typed, fen) => expect(parseFen(typed)).toBe(fen))

test('reads the valid fields of malformed responses', () => {
  const broken = [undefined, null, 'no', 7, [], { refundFee: 'x', reasons: {}, companies: [null, { id: 1 }] }]
  for (const data of broken) {
    expect(parseRefundTemplate(data)).toBeUndefined()
    expect(parseRefund(data)).toMatchObject({ evidences: [], returnAddress: undefined })
    expect(parseCarriers(data)).toEqual([])
  }
  // The second reason has no name and is dropped; the numeric id 3 becomes text.
  const reasons = [{ id: 3, name: 'damaged' }, { id: 4 }]
  expect(parseRefundTemplate({ refundFee: '5000', canEditFee: 'true', reasons })).toMatchObject({
    maxFee: 5000,
    canEditFee: true,
    reasons: [{ id: '3', name: 'damaged' }],
  })
})

// Numbers and strings find the same entry because the state is looked up by its text; 40 has no
// entry.
test('shows the state of a refund, whether it arrives as a number or as a string', () => {
  expect([20, '100', -10, 40, undefined].map(refundStateText)).toEqual([
    'Waiting for buyer to return goods',
    'Refund successful',
    'Seller refused refund',
    undefined,
    undefined,
  ])
})
