/*
 * Tests the favourite star against a mock back end with delayed replies. The star shows a tap at
 * once, while its requests go out one by one, so the tests compare what it shows with what was
 * sent and stored. Fake timers make the order of events exact.
 */
import { startSession } from '@/base/session'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import { showToast } from '@/utils/messages'

import { createFavourite } from './favourite'

// Starts empty: `backend` puts the functions in before each star is created.
jest.mock('@/services/mallApi', () => ({ mallApi: {} }))
jest.mock('@/services/translation', () => ({ getTransfersTextByKey: (text = '') => text }))
jest.mock('@/utils/messages')
jest.useFakeTimers()

beforeAll(() => void jest.spyOn(console, 'warn').mockImplementation())

const item = { memberCode: 'A1', platformType: 'tbGlobal', collectType: 1 as const, itemId: 7 }
const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms)
const after = <Reply>(ms: number, reply: Reply) =>
  new Promise<Reply>((resolve) => setTimeout(() => resolve(reply), ms))

/** A mock back end that stores one favourite. */
function backend({ delay = 100, isKept = false } = {}) {
  const sent: string[] = []
  const write = (name: string, nextState: boolean) => async () => {
    // Recorded when the request goes out, whereas the stored state changes only after the delay. A
    // test can thus look at the moment in between.
    sent.push(name)
    await after(delay, undefined)
    isKept = nextState
    return { success: true, msg: '' }
  }
  // Replaces the functions on the shared mock, so the latest `backend` call answers all later
  // requests.
  Object.assign(mallApi, {
    isNewCollect: async () => after(delay, { success: true, msg: '', data: { isFavorited: isKept } }),
    addNewCollect: write('add', true),
    cancelNewCollect: write('remove', false),
  })
  return { sent, isKept: () => isKept }
}

test('sends quick taps one after the other, and no stale response undoes them', async () => {
  const server = backend()
  const star = createFavourite()
  star.setTarget(item)
  star.toggle()
  star.toggle()
  star.toggle()
  // Three taps from "off" end at "on", before any request has been sent.
  expect(star.get()).toBe(true)
  expect(server.sent).toEqual([])
  await wait(250)
  // The star keeps showing the last tap, although 'remove' has been sent and the final 'add'
  // hasn't.
  expect([star.get(), server.sent]).toEqual([true, ['add', 'remove']])
  await wait(1000)
  expect([star.get(), server.isKept(), server.sent]).toEqual([true, true, ['add', 'remove', 'add']])
})

test('drops a queued tap once another member has signed in', async () => {
  const server = backend()
  const star = createFavourite()
  star.setTarget(item)
  star.toggle()
  star.toggle()
  await wait(150)
  // At 150 ms 'add' is already on its way and the second tap is still queued. It belongs to the
  // former member, so 'remove' must never be sent.
  startSession('B')
  await wait(500)
  expect(server.sent).toEqual(['add'])
})

// The columns are the case, the reply to 'add', the state the back end really has afterwards, and
// whether an error is shown.
test.each([
  ['answered with an error', async () => ({ success: false, msg: '' }), false, false],
  ['lost', () => Promise.reject(new RequestError('lost', 0, '/')), false, true],
  ['lost after it took effect', () => Promise.reject(new RequestError('lost', 0, '/')), true, false],
])('shows the actual state after a request that was %s', async (_, add, isKept, showsError) => {
  backend({ isKept: false })
  const star = createFavourite()
  star.setTarget(item)
  await wait(200)
  // The first back end has already answered "not a favourite". Swapping it now imitates a write
  // that succeeded although its reply was lost.
  if (isKept) backend({ isKept })
  // Has to come after `backend`, which would overwrite it.
  mallApi.addNewCollect = add
  star.toggle()
  expect(star.get()).toBe(true)
  await wait(500)
  expect(star.get()).toBe(isKept)
  // A lost request shows an error only if the favourite wasn't stored. If it was, the member got
  // what they wanted.
  expect(jest.mocked(showToast).mock.calls.length).toBe(showsError ? 1 : 0)
  // Resets the count, so that calls from one row don't add up in the next.
  jest.mocked(showToast).mockClear()
})
