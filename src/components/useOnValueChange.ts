import { useEffect, useEffectEvent } from 'react'

/**
 * Calls `apply` on mount and whenever the content of `value` changes. A new array with the same content, as callers
 * create on each render, must not undo what the member has changed.
 */
export function useOnValueChange<Value>(value: Value, apply: (value: Value) => void) {
  const applyValue = useEffectEvent(() => apply(value))
  const content = JSON.stringify(value)
  useEffect(() => applyValue(), [content])
}
