import type { NavigationState } from '@react-navigation/native'

import { hasVisibleFocus } from '@/components/hasVisibleFocus'
import { focusNextTitle } from '@/components/useScreenTitle'

const focusedElements = new Map<string, HTMLElement>()

/** Whether the browser's Back or Forward button changes the screen at the moment. */
let isHistoryStep = false
// Added when this file loads, before the navigator adds its own listener: browsers call listeners in this order.
window.addEventListener('popstate', () => {
  isHistoryStep = true
  setTimeout(() => (isHistoryStep = false))
})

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
 * Moves the keyboard focus with the screens, because browsers remove it from hidden ones: to the title of a screen that
 * opens, and after back navigation to the element that had it before. Inputs are left out, since phones would open the
 * keyboard.
 */
export function restoreFocus(previousState: NavigationState, nextState: NavigationState) {
  const [leftKey, shownKey] = [previousState, nextState].map(({ index, routes }) => routes[index].key)
  const focused = document.activeElement as HTMLElement | null
  // While a title has the focus, the keys for scrolling have no effect on the next screen.
  if (focused?.matches('[role=heading]')) focused.blur()
  else if (focused && hasVisibleFocus(focused) && !focused.matches('input, textarea'))
    focusedElements.set(leftKey, focused)
  const saved = focusedElements.get(shownKey)
  if (saved) refocus(saved, focused)
  const isOpened = !isHistoryStep && !previousState.routes.some(({ key }) => key === shownKey)
  focusNextTitle(isOpened ? focused : undefined)
  const openKeys = nextState.routes.map(({ key }) => key).filter((key) => key !== shownKey)
  for (const key of focusedElements.keys()) if (!openKeys.includes(key)) focusedElements.delete(key)
}
