import { pushHistoryGuard, historyDepth, takeHistoryGuard } from '@/platform/historyGuard'

// Browsers can't cancel Back and Forward: a step in the opposite direction undoes them while an overlay is open.

let isOpen = false
/** `historyDepth` of the screen below the overlay. */
let depth = 0
let close = () => false

/** Pending step in the browser history that the app itself has made: the navigator, or this file ("ours"). */
let pendingStep: 'navigator' | 'ours' | undefined
let stepTimer: ReturnType<typeof setTimeout> | undefined

function expectStep(step: typeof pendingStep) {
  pendingStep = step
  clearTimeout(stepTimer)
  // A step beyond the end of the history fires no event.
  stepTimer = setTimeout(endStep, 1000)
}

function endStep() {
  const step = pendingStep
  pendingStep = undefined
  // Closes the overlay after our own history step: closing may open a screen, which would cancel the step.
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
  // The navigator has returned to a screen with an open overlay, whose history entry needs the guard again.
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
// Added when this file loads, before the navigator adds its own listener: browsers call listeners in this order.
window.addEventListener('popstate', handlePopState)

/** Sets whether an overlay is open that Back can close; `closeTop` closes the topmost one. */
export function closeOnBrowserBack(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (isOpen) pushGuard()
}
