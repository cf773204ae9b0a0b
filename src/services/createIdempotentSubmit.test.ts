import { $on } from '@/base/events'
import { endSession, SessionChangedError, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { isInFlight, markInFlight, removePending } from '@/base/pendingRequests'

import { initLanguage } from '@/i18n/language'

import { newEntryRules, createIdempotentSubmit } from './createIdempotentSubmit'
import { RequestError } from './response'

type Course =
  | 'done'
  | 'refused'
  | 'refused with a status'
  | 'refused when the browser sent it again'
  | 'signed out'
  | 'lost before'
  | 'lost after'

const lost = new RequestError('Network Error', 0, '/')
const signedOut = new RequestError('Unauthorized', 401, '/')
const refusal = { success: false, msg: 'no' }

/** Tickets of a shop; the first is years old and says the same as the new ones. */
const shop = { tickets: [{ id: 1, text: 'help' }], sent: 0, readable: true }
const open = (text: string) => (shop.tickets = [{ id: shop.tickets.length + 1, text }, ...shop.tickets])

/** As a page has it that was loaded again. */
const newPage = () => {
  const add = inRealTime()
  return (...given: Parameters<typeof add>) => runTimersUntil(add(...given))
}

const inRealTime = () =>
  createIdempotentSubmit({
    name: 'ticket',
    ...newEntryRules({
      list: async (_wish: string) => {
        if (!shop.readable) throw lost
        return shop.tickets.slice(0, 3)
      },
      idOf: ({ id }) => id,
      find: (added, wish) => added.find(({ text }) => text === wish),
    }),
  })

const send = (text: string, course: Course) => async () => {
  shop.sent++
  if (['done', 'lost after', 'refused when the browser sent it again'].includes(course)) open(text)
  if (course === 'signed out') throw signedOut
  if (course === 'refused with a status') throw new RequestError('Conflict', 409, '/', refusal)
  if (course.startsWith('lost')) throw lost
  return course === 'done' ? { success: true } : refusal
}

jest.useFakeTimers()
const toast = jest.fn()
$on('PAGE_TOAST_SHOW', toast)

beforeAll(() => initLanguage('en'))
beforeEach(() => {
  startSession('A')
  localStorage.removeItem('underWay')
  Object.assign(shop, { tickets: [{ id: 1, text: 'help' }], sent: 0, readable: true })
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  toast.mockClear()
})

test.each<[Course, object]>([
  ['done', { outcome: 'added', reply: { success: true } }],
  ['refused', { outcome: 'refused', reply: refusal }],
  ['refused with a status', { outcome: 'refused', reply: refusal }],
  ['refused when the browser sent it again', { outcome: 'added', found: { id: 2, text: 'help' } }],
  ['signed out', { outcome: 'failed', reason: signedOut }],
  ['lost before', { outcome: 'failed', reason: lost }],
  ['lost after', { outcome: 'added', found: { id: 2, text: 'help' } }],
])('an addition that is %s', async (course, result) => {
  expect(await newPage()('help', send('help', course))).toEqual(result)
})

test('who cannot read what is there cannot add to it', async () => {
  shop.readable = false
  expect(await newPage()('help', send('help', 'done'))).toEqual({ outcome: 'failed', reason: lost })
  expect(shop.sent).toBe(0)
})

describe('an addition of which nobody knows what became', () => {
  const loseSight = async (course: Course) => {
    const add = newPage()
    const sending = send('help', course)
    const result = await add('help', async () => {
      shop.readable = false
      return sending()
    })
    expect(result).toEqual({ outcome: 'unknown', reason: lost })
    expect(await add('help', send('help', 'done'))).toMatchObject({ outcome: 'unknown' })
    shop.readable = true
  }

  test.each<[string, Course, string, string, number]>([
    ['is found by the same wish', 'lost after', 'help', 'added', 1],
    ['is told to another wish, which is not sent', 'lost after', 'help me', 'earlier', 1],
    ['is sent if it never arrived', 'lost before', 'help', 'added', 2],
    ['gives way to another wish if it never arrived', 'lost before', 'help me', 'added', 2],
  ])('%s', async (_, course, wish, outcome, sent) => {
    await loseSight(course)
    const add = newPage()
    expect(await add(wish, send(wish, 'done'))).toMatchObject({ outcome })
    expect(shop.sent).toBe(sent)
    // From here on it is a new wish each time.
    expect(await add(wish, send(wish, 'done'))).toMatchObject({ outcome: 'added', reply: {} })
    expect(shop.sent).toBe(sent + 1)
  })

  test('stays in doubt when a later try is refused', async () => {
    await loseSight('lost before')
    await newPage()('help', send('help', 'refused'))
    open('help')
    expect(await newPage()('help', send('help', 'done'))).toMatchObject({ outcome: 'added', found: {} })
    expect(shop.sent).toBe(2)
  })
})

test('where what is there does not tell, the member decides with the next try', async () => {
  const add = createIdempotentSubmit({
    name: 'ticket',
    look: async (_wish: string) => shop.tickets.length,
    keep: (count) => count,
    find: (count, before) => {
      if (count !== before) throw new Error('Another one may have come')
    },
  })
  expect(await runTimersUntil(add('help', send('help', 'lost after')))).toEqual({ outcome: 'unclear' })
  expect(await add('help', send('help', 'done'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('nor does a list that has no room for all that has come since', async () => {
  const floodAndLose = async () => {
    for (const text of ['help', 'two', 'three', 'four']) open(text)
    throw lost
  }
  expect(await newPage()('help', floodAndLose)).toEqual({ outcome: 'unclear' })
})

test('an old entry that moves up from the next page is no new one', async () => {
  for (const text of ['two', 'three', 'four']) open(text)
  const closeOneMeanwhile = async () => {
    shop.tickets = shop.tickets.filter(({ text }) => text !== 'three')
    throw lost
  }
  expect(await newPage()('help', closeOneMeanwhile)).toMatchObject({ outcome: 'failed' })
})

test('what has not arrived is no longer expected after a while: an equal entry is another one', async () => {
  const add = newPage()
  expect(await add('help', send('help', 'lost before'))).toMatchObject({ outcome: 'failed' })
  open('help')
  await jest.advanceTimersByTimeAsync(11 * 60_000)
  expect(await add('help', send('help', 'done'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('who asks for the same long after a try in doubt wants another one, and hears that the first is there', async () => {
  await newPage()('help', async () => {
    shop.readable = false
    return send('help', 'lost after')()
  })
  shop.readable = true
  await jest.advanceTimersByTimeAsync(11 * 60_000)
  expect(await newPage()('help', send('help', 'done'))).toMatchObject({
    outcome: 'earlier',
    found: { id: 2 },
  })
  expect(await newPage()('help', send('help', 'done'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('a page that is loaded again while its requests fail leaves them to the next one, as long as they take', async () => {
  // Safari and Firefox tell of the failure before the page goes.
  void inRealTime()('help', send('help', 'lost before'))
  await jest.advanceTimersByTimeAsync(500)
  const marks = localStorage.getItem('underWay')!
  await jest.advanceTimersByTimeAsync(20_000)
  // What the former page would have noted by now, had it lived on, was never written.
  localStorage.setItem('underWay', marks)
  const result = inRealTime()('help', send('help', 'done'))
  await jest.advanceTimersByTimeAsync(20_000)
  open('help')
  expect(await runTimersUntil(result)).toEqual({ outcome: 'added', found: { id: 2, text: 'help' } })
  expect(shop.sent).toBe(1)
})

test('what arrives some seconds after its answer was lost is there', async () => {
  const result = inRealTime()('help', send('help', 'lost before'))
  await jest.advanceTimersByTimeAsync(7000)
  open('help')
  expect(await runTimersUntil(result)).toMatchObject({ outcome: 'added', found: { id: 2 } })
})

test('what is still on its way when the page is loaded again is waited for, not sent again', async () => {
  void inRealTime()('help', () => new Promise(() => {}))
  // For a minute an answer may come.
  await jest.advanceTimersByTimeAsync(50_000)
  const result = inRealTime()('help', send('help', 'done'))
  await jest.advanceTimersByTimeAsync(3000)
  open('help')
  await jest.advanceTimersByTimeAsync(3000)
  expect([await result, shop.sent]).toEqual([{ outcome: 'added', found: { id: 2, text: 'help' } }, 0])
})

test('another wish waits for what a second tab has under way, says so, and is sent once that tab knows', async () => {
  let answer = () => {}
  const first = inRealTime()('help', async () => {
    await new Promise<void>((come) => (answer = come))
    return send('help', 'done')()
  })
  await jest.advanceTimersByTimeAsync(0)
  const second = inRealTime()('help me', send('help me', 'done'))
  await jest.advanceTimersByTimeAsync(1000)
  expect(shop.sent).toBe(0)
  expect(toast.mock.calls).toEqual([
    [expect.objectContaining({ text: expect.stringMatching('We are checking') })],
  ])
  answer()
  await jest.advanceTimersByTimeAsync(2000)
  expect([await first, await second]).toEqual(Array(2).fill({ outcome: 'added', reply: { success: true } }))
  expect(shop.tickets.map(({ text }) => text)).toEqual(['help me', 'help', 'help'])
})

test('what a member has begun ends with his session, and leaves nothing to the next one', async () => {
  const add = newPage()
  const begun = add('help', send('help', 'done'))
  startSession('B')
  expect(await begun).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  expect(shop.sent).toBe(0)

  const sent = add('help', async () => {
    await Promise.resolve()
    startSession('C')
    throw lost
  })
  expect(await sent).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  expect(await newPage()('help', send('help', 'done'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('whose session has ended at an addition signs in again and need not wait for its answer', async () => {
  markInFlight(['payment', 'other payment'])
  const refused = newPage()('help', async () => {
    await Promise.resolve()
    endSession({ isExpired: true })
    throw signedOut
  })
  expect(await refused).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  removePending('payment')
  startSession('A')
  expect([isInFlight('payment'), isInFlight('other payment')]).toEqual([false, true])
  expect(await newPage()('help', send('help', 'done'))).toEqual({
    outcome: 'added',
    reply: { success: true },
  })
})
