import { pushHistoryGuard, historyDepth, takeHistoryGuard } from '@/platform/historyGuard'

// Browsers report Back and Forward only after they have left the history entry. While an overlay is open, a step in the
// opposite direction returns to that entry, and the overlay is closed instead.

let isOpen = false
/** `historyDepth` of the screen below the overlay. */
let depth = 0
let close = () => false

/** Pending history step that isn't the member's: the navigator's or our own. */
let ownStep: 'navigator' | 'ours' | undefined
let forget: ReturnType<typeof setTimeout> | undefined

function note(step: typeof ownStep) {
  ownStep = step
  clearTimeout(forget)
  // A step that leads nowhere fires no event.
  forget = setTimeout(endStep, 1000)
}

function endStep() {
  const step = ownStep
  ownStep = undefined
  // Only after our step: closing may open another screen, and two steps at once cancel each other out.
  if (step === 'ours') close()
  return step
}

function standOver() {
  pushHistoryGuard()
  depth = historyDepth()
}

function hear(event: PopStateEvent) {
  if (ownStep === 'ours') event.stopImmediatePropagation()
  const step = endStep()
  // The screen's own back button may lead to a screen with an open overlay, whose history entry is current only now.
  if (step === 'navigator' && isOpen) standOver()
  if (step) return
  if (isOpen) {
    event.stopImmediatePropagation()
    note('ours')
    goBy(historyDepth() > depth ? -1 : 1)
  } else if (takeHistoryGuard()) {
    event.stopImmediatePropagation()
    goBy(-1)
  }
}

const goBy = window.history.go.bind(window.history)
window.history.go = (steps = 0) => {
  note('navigator')
  goBy(steps)
}
// Added on load, before the navigator's listener: browsers call the listeners in this order.
window.addEventListener('popstate', hear)

/** Sets whether an overlay is open that Back can close; `closeTop` closes the topmost one. */
export function backCloses(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (isOpen) standOver()
}
