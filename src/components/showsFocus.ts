/** Whether an element has the focus and shows it, as for who walks through the page by keyboard. */
export function showsFocus(element: Element) {
  try {
    return element.matches(':focus-visible')
  } catch {
    // Phones have no selectors, and older browsers refuse one that they do not know.
    return false
  }
}
