/**
 * Questions that are asked before their turn, so that nobody waits for them twice. The turn takes the answer on
 * its way if it still asks the same, and asks anew if something has changed since.
 */
export function createPrefetcher<Question, Answer>(send: (question: Question) => Promise<Answer>) {
  const early = new Map<string, Promise<Answer>>()

  return {
    /** In place of what was asked ahead before. */
    askAhead(...questions: Question[]) {
      early.clear()
      for (const question of questions) {
        const answer = send(question)
        // A failure is the business of the turn that takes it.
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
