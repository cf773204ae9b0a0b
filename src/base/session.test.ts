import { memberStorage } from './memberStorage'
import {
  endSession,
  requireSameSession,
  setSessionMember,
  SessionChangedError,
  startSession,
} from './session'
import { localStorage } from './storage'
import { isInFlight, markInFlight } from './pendingRequests'

const draft = 'addrData'

beforeEach(() => {
  endSession()
  localStorage.clear()
})

const signOut = () => endSession()
const expire = () => endSession({ isExpired: true })
const signIn = (id: string) => () => startSession(id)
/** Some replies of a sign-in do not name the member; his record does. */
const signInUnnamed = (id: string) => () => {
  startSession()
  setSessionMember(id)
}

test.each([
  ['goes at the sign-out', [signIn('A')], [signOut], null],
  ['goes when the session expires', [signIn('A')], [expire], null],
  ['is back when the same member signs in after that', [signIn('A')], [expire, signIn('A')], 'typed'],
  ['is not there for another one after that', [signIn('A')], [expire, signInUnnamed('B')], null],
  ['does not come back after a sign-out', [signIn('A')], [signOut, signIn('A')], null],
  ['goes when another member signs in over the former', [signIn('A')], [signInUnnamed('B')], null],
  ['stays when the same member signs in again', [signIn('A')], [signInUnnamed('A')], 'typed'],
  ['stays with the visitor who signs in', [], [signIn('A')], 'typed'],
])('what was typed %s', (_, before, after, left) => {
  before.forEach((step) => step())
  memberStorage.setItem(draft, 'typed')
  after.forEach((step) => step())
  expect(localStorage.getItem(draft)).toBe(left)
})

test.each([
  ['after a sign-out', [signOut]],
  ['after another member has signed in without a sign-out', [signIn('B')]],
  ['after another member has signed in and out', [signOut, signIn('B'), signOut]],
  ['after their session expired and another member signed in', [expire, signIn('B')]],
])('a member who signs in again %s finds their pending requests, nobody else does', (_, steps) => {
  startSession('A')
  markInFlight('payment')
  steps.forEach((step) => step())
  expect([isInFlight('payment'), localStorage.getItem('underWay')]).toEqual([false, null])
  startSession('A')
  expect(isInFlight('payment')).toBe(true)
})

test('no token of the former member goes out with the next one’s calls', () => {
  startSession('A')
  const keys = ['h5-token', 'h5-qz-token', 'mall-app-token', 'openaccessjwt']
  keys.forEach((key) => localStorage.setItem(key, 'of A'))
  startSession()
  expect(keys.map((key) => localStorage.getItem(key))).toEqual(keys.map(() => null))
})

test.each([
  ['an answer', () => Promise.resolve('of A')],
  ['a failure', () => Promise.reject(new Error('of A'))],
])('%s that comes for a former member reaches nobody', async (_, ask) => {
  const asked = requireSameSession<string>(ask())
  startSession('B')
  await expect(asked).rejects.toBeInstanceOf(SessionChangedError)
})
