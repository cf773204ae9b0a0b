/** One of several pieces that arrive under the same waybill. */
export interface SubOrderRow {
  subOrderNo: string | null
  remark: string | null
}

/** Maximum number of pieces. A larger number is treated as a typing error. */
export const maxPieces = 200

export const emptyRow = (): SubOrderRow => ({ subOrderNo: null, remark: null })

/** Normalises "007" to "7". A text without digits stays unchanged. */
export const parseCount = (text: string) => {
  const digits = /\d+/.exec(text)?.[0]
  return digits ? String(Number(digits)) : text
}

/** Creates the rows for a split waybill, numbered if `waybill` is set. */
export function rowsFor(count: number, waybill?: string): SubOrderRow[] {
  return Array.from({ length: count }, (_, index) => ({
    ...emptyRow(),
    subOrderNo: waybill === undefined ? null : `${waybill}-${index + 1}`,
  }))
}

/** Deletes a row. If only two rows are left, the row is cleared instead, since a split waybill has at least two. */
export const withoutRow = (rows: SubOrderRow[], index: number) =>
  rows.length === 2
    ? rows.map((row, at) => (at === index ? emptyRow() : row))
    : rows.filter((_, at) => at !== index)

export const fillDown = (rows: SubOrderRow[], index: number) =>
  rows.map((row, at) => (at === index + 1 ? { ...row, remark: rows[index].remark } : row))
