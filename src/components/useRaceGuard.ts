import { useState } from 'react'

import { createRaceGuard } from '@/base/raceGuard'

/** `createRaceGuard` for components. The returned function is the same on every render. */
export function useRaceGuard() {
  const [start] = useState(createRaceGuard)
  return start
}
