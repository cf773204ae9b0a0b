const rowOf = (cell: Element) => Number((cell as HTMLElement).dataset.row)

/**
 * Returns the cells that can stay where they are: as many as possible that are in order, and in any case the focused
 * one, since moving it would remove the focus.
 */
function findOrderedCells(cells: Element[]): Element[] {
  const focused = cells.findIndex((cell) => cell.contains(document.activeElement))
  const fits = (cell: Element, place: number) =>
    focused < 0 || (place - focused) * (rowOf(cell) - rowOf(cells[focused])) >= 0
  const runs: Element[][] = []
  const findLongest = (found: Element[][]) =>
    found.reduce((longest, run) => (run.length > longest.length ? run : longest), [])
  for (const cell of cells.filter(fits))
    runs.push([...findLongest(runs.filter((run) => rowOf(run.at(-1)!) <= rowOf(cell))), cell])
  return findLongest(runs)
}

/** Sorts the cells of a list by their `data-row`, and moves only those that are out of place. */
export function sortCells(list: Element) {
  const cells = Array.from(list.children)
  if (cells.every((cell, place) => !place || rowOf(cells[place - 1]) <= rowOf(cell))) return
  const ordered = new Set(findOrderedCells(cells))
  let next: Element | null = null
  // `reverse` keeps the order of cells with the same `data-row`.
  for (const cell of cells.reverse().sort((one, other) => rowOf(other) - rowOf(one))) {
    if (!ordered.has(cell)) list.insertBefore(cell, next)
    next = cell
  }
}
