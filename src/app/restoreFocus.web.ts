import type { NavigationState } from '@react-navigation/native'

import { showsFocus } from '@/components/showsFocus'

const kept = new Map<string, HTMLElement>()

/** Retries for some frames: a screen that reappears is hidden at first, and hidden elements can't be focused. */
function giveBack(element: HTMLElement, from: Element | null, frames = 60) {
  const now = document.activeElement
  // The member may have moved the focus meanwhile.
  if (!frames || !element.isConnected || (now !== from && now !== document.body)) return
  element.focus({ preventScroll: true })
  if (document.activeElement !== element) requestAnimationFrame(() => giveBack(element, from, frames - 1))
}

/**
 * Restores keyboard focus after back navigation, since browsers remove it from hidden screens. Not for inputs: phones
 * would open the keyboard.
 */
export function restoreFocus(before: NavigationState, next: NavigationState) {
  const [left, shown] = [before, next].map(({ index, routes }) => routes[index].key)
  const now = document.activeElement as HTMLElement | null
  if (now && showsFocus(now) && !now.matches('input, textarea')) kept.set(left, now)
  const known = kept.get(shown)
  if (known) giveBack(known, now)
  const stay = next.routes.map(({ key }) => key).filter((key) => key !== shown)
  for (const key of kept.keys()) if (!stay.includes(key)) kept.delete(key)
}
