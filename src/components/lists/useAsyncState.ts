import { useLayoutEffect, useRef, useState, type RefObject } from 'react'

export interface AsyncState<Value> {
  /** As last drawn. */
  state: Value
  /** Always the latest; for timers and replies, which see the `state` of their own day. */
  ref: RefObject<Value>
  updateState: (next: Value | ((latest: Value) => Value)) => void
  updateStateAsync: (next: Value | ((latest: Value) => Value | Promise<Value>)) => Promise<void>
  reset: () => void
  getCurrentValue: () => Value
}

/** A value that callbacks held by timers or replies can read while it is current. */
export function useAsyncState<Value>(initial: Value): AsyncState<Value> {
  const [state, setState] = useState(initial)
  const ref = useRef(state)
  const first = useRef(initial)
  useLayoutEffect(() => {
    ref.current = state
  }, [state])
  useLayoutEffect(() => {
    first.current = initial
  })

  const show = (value: Value) => {
    ref.current = value
    setState(() => value)
  }
  return {
    state,
    ref,
    updateState: (next) => show(next instanceof Function ? next(ref.current) : next),
    updateStateAsync: async (next) => show(next instanceof Function ? await next(ref.current) : next),
    reset: () => show(first.current),
    getCurrentValue: () => ref.current,
  }
}
