import { isLost, isSessionOver, type ApiResponse } from './envelope'
import type { CallSettings } from './operation'
import { forgetAnswers } from './requestCache'

/**
 * For look-ups on which an order, a form or money depends: `insist((how) => mainApi.queryProducts(query, how))`. Back ends
 * refuse or fail one while they are busy, and that says nothing about what was asked: it counts only when it comes twice,
 * as a reply or thrown.
 */
export async function insist<Answer>(ask: (how: CallSettings) => Promise<Answer>): Promise<Answer> {
  try {
    const answer = await ask({ quiet: true })
    // There is none where the visitor has been led to the sign-in.
    if ((answer as ApiResponse | undefined)?.success !== false) return answer
  } catch (error) {
    // A read whose connection broke has been sent again already.
    if (isLost(error) || isSessionOver(error)) throw error
  }
  // The request cache would give the same refusal.
  forgetAnswers()
  return ask({ reload: true })
}
