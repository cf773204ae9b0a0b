import { isSignedOut, type ApiResponse } from './envelope'

/**
 * Sends what is to arrive once: `await sendOnce(() => create(entry), () => isThere(entry))`. Where the answer gets
 * lost, `isThere` looks for the entry, and where that fails, too, the next try looks before it sends.
 */
export function createSendOnce() {
  let isInDoubt = false

  return async (send: () => Promise<ApiResponse>, isThere: () => Promise<boolean>): Promise<ApiResponse> => {
    const hasArrived = async () => {
      const found = await isThere()
      if (found) isInDoubt = false
      return found
    }
    if (isInDoubt && (await hasArrived())) return { success: true }
    try {
      const reply = await send()
      isInDoubt = false
      return reply
    } catch (error) {
      if (isSignedOut(error)) throw error
      isInDoubt = true
      if (await hasArrived().catch(() => false)) return { success: true }
      throw error
    }
  }
}
