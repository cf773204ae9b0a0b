import { $emit } from './events'
import { parseList, parseRecord } from './json'
import { memberStorage, takeMemberRecords } from './memberStorage'
import { localStorage } from './storage'
import { mallTokenKey, qzTokenKey, tokenKey, pendingRequestsKey } from './storageKeys'

// The session of the signed-in member. Every sign-in, sign-out and expiry starts a new session.
// Responses to requests of an earlier session must be dropped.

/** Key of the member whose records are in storage. */
const memberIdKey = 'uid'
const credentials = [
  tokenKey,
  qzTokenKey,
  mallTokenKey,
  'openaccessjwt',
  'JWT-Authorization',
  'firstretry',
  'ucode',
]

let sessionCount = 0
let signInCount = 0
let currentMemberId = localStorage.getItem(memberIdKey) ?? ''
/**
 * Kept in memory only, so that no personal data stays on the device: the pending requests of members who are signed
 * out, by member id, and after an expiry also their drafts. Restored when the member signs in again.
 */
const formerRecords = new Map<string, Map<string, string>>()
/** Id of the member whose session has expired, until somebody signs in. Empty string if no session has expired. */
let expiredMemberId = ''

function storeFormerRecords(
  memberId: string,
  records: Iterable<[key: string, text: string]>,
  withDrafts = false,
) {
  const kept = [...records].filter(([key]) => withDrafts || key === pendingRequestsKey)
  formerRecords.set(memberId, new Map(kept))
}

/** Pending requests of a member that have outlived `clearStorage`. */
interface KeptRequests {
  memberId: string
  requests: object
  until: number
}
const keptRequestsKey = 'keptRequests'
/** After a day nobody retries the requests, and they may contain personal data. */
const keepRequestsMs = 24 * 60 * 60_000

const readKeptRequests = () =>
  parseList<KeptRequests>(localStorage.getItem(keptRequestsKey)).filter(({ until }) => Date.now() < until)
const storeKeptRequests = (requests: KeptRequests[]) =>
  localStorage.setItem(keptRequestsKey, JSON.stringify(requests))

if (localStorage.getItem(keptRequestsKey)) storeKeptRequests(readKeptRequests())

const startNextSession = () => {
  sessionCount++
  $emit('session-changed')
}

/** Call `const isSameSession = createSessionCheck()` before an `await`; continue only if `isSameSession()`. */
export function createSessionCheck(): () => boolean {
  const countBefore = sessionCount
  return () => countBefore === sessionCount
}

/** Like `createSessionCheck`, but the check only fails after a new sign-in, not after a sign-out or an expiry. */
export function createSignInCheck(): () => boolean {
  const countBefore = signInCount
  return () => countBefore === signInCount
}

/** Thrown in place of a response or error that belongs to an earlier session. Don't show it to the member. */
export class SessionChangedError extends Error {
  constructor() {
    super('The session has changed since the request was sent')
    this.name = 'SessionChangedError'
  }
}

/** Resolves to the response of a request. Rejects with `SessionChangedError` if the session has changed meanwhile. */
export async function requireSameSession<Result>(request: Promise<Result>): Promise<Result> {
  const isSameSession = createSessionCheck()
  const result = await request.catch((error: unknown) => {
    throw isSameSession() ? error : new SessionChangedError()
  })
  if (!isSameSession()) throw new SessionChangedError()
  return result
}

export const hasToken = () => Boolean(localStorage.getItem(tokenKey))

/**
 * Id of the signed-in member, or an empty string. After a sign-in response without an id, still the former id until the
 * member's record has loaded.
 */
export const sessionMemberId = () => currentMemberId

/** Id of the member who is signed in, or whose session has expired. */
export const expectedMemberId = () => currentMemberId || expiredMemberId

/** Whether the session has expired and nobody has signed in since. */
export const isExpired = () => !currentMemberId && Boolean(expiredMemberId)

const storedMemberId = () => localStorage.getItem(memberIdKey) ?? ''

/**
 * Storage of the member who is signed in, or whose session has expired. After an expiry, the records are in memory and
 * are restored when the member signs in again.
 */
