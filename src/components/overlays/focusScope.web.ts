import type { ViewInstance } from 'react-native'

import { allowFocus } from '../allowFocus'

/** Makes a covered view unreachable for keyboard and screen readers. */
export const inertProps = (covered: boolean): object => ({ inert: covered })

/** Moves the keyboard focus into a view that opens. Returns a function that restores it. */
export function moveFocusInto(view: ViewInstance): () => void {
  const before = document.activeElement as HTMLElement | null
  const element = view as unknown as HTMLElement
  if (!element.contains(before)) element.focus({ preventScroll: true })
  return () => {
    // The view below can be focused only after it has been rendered without `inert`.
    requestAnimationFrame(() => {
      const now = document.activeElement
      if (now !== document.body && !element.contains(now)) return
      // The button that opened a dialog is often disabled by then: it waits for a response.
      allowFocus(before)
      before?.focus({ preventScroll: true })
    })
  }
}
