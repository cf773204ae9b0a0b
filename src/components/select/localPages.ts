export const pageCount = (total: number, size: number) => (size > 0 ? Math.ceil(total / size) : 0)

/** Returns one page of a complete list; `page` starts at 1. */
export const pageOf = <Row>(rows: Row[], page: number, size: number) =>
  rows.slice((page - 1) * size, page * size)
