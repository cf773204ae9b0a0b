// A browser's Back leaves the page's entry in the history, and with it the screen. While something that can be
// closed lies over the screen, an entry of its own lies over that of the screen, and Back only takes that away.

interface Entry {
  id?: string
  isLayer?: boolean
}

const entry = (): Entry => window.history.state ?? {}

let isOpen = false
let close = () => false
/** The navigator's name of the entry over which ours lies; it may write ours anew, without the mark. */
let covered: string | undefined
let onLayer = false
/** A step back of our own is on its way: the screens must not hear of it. */
let isSilent = false
let cleaning: ReturnType<typeof setTimeout> | undefined

function coverEntry() {
  covered = entry().id
  onLayer = true
  window.history.pushState({ ...entry(), isLayer: true }, '')
}

function stepBack(silent: boolean) {
  isSilent = silent
  onLayer = false
  window.history.back()
}

function hear(event: PopStateEvent) {
  const leftLayer = onLayer
  onLayer = Boolean(entry().isLayer)
  if (isSilent) {
    isSilent = false
    event.stopImmediatePropagation()
  } else if (leftLayer && !onLayer) {
    event.stopImmediatePropagation()
    // Where nothing lies over the screen any more, the member means the screen.
    if (!isOpen) return stepBack(false)
    close()
    // One of several, or one that may not close now.
    setTimeout(() => isOpen && !onLayer && coverEntry(), 0)
  } else if (onLayer && !isOpen) {
    // Back from a screen that was opened from a layer: its entry has nothing left to cover.
    clearTimeout(cleaning)
    cleaning = setTimeout(cleanUp, 500)
  }
}

/** The entry of a layer that was closed by a button goes too, unless that button has opened another screen. */
function cleanUp() {
  if (isOpen || !onLayer) return
  if (entry().id === covered) stepBack(true)
  else onLayer = false
}

let isListening = false

/** Says whether something that can be closed lies over the screen; `close` asks the topmost one. */
export function backCloses(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (!isListening) {
    isListening = true
    // Before the navigator, which hears the same event.
    window.addEventListener('popstate', hear, { capture: true })
  }
  clearTimeout(cleaning)
  if (isOpen && !onLayer) coverEntry()
  else if (!isOpen) cleaning = setTimeout(cleanUp, 500)
}
