/**
 * Sends requests before their responses are needed. `ask` uses the prefetched response of an equal request, even if it
 * is still in flight, and otherwise sends the request.
 */
export function createPrefetcher<Question, Answer>(send: (question: Question) => Promise<Answer>) {
  const early = new Map<string, Promise<Answer>>()

  return {
    /** Replaces all earlier prefetches. */
    askAhead(...questions: Question[]) {
      early.clear()
      for (const question of questions) {
        const answer = send(question)
        // Only prevents an unhandled rejection: the caller of `ask` handles the error.
        answer.catch(() => {})
        early.set(JSON.stringify(question), answer)
      }
    },
    ask(question: Question): Promise<Answer> {
      const key = JSON.stringify(question)
      const answer = early.get(key) ?? send(question)
      early.delete(key)
      return answer
    },
    forget: () => early.clear(),
  }
}
