import { pushHistoryGuard, historyDepth, takeHistoryGuard } from '@/platform/historyGuard'

// A browser's Back has left the page's entry before anybody hears of it. While something that can be closed lies over
// the screen, Back and Forward close that instead, and a step the other way leads to where the member was.

let isOpen = false
/** How many pages lie before the one that is covered. */
let depth = 0
let close = () => false

/** Steps that are not the member's: the navigator's own, and ours. */
let ownStep: 'navigator' | 'ours' | undefined
let forget: ReturnType<typeof setTimeout> | undefined

function note(step: typeof ownStep) {
  ownStep = step
  clearTimeout(forget)
  // A step that leads nowhere is never heard of.
  forget = setTimeout(endStep, 1000)
}

function endStep() {
  const step = ownStep
  ownStep = undefined
  // Not before: what closes may lead to another screen, and two steps at once cancel each other out.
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
  // What a screen's own Back brings to light is open before the browser stands on its page.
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
// While this loads, and so before the navigator: browsers call the listeners of this event in their order.
window.addEventListener('popstate', hear)

/** Says whether something that can be closed lies over the screen; `closeTop` asks the topmost one. */
export function backCloses(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (isOpen) standOver()
}
