/** Whether an element shows that it has the keyboard focus. */
export function hasVisibleFocus(element: Element) {
  try {
    return element.matches(':focus-visible')
  } catch {
    // Native has no CSS selectors, and older browsers throw if they don't support `:focus-visible`.
    return false
  }
}
