import i18next from 'i18next'

import { endSession } from '@/base/session'

import { createRequestCache, invalidateCache } from './requestCache'

type Reply = { success?: boolean; code?: number; data?: number }

let now: number
let sent: number
let nextReply: () => Promise<Reply>

const send = () => {
  sent++
  return nextReply()
}
const { initMultipleCacheWillFetch: load, initSingleCacheWillFetch: loadSingle } = createRequestCache(
  { get: send, post: send },
  () => now,
)

const parcels = { dataCacheKey: 'getPackageListCacheData' } as const
const levels = { dataCacheKey: 'queryMemberLevel', isFore: true } as const

beforeEach(() => {
  now = 0
  sent = 0
  nextReply = async () => ({ success: true, data: sent })
  invalidateCache(['getPackageListCacheData', 'queryMemberLevel'])
})

it('sends equal requests once and reuses the response for three seconds', async () => {
  const together = await Promise.all([
    load({ data: { page: 1 } }, parcels),
    load({ data: { page: 1 } }, parcels),
  ])
  expect(together.map(({ data }) => data)).toEqual([1, 1])
  now = 2999
  expect((await load({ data: { page: 1 } }, parcels)).data).toBe(1)
  expect((await load({ data: { page: 2 } }, parcels)).data).toBe(2)
  now = 3000
  expect((await load({ data: { page: 1 } }, parcels)).data).toBe(3)
  // The device's clock was set back.
  now = 1000
  expect((await load({ data: { page: 1 } }, parcels)).data).toBe(4)
})

it('loads again with `reload`, after an error and after a write', async () => {
  await load({}, parcels)
  const onSureToReloading = jest.fn()
  expect((await load({}, { ...parcels, reload: true, onSureToReloading })).data).toBe(2)
  expect(onSureToReloading).toHaveBeenCalledWith(false)

  invalidateCache(['getPackageListCacheData'])
  nextReply = () => Promise.reject(new Error('lost'))
  const [first, joined] = await Promise.allSettled([load({}, parcels), load({}, parcels)])
  expect(first).toMatchObject({ reason: new Error('lost') })
  expect(joined).toEqual(first)

  nextReply = async () => ({ success: true, data: sent })
  expect((await load({}, parcels)).data).toBe(4)
})

it('keeps only successful responses until the app is closed', async () => {
  nextReply = async () => ({ code: 500 })
  await loadSingle({}, levels)
  now = 5000
  nextReply = async () => ({ success: true, data: 7 })
  await loadSingle({}, levels)
  now = 1_000_000
  expect(await loadSingle({ data: 'other' }, levels)).toEqual({ success: true, data: 7 })
  expect(sent).toBe(2)
})

it('loads again after a language change', async () => {
  await i18next.init({ lng: 'en', showSupportNotice: false })
  await loadSingle({}, levels)
  await i18next.changeLanguage('ja')
  expect((await loadSingle({}, levels)).data).toBe(2)
})

it('removes the responses of a member at the end of the session', async () => {
  await load({}, parcels)
  await loadSingle({}, levels)
  let resolveLate = (_: Reply) => {}
  nextReply = () => new Promise((resolve) => (resolveLate = resolve))
  const late = load({ data: 'late' }, parcels)
  endSession()
  resolveLate({ success: true, data: 99 })
  expect((await late).data).toBe(99)

  nextReply = async () => ({ success: true, data: sent })
  expect((await load({}, parcels)).data).toBe(4)
  expect((await load({ data: 'late' }, parcels)).data).toBe(5)
  await loadSingle({}, levels)
  expect(sent).toBe(5)
})
