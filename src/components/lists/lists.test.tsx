/*
 * Tests the list hooks, the page converter and the async state hook. For most list tests, `open`
 * renders a hook against a mock back end that records each request and leaves it pending until the
 * test answers it, so order, failure and staleness are under control. `run` lets the paging
 * interval pass and then acts on the latest render. Index n of `requests` is the nth call of
 * `fetchData`, retries and skipped pages included. The storage map and the focus flag are shared
 * by the tests: the map is emptied before each one, and the flag ends as true.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useEffect, useEffectEvent } from 'react'

import { endSession, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'

import type { ListOptions, PageQuery, PageReply } from './listEngine'
import { pageFetcher } from './pageFetcher'
import { useAsyncState } from './useAsyncState'
import { useList } from './useList'
import { useListAsyncState } from './useListAsyncState'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
// Jest hoists this call above the imports, so the factory can't use ordinary variables of the
// module. It creates the map itself and exports it as `stored`.
jest.mock('@/base/storage', () => {
  const stored = new Map<string, string>()
  return {
    stored,
    localStorage: {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, text: string) => void stored.set(key, text),
      removeItem: (key: string) => void stored.delete(key),
    },
  }
})
const stored: Map<string, string> = jest.requireMock('@/base/storage').stored
/**
 * The `mock` prefix lets the hoisted factory below refer to this variable. It is read on each call
 * of the hook, so a new value takes effect with the next render.
 */
let mockFocus = true
jest.mock('../useScreenFocus', () => ({ useScreenFocus: () => mockFocus }))

interface Row {
  id?: number
  name?: string
}
interface Request {
  query: PageQuery
  options: object
  respond(reply: PageReply<Row>): Promise<void>
  fail(): Promise<void>
}

/**
 * Both ends are included: `rows(20, 40)` has 21 rows.
 */
const rows = (from: number, to: number): Row[] =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ id: from + index }))
const page = (list: Row[], total?: number) => ({ data: { list, total } })

/** Mock back end whose responses are sent by the test. */
function mockBackend() {
  const requests: Request[] = []
  const fetchData = (query: PageQuery, options: object) =>
    new Promise<PageReply<Row>>((resolve, reject) =>
      requests.push({
        query,
        options,
        // The async `act` also flushes what the reply sets off, such as a render or the request
        // for another page, before the test goes on.
        respond: (reply) => act(async () => resolve(reply)),
        fail: () => act(async () => reject(new Error('no connection'))),
      }),
    )
  return { requests, fetchData, pages: () => requests.map(({ query }) => query.pageNum) }
}

type Hook = typeof useList<Row>
async function open(
  options: Omit<ListOptions<Row>, 'fetchData'> = {},
  useHook: Hook = useList,
  start?: (list: ReturnType<Hook>) => void,
) {
  const backend = mockBackend()
  const { result, rerender } = renderHook(() => {
    const list = useHook({ fetchData: backend.fetchData, ...options })
    // Sees the list of the latest render without being a dependency, so the effect runs `start`
    // once, on mount.
    const begin = useEffectEvent(() => start?.(list))
    useEffect(() => begin(), [])
    return list
  })
  // Flushes the initial load, so that `requests[0]` exists when `open` returns.
  await act(async () => {})
  /** Waits before each action: a list loads at most one page every 300 ms. */
  const run = (work: (list: ReturnType<Hook>) => void) =>
    act(async () => {
      // Moves the fake `Date` as well as the timers. Without it, a next page requested right after
      // another would only set a timer.
      jest.advanceTimersByTime(300)
      work(result.current)
    })
  const ids = () => result.current.items.map(({ id }) => id)
  const leaveAndReturn = async () => {
    // The loop assigns the module variable itself: one render without focus, then one with it.
    for (mockFocus of [false, true]) await run(() => rerender(undefined))
  }
  // `list` is a function because `result.current` is replaced on each render; a stored copy would
  // go stale.
  return { ...backend, run, ids, leaveAndReturn, list: () => result.current }
}

