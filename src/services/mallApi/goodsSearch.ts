import type { ApiResponse, PageListResult } from '../response'
import type { RequestOptions, Operation } from '../operation'

/** Creates a goods search that never rejects: errors resolve to an empty page without `success`. */
export function goodsSearch<Query, Goods>(
  search: Operation<Query, any>,
  toPage: (data: any) => PageListResult<Goods> | undefined,
) {
  return async (query?: Query, settings?: RequestOptions): Promise<ApiResponse<PageListResult<Goods>>> => {
    const emptyPage = { dataList: [], totalRecord: 0 }
    try {
      const reply = await search(query, settings)
      const data = reply.data && toPage(reply.data)
      if (data) return { ...reply, data }
      if (reply.success) return { success: true, data: emptyPage }
    } catch {
      // The request layer has logged the error.
    }
    return { data: emptyPage }
  }
}
