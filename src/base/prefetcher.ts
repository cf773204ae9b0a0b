/**
 * Sends requests before their responses are needed. `load` returns the response of an equal prefetched request, even if
 * it is still in flight. If there is none, `load` sends the request.
 */
export function createPrefetcher<Query, Result>(send: (query: Query) => Promise<Result>) {
  const prefetched = new Map<string, Promise<Result>>()

  return {
    /** Replaces all earlier prefetches. */
    prefetch(...queries: Query[]) {
      prefetched.clear()
      for (const query of queries) {
        const result = send(query)
        // Prevents an unhandled rejection. The caller of `load` handles the error.
        result.catch(() => {})
        prefetched.set(JSON.stringify(query), result)
      }
    },
    load(query: Query): Promise<Result> {
      const key = JSON.stringify(query)
      const result = prefetched.get(key) ?? send(query)
      prefetched.delete(key)
      return result
    },
    clear: () => prefetched.clear(),
  }
}
