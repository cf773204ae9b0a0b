import { timeLeft } from '@/base/timeLeft'

import { fetchPageDesign } from './customerLayoutCache'

const ahead = new Map<string, { answer: ReturnType<typeof fetchPageDesign>; askedAt: number }>()
const longestAhead = 10_000

/** Prefetches the design of a page that is about to open. `usePageDesign` takes over the response. */
export function prefetchPageDesign(url: string) {
  const known = ahead.get(url)
  if (known && timeLeft(longestAhead, known.askedAt)) return known.answer
  const answer = fetchPageDesign({ url })
  ahead.set(url, { answer, askedAt: Date.now() })
  // `usePageDesign` then sends its own request and handles the error.
  answer.catch(() => ahead.delete(url))
  return answer
}

/** Returns the prefetched response and removes it. `undefined` if there is none or if it is too old. */
export function takePrefetchedDesign(url: string) {
  const known = ahead.get(url)
  ahead.delete(url)
  return known && timeLeft(longestAhead, known.askedAt) ? known.answer : undefined
}
