const pause = 1500

/** Does what nobody sees yet, once the first screen has had its turn. Returns what calls it off. */
export function afterFirstScreen(work: () => void) {
  const timer = setTimeout(work, pause)
  return () => clearTimeout(timer)
}
