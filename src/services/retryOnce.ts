import { isOutcomeUnknown, isSessionOver, type ApiResponse } from './response'
import type { RequestOptions } from './operation'
import { invalidateCache } from './requestCache'

/**
 * For look-ups on which an order, a form or money depends: `insist((how) => mainApi.queryProducts(query, how))`. Back ends
 * refuse or fail one while they are busy, and that says nothing about what was asked: it counts only when it comes twice,
 * as a reply or thrown.
 */
export async function retryOnce<Answer>(ask: (how: RequestOptions) => Promise<Answer>): Promise<Answer> {
  try {
    const answer = await ask({ quiet: true })
    // There is none where the visitor has been led to the sign-in.
    if ((answer as ApiResponse | undefined)?.success !== false) return answer
  } catch (error) {
    // A read whose connection broke has been sent again already.
    if (isOutcomeUnknown(error) || isSessionOver(error)) throw error
  }
  // The request cache would give the same refusal.
  invalidateCache()
  return ask({ reload: true })
}
