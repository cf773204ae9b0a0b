import { timeLeft } from '@/base/timeLeft'

import { fetchPageDesign } from './customerLayoutCache'

const ahead = new Map<string, { answer: ReturnType<typeof fetchPageDesign>; askedAt: number }>()
const longestAhead = 10_000

/** Asks for a page that is about to open. Its first view takes the answer instead of asking again. */
export function prefetchPageDesign(url: string) {
  const known = ahead.get(url)
  if (known && timeLeft(longestAhead, known.askedAt)) return known.answer
  const answer = fetchPageDesign({ url })
  ahead.set(url, { answer, askedAt: Date.now() })
  // The view asks anew, and tells of a failure.
  answer.catch(() => ahead.delete(url))
  return answer
}

/** What has been asked for ahead, once and while it is fresh. */
export function takePrefetchedDesign(url: string) {
  const known = ahead.get(url)
  ahead.delete(url)
  return known && timeLeft(longestAhead, known.askedAt) ? known.answer : undefined
}
