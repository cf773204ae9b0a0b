import { parseRecord } from './json'
import { expectedMemberStorage } from './session'
import { pendingRequestsKey } from './storageKeys'

// Requests that would cost the member money if they were sent twice: payments, orders, transfers. Each is recorded in
// storage until its outcome is known. After a reload, on a reopened screen and in other browser tabs, the app finds the
// record and checks the outcome before it sends the same request again.

interface PendingRequest<Note = unknown> {
  /** Timestamp until which the request may be in flight: before that, it can still take effect. */
  until: number
  /** Data by which a later check recognises the effect of the request. */
  note?: Note
  /** How long to keep the record after `until`, in ms. Default: a day. */
  keptFor?: number
}

/** Timeout of requests in the request layer, in ms. */
const longestRequest = 60_000
/** After a day nobody retries the request, and no other tab still shows data from before it. */
const longestMark = 24 * 60 * 60 * 1000
const lookAgain = 2000

type Marks = Record<string, PendingRequest | undefined>

function readMarks(): Marks {
  const marks = parseRecord<Marks>(expectedMemberStorage().getItem(pendingRequestsKey)) ?? {}
  const isKept = ({ until, keptFor = longestMark }: PendingRequest) => Date.now() < until + keptFor
  return Object.fromEntries(Object.entries(marks).filter(([, mark]) => mark && isKept(mark)))
}

/** Replaces the records of these requests. `undefined` removes them: their outcome is known. */
export function storePending(names: string | string[], mark: PendingRequest | undefined) {
  const own = Object.fromEntries([names].flat().map((name) => [name, mark]))
  expectedMemberStorage().setItem(pendingRequestsKey, JSON.stringify({ ...readMarks(), ...own }))
}

export const markInFlight = (names: string | string[], note?: unknown) =>
  storePending(names, { until: Date.now() + longestRequest, note })

export const removePending = (names: string | string[]) => storePending(names, undefined)

export function readPending<Note>(name: string) {
  const mark = readMarks()[name] as PendingRequest<Note> | undefined
  // No request takes that long: the device's clock was set back, so the request is over.
  return mark && mark.until > Date.now() + longestRequest ? { ...mark, until: 0 } : mark
}

/** Returns the keys of all pending requests that begin with `start`. */
export const findPendingKeys = (start: string) =>
  Object.keys(readMarks()).filter((name) => name.startsWith(start))

/** Whether the request was in flight at the time `since`, or later. */
export const wasInFlight = (name: string, since: number) => since < (readPending(name)?.until ?? 0)

export const isInFlight = (name: string) => wasInFlight(name, Date.now())

export const isAnyInFlight = () => Object.keys(readMarks()).some(isInFlight)

/**
 * Checks for the effect of a request, and polls while it is in flight. Returns the first result that isn't `false`, or
 * `false` if the request had no effect.
 *
 * A `false` only counts if the request was not in flight during the check, in this tab or another one: it may have
 * taken effect right after the back end responded.
 */
export async function pollWhileInFlight<Found>(name: string, look: () => Promise<Found>): Promise<Found> {
  for (;;) {
    const askedAt = Date.now()
    const mayStillCome = isInFlight(name)
    const found = await look()
    if (found !== false || !(mayStillCome || wasInFlight(name, askedAt))) return found
    const rest = (readPending(name)?.until ?? 0) - Date.now()
    await new Promise((goOn) => setTimeout(goOn, Math.min(lookAgain, Math.max(0, rest))))
  }
}
