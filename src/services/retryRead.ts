import { createSessionCheck } from '@/base/session'

import { isOutcomeUnknown } from './response'

/**
 * Sends a request, and sends a read again once after a lost connection. Not after a timeout: a slow back end would only
 * get slower. If both attempts fail, rejects with the first error.
 */
export async function retryRead<Reply>(
  isRead: boolean | undefined,
  send: () => Promise<Reply>,
): Promise<Reply> {
  const isSameSession = createSessionCheck()
  try {
    return await send()
  } catch (failure) {
    if (!isRead || !isOutcomeUnknown(failure) || failure.timedOut || !isSameSession()) throw failure
    return send().catch((second) => {
      console.warn('An error occurred while retrying:', String(second))
      throw failure
    })
  }
}
