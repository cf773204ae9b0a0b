/*
 * Checks how submitRefund settles a request whose response got lost, with a mocked order list in
 * place of the back end. Each case marks one of two order lines as refunded while sending and then
 * throws, so the outcome rests on what the list shows afterwards. A later request with another
 * reason must not be sent, since the line already has a refund by then.
 */
import { runTimersUntil } from '@/base/fakeTimers'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalPurchaseOrderLine } from '@/services/mallApi/types'

import { submitRefund } from './submitRefund'

jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.useFakeTimers()

test.each([
  ['reports a failure', 'a refund of another line in the same order', 1, 'failed'],
  ['finds the refund', 'a new refund', 2, 'added'],
])('%s after a lost response if the list shows %s', async (_, __, refunded, outcome) => {
  jest.spyOn(console, 'warn').mockImplementation()
  const lines: TbGlobalPurchaseOrderLine[] = [{ id: 1 }, { id: 2 }]
  // The order is on the second page of the list.
  mallApi.getGlobalTbGoodsOrderList2 = async ({ pageNo } = {}) => ({
    success: true,
    data: { dataList: [{ purchaseId: 'P1', detailResults: pageNo === 0 ? lines : [] }], totalRecord: 2 },
  })
  const refund = { refundType: '1', refundFee: 100, reasonId: '1', description: '', evidences: [] }
  const submitting = submitRefund({ ...refund, detailId: '2' }, async () => {
    // `refunded` counts from 1: 2 marks the line that is being submitted, 1 marks its neighbour.
    lines[refunded - 1].refundResult = { refundStatusName: 'Waiting' }
    throw new RequestError('lost', 0, '/')
  })
  expect((await runTimersUntil(submitting)).outcome).toBe(outcome)
  // In the meantime, a refund was requested on another device, too.
  lines[1].refundResult = { refundStatusName: 'Waiting' }
  const send = jest.fn()
  await runTimersUntil(submitRefund({ ...refund, detailId: '2', reasonId: '2' }, send))
  expect(send).not.toHaveBeenCalled()
})
