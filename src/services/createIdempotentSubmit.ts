import { requireSameSession } from '@/base/session'
import { readPending, isInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isSessionOver, isUnauthorized, type ApiResponse } from './response'
import { retryOnce } from './retryOnce'
import type { RequestOptions } from './operation'
import { sendTracked } from './sendTracked'
import { waitForOutcome } from './waitForOutcome'

// Orders, tickets, transfers and cart lines would exist twice if their request was sent twice. After a lost response,
// the only proof that the request arrived is an entry that wasn't there before.

interface Rules<Wish, Now, Before, Found> {
  /** Key in the pending requests. Submits that can't be a correction of one another need different keys. */
  name: string | ((wish: Wish) => string)
  /** Loads the current entries: before sending, and again after a lost response. Retried once. */
  look: (wish: Wish, how: RequestOptions) => Promise<Now>
  /** The part of the entries that has to be stored. */
  keep: (now: Now) => Before
  /** Finds the result of the request among the entries. Throws if they can't tell. */
  find: (now: Now, before: Before, wish: Wish) => Found | undefined
  /** Last check before sending. If it returns a result, nothing is sent: the same was done elsewhere. */
  instead?: (now: Now) => Promise<SubmitResult<Found> | undefined>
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

class Unclear extends Error {}

/** How long after a lost response the request may still arrive, in ms. */
const longestDelay = 10 * 60_000

/**
 * Creates a function that submits something exactly once, also after lost responses, reloads and in other tabs:
 * `const addTicket = createIdempotentSubmit({ name, … })`, then `await addTicket(ticket, () => api.create(ticket))`.
 * Two submits with equal first arguments are the same thing. Show the result with `showSubmitResult`.
 */
export function createIdempotentSubmit<Wish, Now, Before, Found>(rules: Rules<Wish, Now, Before, Found>) {
  interface Doubt {
    wish: Wish
    before: Before
  }
  const look = (wish: Wish) => retryOnce((how) => rules.look(wish, how))
  const findOf = async ({ wish, before }: Doubt) => {
    const now = await look(wish)
    try {
      return rules.find(now, before, wish)
    } catch (reason) {
      throw new Unclear(String(reason))
    }
  }

  /** Polls until the outcome of the request is known. Returns `false` if it had no effect. */
  const settle = (mark: string, doubt: Doubt) =>
    waitForOutcome(mark, async () => {
      try {
        return (await findOf(doubt)) ?? (false as const)
      } catch (reason) {
        if (reason instanceof Unclear && isInFlight(mark)) return false
        throw reason
      }
    })

  const tellDoubt = (mark: string, reason: unknown): SubmitResult<Found> => {
    if (!(reason instanceof Unclear)) return { outcome: 'unknown', reason }
    removePending(mark)
    return { outcome: 'unclear' }
  }

  return async function add(wish: Wish, send: () => Promise<ApiResponse>): Promise<SubmitResult<Found>> {
    const mark = typeof rules.name === 'function' ? rules.name(wish) : rules.name
    const former = readPending<Doubt>(mark)
    const doubt = former?.note
    let earlier: typeof former
    let before: Before
    try {
      const found = doubt ? await settle(mark, doubt) : false
      // The request may have been another tab's, which got its response, removed the record and showed the result.
      earlier = readPending(mark)
      const isThis = JSON.stringify(doubt?.wish) === JSON.stringify(wish)
      if (found !== false && (isThis || earlier)) {
        removePending(mark)
        // After that time an equal submit is a new one.
        const isRetry = isThis && Date.now() < former!.until + longestDelay
        return { outcome: isRetry ? 'added' : 'earlier', found }
      }
      const now = await requireSameSession(look(wish))
      before = rules.keep(now)
      const other = await requireSameSession(retryOnce(async () => rules.instead?.(now)))
      if (other) return other
    } catch (reason) {
      return doubt ? tellDoubt(mark, reason) : { outcome: 'failed', reason }
    }

    const sent: Doubt = { wish, before }
    try {
      const reply = await sendTracked(mark, send, sent)
      if (reply.success) return { outcome: 'added', reply }
      // The error response is about this request, not about an earlier one.
      storePending(mark, earlier)
      // Browsers resend a request if the connection breaks: the error response may belong to the second copy.
      const found = await requireSameSession(findOf(sent).catch(() => undefined))
      return found === undefined ? { outcome: 'refused', reply } : { outcome: 'added', found }
    } catch (reason) {
      if (isUnauthorized(reason)) storePending(mark, earlier)
      if (isSessionOver(reason)) return { outcome: 'failed', reason }
      console.warn(`The answer to a new ${mark} was lost:`, String(reason))
      try {
        const found = await settle(mark, sent)
        if (found === false) {
          storePending(mark, { until: Date.now(), note: sent, keptFor: longestDelay })
          return { outcome: 'failed', reason }
        }
        removePending(mark)
        return { outcome: 'added', found }
      } catch (lookFailure) {
        return tellDoubt(mark, lookFailure)
      }
    }
  }
}

/** How many entries other devices may add meanwhile: lists are loaded with that many extra rows. */
export const roomForOthers = 20

interface ListRules<Wish, Entry, Found> {
  /** Loads the newest entries, newest first; with `isWhole`, all entries in any order. */
  list: (wish: Wish, how: RequestOptions) => Promise<Entry[]>
  isWhole?: boolean
  idOf: (entry: Entry) => unknown
  /** Finds the submitted thing among the new entries. */
  find: (added: Entry[], wish: Wish) => Found | undefined
}

/**
 * Rules for things that appear in a list: `createIdempotentSubmit({ name, ...newEntryRules({ list, idOf, find }) })`.
 */
export const newEntryRules = <Wish, Entry, Found>({
  list,
  isWhole,
  idOf,
  find,
}: ListRules<Wish, Entry, Found>) => ({
  look: list,
  keep: (entries: Entry[]) => entries.map((entry) => String(idOf(entry))),
  find: (entries: Entry[], known: string[], wish: Wish) => {
    const isKnown = (entry: Entry) => known.includes(String(idOf(entry)))
    // Entries below the last known one are old: they moved up from the next page.
    const end = isWhole ? -1 : entries.findLastIndex(isKnown)
    const newer = end < 0 ? entries : entries.slice(0, end)
    const found = find(
      newer.filter((entry) => !isKnown(entry)),
      wish,
    )
    const isCutOff = !isWhole && end < 0 && known.length > 0 && entries.length >= known.length
    if (found === undefined && isCutOff) throw new Error('More have come since than the list shows')
    return found
  },
})
