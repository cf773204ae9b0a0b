/*
 * Plays sequences of sign-ins, sign-outs, expiries and clearings, and checks what becomes of
 * drafts, pending requests, tokens and late responses. The tables list the steps as functions,
 * which the tests run in order around the moment they write their data. All tests share the module
 * state of the session, so the session left by one test is ended before the next.
 */
import { memberStorage } from './memberStorage'
import {
  clearStorage,
  endSession,
  requireSameSession,
  setSessionMember,
  SessionChangedError,
  startSession,
} from './session'
import { localStorage } from './storage'
import { isInFlight, markInFlight } from './pendingRequests'

const draft = 'typed goods'
/** A draft that an earlier version of the app may have stored. */
const olderDraft = 'addrData'

beforeEach(() => {
  endSession()
  localStorage.clear()
})

const signOut = () => endSession()
const expire = () => endSession({ isExpired: true })
/**
 * Returns a step instead of running it, so that a table can list sign-ins before its test starts.
 */
const signIn = (id: string) => () => startSession(id)
/** Signs in without a member id, which some sign-in responses lack: the id comes with the member's record. */
const signInUnnamed = (id: string) => () => {
  startSession()
  setSessionMember(id)
}

test.each([
  ['is removed when the member signs out', [signIn('A')], [signOut], null],
  ['is removed when the session expires', [signIn('A')], [expire], null],
  [
    'is restored when the same member signs in after their session expired',
    [signIn('A')],
    [expire, signIn('A')],
    'typed',
  ],
  [
    'is not restored when another member signs in after the session expired',
    [signIn('A')],
    [expire, signInUnnamed('B')],
    null,
  ],
  ['is not restored when the member signs in after a sign-out', [signIn('A')], [signOut, signIn('A')], null],
  ['is removed when another member signs in without a sign-out', [signIn('A')], [signInUnnamed('B')], null],
  ['stays when the same member signs in again', [signIn('A')], [signInUnnamed('A')], 'typed'],
  ['stays when a visitor signs in', [], [signIn('A')], 'typed'],
])('a draft %s', (_, before, after, expected) => {
  // The drafts are written between the two lists of steps, so they belong to whoever the first
  // list has signed in, or to a visitor if it is empty.
  before.forEach((step) => step())
  memberStorage.setItem(draft, 'typed')
  localStorage.setItem(olderDraft, 'typed')
  after.forEach((step) => step())
  // With expiry and then B, the drafts of A wait in memory, find no match for B, and are dropped
  // there. A visitor's drafts stay because there is no former member whose records would be taken
  // away.
  expect([draft, olderDraft].map((key) => localStorage.getItem(key))).toEqual([expected, expected])
})

// Without a clearing, the requests of A wait in memory; clearStorage moves them to a list in
// storage. A second clearing must carry that list over, although A is not signed in then.
test.each([
  ['after a sign-out', [signOut]],
  ['after another member has signed in without a sign-out', [signIn('B')]],
  ['after another member has signed in and out', [signOut, signIn('B'), signOut]],
  ['after their session expired and another member signed in', [expire, signIn('B')]],
  ['after they have cleared the storage', [clearStorage]],
  ['after a sign-out, if another member has cleared the storage', [signOut, signIn('B'), clearStorage]],
  ['after two members have cleared the storage', [clearStorage, signIn('B'), clearStorage, signIn('C')]],
  ['after their session expired and the storage was cleared', [expire, clearStorage]],
])('restores pending requests for their own member only, %s', (_, steps) => {
  startSession('A')
  markInFlight('payment')
  steps.forEach((step) => step())
  expect([isInFlight('payment'), localStorage.getItem('underWay')]).toEqual([false, null])
  startSession('A')
  expect(isInFlight('payment')).toBe(true)
})

test('removes the former member’s tokens when another member signs in', () => {
  startSession('A')
  const keys = ['h5-token', 'h5-qz-token', 'mall-app-token', 'openaccessjwt']
  // Written after the sign-in of A, since startSession itself removes these keys.
  keys.forEach((key) => localStorage.setItem(key, 'of A'))
  startSession()
  expect(keys.map((key) => localStorage.getItem(key))).toEqual(keys.map(() => null))
})

test.each([
  ['a response', () => Promise.resolve('of A')],
  ['an error', () => Promise.reject(new Error('of A'))],
])('drops %s for a member who is no longer signed in', async (_, send) => {
  // The session is noted during this call, before anything is awaited, so the sign-in of B on the
  // next line already counts as a change.
  const response = requireSameSession<string>(send())
  startSession('B')
  await expect(response).rejects.toBeInstanceOf(SessionChangedError)
})
