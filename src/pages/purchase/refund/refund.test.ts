import { initLanguage } from '@/i18n/language'

import { parseCarriers, parseRefund, parseRefundTemplate } from './refundRecords'
import { parseFen, refundStateText } from './refundRules'

beforeAll(() => initLanguage('en'))

test.each([
  ['12.5', 1250],
  [' 0.07 ', 7],
  ['1.005', undefined],
  ['0', undefined],
  ['1,5', 150],
  ['', undefined],
])('an amount typed as "%s" is %s fen', (typed, fen) => expect(parseFen(typed)).toBe(fen))

test('answers of any shape are read as far as they can be', () => {
  const broken = [undefined, null, 'no', 7, [], { refundFee: 'x', reasons: {}, companies: [null, { id: 1 }] }]
  for (const data of broken) {
    expect(parseRefundTemplate(data)).toBeUndefined()
    expect(parseRefund(data)).toMatchObject({ evidences: [], returnAddress: undefined })
    expect(parseCarriers(data)).toEqual([])
  }
  const reasons = [{ id: 3, name: 'damaged' }, { id: 4 }]
  expect(parseRefundTemplate({ refundFee: '5000', canEditFee: 'true', reasons })).toMatchObject({
    most: 5000,
    mayEdit: true,
    reasons: [{ id: '3', name: 'damaged' }],
  })
})

test('a refund tells its state, whether that came as a number or as a text', () => {
  expect([20, '100', -10, 40, undefined].map(refundStateText)).toEqual([
    'Waiting for buyer to return goods',
    'Refund successful',
    'Seller refused refund',
    undefined,
    undefined,
  ])
})
