/*
 * Runs the submit function against a shop held in memory: `send` plays the request and may add a
 * ticket, and the rules' `list` reads the same tickets back, so a test decides separately whether
 * a request arrives and whether its response does. The submit functions have no state of their
 * own; what a later one knows of an earlier attempt comes from the pending requests. With
 * `newPage` a test simply awaits the result, while tests that need something to happen between two
 * polls use `inRealTime` and advance the fake clock themselves.
 */
import { $on } from '@/base/events'
import { endSession, SessionChangedError, startSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { runTimersUntil } from '@/base/fakeTimers'
import { isInFlight, markInFlight, removePending } from '@/base/pendingRequests'

import { initLanguage } from '@/i18n/language'

import { newEntryRules, createIdempotentSubmit } from './createIdempotentSubmit'
import { RequestError } from './response'

type Course =
  | 'successful'
  | 'answered with an error'
  | 'answered with status 409'
  | 'answered with an error after the browser sent it twice'
  | 'answered with 401'
  | 'lost before it arrives'
  | 'lost after it has arrived'

const lost = new RequestError('Network Error', 0, '/')
const signedOut = new RequestError('Unauthorized', 401, '/')
const errorResponse = { success: false, msg: 'no' }

/** The first ticket is years old and has the same text as the new ones. */
const shop = { tickets: [{ id: 1, text: 'help' }], sent: 0, readable: true }
/**
 * Puts the newest ticket first, the order that `newEntryRules` relies on. The id is the number of
 * tickets plus one, so after a reset the next ticket gets id 2, which the expected results name.
 */
const open = (text: string) => (shop.tickets = [{ id: shop.tickets.length + 1, text }, ...shop.tickets])

/** Simulates a reloaded browser tab. */
const newPage = () => {
  const add = inRealTime()
  return (...args: Parameters<typeof add>) => runTimersUntil(add(...args))
}

const inRealTime = () =>
  createIdempotentSubmit({
    key: 'ticket',
    ...newEntryRules({
      list: async (_text: string) => {
        if (!shop.readable) throw lost
        return shop.tickets.slice(0, 3)
      },
      idOf: ({ id }) => id,
      // Compares the text alone. The first ticket has the same text, so a result with id 1 would
      // mean that known ids were not filtered out beforehand.
      find: (added, submitted) => added.find(({ text }) => text === submitted),
    }),
  })

const send = (text: string, course: Course) => async () => {
  shop.sent++
  if (
    [
      'successful',
      'lost after it has arrived',
      'answered with an error after the browser sent it twice',
    ].includes(course)
  )
    open(text)
  if (course === 'answered with 401') throw signedOut
  if (course === 'answered with status 409') throw new RequestError('Conflict', 409, '/', errorResponse)
  if (course.startsWith('lost')) throw lost
  return course === 'successful' ? { success: true } : errorResponse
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
  ['successful', { outcome: 'added', reply: { success: true } }],
  ['answered with an error', { outcome: 'refused', reply: errorResponse }],
  ['answered with status 409', { outcome: 'refused', reply: errorResponse }],
  [
    'answered with an error after the browser sent it twice',
    { outcome: 'added', found: { id: 2, text: 'help' } },
  ],
  ['answered with 401', { outcome: 'failed', reason: signedOut }],
  ['lost before it arrives', { outcome: 'failed', reason: lost }],
  ['lost after it has arrived', { outcome: 'added', found: { id: 2, text: 'help' } }],
])('submits a ticket whose request is %s', async (course, result) => {
  expect(await newPage()('help', send('help', course))).toEqual(result)
})

test('sends nothing while the list does not load', async () => {
  shop.readable = false
  expect(await newPage()('help', send('help', 'successful'))).toEqual({ outcome: 'failed', reason: lost })
  expect(shop.sent).toBe(0)
})

