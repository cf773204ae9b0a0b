const firstPause = 1000
const longestPause = 10_000

/**
 * Fetches a part of the client. A page can lose its connection between two of its files: what got lost is asked for
 * again after a moment, for as long as it takes.
 */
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
