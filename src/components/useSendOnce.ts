import { useRef } from 'react'

import { isSignedOut, type ApiResponse } from '@/services/envelope'

/**
 * Sends what is to arrive once: `await sendOnce(() => create(entry), () => isThere(entry))`. Where the answer gets
 * lost, `isThere` looks for the entry, and where that fails, too, the next try looks before it sends.
 */
export function useSendOnce() {
  const isInDoubt = useRef(false)

  return async (send: () => Promise<ApiResponse>, isThere: () => Promise<boolean>): Promise<ApiResponse> => {
    const arrived = async () => {
      const found = await isThere()
      if (found) isInDoubt.current = false
      return found
    }
    if (isInDoubt.current && (await arrived())) return { success: true }
    try {
      const reply = await send()
      isInDoubt.current = false
      return reply
    } catch (error) {
      if (isSignedOut(error)) throw error
      isInDoubt.current = true
      if (await arrived().catch(() => false)) return { success: true }
      throw error
    }
  }
}
