import { useState } from 'react'

import { createRaceGuard } from '@/base/raceGuard'

/** `createRaceGuard` for components. The returned function stays the same between renders. */
export function useRaceGuard() {
  const [start] = useState(createRaceGuard)
  return start
}
