import { isSignedOut, type ApiResponse } from './envelope'

type Send = () => Promise<ApiResponse>
type Look = () => Promise<boolean>

/** As the back end answers a change that has worked. */
const done: ApiResponse = { success: true, data: true }

/**
 * Sends a change: `sendOrLook(() => cancel(order), () => isCancelled(order))`. Where its answer gets lost, `isDone`
 * looks whether it took effect; then it has worked, and nobody reads of a failure.
 */
export async function sendOrLook(send: Send, isDone: Look): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSignedOut(error) && (await isDone().catch(() => false))) return done
    throw error
  }
}

/**
 * The same for what must not arrive twice: `await sendOnce(() => create(entry), () => isThere(entry))`. After a try of
 * which nobody knows what became, the next one looks before it sends.
 */
export function createSendOnce() {
  let isInDoubt = false

  return async (send: Send, isThere: Look): Promise<ApiResponse> => {
    if (isInDoubt && (await isThere())) {
      isInDoubt = false
      return done
    }
    try {
      const reply = await sendOrLook(send, isThere)
      isInDoubt = false
      return reply
    } catch (error) {
      isInDoubt ||= !isSignedOut(error)
      throw error
    }
  }
}
