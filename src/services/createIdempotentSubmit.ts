import { requireSameSession } from '@/base/session'
import { readPending, isInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isSessionOver, isUnauthorized, type ApiResponse } from './response'
import { retryOnce } from './retryOnce'
import type { RequestOptions } from './operation'
import { sendTracked } from './sendTracked'
import { waitForOutcome } from './waitForOutcome'

// Orders, tickets, transfers and cart lines would exist twice if their request was sent twice.
// After a lost response, the only proof that the request arrived is a new entry in the list.

interface Rules<Input, Current, Before, Found> {
  /** Key in the pending requests. Use different keys for submits that are independent of each other. */
  key: string | ((input: Input) => string)
  /** Loads the current entries, before the request is sent and again after a lost response. Retried once. */
  load: (input: Input, options: RequestOptions) => Promise<Current>
  /** Returns the part of the entries that is stored with the pending request, to recognise new entries later. */
  toSnapshot: (current: Current) => Before
  /** Finds the result of the request among the entries. Throws if the entries don't show whether there is one. */
  find: (current: Current, before: Before, input: Input) => Found | undefined
  /**
   * Last check before the request is sent. If it returns a result, nothing is sent: another device or tab has done the
   * same.
   */
  beforeSend?: (current: Current) => Promise<SubmitResult<Found> | undefined>
}

export type SubmitResult<Found = unknown> =
  /** The entry exists: `reply` confirms it, or it was `found` after a lost response. */
  | { outcome: 'added'; reply?: ApiResponse; found?: Found }
  | { outcome: 'refused'; reply: ApiResponse }
  /** Nothing was sent, or the request has had no effect yet. The next submit checks again. */
  | { outcome: 'failed'; reason: unknown }
  /** The outcome is unknown. The next submit checks it first. */
  | { outcome: 'unknown'; reason: unknown }
  /**
   * The entries don't show whether the request arrived. The member has to check; the next submit is sent without a
   * check.
   */
  | { outcome: 'unclear' }
  /** An earlier, different submit has worked after all. The current one was not sent. */
  | { outcome: 'earlier'; found: Found }

class UnclearError extends Error {}

/** Time in ms during which a request may still arrive after its response was lost. */
const maxDelayMs = 10 * 60_000

/**
 * Creates a function that submits something exactly once, also after lost responses, reloads and in other tabs: `const
 * addTicket = createIdempotentSubmit({ key, … })`, then `await addTicket(ticket, () => api.create(ticket))`. Submits
 * with equal first arguments count as retries. Show the result with `showSubmitResult`.
 */
export function createIdempotentSubmit<Input, Current, Before, Found>(
  rules: Rules<Input, Current, Before, Found>,
) {
  /** Attempts are stored on devices: don't rename their fields. */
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
      // If the record is gone, the request was sent by another tab, which got the response and showed the result.
      earlier = readPending(key)
      const isSameInput = JSON.stringify(attempt?.wish) === JSON.stringify(input)
      if (found !== false && (isSameInput || earlier)) {
        removePending(key)
        // After `maxDelayMs`, an equal submit is a new one and not a retry.
        const isRetry = isSameInput && Date.now() < former!.until + maxDelayMs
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
      // The error response belongs to this request, so the record of an earlier request is restored.
      storePending(key, earlier)
      // Browsers resend a request if the connection breaks: the first copy may have worked in spite of the error.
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

/** Number of extra rows to load from a list, since other devices may add entries meanwhile. */
export const extraRows = 20

interface ListRules<Input, Entry, Found> {
  /** Loads the newest entries, newest first. With `isWhole`, loads all entries in any order. */
  list: (input: Input, options: RequestOptions) => Promise<Entry[]>
  isWhole?: boolean
  idOf: (entry: Entry) => unknown
  /** Finds the submitted entry among the new ones. */
  find: (added: Entry[], input: Input) => Found | undefined
}

/** Rules for entries of a list: `createIdempotentSubmit({ key, ...newEntryRules({ list, idOf, find }) })`. */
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
    // Entries below the last known entry are old: they moved up from the next page of the list.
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
