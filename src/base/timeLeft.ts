/**
 * Returns the rest of a period that began at `since`, in ms. If `since` is in the future, the device's clock was set
 * back: the period counts as over.
 */
export const timeLeft = (durationMs: number, since: number, now = Date.now()) =>
  since > now ? 0 : Math.max(0, since + durationMs - now)
