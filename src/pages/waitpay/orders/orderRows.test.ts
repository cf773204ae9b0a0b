/*
 * Tests how `loadRows` merges requests, orders and refunds into one list, and how the tabs are
 * chosen. The back end's operations are mocked, so the tests see which of them a tab calls, with
 * which status, and what becomes of failed replies.
 */
import type { MarketplaceCode } from '@/config/marketplaceTable'
import { mallApi } from '@/services/mallApi'
import { RequestError } from '@/services/response'

import { loadRows } from './orderRows'
import { platformIndex, statusTab, statusTabs } from './orderTabs'

// Returns the key itself, so no translations are needed.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('@/services/mallApi', () => ({
  mallApi: {
    queryWaitPayOrderList: jest.fn(),
    getGlobalTbGoodsOrderList2: jest.fn(),
    getGlobalTbGoodsRefundList: jest.fn(),
    queryQzOrderAlibaba2: jest.fn(),
  },
}))
jest.mock('@/utils/messages')
jest.mock('@/utils/navigationService')

const mall = mallApi as unknown as Record<string, jest.Mock>
/**
 * A successful reply whose total equals the number of records passed.
 */
const pageOf = (...dataList: object[]) => ({
  success: true,
  data: { dataList, totalRecord: dataList.length },
})
/**
 * Shared by the tests, so that `toBe` can check that this very object reaches the caller.
 */
const lost = new RequestError('connection lost', 0, '/')
const load = (platform: MarketplaceCode, status = '-', pageNum = 1) =>
  loadRows({ pageNum, pageSize: 10, hasNextPage: true, platform, status })

// `clearAllMocks` forgets the calls but keeps the mocked results, so the loop resets each
// operation to an empty page. `console.warn` is silenced because a failed Taobao load logs a
// warning.
beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation()
  for (const operation of Object.values(mall)) operation.mockResolvedValue(pageOf())
})

// Each expected object names the operations called and the status sent to each, with `undefined`
// for all. On Taobao's tab '2', requests are loaded with status 2, but orders with status 4.
test.each<[MarketplaceCode, string, object]>([
  ['1', '-', { requests: undefined, taobao: undefined }],
  ['1', '1', { requests: '1', taobao: '1' }],
  ['1', 'shipped', { taobao: '2' }],
  ['1', '2', { requests: '2', taobao: '4' }],
  ['1', 'refunds', { refunds: 'REFUND' }],
  ['4', '-', { requests: undefined, alibaba: undefined }],
  ['4', '4', { requests: '4', alibaba: '4' }],
  ['6', '3', { requests: '3' }],
])('marketplace %s, tab "%s" loads %o', async (platform, status, expected) => {
  await load(platform, status)
  // Reads the status from `param` if the body has one, otherwise from the body itself.
  const requestsOf = (operation: string, name: string) =>
    mall[operation].mock.calls.map(([body]) => [name, (body.param ?? body).status])
  // Comparing lists of calls also fails on an unexpected operation or a repeated call, which a
  // lookup by name would miss.
  expect([
    ...requestsOf('queryWaitPayOrderList', 'requests'),
    ...requestsOf('getGlobalTbGoodsOrderList2', 'taobao'),
    ...requestsOf('getGlobalTbGoodsRefundList', 'refunds'),
    ...requestsOf('queryQzOrderAlibaba2', 'alibaba'),
  ]).toEqual(Object.entries(expected))
})

// Request 8 has no time, which counts as 0 and puts it last. The total is the sum of both replies,
// 2 + 1 = 3.
test('sorts requests and orders by time, newest first, even if their ids are equal', async () => {
  mall.queryWaitPayOrderList.mockResolvedValue(
    pageOf({ id: 7, createTime: '2026-03-01 09:00:00' }, { id: 8 }),
  )
  mall.getGlobalTbGoodsOrderList2.mockResolvedValue(pageOf({ id: 7, createTime: '2026-03-02 08:00:00' }))
  const { data } = await load('1')
  expect([data?.list?.map(({ id }) => id), data?.total]).toEqual([['taobao-7', 'request-7', 'request-8'], 3])
})

// With only the orders failing, page 1 keeps its request and ends in a `missing` row, while page 2
// returns no list. The "shipped" tab loads no requests, so nothing is left to show.
test('does not show an incomplete list as complete if requests or orders fail to load', async () => {
  const idsOf = async (...args: Parameters<typeof load>) =>
    (await load(...args)).data?.list?.map(({ id }) => id)
  mall.queryWaitPayOrderList.mockResolvedValue(pageOf({ id: 7 }))
  mall.getGlobalTbGoodsOrderList2.mockRejectedValue(lost)
  expect([await idsOf('1'), await idsOf('1', '-', 2), await idsOf('1', 'shipped')]).toEqual([
    ['request-7', 'missing'],
    undefined,
    undefined,
  ])
  // Marketplace 6 has requests but no purchases, so one refused reply leaves no list at all.
  mall.queryWaitPayOrderList.mockResolvedValue({ success: false, msg: 'busy' })
  expect(await idsOf('6')).toBe(undefined)
  // A rejected request load is not caught in `loadRows`, unlike a rejected Taobao load, so the
  // error itself reaches the caller.
  mall.queryWaitPayOrderList.mockRejectedValue(lost)
  await expect(load('4')).rejects.toBe(lost)
})

// Marketplace 3 has no "shipped" tab and marketplace 1 no tab '4', so both give '-'. Marketplace 4
// does have tab '1' and keeps it.
test('keeps the selected status tab if the next marketplace has it, and falls back to "All"', () => {
  const tabAfterSwitch = (platform: MarketplaceCode, value: string) => statusTab(platform, value).value
  expect([tabAfterSwitch('3', 'shipped'), tabAfterSwitch('1', '4'), tabAfterSwitch('4', '1')]).toEqual([
    '-',
    '-',
    '1',
  ])
  expect(statusTabs('1')).toHaveLength(7)
  // The Chinese name and the empty source use the fallback codes 5 and 6, at indexes 4 and 5. The
  // unknown code '9' ends at index 0 despite its fallback, and the number 4 matches the code '4'
  // at index 1.
  const indexes = [
    platformIndex('小紅書', '5'),
    platformIndex('', '6'),
    platformIndex('9', '3'),
    platformIndex(4, '1'),
  ]
  expect(indexes).toEqual([4, 5, 0, 1])
})
