/** Calls `handler` on Escape. If it returns `false`, the browser handles the key. */
export function listenForClose(handler: () => boolean) {
  const listener = (event: KeyboardEvent) => {
    // While a Chinese or Japanese word is composed, Escape belongs to the input method. Safari: only `keyCode` 229
    // shows this.
    if (event.key !== 'Escape' || event.isComposing || event.keyCode === 229) return
    if (handler()) event.preventDefault()
  }
  // In the capture phase, since text fields stop the event.
  document.addEventListener('keydown', listener, true)
  return () => document.removeEventListener('keydown', listener, true)
}
