export const pageCount = (total: number, size: number) => (size > 0 ? Math.ceil(total / size) : 0)

/** One page of a list that is wholly there; pages count from 1. */
export const pageOf = <Row>(rows: Row[], page: number, size: number) =>
  rows.slice((page - 1) * size, page * size)
