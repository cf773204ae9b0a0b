import { expectedMemberId, requireSameSession } from '@/base/session'
import { markInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isOutcomeUnknown, isUnauthorized, errorToResponse, type ApiResponse } from './response'

/** How long a request may still be processed after the connection was lost, in ms. */
const longestWork = 10_000
/** Time in ms after which a closing browser tab no longer runs code. */
const lastMoment = 1000

/**
 * Sends a request that must not be sent twice, and records it in `base/pendingRequests.ts` until its response arrives.
 * After a lost response the record stays, with its `note`: the next attempt, in any tab, checks the outcome first.
 */
export async function sendTracked<Reply extends ApiResponse>(
  names: string | string[],
  send: () => Promise<Reply>,
  note?: unknown,
): Promise<Reply | ApiResponse> {
  const sender = expectedMemberId()
  let lostAt: number | undefined
  const answer = async () => {
    try {
      return await send().catch(errorToResponse)
    } catch (failure) {
      if (!isOutcomeUnknown(failure)) throw failure
      lostAt = Date.now()
      // Safari and Firefox: requests fail while the tab is being reloaded. Wait until the tab is gone, so that the
      // record still says "in flight" for the reloaded app.
      await new Promise((goOn) => setTimeout(goOn, lastMoment))
      throw failure
    }
  }
  markInFlight(names, note)
  try {
    const reply = await requireSameSession(answer())
    removePending(names)
    return reply
  } catch (failure) {
    if (isUnauthorized(failure)) removePending(names)
    // Pending requests are stored per member.
    else if (sender === expectedMemberId())
      storePending(names, { until: lostAt ? lostAt + longestWork : Date.now(), note })
    throw failure
  }
}
