import { isSessionOver, type ApiResponse } from './response'

type Send = () => Promise<ApiResponse>
type Look = () => Promise<boolean>

/** As the back end answers a change that has worked. */
const done: ApiResponse = { success: true, data: true }

/**
 * Sends a change: `sendOrVerify(() => cancel(order), () => isCancelled(order))`. Where its answer gets lost, `isDone`
 * looks whether it took effect; then it has worked, and nobody reads of a failure.
 */
export async function sendOrVerify(send: Send, isDone: Look): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSessionOver(error) && (await isDone().catch(() => false))) return done
    throw error
  }
}
