import { requireSameSession } from '@/base/session'
import { readPending, isInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isSessionOver, isUnauthorized, type ApiResponse } from './response'
import { retryOnce } from './retryOnce'
import type { RequestOptions } from './operation'
import { sendTracked } from './sendTracked'
import { waitForOutcome } from './waitForOutcome'

// What adds something (an order, a ticket, a movement of money, a line in the cart) would be there twice if it was sent
// twice. After a lost answer only one thing tells whether it has arrived: what was not there before it was sent.

interface Rules<Wish, Now, Before, Found> {
  /** Its mark in storage. Wishes that cannot be a correction of one another have names of their own. */
  name: string | ((wish: Wish) => string)
  /** What is there: asked before sending, and again after a lost answer. Rejects when it cannot be had, and is insisted on. */
  look: (wish: Wish, how: RequestOptions) => Promise<Now>
  /** As much of that as has to be remembered. */
  keep: (now: Now) => Before
  /** What has come of the wish since; throws where that does not tell. */
  find: (now: Now, before: Before, wish: Wish) => Found | undefined
  /** Asked last of all: an outcome where the same has been done elsewhere meanwhile, and then nothing is sent. */
  instead?: (now: Now) => Promise<SubmitResult<Found> | undefined>
}

export type SubmitResult<Found = unknown> =
  /** It is there: the `reply` says so, or it was `found` after a lost one. */
  | { outcome: 'added'; reply?: ApiResponse; found?: Found }
  | { outcome: 'refused'; reply: ApiResponse }
  /** Nothing was sent, or nothing has come of it so far. What may still arrive is looked for by the next try. */
  | { outcome: 'failed'; reason: unknown }
  /** Nobody knows yet; the next try looks first. */
  | { outcome: 'unknown'; reason: unknown }
  /** What is there does not tell, and never will. The member looks at it and decides: the next try is sent. */
  | { outcome: 'unclear' }
  /** A former try, of something else, has worked after all; this one was not sent. */
  | { outcome: 'earlier'; found: Found }

class Unclear extends Error {}

/** What was not there after a lost answer may have been held up on its way, but no longer than that. */
const longestDelay = 10 * 60_000

/**
 * Adds each thing once, whatever becomes of the answers, also after a reload and in another tab:
 * `const addTicket = createIdempotentSubmit({ name, … })`, then `await addTicket(wish, () => api.create(…))`. The wish is all
 * that tells one addition from another. It ends with the session of the member who had it. `showSubmitResult` has the words
 * for what became of it.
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

  /** What has come of it; false when nothing has. */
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
      // Another tab that has heard the answer itself leaves no mark, and has told of it.
      earlier = readPending(mark)
      const isThis = JSON.stringify(doubt?.wish) === JSON.stringify(wish)
      if (found !== false && (isThis || earlier)) {
        removePending(mark)
        // Who asks for the same so much later wants another one.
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
      // A refusal says nothing about an earlier try.
      storePending(mark, earlier)
      // Browsers repeat a request whose connection broke: the refusal may be that of the second one.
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

/** So many entries may have come since, from another device: a list is asked for them beside those of the wish. */
export const roomForOthers = 20

interface ListRules<Wish, Entry, Found> {
  /** The newest entries, these first; or all there are, in any order, where it `isWhole`. */
  list: (wish: Wish, how: RequestOptions) => Promise<Entry[]>
  isWhole?: boolean
  idOf: (entry: Entry) => unknown
  /** Looks for the wish among entries that were not there before. */
  find: (added: Entry[], wish: Wish) => Found | undefined
}

/** `createIdempotentSubmit({ name, ...newEntryRules({ list, idOf, find }) })`: for what a list of the back end shows. */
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
    // What follows the last known one has moved up from the next page.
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
