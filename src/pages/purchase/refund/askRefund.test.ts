/*
 * Simulates a refund request whose answer is lost and checks that askRefund judges the outcome by
 * comparing the order line before and after.
 */
import { RequestFailure } from '@/services/envelope'
import { mallApi } from '@/services/mallApi'

import { askRefund } from './askRefund'

jest.mock('@/services/mallApi', () => ({ mallApi: {} }))

test.each([
  ['is not there', 'a refund of another line in the same order', 1, 'failed'],
  ['is there', 'a new refund', 2, 'added'],
])('a refund whose answer was lost %s: the list shows %s', async (_, __, refunded, outcome) => {
  jest.spyOn(console, 'warn').mockImplementation()
  // The second line's money was asked back before, and the seller refused.
  const lines = [{ id: 1 }, { id: 2, refundResult: { refundStatusName: 'Refused' } }]
  mallApi.getGlobalTbGoodsOrderList2 = async () => ({
    success: true,
    data: { dataList: [{ purchaseId: 'P1', detailResults: lines }] },
  })
  const wish = { refundType: '1', refundFee: 100, reasonId: '1', description: '', evidences: [] }
  const result = await askRefund({ ...wish, detailId: '2' }, async () => {
    lines[refunded - 1].refundResult = { refundStatusName: 'Waiting' }
    throw new RequestFailure('lost', 0, '/')
  })
  expect(result.outcome).toBe(outcome)
})
