/**
 * Guards against races between requests: `const isLatest = start()` before each request, and apply its response only if
 * `isLatest()`. A further `start()` makes all earlier responses stale.
 */
export function createRaceGuard(): () => () => boolean {
  let latest = 0
  return () => {
    const run = ++latest
    return () => run === latest
  }
}
