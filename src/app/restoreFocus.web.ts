import type { NavigationState } from '@react-navigation/native'

import { hasVisibleFocus } from '@/components/hasVisibleFocus'

const focusedElements = new Map<string, HTMLElement>()

/**
 * Focuses an element, and retries for some frames: a screen that reappears is hidden at first, and hidden elements
 * can't be focused.
 */
function refocus(element: HTMLElement, previous: Element | null, frames = 60) {
  const focused = document.activeElement
  // The member may have moved the focus meanwhile.
  if (!frames || !element.isConnected || (focused !== previous && focused !== document.body)) return
  element.focus({ preventScroll: true })
  if (document.activeElement !== element) requestAnimationFrame(() => refocus(element, previous, frames - 1))
}

/**
 * Restores keyboard focus after back navigation, because browsers remove the focus from hidden screens. Inputs are left
 * out, since phones would open the keyboard.
 */
export function restoreFocus(previousState: NavigationState, nextState: NavigationState) {
  const [leftKey, shownKey] = [previousState, nextState].map(({ index, routes }) => routes[index].key)
  const focused = document.activeElement as HTMLElement | null
  if (focused && hasVisibleFocus(focused) && !focused.matches('input, textarea'))
    focusedElements.set(leftKey, focused)
  const saved = focusedElements.get(shownKey)
  if (saved) refocus(saved, focused)
  const openKeys = nextState.routes.map(({ key }) => key).filter((key) => key !== shownKey)
  for (const key of focusedElements.keys()) if (!openKeys.includes(key)) focusedElements.delete(key)
}
