import { useEffect } from 'react'

import { blockPresses } from './overlays/overlayStack'

/** Longer than between the taps of somebody who taps on and on. */
const pause = 700

/**
 * For screens on which one press spends money, or which come when it is spent: they take none of the taps that led
 * to them, however many these are. Their button often lies where the last one was.
 */
export const useIgnoreEarlyTaps = () => useEffect(() => blockPresses(pause), [])
