const firstPause = 1000
const longestPause = 10_000

/** Loads a chunk of the app, and retries until it succeeds: the connection can be lost at any time. */
export async function retryImport<Part>(fetch: () => Promise<Part>): Promise<Part> {
  for (let pause = firstPause; ; pause = Math.min(2 * pause, longestPause)) {
    try {
      return await fetch()
    } catch (error) {
      console.warn('A part of the client did not load:', String(error))
      await new Promise((again) => setTimeout(again, pause))
    }
  }
}
