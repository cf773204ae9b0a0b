import { useEffect } from 'react'

import { blockPresses } from './overlays/overlayStack'

/** Time in ms. Longer than the pause between two taps of somebody who taps repeatedly. */
const blockMs = 700

/**
 * Ignores repeated taps that were meant for the previous screen. For screens on which one press spends money, and those
 * that follow a payment: their button is often where the last one was.
 */
export const useIgnoreEarlyTaps = () => useEffect(() => blockPresses(blockMs), [])
