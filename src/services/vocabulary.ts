// Error messages of the back ends are translated with a vocabulary that is loaded at the start of the app.

let loading: Promise<unknown> | undefined
const timeoutMs = 1000

/** Stores the request that loads the vocabulary, so that messages can wait for it. */
export function setVocabularyRequest(request: Promise<unknown>) {
  const pending = request.finally(() => {
    if (loading === pending) loading = undefined
  })
  loading = pending
}

/** Resolves once the vocabulary has loaded, after a second at most. */
export const waitForVocabulary = async () =>
  loading && Promise.race([loading, new Promise((resolve) => setTimeout(resolve, timeoutMs))])
