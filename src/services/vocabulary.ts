// Error messages of the back ends are translated by their vocabulary, which loads at the start.

let loading: Promise<unknown> | undefined
const timeoutMs = 1000

/** Stores the request for the vocabulary, so that messages can wait for it. */
export function setVocabularyRequest(words: Promise<unknown>) {
  const load = words.finally(() => {
    if (loading === load) loading = undefined
  })
  loading = load
}

/** Resolves once messages can be translated, after a second at most. */
export const waitForVocabulary = async () =>
  loading && Promise.race([loading, new Promise((resolve) => setTimeout(resolve, timeoutMs))])
