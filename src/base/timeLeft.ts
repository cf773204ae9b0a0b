/**
 * What is left of a pause that began at `since`. A device may put its clock right meanwhile: a beginning that lies ahead
 * is long past.
 */
export const timeLeft = (pause: number, since: number, now = Date.now()) =>
  since > now ? 0 : Math.max(0, since + pause - now)
