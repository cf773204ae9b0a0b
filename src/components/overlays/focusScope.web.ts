import type { View } from 'react-native'

import { allowFocus } from '../allowFocus'

/** Keeps keyboard and screen readers out of a view that is covered. */
export const inertProps = (covered: boolean): object => ({ inert: covered })

/** Moves the keyboard's focus into a view that opens; returns what gives it back. */
export function moveFocusInto(view: View): () => void {
  const before = document.activeElement as HTMLElement | null
  const element = view as unknown as HTMLElement
  if (!element.contains(before)) element.focus({ preventScroll: true })
  return () => {
    // The page beneath takes the focus again only after it has been drawn within reach.
    requestAnimationFrame(() => {
      const now = document.activeElement
      if (now !== document.body && !element.contains(now)) return
      // What has opened a question often waits by then for what the answer has set off.
      allowFocus(before)
      before?.focus({ preventScroll: true })
    })
  }
}
