import { parseRecord } from './json'
import { expectedMemberStorage } from './session'
import { pendingRequestsKey } from './storageKeys'

// Requests of which a second one would cost the member money: payments, orders, transfers. Each has a mark from its
// sending until it is known what has become of it. The marks lie in storage: a page that was reloaded meanwhile, a
// screen that was left and opened again, and another tab find them there and look before they send the same.

interface PendingRequest<Note = unknown> {
  /** Until then the request may be at work, and nobody can rely on what the back end tells of it. */
  until: number
  /** By which a later look knows whether it took effect. */
  note?: Note
  /** For so long after that somebody may still ask; else a day. */
  keptFor?: number
}

/** For so long the request layer waits for an answer. */
const longestRequest = 60_000
/** After that nobody comes back for it, and no other tab shows what it loaded before. */
const longestMark = 24 * 60 * 60 * 1000
const lookAgain = 2000

type Marks = Record<string, PendingRequest | undefined>

function readMarks(): Marks {
  const marks = parseRecord<Marks>(expectedMemberStorage().getItem(pendingRequestsKey)) ?? {}
  const isKept = ({ until, keptFor = longestMark }: PendingRequest) => Date.now() < until + keptFor
  return Object.fromEntries(Object.entries(marks).filter(([, mark]) => mark && isKept(mark)))
}

/** In place of what was known of these requests; without a mark they are settled. */
export function storePending(names: string | string[], mark: PendingRequest | undefined) {
  const own = Object.fromEntries([names].flat().map((name) => [name, mark]))
  expectedMemberStorage().setItem(pendingRequestsKey, JSON.stringify({ ...readMarks(), ...own }))
}

export const markInFlight = (names: string | string[], note?: unknown) =>
  storePending(names, { until: Date.now() + longestRequest, note })

export const removePending = (names: string | string[]) => storePending(names, undefined)

export function readPending<Note>(name: string) {
  const mark = readMarks()[name] as PendingRequest<Note> | undefined
  // No request takes that long: the device has put its clock back since.
  return mark && mark.until > Date.now() + longestRequest ? { ...mark, until: 0 } : mark
}

/** The names of all marks that begin like that. */
export const findPendingKeys = (start: string) =>
  Object.keys(readMarks()).filter((name) => name.startsWith(start))

/** Whether such a request has been at work at that moment, or since. */
export const wasInFlight = (name: string, since: number) => since < (readPending(name)?.until ?? 0)

export const isInFlight = (name: string) => wasInFlight(name, Date.now())

export const isAnyInFlight = () => Object.keys(readMarks()).some(isInFlight)

/**
 * Looks at once, and again while the request is on its way and nothing has come of it. An answer may be from before a
 * request that another tab has sent since the look was asked for.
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