// Promises must still settle by themselves, so microtasks stay real while `Date` and `setTimeout`
// are faked.
jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick'] })

beforeEach(() => {
  stored.clear()
  jest.spyOn(console, 'log').mockReturnValue()
  jest.spyOn(console, 'warn').mockReturnValue()
})

describe.each([
  ['useList', useList],
  ['useListAsyncState', useListAsyncState],
] as [string, Hook][])('%s', (_, useHook) => {
  test('pages through a list, drops repeated rows and stops at its end', async () => {
    const { requests, list, run, ids } = await open({ initialParams: { shop: 7 } }, useHook)
    expect(requests[0].query).toEqual({ pageNum: 1, hasNextPage: true, pageSize: 20, shop: 7 })
    await requests[0].respond(page(rows(1, 20), 45))
    // The second call finds a load already due or running and is ignored, so only page 2 is
    // requested.
    await run(({ getNextPageList }) => {
      getNextPageList()
      getNextPageList()
    })
    // Row 20 comes twice and is dropped, which leaves 40 of 45 rows.
    await requests[1].respond(page(rows(20, 40), 45))
    // The device corrects its clock, which was ahead.
    jest.setSystemTime(Date.now() - 3_600_000)
    // The previous page request now lies an hour in the future. The pause must not grow by that
    // hour, or page 3 would not be requested here.
    await run((now) => now.getNextPageList())
    await requests[2].respond(page(rows(41, 45), 45))
    expect(ids()).toEqual(rows(1, 45).map(({ id }) => id))
    expect(list()).toMatchObject({ isFinish: true, loading: false, pageNum: 3 })
    await run((now) => now.getNextPageList())
    expect(requests).toHaveLength(3)
  })

  test('reaches the end of a list that changes meanwhile, with one request for each page', async () => {
    const { requests, list, run, ids } = await open({}, useHook)
    await requests[0].respond(page(rows(1, 20), 41))
    await run((now) => now.getNextPageList())
    // A new parcel at the top has shifted the rows: each page repeats the last row of the previous one.
    await requests[1].respond(page(rows(20, 39), 42))
    await act(async () => {
      // No time has passed since page 2 was requested. The first report starts a timer for the
      // rest of the 300 ms, and the others find it pending.
      for (let reports = 0; reports < 20; reports++) list().getNextPageList()
    })
    expect(requests).toHaveLength(2)
    await act(async () => jest.advanceTimersByTime(300))
    // Gives 41 distinct rows of 42. Page 3 would be the last by its number (3 * 20 >= 42), but it
    // has new rows, so the list goes on until the empty page 4.
    await requests[2].respond(page(rows(39, 41), 42))
    await run((now) => now.getNextPageList())
    await requests[3].respond(page([], 42))
    expect(list()).toMatchObject({ isFinish: true, loading: false })
    await run((now) => now.getNextPageList())
    expect(ids()).toEqual(rows(1, 41).map(({ id }) => id))
    expect(requests).toHaveLength(4)
  })

  test('keeps the rows and the position of a member who returns, even if reloading fails', async () => {
    const { requests, list, run } = await open({}, useHook)
    await requests[0].respond(page(rows(1, 20), 90))
    await run((now) => now.getNextPageList())
    await requests[1].respond(page(rows(21, 40), 90))
    // 40 rows at 20 per page make 2 pages, requested as one page of 40.
    await run((now) => void now.refresh({ rows: now.items.length }))
    expect(requests[2].query).toMatchObject({ pageNum: 1, pageSize: 40 })
    // A reload that keeps its rows is tried twice, so it takes two failures to make it fail.
    await requests[2].fail()
    await requests[3].fail()
    expect(list()).toMatchObject({ failed: true, isOutdated: true, pageNum: 2 })
    expect(list().items).toHaveLength(40)
    // Continues after page 2, the last one received. A loaded page 3 clears `failed`, but the
    // first 40 rows are still the old ones, so `isOutdated` stays.
    await run((now) => now.getNextPageList())
    await requests[4].respond(page(rows(41, 60), 90))
    expect(list()).toMatchObject({ failed: false, isOutdated: true })

    // While rows are outdated, the reload remains the load to retry. It now spans the three pages
    // received: 3 * 20 = 60 rows.
    await run((now) => now.retry())
    expect(requests[5].query).toMatchObject({ pageNum: 1, pageSize: 60 })
    // A single error is retried, without a toast for the first one.
    await requests[5].respond({ error: 'Busy' })
    expect(requests.slice(5).map(({ options }) => options)).toEqual([{ quiet: true }, { reload: true }])
    await requests[6].respond(page(rows(1, 60), 90))
    expect(list()).toMatchObject({ failed: false, isOutdated: false })
    // The 60 rows count as pages 1 to 3, so paging resumes at page 4 with the normal size.
    await run((now) => now.getNextPageList())
    expect(requests[7].query).toMatchObject({ pageNum: 4, pageSize: 20 })
  })

  test('loads a failed page when the member returns, or a new list for another member', async () => {
    startSession('A')
    const { requests, ids, run, leaveAndReturn } = await open({ pageSize: 2 }, useHook)
    await requests[0].respond(page(rows(1, 2), 9))
    await run((now) => now.getNextPageList())
    await requests[1].fail()
    // The latest load was a next page, not a reload, so only page 2 is requested again.
    await leaveAndReturn()
    expect(requests[2].query).toMatchObject({ pageNum: 2, pageSize: 2 })
    await requests[2].fail()
    startSession('B')
    // The last page received belongs to member A, so the retry starts over at page 1 instead of
    // continuing.
    await leaveAndReturn()
    expect(requests[3].query.pageNum).toBe(1)
    await requests[3].respond(page(rows(8, 9), 2))
    expect(ids()).toEqual([8, 9])
  })

  test('continues a feed after empty pages, and ends it after ten of them', async () => {
    const { requests, pages, list, ids, run } = await open({}, useHook)
    // With a total of `Infinity` an empty page doesn't end the list; page 2 is requested without
    // any action.
    await requests[0].respond(page([], Infinity))
    await requests[1].respond(page(rows(1, 2), Infinity))
    await run((now) => now.getNextPageList())
    // `requests` grows during the loop, as each empty reply leads to the next request. Pages 3 to
    // 12 are the ten empty ones; the tenth ends the list.
    for (let number = 2; number < requests.length; number++)
      await requests[number].respond(page([], Infinity))
    expect(pages()).toEqual(rows(1, 12).map(({ id }) => id))
    expect(ids()).toEqual([1, 2])
    expect(list()).toMatchObject({ isFinish: true, loading: false })
  })

  test('drops the rows of a former member and loads those of the current one', async () => {
    const { requests, ids } = await open({}, useHook)
    startSession('B')
    // The session changed while the request was in flight, so its rows are discarded and the same
    // load is sent again.
    await requests[0].respond(page(rows(1, 2), 2))
    expect(ids()).toEqual([])
    await requests[1].respond(page(rows(8, 9), 2))
    expect(ids()).toEqual([8, 9])
  })

  test('shows the rows of the tab selected last, whichever response comes first', async () => {
    const { requests, list, run, ids } = await open({}, useHook)
    await run((now) => now.getList({ status: 'paid' }, true))
    await run((now) => now.getList({ status: 'sent' }, true))
    expect(requests.at(-1)!.query).toMatchObject({ status: 'sent', pageNum: 1 })
    await requests.at(-1)!.respond(page(rows(5, 6), 2))
    // These replies belong to an earlier round and must change neither the rows nor `isFinish`.
    for (const stale of requests.slice(0, -1)) await stale.respond(page(rows(1, 20), 90))
    expect(ids()).toEqual([5, 6])
    expect(list()).toMatchObject({ isFinish: true, loading: false })
  })

  // Changes made on mount must absorb the initial load: the only request carries the status, and
  // none goes out without it.
  test('loads only once if the screen requests a reload on mount', async () => {
    const { requests } = await open({}, useHook, (list) => {
      list.resetList()
      list.getList({ status: 1 }, true)
    })
    expect(requests.map(({ query }) => query.status)).toEqual([1])
  })

  test('requests a failed page again instead of ending the list', async () => {
    const { requests, pages, list, run, ids } = await open({ pageSize: 2 }, useHook)
    await requests[0].respond(page(rows(1, 2), 6))
    await run((now) => now.getNextPageList())
    await requests[1].fail()
    expect(list()).toMatchObject({ isFinish: false, loading: false, pageNum: 1, failed: true })
    await run((now) => now.getNextPageList())
    // A reply without `data` counts as a failure too, so page 2 remains the next one.
    await requests[2].respond({})
    await run((now) => now.getNextPageList())
    await requests[3].respond(page(rows(3, 4), 6))
    expect(pages()).toEqual([1, 2, 2, 2])
    expect(ids()).toEqual([1, 2, 3, 4])

    await run((now) => void now.refresh())
    expect(ids()).toHaveLength(4)
    await requests[4].fail()
    await requests[5].fail()
    // The failed reload restores page 2 as the last one received, so page 3 follows, not page 2.
    await run((now) => now.getNextPageList())
    expect(pages().slice(4)).toEqual([1, 1, 3])
  })

  test('ends an empty list after a failed first page, until it is reloaded', async () => {
    const { requests, list, run, ids } = await open({}, useHook)
    // No page was ever received and there are no rows, so the list ends; otherwise its visible end
    // could keep requesting.
    await requests[0].fail()
    expect(list()).toMatchObject({ isFinish: true, items: [], failed: true })
    await run((now) => now.getList({}, true))
    await requests[1].respond(page(rows(1, 3), 3))
    expect(ids()).toEqual([1, 2, 3])
  })

  test('shows the cached first page until the new one is loaded', async () => {
    stored.set('useList_cache_goods_en', JSON.stringify(rows(1, 12)))
    const options = { enableCache: true, cacheKey: 'goods_en' }
    const { requests, pages, list, run, ids } = await open(options, useHook)
    expect(ids()).toHaveLength(12)
    await requests[0].fail()
    expect(list()).toMatchObject({ isFinish: false })
    // The cached rows don't count as a received page, so this requests page 1 again, not page 2.
    await run((now) => now.getNextPageList())
    expect(pages()).toEqual([1, 1])
    expect(ids()).toHaveLength(12)
    await requests[1].respond(page(rows(30, 31), 5))
    expect(ids()).toEqual([30, 31])
    await run((now) => now.getNextPageList())
    await requests[2].respond(page(rows(32, 33), 5))
    expect(ids()).toEqual([30, 31, 32, 33])
    // Only the first page is stored; rows 32 and 33 were appended later.
    expect(stored.get('useList_cache_goods_en')).toBe(JSON.stringify(rows(30, 31)))
  })
})

