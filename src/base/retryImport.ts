const minDelayMs = 1000
const maxDelayMs = 10_000

/** Loads a chunk of the app, and retries until it succeeds: the connection can be lost at any time. */
export async function retryImport<Module>(load: () => Promise<Module>): Promise<Module> {
  for (let delayMs = minDelayMs; ; delayMs = Math.min(2 * delayMs, maxDelayMs)) {
    try {
      return await load()
    } catch (error) {
      console.warn('Failed to load a chunk, retrying:', String(error))
      await new Promise((resolve) => setTimeout(resolve, delayMs))
    }
  }
}
