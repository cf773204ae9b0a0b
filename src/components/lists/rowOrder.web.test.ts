/*
 * Checks in the DOM that `sortCells` puts cells in row order, moves only the expected ones and
 * leaves the focus alone. `showRows` imitates a list whose cells are reused for other rows, and
 * the tests compare the order and the moves that it reports.
 */
import { sortCells } from './rowOrder'

/** Shows other rows in the cells of a list. Returns the order after sorting, and the rows whose cells were moved. */
function showRows(before: number[], after: number[], focusedRow?: number) {
  const list = document.createElement('div')
  const cells = before.map((row) => {
    const cell = list.appendChild(document.createElement('button'))
    cell.dataset.row = String(row)
    return cell
  })
  document.body.replaceChildren(list)
  const focused = cells.find(({ dataset }) => dataset.row === String(focusedRow))
  focused?.focus()
  // Only the row numbers change here. The cells keep their places, so the list is out of order
  // until `sortCells` runs.
  after.forEach((row, place) => (cells[place].dataset.row = String(row)))
  const moves = new MutationObserver(() => {})
  moves.observe(list, { childList: true })
  sortCells(list)
  expect(document.activeElement).toBe(focused ?? document.body)
  // `takeRecords` returns the pending records at once, without waiting for the observer's
  // callback. Moving a cell is recorded as a removal and an addition, so the added nodes are the
  // moved cells.
  const moved = new Set(moves.takeRecords().flatMap(({ addedNodes }) => Array.from(addedNodes)))
  const rowsOf = (nodes: Iterable<Node>) =>
    Array.from(nodes, (node) => Number((node as HTMLElement).dataset.row))
  return { order: rowsOf(list.childNodes), moved: rowsOf(moved).sort((one, other) => one - other) }
}

test.each([
  ['scrolling down', [0, 1, 2, 3, 4], [5, 6, 2, 3, 4], [5, 6]],
  ['scrolling up', [4, 5, 6, 7, 8], [4, 5, 6, 2, 3], [2, 3]],
  ['removing a row, whose cell is reused', [0, 1, 2, 3, 4], [0, 4, 1, 2, 3], [4]],
  ['sorting the rows', [0, 1, 2, 3, 4], [1, 2, 3, 4, 0], [0]],
  ['scrolling goods, which share a place below the shops', [0, 1, 2, 2, 2], [2, 1, 2, 2, 0], [0, 1]],
])('after %s, only the cells that are out of place are moved', (_, before, after, moved) => {
  expect(showRows(before, after)).toEqual({ order: [...after].sort((one, other) => one - other), moved })
})

test('the focused row keeps the focus although most other cells are reused', () => {
  // The cells of rows 5 to 8 stand before the focused row 4 but belong after it, so the focused
  // cell is the only one that can stay.
  expect(showRows([0, 1, 2, 3, 4], [5, 6, 7, 8, 4], 4).order).toEqual([4, 5, 6, 7, 8])
})
