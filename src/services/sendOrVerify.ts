import { isSessionOver, type ApiResponse } from './response'

type Send = () => Promise<ApiResponse>
type Check = () => Promise<boolean>

/** Returned if the response is lost, but the change took effect. */
const successResponse: ApiResponse = { success: true, data: true }

/**
 * Sends a change, and checks with `isDone` whether it took effect if the response is lost: `sendOrVerify(() =>
 * cancel(order), () => isCancelled(order))`.
 */
export async function sendOrVerify(send: Send, isDone: Check): Promise<ApiResponse> {
  try {
    return await send()
  } catch (error) {
    if (!isSessionOver(error) && (await isDone().catch(() => false))) return successResponse
    throw error
  }
}