describe('a ticket whose outcome is unknown', () => {
  const loseOutcome = async (course: Course) => {
    const add = newPage()
    const sending = send('help', course)
    // The list is read once before the request, so a snapshot with id 1 is stored. It becomes
    // unreadable only when the request is under way, which makes the check after the loss fail.
    const result = await add('help', async () => {
      shop.readable = false
      return sending()
    })
    expect(result).toEqual({ outcome: 'unknown', reason: lost })
    expect(await add('help', send('help', 'successful'))).toMatchObject({ outcome: 'unknown' })
    shop.readable = true
  }

  // Columns: title, fate of the first request, text of the second submit, its expected outcome,
  // and the number of requests sent by then. In the second row the first ticket turns up, so `help
  // me` is held back and the count stays 1; in the last row nothing turns up and `help me` is
  // request number 2.
  test.each<[string, Course, string, string, number]>([
    ['is found by a retry', 'lost after it has arrived', 'help', 'added', 1],
    [
      'is reported to the next, different ticket, which is not sent',
      'lost after it has arrived',
      'help me',
      'earlier',
      1,
    ],
    ['is sent again if it never arrived', 'lost before it arrives', 'help', 'added', 2],
    [
      'does not block a different ticket if it never arrived',
      'lost before it arrives',
      'help me',
      'added',
      2,
    ],
  ])('%s', async (_, course, text, outcome, sent) => {
    await loseOutcome(course)
    const add = newPage()
    expect(await add(text, send(text, 'successful'))).toMatchObject({ outcome })
    expect(shop.sent).toBe(sent)
    // The earlier ticket is settled, so each further submit is a new ticket.
    expect(await add(text, send(text, 'successful'))).toMatchObject({ outcome: 'added', reply: {} })
    expect(shop.sent).toBe(sent + 1)
  })

  test('is still found after a retry got an error response', async () => {
    await loseOutcome('lost before it arrives')
    await newPage()('help', send('help', 'answered with an error'))
    // The first request arrives only now. The refused retry has put the record of that request
    // back, with its snapshot of id 1, so ticket 2 is recognised as its result and nothing is sent
    // a third time.
    open('help')
    expect(await newPage()('help', send('help', 'successful'))).toMatchObject({ outcome: 'added', found: {} })
    expect(shop.sent).toBe(2)
  })
})

