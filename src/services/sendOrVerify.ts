import { isSessionOver, type ApiResponse } from './response'

type Send = () => Promise<ApiResponse>
type Look = () => Promise<boolean>

/** The response of a successful change. */
const done: ApiResponse = { success: true, data: true }

/**
 * Sends a change: `sendOrVerify(() => cancel(order), () => isCancelled(order))`. If its response is lost, `isDone`
 * checks whether it took effect.
 */
export async function sendOrVerify(send: Send, isDone: Look): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSessionOver(error) && (await isDone().catch(() => false))) return done
    throw error
  }
}
