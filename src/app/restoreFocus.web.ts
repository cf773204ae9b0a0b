import type { NavigationState } from '@react-navigation/native'

import { showsFocus } from '@/components/showsFocus'

const kept = new Map<string, HTMLElement>()

/** A screen that comes back is out of sight for a moment, and what cannot be seen takes no focus. */
function giveBack(element: HTMLElement, from: Element | null, frames = 60) {
  const now = document.activeElement
  // By then the member may have gone on by himself.
  if (!frames || !element.isConnected || (now !== from && now !== document.body)) return
  element.focus({ preventScroll: true })
  if (document.activeElement !== element) requestAnimationFrame(() => giveBack(element, from, frames - 1))
}

/**
 * Who walks through a list by keyboard, opens an entry and comes back goes on from there: a page that hides a screen
 * takes the focus away. Fields stay out of it, since phones would open their keyboard.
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
