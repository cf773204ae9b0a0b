// The back end gives its reasons in its own words; those of the member's language come with the start.

let loading: Promise<unknown> | undefined
const longestWait = 1000

/** Notes that the words are on their way. */
export function expectWords(words: Promise<unknown>) {
  const load = words.finally(() => {
    if (loading === load) loading = undefined
  })
  loading = load
}

/** What is said before that would stand there in another language. */
export const waitForVocabulary = async () =>
  loading && Promise.race([loading, new Promise((goOn) => setTimeout(goOn, longestWait))])
