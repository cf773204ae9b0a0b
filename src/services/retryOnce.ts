import { isOutcomeUnknown, isSessionOver, type ApiResponse } from './response'
import type { RequestOptions } from './operation'
import { invalidateCache } from './requestCache'

/**
 * Loads data on which money or an order depends, and retries once: `retryOnce((options) => mainApi.queryProducts(query,
 * options))`. A busy back end returns errors that say nothing about the data.
 */
export async function retryOnce<Result>(load: (options: RequestOptions) => Promise<Result>): Promise<Result> {
  try {
    const result = await load({ quiet: true })
    // The result is `undefined` if the request has opened the sign-in screen.
    if ((result as ApiResponse | undefined)?.success !== false) return result
  } catch (error) {
    // The request layer has already retried reads whose response was lost.
    if (isOutcomeUnknown(error) || isSessionOver(error)) throw error
  }
  // Clears the request cache, which would return the same error.
  invalidateCache()
  return load({ reload: true })
}
