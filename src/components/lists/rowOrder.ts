const rowIndexes = new WeakMap<Element, number>()
const changedLists = new Set<Element>()

const rowIndex = (cell: Element) => rowIndexes.get(cell) ?? Infinity

/**
 * Returns the cells that can stay where they are: as many as possible that are in order, and in any case the focused
 * one, since moving it would remove the focus.
 */
function findOrderedCells(cells: Element[]): Element[] {
  const focused = cells.findIndex((cell) => cell.contains(document.activeElement))
  const fits = (cell: Element, place: number) =>
    focused < 0 || place === focused || place < focused === rowIndex(cell) < rowIndex(cells[focused])
  const runs: Element[][] = []
  const findLongest = (found: Element[][]) =>
    found.reduce((longest, run) => (run.length > longest.length ? run : longest), [])
  for (const cell of cells.filter(fits))
    runs.push([...findLongest(runs.filter((run) => rowIndex(run.at(-1)!) < rowIndex(cell))), cell])
  return findLongest(runs)
}

function sortCells(list: Element) {
  const cells = Array.from(list.children)
  const ordered = new Set(findOrderedCells(cells))
  if (ordered.size === cells.length) return
  let next: Element | null = null
  for (const cell of cells.sort((one, other) => rowIndex(other) - rowIndex(one))) {
    if (!ordered.has(cell)) list.insertBefore(cell, next)
    next = cell
  }
}

/**
 * Puts a cell among the others of its list in the order of the rows, in which Tab and screen readers reach them. The
 * cells are positioned absolutely, so nothing moves on the screen. Call it when a cell gets another row: all cells that
 * change together are sorted at once.
 */
export function orderCell(cell: Element, index: number) {
  rowIndexes.set(cell, index)
  if (!changedLists.size)
    queueMicrotask(() => {
      changedLists.forEach(sortCells)
      changedLists.clear()
    })
  changedLists.add(cell.parentElement!)
}
