const delayMs = 1500

/** Runs `work` once the first screen has had time to load. Returns a function that cancels `work`. */
export function afterFirstScreen(work: () => void) {
  const timer = setTimeout(work, delayMs)
  return () => clearTimeout(timer)
}
