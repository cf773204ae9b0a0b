/** Creates a set of listeners, for instance the screens that render a controller's state. */
export function createListeners() {
  const listeners = new Set<() => void>()
  return {
    /** Returns the unsubscribe function. */
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    notify: () => listeners.forEach((listener) => listener()),
  }
}

/** Creates state that screens can render: `const { state, patch, get, subscribe } = createState({ … })`. */
export function createState<State extends object>(initial: State) {
  const { subscribe, notify } = createListeners()
  const state = { ...initial }
  let snapshot = initial
  return {
    /** The live state: always current, also in callbacks. */
    state: state as Readonly<State>,
    patch(changes: Partial<State>) {
      Object.assign(state, changes)
      snapshot = { ...state }
      notify()
    },
    /** Returns a snapshot for `useSyncExternalStore`: a new object after each change. */
    get: () => snapshot,
    subscribe,
  }
}
