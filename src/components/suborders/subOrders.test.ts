/*
 * Checks the pure functions behind the table of sub-orders: parsing, numbering, deleting and
 * filling down.
 */
import { fillDown, parseCount, rowsFor, withoutRow } from './subOrders'

const numbers = (rows: { subOrderNo: string | null }[]) => rows.map((row) => row.subOrderNo)

test('splits a waybill into numbered sub-orders, at least two', () => {
  expect([parseCount('007'), parseCount('abc')]).toEqual(['7', 'abc'])
  const rows = rowsFor(3, 'SF123')
  expect(numbers(rows)).toEqual(['SF123-1', 'SF123-2', 'SF123-3'])
  const two = withoutRow(rows, 0)
  expect(numbers(two)).toEqual(['SF123-2', 'SF123-3'])
  // With two rows left, deleting clears the row but keeps its place.
  expect(numbers(withoutRow(two, 1))).toEqual(['SF123-2', null])
})

test('copies a remark to the next row only', () => {
  const rows = rowsFor(3, 'A').map((row, index) => ({ ...row, remark: index ? null : 'fragile' }))
  expect(fillDown(rows, 0).map((row) => row.remark)).toEqual(['fragile', 'fragile', null])
  // Nothing follows the last row, so the rows stay equal.
  expect(fillDown(rows, 2)).toEqual(rows)
})
