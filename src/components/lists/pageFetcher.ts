import type { ApiResponse } from '@/services/response'

import type { PageQuery, PageReply } from './listEngine'

/** A page as the back ends name its parts. */
interface PageData<Row> {
  dataList?: Row[]
  list?: Row[]
  data?: Row[]
  totalRecord?: number | string
  total?: number | string
  totalCount?: number | string
}

type PageOperation<Row> = (body: any) => Promise<ApiResponse<PageData<Row>>>

interface PageForm {
  /** Number of the first page on the wire, and the name under which it goes there. */
  firstPage?: 0 | 1
  pageField?: 'pageNo' | 'pageNum' | 'page'
  /** The operation takes the query as it stands, without a `param` around it. */
  flat?: boolean
}

/**
 * The function with which a list hook fetches its pages from an operation: `params` are sent with every page, the
 * list's own filters over them. A refused page counts as not delivered.
 */
export const pageFetcher =
  <Row>(
    operation: PageOperation<Row>,
    params: object = {},
    { firstPage = 0, pageField = 'pageNo', flat = false }: PageForm = {},
  ) =>
  async ({ pageNum, hasNextPage, ...query }: PageQuery): Promise<PageReply<Row>> => {
    const body = { ...params, ...query, [pageField]: pageNum - 1 + firstPage }
    const reply = await operation(flat ? body : { param: body })
    // Who has nothing of a kind may get no list at all.
    const { success } = reply
    const data = reply.data ?? (success ? {} : undefined)
    if (success === false || !data) return { error: reply }
    const rows = data.dataList ?? data.list ?? data.data ?? []
    // Where the back end names no total, a page that is not full is the last one.
    const seen = (pageNum - 1) * query.pageSize + rows.length
    const unnamed = rows.length < query.pageSize ? seen : seen + 1
    const total = data.totalRecord ?? data.total ?? data.totalCount ?? unnamed
    // An empty place among the records must not cost the member the others.
    return { data: { list: rows.filter(Boolean), total } }
  }
