/*
 * Checks that `closeRequest` looks up the outcome when the reply to a cancellation is lost. The
 * request has id 7, so finding 7 among the cancelled ones means success and finding 8 does not.
 */
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'

import { closeRequest } from './closeRequest'

// Starts empty; each case assigns its own operations before the call.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))

test.each([
  ['worked', 7, true],
  ['failed', 8, false],
])(
  'checks after a lost response whether the cancellation of a request %s',
  async (_, cancelledId, hasWorked) => {
    // The list answers only for status 3 and marketplace code '3', so a search with other filters
    // finds nothing.
    Object.assign(mallApi, {
      closeWaitPayOrder: () => Promise.reject(new RequestError('lost', 0, '/')),
      queryWaitPayOrderList: async ({ param }: any) => ({
        success: true,
        data: { dataList: param.status === 3 && param.orderSource === '3' ? [{ id: cancelledId }] : [] },
      }),
    })
    // The record carries a name instead of a code, so the search has to take '3' from tab index 2.
    const closed = closeRequest({ id: 7, status: 0, orderSource: '拼多多' }, 2, 'Other')
    expect(await closed.then(({ success }) => success).catch(() => false)).toBe(hasWorked)
  },
)
