import { $emit } from './events'
import { memberStorage, takeMemberRecords } from './memberStorage'
import { localStorage } from './storage'
import { mallTokenKey, qzTokenKey, tokenKey, pendingRequestsKey } from './storageKeys'

// The one truth about who is signed in. A session is the time between two changes of that: a sign-in, a sign-out, an
// expiry. What was asked before such a change belongs to nobody any more.

/** Names the member whose records lie in storage. */
const ownerKey = 'uid'
const credentials = [
  tokenKey,
  qzTokenKey,
  mallTokenKey,
  'openaccessjwt',
  'JWT-Authorization',
  'firstretry',
  'ucode',
]

let session = 0
let signIns = 0
let owner = localStorage.getItem(ownerKey) ?? ''
/**
 * Records of members who are signed out, by member id: pending requests, and drafts while an expired session may be
 * resumed. Restored at the member's next sign-in; in memory only, so that nothing personal stays on the device.
 */
const formerRecords = new Map<string, Map<string, string>>()
/** The member whose session has expired, until somebody signs in; else an empty string. */
let expiredOwner = ''

function keepRecords(memberId: string, records: Iterable<[key: string, text: string]>, withDrafts = false) {
  const kept = [...records].filter(([key]) => withDrafts || key === pendingRequestsKey)
  formerRecords.set(memberId, new Map(kept))
}

const changed = () => {
  session++
  $emit('session-changed')
}

/** `const isSameSession = createSessionCheck()` before a wait: what came after it counts only if that still holds. */
export function createSessionCheck(): () => boolean {
  const own = session
  return () => own === session
}

/** As `createSessionCheck`, but a sign-out alone changes nothing: only another sign-in does. */
export function createSignInCheck(): () => boolean {
  const own = signIns
  return () => own === signIns
}

/** An answer that came for somebody who is no longer the one signed in. There is nothing to tell about it. */
export class SessionChangedError extends Error {
  constructor() {
    super('Somebody else is signed in by now')
    this.name = 'SessionChangedError'
  }
}

/** The answer, only if the session is still the one in which it was asked for. */
export async function requireSameSession<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const isSameSession = createSessionCheck()
  const outcome = await answer.catch((error: unknown) => {
    throw isSameSession() ? error : new SessionChangedError()
  })
  if (!isSameSession()) throw new SessionChangedError()
  return outcome
}

export const hasToken = () => Boolean(localStorage.getItem(tokenKey))

/** The member whose session this is; empty for a visitor and until his record is known. */
export const sessionMemberId = () => owner

/** Also while a session has expired and its member is expected back. */
export const expectedMemberId = () => owner || expiredOwner

/** His session has expired, and he has been told so. */
export const isExpired = () => !owner && Boolean(expiredOwner)

const storedOwner = () => localStorage.getItem(ownerKey) ?? ''

/** The member's storage, also while his session has expired: what is learnt meanwhile is there when he comes back. */
export function expectedMemberStorage(): Pick<typeof memberStorage, 'getItem' | 'setItem'> {
  const records = isExpired() && formerRecords.get(expiredOwner)
  if (!records) return memberStorage
  return {
    getItem: (key) => records.get(key) ?? null,
    setItem: (key, text) => void records.set(key, text),
  }
}

/**
 * Whether another member has signed in elsewhere, in another tab of the browser: the tokens are his. What was typed here
 * belongs to the former one, also where he had signed out there before.
 */
export const isTakenOver = () =>
  Boolean(expectedMemberId() && storedOwner()) && storedOwner() !== expectedMemberId()

/** Whether what is stored is this session's still. Another tab may have ended it, or begun somebody else's. */
export const ownsStorage = () => storedOwner() === owner

const dropCredentials = () => credentials.forEach((key) => localStorage.removeItem(key))

/** A sign-in was accepted: the former member's tokens go before the new ones are stored. */
export function startSession(memberId?: string | number) {
  signIns++
  dropCredentials()
  changed()
  if (memberId) setSessionMember(memberId)
}

/**
 * Somebody has signed in elsewhere, in another tab of the browser, where nobody was signed in here: what goes out carries
 * his tokens already. True when he is new here.
 */
export function joinSession(): boolean {
  if (owner || !hasToken() || !storedOwner()) return false
  changed()
  setSessionMember(storedOwner())
  return true
}

/**
 * Sets the member of this session. Removes the records of another member from storage, and restores those that this
 * member left here.
 */
export function setSessionMember(memberId: string | number) {
  const id = String(memberId)
  if (id === owner) return
  // Another tab may have signed in somebody else since: the records are theirs.
  if (owner) keepRecords(storedOwner(), takeMemberRecords())
  owner = id
  localStorage.setItem(ownerKey, id)
  // Another tab may have written newer records since.
  const missing = [...(formerRecords.get(id) ?? [])].filter(([key]) => memberStorage.getItem(key) === null)
  missing.forEach(([key, text]) => memberStorage.setItem(key, text))
  formerRecords.delete(id)
  // The drafts of an expired session end with the next sign-in, the pending requests don't.
  const expired = formerRecords.get(expiredOwner)
  if (expired) keepRecords(expiredOwner, expired)
  expiredOwner = ''
}

/** Signs the member out. After an expiry, their drafts are kept for the case that they sign in again. */
export function endSession({ isExpired = false } = {}) {
  const records = takeMemberRecords()
  if (owner) {
    keepRecords(owner, records, isExpired)
    expiredOwner = isExpired ? owner : ''
  }
  owner = ''
  localStorage.removeItem(ownerKey)
  localStorage.removeItem('lastLoginUsername')
  dropCredentials()
  changed()
}
