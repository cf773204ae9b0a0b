import { timeLeft } from '@/base/timeLeft'

import { fetchPageDesign } from './customerLayoutCache'

const prefetched = new Map<string, { response: ReturnType<typeof fetchPageDesign>; startedAt: number }>()
const maxAgeMs = 10_000

/** Prefetches the design of a page that is about to open. `usePageDesign` uses the response. */
export function prefetchPageDesign(url: string) {
  const entry = prefetched.get(url)
  if (entry && timeLeft(maxAgeMs, entry.startedAt)) return entry.response
  const response = fetchPageDesign({ url })
  prefetched.set(url, { response, startedAt: Date.now() })
  // After an error, `usePageDesign` sends its own request.
  response.catch(() => prefetched.delete(url))
  return response
}

/** Returns the prefetched response and removes it. `undefined` if there is no response or if it is too old. */
export function takePrefetchedDesign(url: string) {
  const entry = prefetched.get(url)
  prefetched.delete(url)
  return entry && timeLeft(maxAgeMs, entry.startedAt) ? entry.response : undefined
}
