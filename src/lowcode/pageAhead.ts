import { fetchPageDesign } from './customerLayoutCache'

const ahead = new Map<string, { answer: ReturnType<typeof fetchPageDesign>; askedAt: number }>()
const longestAhead = 10_000

/** Asks for a page that is about to open. Its first view takes the answer instead of asking again. */
export function askForPage(url: string) {
  const known = ahead.get(url)
  if (known && Date.now() - known.askedAt < longestAhead) return known.answer
  const answer = fetchPageDesign({ url })
  // The view tells of a failure.
  answer.catch(() => {})
  ahead.set(url, { answer, askedAt: Date.now() })
  return answer
}

/** What has been asked for ahead, once and while it is fresh. */
export function takePage(url: string) {
  const known = ahead.get(url)
  ahead.delete(url)
  return known && Date.now() - known.askedAt < longestAhead ? known.answer : undefined
}
