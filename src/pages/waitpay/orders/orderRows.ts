import dayjs from 'dayjs'

import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import type { MarketplaceCode } from '@/config/marketplaceTable'
import { taobao } from '@/pages/goods/market'
import { loadOrders } from '@/pages/purchase/payments'
import { alibaba, originalOrder } from '@/pages/purchase1688/market'
import type { Id } from '@/services/mainApi/types'
import { retryOnce } from '@/services/retryOnce'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalPurchaseOrder, TbGlobalRefundListRow, WaitPayOrder } from '@/services/mallApi/types'

import { statusTab, type StatusTab } from './orderTabs'

interface Records {
  request: WaitPayOrder
  taobao: TbGlobalPurchaseOrder
  alibaba: TbGlobalPurchaseOrder
  refund: TbGlobalRefundListRow
}
type Kind = keyof Records

/** Last row of an incomplete list, if requests or orders failed to load. */
interface MissingRow {
  id: 'missing'
  kind: 'missing'
}

/** A purchase request, order or refund. `id` starts with the kind, since ids are only unique per kind. */
type RecordRow = {
  [K in Kind]: { id?: string; createTime?: string; kind: K; record: Records[K] }
}[Kind]
export type OrderRow = RecordRow | MissingRow

export interface ListFilters {
  platform: MarketplaceCode
  status: string
}

interface LoadedRows {
  rows: RecordRow[]
  total: number
}
/** Requests or orders that failed to load. `error` is the reason, if known. */
interface FailedLoad {
  error?: unknown
}
const isLoaded = (one: LoadedRows | FailedLoad): one is LoadedRows => 'rows' in one

const toRows = <K extends Kind>(
  kind: K,
  records: Records[K][],
  total: unknown,
  idAndTimeOf: (record: Records[K]) => { id?: Id; createTime?: string } = (record) => record,
): LoadedRows => ({
  rows: records.map((record) => {
    const { id, createTime } = idAndTimeOf(record)
    return { id: id && `${kind}-${id}`, createTime, kind, record } as RecordRow
  }),
  total: Number(total ?? 0),
})

/**
 * Returns a function that reads the id and time of a record. Some records have their id only in another field, whose
 * name is passed.
 */
const idFrom =
  <Name extends string>(name: Name) =>
  (record: { id?: Id; createTime?: string } & { [N in Name]?: Id }) => ({
    id: record.id ?? record[name],
    createTime: record.createTime,
  })

async function loadRequests({ pageNum, pageSize, platform }: PageQuery, { request }: StatusTab) {
  const param = { pageNo: pageNum, pageSize, status: request, orderSource: platform }
  const reply = await retryOnce((options) => mallApi.queryWaitPayOrderList({ param }, options))
  const { success, data } = reply
  return success && data ? toRows('request', data.dataList ?? [], data.totalRecord) : { error: reply }
}

async function loadTaobaoOrders({ pageNum, pageSize }: PageQuery, { order }: StatusTab) {
  const page = await loadOrders({ pageNo: pageNum - 2, pageSize, status: order }, taobao)
  return page ? toRows('taobao', page.orders, page.total, idFrom('purchaseId')) : {}
}

async function loadRefunds({ pageNum, pageSize }: PageQuery) {
  const param = { pageNo: pageNum - 1, pageSize, status: 'REFUND' }
  const reply = await retryOnce((options) => mallApi.getGlobalTbGoodsRefundList({ param }, options))
  const { success, data } = reply
  return success && data
    ? toRows('refund', data.dataList ?? [], data.totalRecord, idFrom('refundId'))
    : { error: reply }
}

/** Loads all 1688 orders for each page of the list, which ignores orders that it has already. */
async function loadAlibabaOrders({ order }: StatusTab) {
  const page = await loadOrders({ status: order }, alibaba)
  // With the back end's total, the list would load further pages.
  const total = page?.orders.length
  return page
    ? toRows('alibaba', page.orders, total, (one) => idFrom('orderIdAlibaba')(originalOrder(one)))
    : {}
}

/** Loads purchase orders or refunds. Returns `undefined` for marketplaces that have none. */
function loadPurchases(query: PageQuery, tab: StatusTab): Promise<LoadedRows | FailedLoad> | undefined {
  if (query.platform === '4') return loadAlibabaOrders(tab)
  if (query.platform !== '1') return undefined
  const load: Promise<LoadedRows | FailedLoad> =
    tab.only === 'refunds' ? loadRefunds(query) : loadTaobaoOrders(query, tab)
  return load.catch((error: unknown) => {
    console.warn('Failed to load Taobao orders:', String(error))
    return { error }
  })
}

const timeOf = ({ createTime }: RecordRow) => dayjs(createTime ?? '').valueOf() || 0

/** Loads a page of purchase requests and orders, newest first. */
export async function loadRows(query: PageQuery): Promise<PageReply<OrderRow>> {
  const tab = statusTab(query.platform, query.status)
  const loads = [tab.only ? undefined : loadRequests(query, tab), loadPurchases(query, tab)].filter(
    (one) => one,
  )
  const results = (await Promise.all(loads)).filter((one) => one !== undefined)
  const loaded = results.filter(isLoaded)
  const isComplete = loaded.length === loads.length
  // An incomplete later page would leave a gap in the list.
  if (!loaded.length || (!isComplete && query.pageNum > 1))
    return { error: results.find((one): one is FailedLoad => !isLoaded(one))?.error }
  const rows = loaded.flatMap((one) => one.rows).sort((one, other) => timeOf(other) - timeOf(one))
  if (isComplete) return { data: { list: rows, total: loaded.reduce((sum, { total }) => sum + total, 0) } }
  // With this total, the list loads no further pages until the first one is complete.
  const list: OrderRow[] = [...rows, { id: 'missing', kind: 'missing' }]
  return { data: { list, total: list.length } }
}
