import { useState } from 'react'

function createRuns() {
  let newest = 0
  return () => {
    const run = ++newest
    return () => run === newest
  }
}

/**
 * Keeps late replies from replacing newer ones: `const isLatest = start()` before a call, and after each wait
 * show what came only if `isLatest()` still holds. `start` stays the same function.
 */
export function useRaceGuard(): () => () => boolean {
  const [start] = useState(createRuns)
  return start
}
