import { expectedOwner, inThisSession } from '@/base/session'
import { markSent, removeMark, setMark } from '@/base/underWay'

import { isLost, isSignedOut, orRefusal, type ApiResponse } from './envelope'

/** For so long after its answer was lost a request may still be at work. */
const longestWork = 10_000
/** By then a page that was about to go has gone. */
const lastMoment = 1000

/**
 * Sends what must not go out twice, under its mark (`base/underWay.ts`). Only an answer takes that away. After a lost one
 * it stays, with its note: the next try looks first, in this page or in another one.
 */
export async function sendMarked<Reply extends ApiResponse>(
  names: string | string[],
  send: () => Promise<Reply>,
  note?: unknown,
): Promise<Reply | ApiResponse> {
  const sender = expectedOwner()
  let lostAt: number | undefined
  const answer = async () => {
    try {
      return await send().catch(orRefusal)
    } catch (failure) {
      if (!isLost(failure)) throw failure
      lostAt = Date.now()
      // Safari and Firefox tell a page that its requests have failed when it is only being loaded anew. The mark is left
      // to the next page as it is: nobody knows better than that the request has been sent.
      await new Promise((goOn) => setTimeout(goOn, lastMoment))
      throw failure
    }
  }
  markSent(names, note)
  try {
    const reply = await inThisSession(answer())
    removeMark(names)
    return reply
  } catch (failure) {
    if (isSignedOut(failure)) removeMark(names)
    // Another member has marks of his own.
    else if (sender === expectedOwner())
      setMark(names, { until: lostAt ? lostAt + longestWork : Date.now(), note })
    throw failure
  }
}
