// A browser's Back has left the page's entry before anybody hears of it. While something that can be closed lies over
// the screen, Back closes that instead, and a step forward leads to where the member was.

let isOpen = false
let close = () => false

interface Entries {
  entries(): { sameDocument: boolean }[]
  currentEntry: { index: number; key: string }
}
const entries = (window as { navigation?: Entries }).navigation
/** The entry beneath the one that stands for the first screen. */
let floor: string | undefined

/** Steps that are not the member's: the navigator's own, and ours. */
let ownStep: 'navigator' | 'ours' | undefined
let forget: ReturnType<typeof setTimeout> | undefined

function note(step: typeof ownStep) {
  ownStep = step
  clearTimeout(forget)
  // A step that leads nowhere is never heard of.
  forget = setTimeout(() => (ownStep = undefined), 1000)
}

function hear(event: PopStateEvent) {
  const step = ownStep
  ownStep = undefined
  if (step === 'navigator') return
  if (step === 'ours') return event.stopImmediatePropagation()
  if (isOpen) {
    event.stopImmediatePropagation()
    note('ours')
    goBy(1)
    close()
  } else if (floor && entries?.currentEntry.key === floor) {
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

/**
 * From the first entry, Back would leave the page for good: a second one on top of it gives it a step to take. Older
 * browsers do not tell where they stand.
 */
function layFloor() {
  const below = entries?.entries()[entries.currentEntry.index - 1]
  if (!entries || below?.sameDocument) return
  floor = entries.currentEntry.key
  window.history.pushState(window.history.state, '')
}

/** Says whether something that can be closed lies over the screen; `closeTop` asks the topmost one. */
export function backCloses(nowOpen: boolean, closeTop: () => boolean) {
  close = closeTop
  if (nowOpen === isOpen) return
  isOpen = nowOpen
  if (isOpen) layFloor()
}
