import { isSignedOut, type ApiResponse } from './envelope'

/**
 * Sends a change: `sendOrLook(() => cancel(order), () => isCancelled(order))`. Where its answer gets lost, `isDone`
 * looks whether it took effect; then it has worked, and nobody reads of a failure.
 */
export async function sendOrLook(
  send: () => Promise<ApiResponse>,
  isDone: () => Promise<boolean>,
): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSignedOut(error) && (await isDone().catch(() => false))) return { success: true, data: true }
    throw error
  }
}
