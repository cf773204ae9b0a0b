import { orderCell } from './rowOrder'

/** Shows other rows in the cells of a list, and returns the new order of the rows and those whose cells were moved. */
async function showRows(before: number[], after: number[], focusedRow?: number) {
  const list = document.createElement('div')
  const cells = before.map(() => list.appendChild(document.createElement('button')))
  document.body.replaceChildren(list)
  const show = (rows: number[]) => {
    rows.forEach((row, place) => {
      if (cells[place].textContent === String(row)) return
      cells[place].textContent = String(row)
      orderCell(cells[place], row)
    })
    return Promise.resolve()
  }
  await show(before)
  cells.find(({ textContent }) => textContent === String(focusedRow))?.focus()
  const focused = document.activeElement
  const moves = new MutationObserver(() => {})
  moves.observe(list, { childList: true })
  await show(after)
  expect(document.activeElement).toBe(focused)
  const moved = new Set(moves.takeRecords().flatMap(({ addedNodes }) => Array.from(addedNodes)))
  const rowsOf = (nodes: Iterable<Node>) => Array.from(nodes, ({ textContent }) => Number(textContent))
  return { order: rowsOf(list.childNodes), moved: rowsOf(moved).sort((one, other) => one - other) }
}

test.each([
  ['scrolling down', [0, 1, 2, 3, 4], [5, 6, 2, 3, 4], [5, 6]],
  ['scrolling up', [4, 5, 6, 7, 8], [4, 5, 6, 2, 3], [2, 3]],
  ['removing a row, whose cell is reused', [0, 1, 2, 3, 4], [0, 4, 1, 2, 3], [4]],
  ['sorting the rows', [0, 1, 2, 3, 4], [1, 2, 3, 4, 0], [0]],
])('after %s, only the cells that are out of place are moved', async (_, before, after, moved) => {
  expect(await showRows(before, after)).toEqual({ order: [...after].sort((a, b) => a - b), moved })
})

test('the focused row keeps the focus although most other cells are reused', async () => {
  const { order } = await showRows([0, 1, 2, 3, 4], [5, 6, 7, 8, 4], 4)
  expect(order).toEqual([4, 5, 6, 7, 8])
})
