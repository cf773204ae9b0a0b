import { mallApi } from '@/services/mallApi'

import { hasRefund } from './hasRefund'

jest.mock('@/services/mallApi', () => ({ mallApi: {} }))

test('a refund is that of its own line, not of another one in the same order', async () => {
  const detailResults = [{ id: 1, refundResult: { refundStatusName: 'Refunding' } }, { id: 2 }]
  Object.assign(mallApi, {
    getGlobalTbGoodsOrderList2: async () => ({ success: true, data: { dataList: [{ detailResults }] } }),
  })
  expect([await hasRefund('1'), await hasRefund(2), await hasRefund(undefined)]).toEqual([true, false, false])
})
