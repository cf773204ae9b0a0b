import { parseRecord } from './json'
import { expectedMemberStorage } from './session'
import { pendingRequestsKey } from './storageKeys'

// Requests that would cost the member money if they were sent twice: payments, orders, transfers.
// Each request is recorded in storage until its outcome is known.
// After a reload or in another browser tab, the app checks the outcome before it sends the same request again.

interface PendingRequest<Note = unknown> {
  /** Timestamp until which the request may be in flight, and may still take effect. */
  until: number
  /** Data by which a later check recognises the effect of the request. */
  note?: Note
  /** How long to keep the record after `until`, in ms. Default: a day. */
  keptFor?: number
}

/** Timeout of requests in the request layer, in ms. */
const requestTimeoutMs = 60_000
/** After a day nobody retries the request, and no browser tab still shows data from before the request. */
const defaultKeepMs = 24 * 60 * 60 * 1000
const pollIntervalMs = 2000

type PendingRequests = Record<string, PendingRequest | undefined>

function readRequests(): PendingRequests {
  const requests = parseRecord<PendingRequests>(expectedMemberStorage().getItem(pendingRequestsKey)) ?? {}
  const isKept = ({ until, keptFor = defaultKeepMs }: PendingRequest) => Date.now() < until + keptFor
  return Object.fromEntries(Object.entries(requests).filter(([, request]) => request && isKept(request)))
}

/** Replaces the records of pending requests. Pass `undefined` to remove them once their outcome is known. */
export function storePending(keys: string | string[], request: PendingRequest | undefined) {
  const changes = Object.fromEntries([keys].flat().map((key) => [key, request]))
  expectedMemberStorage().setItem(pendingRequestsKey, JSON.stringify({ ...readRequests(), ...changes }))
}

export const markInFlight = (keys: string | string[], note?: unknown) =>
  storePending(keys, { until: Date.now() + requestTimeoutMs, note })

export const removePending = (keys: string | string[]) => storePending(keys, undefined)

export function readPending<Note>(key: string) {
  const request = readRequests()[key] as PendingRequest<Note> | undefined
  // `until` is further away than any request lasts: the device's clock was set back, so the request is over.
  return request && request.until > Date.now() + requestTimeoutMs ? { ...request, until: 0 } : request
}

/** Returns the keys of all pending requests that begin with `prefix`. */
export const findPendingKeys = (prefix: string) =>
  Object.keys(readRequests()).filter((key) => key.startsWith(prefix))

/** Whether the request was in flight at the time `since`, or later. */
export const wasInFlight = (key: string, since: number) => since < (readPending(key)?.until ?? 0)

export const isInFlight = (key: string) => wasInFlight(key, Date.now())

export const isAnyInFlight = () => Object.keys(readRequests()).some(isInFlight)

/**
 * Checks for the effect of a request, and polls while the request is in flight. Returns the first result that isn't
 * `false`, or `false` if the request had no effect.
 * If the request was in flight during a check that returned `false`, checks again: the request may have taken effect
 * right after the back end responded.
 */
export async function pollWhileInFlight<Found>(key: string, check: () => Promise<Found>): Promise<Found> {
  for (;;) {
    const checkedAt = Date.now()
    const wasPending = isInFlight(key)
    const found = await check()
    if (found !== false || !(wasPending || wasInFlight(key, checkedAt))) return found
    const remainingMs = (readPending(key)?.until ?? 0) - Date.now()
    await new Promise((resolve) => setTimeout(resolve, Math.min(pollIntervalMs, Math.max(0, remainingMs))))
  }
}
