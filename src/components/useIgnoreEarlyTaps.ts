import { useEffect } from 'react'

import { blockPresses } from './overlays/overlayStack'

/** Time in ms for which taps are ignored. Longer than the pause between repeated taps. */
const blockMs = 700

/**
 * Ignores repeated taps that were meant for the previous screen. For screens where one press spends money and screens
 * that follow a payment, since their buttons are often in the same place.
 */
export const useIgnoreEarlyTaps = () => useEffect(() => blockPresses(blockMs), [])
