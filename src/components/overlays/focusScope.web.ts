import type { ViewInstance } from 'react-native'

import { allowFocus } from '../allowFocus'

/** Makes a covered view unreachable for keyboard and screen readers. */
export const inertProps = (covered: boolean): object => ({ inert: covered })

/** Returns the focused element, unless it is a text field: phones would open the keyboard if it got the focus again. */
export function findFocusedControl(): HTMLElement | null {
  const focused = document.activeElement as HTMLElement | null
  return focused?.matches('input, textarea') ? null : focused
}

/**
 * Moves the keyboard focus into a view that opens. Returns a function that restores it: to `opener` if a field of the
 * view has focused itself.
 */
export function moveFocusInto(view: ViewInstance, opener: HTMLElement | null): () => void {
  const focused = document.activeElement as HTMLElement | null
  const element = view as unknown as HTMLElement
  const hasFocus = element.contains(focused)
  const before = hasFocus ? opener : focused
  if (!hasFocus) element.focus({ preventScroll: true })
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
