import { useLayoutEffect, useRef, useState, type RefObject } from 'react'

export interface AsyncState<Value> {
  /** Value of the last render. */
  state: Value
  /** Always the current value; for timers and responses, whose `state` may be outdated. */
  ref: RefObject<Value>
  updateState: (next: Value | ((latest: Value) => Value)) => void
  updateStateAsync: (next: Value | ((latest: Value) => Value | Promise<Value>)) => Promise<void>
  reset: () => void
  getCurrentValue: () => Value
}

/** State whose current value can also be read after an `await` or in a timer. */
export function useAsyncState<Value>(initial: Value): AsyncState<Value> {
  const [state, setState] = useState(initial)
  const ref = useRef(state)
  const latestInitial = useRef(initial)
  useLayoutEffect(() => {
    ref.current = state
  }, [state])
  useLayoutEffect(() => {
    latestInitial.current = initial
  })

  const set = (value: Value) => {
    ref.current = value
    setState(() => value)
  }
  return {
    state,
    ref,
    updateState: (next) => set(next instanceof Function ? next(ref.current) : next),
    updateStateAsync: async (next) => set(next instanceof Function ? await next(ref.current) : next),
    reset: () => set(latestInitial.current),
    getCurrentValue: () => ref.current,
  }
}
