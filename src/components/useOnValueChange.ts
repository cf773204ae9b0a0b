import { useEffect, useEffectEvent } from 'react'

/**
 * Takes a value over from the caller, at first and whenever its content changes. Callers build their lists
 * anew at every draw; that alone must not undo what the member has done since.
 */
export function useOnValueChange<Value>(value: Value, apply: (value: Value) => void) {
  const seed = useEffectEvent(() => apply(value))
  const content = JSON.stringify(value)
  useEffect(() => seed(), [content])
}
