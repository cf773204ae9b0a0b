import type { PageQuery, PageReply } from '@/components/lists/listEngine'

/**
 * Lets a list load all rows anew that the member had before him, so that he finds his place when he comes back:
 * the first page then stands for several.
 */
export function createRowPages<Row>(fetchPage: (query: PageQuery) => Promise<PageReply<Row>>) {
  let joined = 1
  return {
    fetch: (query: PageQuery) =>
      query.pageNum === 1
        ? fetchPage({ ...query, pageSize: query.pageSize * joined })
        : fetchPage({ ...query, pageNum: query.pageNum + joined - 1 }),
    /** Says how many rows the next first page brings; at least one page of them. */
    start(rows: number, pageSize: number) {
      joined = Math.max(1, Math.ceil(rows / pageSize))
    },
  }
}
