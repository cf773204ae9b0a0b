/** Whoever wants to hear that something has changed, for instance a screen that draws a controller's state. */
export function createListeners() {
  const listeners = new Set<() => void>()
  return {
    /** Returns its own ending. */
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    tell: () => listeners.forEach((listener) => listener()),
  }
}