export function expectedMemberStorage(): Pick<typeof memberStorage, 'getItem' | 'setItem'> {
  const records = isExpired() && formerRecords.get(expiredMemberId)
  if (!records) return memberStorage
  return {
    getItem: (key) => records.get(key) ?? null,
    setItem: (key, text) => void records.set(key, text),
  }
}

/**
 * Whether another browser tab has signed in another member: the stored tokens are theirs, but the screens and inputs of
 * this tab belong to the former member. Also `true` if the session of this tab had expired before.
 */
export const isTakenOver = () =>
  Boolean(expectedMemberId() && storedMemberId()) && storedMemberId() !== expectedMemberId()

/** Whether storage still belongs to this tab's session: another tab may have ended or replaced it. */
export const ownsStorage = () => storedMemberId() === currentMemberId

const removeCredentials = () => credentials.forEach((key) => localStorage.removeItem(key))

/** Call after a successful sign-in and before storing its tokens: removes the former member's tokens. */
export function startSession(memberId?: string | number) {
  signInCount++
  removeCredentials()
  startNextSession()
  if (memberId) setSessionMember(memberId)
}

/**
 * Joins a session that is in storage but unknown here: another browser tab has signed in, or (native) storage could not
 * be opened at the start. Returns whether there was such a session.
 */
export function joinSession(): boolean {
  if (currentMemberId || !hasToken() || !storedMemberId()) return false
  startNextSession()
  setSessionMember(storedMemberId())
  return true
}

function restoreKeptRequests(memberId: string) {
  const kept = readKeptRequests()
  const own = kept.filter((one) => one.memberId === memberId)
  if (!own.length) return
  const current = parseRecord(memberStorage.getItem(pendingRequestsKey))
  const requests = Object.assign({}, ...own.map((one) => one.requests), current)
  memberStorage.setItem(pendingRequestsKey, JSON.stringify(requests))
  storeKeptRequests(kept.filter((one) => !own.includes(one)))
}

/**
 * Sets the member of this session, and restores their records. Removes the records of a former member, but not those of
 * a visitor.
 */
export function setSessionMember(memberId: string | number) {
  const id = String(memberId)
  if (id === currentMemberId) return
  // The records belong to the member whose id is in storage: another tab may have signed in another member.
  if (currentMemberId) storeFormerRecords(storedMemberId(), takeMemberRecords())
  currentMemberId = id
  localStorage.setItem(memberIdKey, id)
  // Newer records of another tab must not be overwritten.
  const missing = [...(formerRecords.get(id) ?? [])].filter(([key]) => memberStorage.getItem(key) === null)
  missing.forEach(([key, text]) => memberStorage.setItem(key, text))
  formerRecords.delete(id)
  restoreKeptRequests(id)
  // After a sign-in, only the pending requests of an expired session are kept, not its drafts.
  const expired = formerRecords.get(expiredMemberId)
  if (expired) storeFormerRecords(expiredMemberId, expired)
  expiredMemberId = ''
}

/** Ends the session. After an expiry, the member's drafts are kept until the next sign-in. */
export function endSession({ isExpired = false } = {}) {
  const records = takeMemberRecords()
  if (currentMemberId) {
    storeFormerRecords(currentMemberId, records, isExpired)
    expiredMemberId = isExpired ? currentMemberId : ''
  }
  currentMemberId = ''
  localStorage.removeItem(memberIdKey)
  localStorage.removeItem('lastLoginUsername')
  removeCredentials()
  startNextSession()
}

/**
 * Ends the session and removes everything from storage, except for pending requests: they are restored when the same
 * member signs in again, also after a restart. Returns `false` if storage can't be cleared.
 */
export function clearStorage(): boolean {
  const kept = readKeptRequests()
  const keep = (memberId: string, text: string | null | undefined) => {
    const requests = parseRecord(text) ?? {}
    const until = Date.now() + keepRequestsMs
    if (memberId && Object.keys(requests).length) kept.push({ memberId, requests, until })
  }
  formerRecords.forEach((records, memberId) => keep(memberId, records.get(pendingRequestsKey)))
  keep(storedMemberId(), localStorage.getItem(pendingRequestsKey))
  if (!localStorage.clear()) return false
  if (kept.length) storeKeptRequests(kept)
  endSession()
  expiredMemberId = ''
  formerRecords.clear()
  return true
}
