import type { ApiResponse, PageListResult } from '../envelope'
import type { CallSettings, Operation } from '../operation'

/** A search for goods never fails for its caller: an answer without a page is an empty one. */
export function goodsSearch<Query, Goods>(
  ask: Operation<Query, any>,
  toPage: (data: any) => PageListResult<Goods> | undefined,
) {
  return async (query?: Query, settings?: CallSettings): Promise<ApiResponse<PageListResult<Goods>>> => {
    try {
      const reply = await ask(query, settings)
      const data = reply.data && toPage(reply.data)
      if (data) return { ...reply, data }
    } catch {
      // The request layer has reported it.
    }
    return { data: { dataList: [], totalRecord: 0 } }
  }
}
