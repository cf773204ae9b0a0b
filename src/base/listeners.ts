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

/** What a controller holds for the screens that draw it: `const { state, patch, get, subscribe } = createState({ … })`. */
export function createState<State extends object>(initial: State) {
  const { subscribe, tell } = createListeners()
  const state = { ...initial }
  let shown = initial
  return {
    /** Always what holds at this moment. */
    state: state as Readonly<State>,
    patch(changes: Partial<State>) {
      Object.assign(state, changes)
      shown = { ...state }
      tell()
    },
    /** What is drawn: another record after each change. */
    get: () => shown,
    subscribe,
  }
}