test('a feed with random pages continues at page 1 after an empty one, and keeps its cached rows until others are loaded', async () => {
  // Makes the random start page 1 + floor(0.5 * 30) = 16.
  jest.spyOn(Math, 'random').mockReturnValue(0.5)
  stored.set('useList_cache_goods_en', JSON.stringify(rows(1, 12)))
  const options = { enableCache: true, cacheKey: 'goods_en', randomPageNo: true }
  const reload = (list: ReturnType<Hook>) => list.getList({}, true)
  const { requests, pages, ids, run } = await open(options, useListAsyncState, reload)
  await requests[0].respond(page([], 300))
  // Page 1 is empty as well and its total of 0 ends the search, yet the cached rows are not
  // replaced.
  await requests[1].respond(page([], 0))
  expect(ids()).toHaveLength(12)
  await run(reload)
  await requests[2].respond(page([], 300))
  await requests[3].respond(page(rows(20, 21), 300))
  expect(ids()).toEqual([20, 21])
  expect(pages()).toEqual([16, 1, 16, 1])
  // `beforeEach` doesn't restore this spy, so later tests would otherwise get 0.5 as well.
  jest.mocked(Math.random).mockRestore()
})

test('caches a first page under a hash of its query, and removes it on request or when the session ends', async () => {
  const { requests, run } = await open({ enableCache: true })
  // Rows without an id are never treated as duplicates, so both equal rows are kept.
  await requests[0].respond(page([{ name: 'a' }, { name: 'a' }], 2))
  expect(stored.get('useList_cache_760829890')).toBe('[{"name":"a"},{"name":"a"}]')
  await run((list) => list.clearCache())
  expect(stored.has('useList_cache_760829890')).toBe(false)

  // Empty filters give the same query, and so the same key, as the first load.
  await run((list) => list.getList({}, true))
  await requests[1].respond(page([{ name: 'b' }], 1))
  expect(stored.has('useList_cache_760829890')).toBe(true)
  act(() => endSession())
  expect(stored.has('useList_cache_760829890')).toBe(false)

  // Text that isn't JSON makes the parser throw; the list must then start empty instead of
  // failing.
  localStorage.setItem('useList_cache_760829890', 'no rows')
  expect((await open({ enableCache: true })).ids()).toEqual([])
})

