/** One piece of a waybill that arrives in several. */
export interface SubOrderRow {
  subOrderNo: string | null
  remark: string | null
}

/** More pieces than this in one waybill are a typing mistake. */
export const maxPieces = 200

export const emptyRow = (): SubOrderRow => ({ subOrderNo: null, remark: null })

/** "007" is 7; a text without digits stays as typed. */
export const parseCount = (text: string) => {
  const digits = /\d+/.exec(text)?.[0]
  return digits ? String(Number(digits)) : text
}

/** Rows for a count above 1; with a waybill number each gets its own. */
export function rowsFor(count: number, waybill?: string): SubOrderRow[] {
  return Array.from({ length: count }, (_, index) => ({
    ...emptyRow(),
    subOrderNo: waybill === undefined ? null : `${waybill}-${index + 1}`,
  }))
}

/** A split waybill has at least two pieces: of the last two, a deleted one is emptied. */
export const withoutRow = (rows: SubOrderRow[], index: number) =>
  rows.length === 2
    ? rows.map((row, at) => (at === index ? emptyRow() : row))
    : rows.filter((_, at) => at !== index)

export const fillDown = (rows: SubOrderRow[], index: number) =>
  rows.map((row, at) => (at === index + 1 ? { ...row, remark: rows[index].remark } : row))
