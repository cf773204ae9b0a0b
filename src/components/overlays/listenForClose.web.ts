/** Hears the Escape key. The handler returns false to leave it to others. */
export function listenForClose(handler: () => boolean) {
  const listener = (event: KeyboardEvent) => {
    // While a Chinese or Japanese word is being composed, Escape belongs to the input method.
    if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return
    if (handler()) event.preventDefault()
  }
  document.addEventListener('keydown', listener)
  return () => document.removeEventListener('keydown', listener)
}
