/** Calls `handler` on Escape. If it returns `false`, the browser handles the key. */
export function listenForClose(handler: () => boolean) {
  const listener = (event: KeyboardEvent) => {
    // Escape belongs to the input method while a Chinese or Japanese word is composed (Safari: `keyCode` 229).
    if (event.key !== 'Escape' || event.isComposing || event.keyCode === 229) return
    if (handler()) event.preventDefault()
  }
  // Listens in the capture phase, since text fields stop key events.
  document.addEventListener('keydown', listener, true)
  return () => document.removeEventListener('keydown', listener, true)
}
