import { pushHistoryGuard, historyDepth, takeHistoryGuard } from '@/platform/historyGuard'

// Browsers report Back and Forward only after they have left the history entry. While an overlay is open, a step in the
// opposite direction returns to that entry, and the overlay is closed instead.

let isOpen = false
/** `historyDepth` of the screen below the overlay. */
let depth = 0
let close = () => false

/** Pending history step that isn't the member's: the navigator's or our own. */
let pendingStep: 'navigator' | 'ours' | undefined
let stepTimer: ReturnType<typeof setTimeout> | undefined

function expectStep(step: typeof pendingStep) {
  pendingStep = step
  clearTimeout(stepTimer)
  // A step that leads nowhere fires no event.
  stepTimer = setTimeout(endStep, 1000)
}

function endStep() {
  const step = pendingStep
  pendingStep = undefined
  // Only after our step: closing may open another screen, and two steps at once cancel each other out.
  if (step === 'ours') close()
  return step
}

function pushGuard() {
  pushHistoryGuard()
  depth = historyDepth()
}

function handlePopState(event: PopStateEvent) {
  if (pendingStep === 'ours') event.stopImmediatePropagation()
  const step = endStep()
  // The navigator has returned to a screen with an open overlay: guard its history entry, which is current only now.
  if (step === 'navigator' && isOpen) pushGuard()
  if (step) return
  if (isOpen) {
    event.stopImmediatePropagation()
    expectStep('ours')
    goBy(historyDepth() > depth ? -1 : 1)
  } else if (takeHistoryGuard()) {
    event.stopImmediatePropagation()
    goBy(-1)
  }
}

const goBy = window.history.go.bind(window.history)
window.history.go = (steps = 0) => {
  expectStep('navigator')
  goBy(steps)
}
// Added on load, before the navigator's listener: browsers call the listeners in this order.
window.addEventListener('popstate', handlePopState)

/** Sets whether an overlay is open that Back can close; `closeTop` closes the topmost one. */
export function closeOnBrowserBack(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (isOpen) pushGuard()
}