test('lets the member decide if the check cannot show whether the ticket exists', async () => {
  const add = createIdempotentSubmit({
    key: 'ticket',
    load: async (_text: string) => shop.tickets.length,
    toSnapshot: (count) => count,
    find: (count, before) => {
      // The count goes from 1 to 2, which doesn't tell whose ticket came. The throw leads to
      // `unclear` and removes the record, so the next submit is sent without a check.
      if (count !== before) throw new Error('Another one may have come')
    },
  })
  expect(await runTimersUntil(add('help', send('help', 'lost after it has arrived')))).toEqual({
    outcome: 'unclear',
  })
  expect(await add('help', send('help', 'successful'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('lets the member decide if more new tickets exist than the list shows', async () => {
  const floodAndLose = async () => {
    // `help` comes first and ends up in fourth place: the list shows `four`, `three` and `two`,
    // none of them known, and can't rule out that `help` is further down.
    for (const text of ['help', 'two', 'three', 'four']) open(text)
    throw lost
  }
  expect(await newPage()('help', floodAndLose)).toEqual({ outcome: 'unclear' })
})

test('does not take an old ticket that moves up from the next page for the new one', async () => {
  for (const text of ['two', 'three', 'four']) open(text)
  const closeOneMeanwhile = async () => {
    // Before the request the list shows ids 4, 3 and 2. With 3 closed, it shows 4, 2 and the old
    // `help` with id 1, which is unknown but stands below the last known entry and is therefore
    // ignored.
    shop.tickets = shop.tickets.filter(({ text }) => text !== 'three')
    throw lost
  }
  expect(await newPage()('help', closeOneMeanwhile)).toMatchObject({ outcome: 'failed' })
})

test('does not expect a lost request to arrive after ten minutes', async () => {
  const add = newPage()
  expect(await add('help', send('help', 'lost before it arrives'))).toMatchObject({ outcome: 'failed' })
  open('help')
  await jest.advanceTimersByTimeAsync(11 * 60_000)
  // `reply: {}` matches any reply object. It shows that the late ticket was not taken for the
  // result of this submit: the record of a failed attempt is kept for ten minutes, and eleven have
  // passed.
  expect(await add('help', send('help', 'successful'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('sends the same ticket again ten minutes after an unknown outcome, once the member knows of the first', async () => {
  await newPage()('help', async () => {
    shop.readable = false
    return send('help', 'lost after it has arrived')()
  })
  shop.readable = true
  await jest.advanceTimersByTimeAsync(11 * 60_000)
  // The record of an unknown outcome is still there after eleven minutes, unlike that of a failed
  // one. The text is the same, but by now it counts as a new ticket, so the first one is reported
  // as `earlier`.
  expect(await newPage()('help', send('help', 'successful'))).toMatchObject({
    outcome: 'earlier',
    found: { id: 2 },
  })
  expect(await newPage()('help', send('help', 'successful'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('finds a ticket that arrives after its browser tab was reloaded', async () => {
  // Safari and Firefox: pending requests fail before the tab is reloaded.
  void inRealTime()('help', send('help', 'lost before it arrives'))
  await jest.advanceTimersByTimeAsync(500)
  const pendingRecords = localStorage.getItem('underWay')!
  await jest.advanceTimersByTimeAsync(20_000)
  // The old tab is gone: discard the changes that it made after the reload.
  localStorage.setItem('underWay', pendingRecords)
  const result = inRealTime()('help', send('help', 'successful'))
  // The new tab has to keep polling for 20 seconds without a result before the ticket appears;
  // giving up sooner would send a second one.
  await jest.advanceTimersByTimeAsync(20_000)
  open('help')
  expect(await runTimersUntil(result)).toEqual({ outcome: 'added', found: { id: 2, text: 'help' } })
  expect(shop.sent).toBe(1)
})

test('finds a ticket that arrives seconds after the connection was lost', async () => {
  const result = inRealTime()('help', send('help', 'lost before it arrives'))
  await jest.advanceTimersByTimeAsync(7000)
  open('help')
  expect(await runTimersUntil(result)).toMatchObject({ outcome: 'added', found: { id: 2 } })
})

test('waits for a request in flight after a reload instead of sending the ticket again', async () => {
  void inRealTime()('help', () => new Promise(() => {}))
  // Requests time out after a minute.
  await jest.advanceTimersByTimeAsync(50_000)
  const result = inRealTime()('help', send('help', 'successful'))
  await jest.advanceTimersByTimeAsync(3000)
  open('help')
  await jest.advanceTimersByTimeAsync(3000)
  // The first request bypasses `send`, so a count of 0 means that the second submit sent nothing.
  expect([await result, shop.sent]).toEqual([{ outcome: 'added', found: { id: 2, text: 'help' } }, 0])
})

test('waits for the request of another tab, and shows the member why', async () => {
  let respond = () => {}
  const first = inRealTime()('help', async () => {
    await new Promise<void>((resolve) => (respond = resolve))
    return send('help', 'successful')()
  })
  // Lets the first submit get as far as its request, so that the second one finds it pending and
  // `respond` holds the real resolver.
  await jest.advanceTimersByTimeAsync(0)
  const second = inRealTime()('help me', send('help me', 'successful'))
  await jest.advanceTimersByTimeAsync(1000)
  expect(shop.sent).toBe(0)
  expect(toast.mock.calls).toEqual([
    [expect.objectContaining({ text: expect.stringMatching('We are checking') })],
  ])
  respond()
  await jest.advanceTimersByTimeAsync(2000)
  // Once the record of the first submit is gone, the second doesn't report `earlier`, since the
  // other tab has shown that result, but goes on to send its own ticket.
  expect([await first, await second]).toEqual(Array(2).fill({ outcome: 'added', reply: { success: true } }))
  expect(shop.tickets.map(({ text }) => text)).toEqual(['help me', 'help', 'help'])
})

test('ends with the session and leaves nothing to the next member', async () => {
  const add = newPage()
  const submitting = add('help', send('help', 'successful'))
  startSession('B')
  expect(await submitting).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  expect(shop.sent).toBe(0)

  const sent = add('help', async () => {
    await Promise.resolve()
    startSession('C')
    throw lost
  })
  // The reason is the change of session and not the lost response thrown after it, so the submit
  // ends without searching the list of the next member.
  expect(await sent).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  expect(await newPage()('help', send('help', 'successful'))).toMatchObject({ outcome: 'added', reply: {} })
})

test('does not wait for a request that was answered with 401 after the member signs in again', async () => {
  markInFlight(['payment', 'other payment'])
  const signedOutSubmit = newPage()('help', async () => {
    await Promise.resolve()
    endSession({ isExpired: true })
    throw signedOut
  })
  expect(await signedOutSubmit).toEqual({ outcome: 'failed', reason: expect.any(SessionChangedError) })
  removePending('payment')
  startSession('A')
  expect([isInFlight('payment'), isInFlight('other payment')]).toEqual([false, true])
  expect(await newPage()('help', send('help', 'successful'))).toEqual({
    outcome: 'added',
    reply: { success: true },
  })
})
