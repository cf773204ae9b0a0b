// For browsers only. From the first entry of a visit, Back would leave the page for good: a second entry on top of it
// gives Back a step to take. Older browsers do not tell where they stand, and get none.

interface Entries {
  entries(): { key: string; sameDocument: boolean }[]
  currentEntry: { index: number; key: string }
}
const entries = (window as { navigation?: Entries }).navigation
/** The entry beneath the one that stands for the first screen. */
let floor: string | undefined

export function layFloor() {
  const below = entries?.entries()[entries.currentEntry.index - 1]
  if (!entries || below?.sameDocument) return
  floor = entries.currentEntry.key
  window.history.pushState(window.history.state, '')
}

export const isOnFloor = () => floor !== undefined && entries?.currentEntry.key === floor

/** Whether one of the shop's pages lies before this one. Older browsers tell only that some page does. */
export function hasPageBefore(): boolean {
  if (!entries) return window.history.length > 1
  const before = entries.entries().slice(0, entries.currentEntry.index)
  return before.some(({ key }) => key !== floor)
}
