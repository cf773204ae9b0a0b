/*
 * Checks, with an in-memory storage, how a start reads, keeps and refreshes a cached reply.
 * `start` stands for one start of the app: it answers from the cache if `hasData` accepts the
 * cached reply, and otherwise waits for `fetch`. After a cached answer, the new reply is stored in
 * the background, so the tests call `flushPromises` before they look at the cache again.
 */
import { getDataWithCache } from './dataWithCache'
import { localStorage } from './storage'

jest.mock('./storage', () => {
  // The map lives inside the factory, because Jest hoists `jest.mock` above the other declarations
  // of the module.
  const texts = new Map<string, string>()
  return {
    localStorage: {
      getItem: (key: string) => texts.get(key) ?? null,
      setItem: (key: string, text: string) => texts.set(key, text),
      removeItem: (key: string) => texts.delete(key),
    },
  }
})

interface Reply {
  success?: boolean
  data?: { title: string }
}

const good: Reply = { success: true, data: { title: 'Harbour' } }
const hasData = (reply?: Reply) => Boolean(reply?.data)
const start = (fetch: () => Promise<any>) => getDataWithCache<Reply>('shop', fetch, hasData)
/**
 * A timer callback runs after all pending promise callbacks, so the background refresh is over by
 * then.
 */
const flushPromises = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => {
  // The map outlives each test, so a leftover reply would make the next first start answer from
  // the cache.
  localStorage.removeItem('shop')
  jest.spyOn(console, 'warn').mockImplementation(() => {})
})

test('returns the value cached by the former start, and caches the new one for the next start', async () => {
  const renamed = { ...good, data: { title: 'Haven' } }
  expect(await start(async () => good)).toEqual(good)
  expect(await start(async () => renamed)).toEqual(good)
  await flushPromises()
  expect(await start(async () => renamed)).toEqual(renamed)
})

// The first reply has data and is refused only for `success: false`. The next three fail `hasData`
// or are `null`, and the last never reaches the cache.
test.each([
  ['an error response', async () => ({ success: false, data: { title: 'none' } })],
  ['a response without data', async () => ({ code: 500, msg: 'busy' })],
  ['an HTML error page', async () => '<html>'],
  ['an empty response', async () => null],
  ['a lost connection', () => Promise.reject(new Error('lost'))],
])('keeps the cached value after %s', async (_, fetch) => {
  // Needs no flush: with an empty cache, the reply is stored before `start` returns.
  await start(async () => good)
  await start(fetch)
  await flushPromises()
  expect(await start(fetch)).toEqual(good)
})

test('rejects if loading fails and nothing usable is cached', async () => {
  // Text that can't be parsed counts as missing, so the error of `fetch` reaches the caller.
  localStorage.setItem('shop', '{ not JSON')
  await expect(start(() => Promise.reject(new Error('lost')))).rejects.toThrow('lost')
  expect(await start(async () => good)).toEqual(good)
})
