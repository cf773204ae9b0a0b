import type { RequestOptions } from '@/services/operation'
import type { ApiResponse } from '@/services/response'

import type { PageQuery, PageReply } from './listEngine'

/** A page of results: each back end has its own field names. */
interface PageData<Row> {
  dataList?: Row[]
  list?: Row[]
  data?: Row[]
  totalRecord?: number | string
  total?: number | string
  totalCount?: number | string
}

type PageOperation<Row> = (body: any, options?: RequestOptions) => Promise<ApiResponse<PageData<Row>>>

interface PageFormat {
  /** Number of the first page in requests, and the name of the field with the page number. */
  firstPage?: 0 | 1
  pageField?: 'pageNo' | 'pageNum' | 'page'
  /** Whether the query itself is the request body, without a `param` around it. */
  flat?: boolean
}

/**
 * Returns the `fetchData` of a list: calls `operation` with `params` and the list's filters. An error response counts
 * as a failed page.
 */
export const pageFetcher =
  <Row>(
    operation: PageOperation<Row>,
    params: object = {},
    { firstPage = 0, pageField = 'pageNo', flat = false }: PageFormat = {},
  ) =>
  async (
    { pageNum, hasNextPage, ...query }: PageQuery,
    options?: RequestOptions,
  ): Promise<PageReply<Row>> => {
    const body = { ...params, ...query, [pageField]: pageNum - 1 + firstPage }
    const reply = await operation(flat ? body : { param: body }, options)
    // The back end may omit `data` if there are no records.
    const { success } = reply
    const data = reply.data ?? (success ? {} : undefined)
    if (success === false || !data) return { error: reply }
    const rows = data.dataList ?? data.list ?? data.data ?? []
    // Without a total, a page that isn't full is the last one.
    const loadedCount = (pageNum - 1) * query.pageSize + rows.length
    const estimatedTotal = rows.length < query.pageSize ? loadedCount : loadedCount + 1
    const total = data.totalRecord ?? data.total ?? data.totalCount ?? estimatedTotal
    // Skips empty records, which would break the whole list.
    return { data: { list: rows.filter(Boolean), total } }
  }