test('each load uses the options of the last render', async () => {
  const requestedTabs: string[] = []
  const { result, rerender } = renderHook(
    ({ tab }: { tab: string }) =>
      useList({ fetchData: async () => (requestedTabs.push(tab), page(rows(1, 2), 2)), pageSize: 2 }),
    { initialProps: { tab: 'all' } },
  )
  await act(async () => {})
  await act(async () => {
    // The reload waits for the render in the same `act`, so it calls the `fetchData` that has
    // `tab` as "paid".
    result.current.getList({}, true)
    rerender({ tab: 'paid' })
  })
  expect(requestedTabs).toEqual(['all', 'paid'])
})

test('converts the pages of all back ends to one format', async () => {
  const query: PageQuery = { pageNum: 3, hasNextPage: true, pageSize: 10, status: 2 }
  const operation = jest.fn()
  // Each case holds the reply, the form options, the expected request body and the expected page.
  // Page 3 is sent as `pageNo` 2 by default and as 3 with `firstPage: 1`; `flat` drops the `param`
  // wrapper. A reply with `success: false` becomes an error even though it has a list.
  const cases: [object, Parameters<typeof pageFetcher>[2], object, object][] = [
    [
      { success: true, data: { dataList: [1], totalRecord: 21 } },
      {},
      { param: { shop: 7, pageSize: 10, status: 2, pageNo: 2 } },
      { data: { list: [1], total: 21 } },
    ],
    [
      { data: { list: [1], total: 21 } },
      { flat: true, firstPage: 1 },
      { shop: 7, pageSize: 10, status: 2, pageNo: 3 },
      { data: { list: [1], total: 21 } },
    ],
    [{ success: true, data: { totalCount: 0 } }, {}, expect.anything(), { data: { list: [], total: 0 } }],
    [{ success: true }, {}, expect.anything(), { data: { list: [], total: 20 } }],
    [
      { success: false, data: { dataList: [] } },
      {},
      expect.anything(),
      { error: { success: false, data: { dataList: [] } } },
    ],
  ]
  for (const [reply, form, body, expected] of cases) {
    operation.mockResolvedValueOnce(reply)
    expect(await pageFetcher(operation, { shop: 7 }, form)(query, { quiet: true })).toEqual(expected)
    // The request options must arrive unchanged, or a first attempt could not hide its error
    // toast.
    expect(operation).toHaveBeenLastCalledWith(body, { quiet: true })
  }
})

test('useAsyncState has the current value at once, even in a callback of an earlier render', async () => {
  const { result } = renderHook(() => useAsyncState(1))
  const early = result.current
  await act(async () => {
    early.updateState(2)
    // The updater gets 2, not the rendered 1, so the ref holds 3 before any render; the async
    // update then doubles it to 6.
    early.updateState((latest) => latest + 1)
    expect(early.ref.current).toBe(3)
    await early.updateStateAsync(async (latest) => latest * 2)
  })
  expect([result.current.state, early.getCurrentValue()]).toEqual([6, 6])
  await act(async () => early.reset())
  expect(result.current.state).toBe(1)
})
