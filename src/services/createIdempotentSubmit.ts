import { requireSameSession } from '@/base/session'
import { readPending, isInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isSessionOver, isUnauthorized, type ApiResponse } from './response'
import { retryOnce } from './retryOnce'
import type { RequestOptions } from './operation'
import { sendTracked } from './sendTracked'
import { waitForOutcome } from './waitForOutcome'

// Orders, tickets, transfers and cart lines would exist twice if their request was sent twice. After a lost response,
// the only proof that the request arrived is an entry that wasn't there before.

interface Rules<Input, Current, Before, Found> {
  /** Key in the pending requests. Submits that can't be a correction of one another need different keys. */
  key: string | ((input: Input) => string)
  /** Loads the current entries: before sending, and again after a lost response. Retried once. */
  load: (input: Input, options: RequestOptions) => Promise<Current>
  /** The part of the entries that has to be stored. */
  toSnapshot: (current: Current) => Before
  /** Finds the result of the request among the entries. Throws if they can't tell. */
  find: (current: Current, before: Before, input: Input) => Found | undefined
  /** Last check before sending. If it returns a result, nothing is sent: the same was done elsewhere. */
  beforeSend?: (current: Current) => Promise<SubmitResult<Found> | undefined>
}

export type SubmitResult<Found = unknown> =
  /** The thing exists: `reply` confirms it, or it was `found` after a lost response. */
  | { outcome: 'added'; reply?: ApiResponse; found?: Found }
  | { outcome: 'refused'; reply: ApiResponse }
  /** Nothing was sent, or the request has had no effect so far. The next submit checks again. */
  | { outcome: 'failed'; reason: unknown }
  /** The outcome is unknown. The next submit checks first. */
  | { outcome: 'unknown'; reason: unknown }
  /** The entries can't tell whether the request arrived. The member has to look; the next submit is sent. */
  | { outcome: 'unclear' }
  /** An earlier, different submit turned out to have worked; this one was not sent. */
  | { outcome: 'earlier'; found: Found }

class UnclearError extends Error {}

/** How long after a lost response the request may still arrive, in ms. */
const maxDelayMs = 10 * 60_000

/**
 * Creates a function that submits something exactly once, also after lost responses, reloads and in other tabs:
 * `const addTicket = createIdempotentSubmit({ key, … })`, then `await addTicket(ticket, () => api.create(ticket))`.
 * Two submits with equal first arguments are the same thing. Show the result with `showSubmitResult`.
 */
export function createIdempotentSubmit<Input, Current, Before, Found>(
  rules: Rules<Input, Current, Before, Found>,
) {
  /** Stored on devices: don't rename its fields. */
  interface Attempt {
    wish: Input
    before: Before
  }
  const load = (input: Input) => retryOnce((options) => rules.load(input, options))
  const findOf = async ({ wish: input, before }: Attempt) => {
    const current = await load(input)
    try {
      return rules.find(current, before, input)
    } catch (reason) {
      throw new UnclearError(String(reason))
    }
  }

  /** Polls until the outcome of the request is known. Returns `false` if it had no effect. */
  const settle = (key: string, attempt: Attempt) =>
    waitForOutcome(key, async () => {
      try {
        return (await findOf(attempt)) ?? (false as const)
      } catch (reason) {
        if (reason instanceof UnclearError && isInFlight(key)) return false
        throw reason
      }
    })

  const unknownOutcome = (key: string, reason: unknown): SubmitResult<Found> => {
    if (!(reason instanceof UnclearError)) return { outcome: 'unknown', reason }
    removePending(key)
    return { outcome: 'unclear' }
  }

  return async function add(input: Input, send: () => Promise<ApiResponse>): Promise<SubmitResult<Found>> {
    const key = typeof rules.key === 'function' ? rules.key(input) : rules.key
    const former = readPending<Attempt>(key)
    const attempt = former?.note
    let earlier: typeof former
    let before: Before
    try {
      const found = attempt ? await settle(key, attempt) : false
      // The request may have been another tab's, which got its response, removed the record and showed the result.
      earlier = readPending(key)
      const isThis = JSON.stringify(attempt?.wish) === JSON.stringify(input)
      if (found !== false && (isThis || earlier)) {
        removePending(key)
        // After that time an equal submit is a new one.
        const isRetry = isThis && Date.now() < former!.until + maxDelayMs
        return { outcome: isRetry ? 'added' : 'earlier', found }
      }
      const current = await requireSameSession(load(input))
      before = rules.toSnapshot(current)
      const other = await requireSameSession(retryOnce(async () => rules.beforeSend?.(current)))
      if (other) return other
    } catch (reason) {
      return attempt ? unknownOutcome(key, reason) : { outcome: 'failed', reason }
    }

    const sent: Attempt = { wish: input, before }
    try {
      const reply = await sendTracked(key, send, sent)
      if (reply.success) return { outcome: 'added', reply }
      // The error response is about this request, not about an earlier one.
      storePending(key, earlier)
      // Browsers resend a request if the connection breaks: the error response may belong to the second copy.
      const found = await requireSameSession(findOf(sent).catch(() => undefined))
      return found === undefined ? { outcome: 'refused', reply } : { outcome: 'added', found }
    } catch (reason) {
      if (isUnauthorized(reason)) storePending(key, earlier)
      if (isSessionOver(reason)) return { outcome: 'failed', reason }
      console.warn(`Lost the response to a new ${key}:`, String(reason))
      try {
        const found = await settle(key, sent)
        if (found === false) {
          storePending(key, { until: Date.now(), note: sent, keptFor: maxDelayMs })
          return { outcome: 'failed', reason }
        }
        removePending(key)
        return { outcome: 'added', found }
      } catch (checkError) {
        return unknownOutcome(key, checkError)
      }
    }
  }
}

/** How many entries other devices may add meanwhile: lists are loaded with that many extra rows. */
export const roomForOthers = 20

interface ListRules<Input, Entry, Found> {
  /** Loads the newest entries, newest first; with `isWhole`, all entries in any order. */
  list: (input: Input, options: RequestOptions) => Promise<Entry[]>
  isWhole?: boolean
  idOf: (entry: Entry) => unknown
  /** Finds the submitted thing among the new entries. */
  find: (added: Entry[], input: Input) => Found | undefined
}

/**
 * Rules for things that appear in a list: `createIdempotentSubmit({ key, ...newEntryRules({ list, idOf, find }) })`.
 */
export const newEntryRules = <Input, Entry, Found>({
  list,
  isWhole,
  idOf,
  find,
}: ListRules<Input, Entry, Found>) => ({
  load: list,
  toSnapshot: (entries: Entry[]) => entries.map((entry) => String(idOf(entry))),
  find: (entries: Entry[], known: string[], input: Input) => {
    const isKnown = (entry: Entry) => known.includes(String(idOf(entry)))
    // Entries below the last known one are old: they moved up from the next page.
    const end = isWhole ? -1 : entries.findLastIndex(isKnown)
    const newer = end < 0 ? entries : entries.slice(0, end)
    const found = find(
      newer.filter((entry) => !isKnown(entry)),
      input,
    )
    const isCutOff = !isWhole && end < 0 && known.length > 0 && entries.length >= known.length
    if (found === undefined && isCutOff) throw new Error('More new entries than the list shows')
    return found
  },
})
