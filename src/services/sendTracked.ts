import { expectedMemberId, requireSameSession } from '@/base/session'
import { markInFlight, removePending, storePending } from '@/base/pendingRequests'

import { isOutcomeUnknown, isUnauthorized, errorToResponse, type ApiResponse } from './response'

/** For so long after its answer was lost a request may still be at work. */
const longestWork = 10_000
/** By then a page that was about to go has gone. */
const lastMoment = 1000

/**
 * Sends what must not go out twice, under its mark (`base/pendingRequests.ts`). Only an answer takes that away. After a lost one
 * it stays, with its note: the next try looks first, in this page or in another one.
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
      // Safari and Firefox tell a page that its requests have failed when it is only being loaded anew. The mark is left
      // to the next page as it is: nobody knows better than that the request has been sent.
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
    // Another member has marks of his own.
    else if (sender === expectedMemberId())
      storePending(names, { until: lostAt ? lostAt + longestWork : Date.now(), note })
    throw failure
  }
}
