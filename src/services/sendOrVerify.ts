import { isSessionOver, type ApiResponse } from './response'

type Send = () => Promise<ApiResponse>
type Check = () => Promise<boolean>

/** The response of a successful change. */
const successResponse: ApiResponse = { success: true, data: true }

/**
 * Sends a change: `sendOrVerify(() => cancel(order), () => isCancelled(order))`. If its response is lost, `isDone`
 * checks whether it took effect.
 */
export async function sendOrVerify(send: Send, isDone: Check): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSessionOver(error) && (await isDone().catch(() => false))) return successResponse
    throw error
  }
}
