/** Hears the Escape key. The handler returns false to leave it to others. */
export function listenForClose(handler: () => boolean) {
  const listener = (event: KeyboardEvent) => {
    // While a Chinese or Japanese word is being composed, Escape belongs to the input method. Safari says so by 229.
    if (event.key !== 'Escape' || event.isComposing || event.keyCode === 229) return
    if (handler()) event.preventDefault()
  }
  // On the way down: fields hand no keys on.
  document.addEventListener('keydown', listener, true)
  return () => document.removeEventListener('keydown', listener, true)
}
