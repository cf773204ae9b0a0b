import { expectedMemberId, requireSameSession } from '@/base/session'
import { markInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isOutcomeUnknown, isUnauthorized, errorToResponse, type ApiResponse } from './response'

/** Time in ms during which a request may still be processed after the connection was lost. */
const maxProcessingMs = 10_000
/** Time in ms after which a closing browser tab no longer runs code. */
const tabCloseMs = 1000

/**
 * Sends a request that must not be sent twice, and records it in `base/pendingRequests.ts` until its response arrives.
 * After a lost response the record stays, with its `note`: the next attempt, in any tab, checks the outcome first.
 */
export async function sendTracked<Reply extends ApiResponse>(
  keys: string | string[],
  send: () => Promise<Reply>,
  note?: unknown,
): Promise<Reply | ApiResponse> {
  const memberId = expectedMemberId()
  let lostAt: number | undefined
  const sendOnce = async () => {
    try {
      return await send().catch(errorToResponse)
    } catch (failure) {
      if (!isOutcomeUnknown(failure)) throw failure
      lostAt = Date.now()
      // Safari and Firefox: requests fail while the tab is being reloaded. Wait until the tab is gone.
      await new Promise((resolve) => setTimeout(resolve, tabCloseMs))
      throw failure
    }
  }
  markInFlight(keys, note)
  try {
    const reply = await requireSameSession(sendOnce())
    removePending(keys)
    return reply
  } catch (failure) {
    if (isUnauthorized(failure)) removePending(keys)
    // The record is only stored if the same member is signed in, since pending requests are stored per member.
    else if (memberId === expectedMemberId())
      storePending(keys, { until: lostAt ? lostAt + maxProcessingMs : Date.now(), note })
    throw failure
  }
}
