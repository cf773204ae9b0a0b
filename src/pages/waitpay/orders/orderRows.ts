import dayjs from 'dayjs'

import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import type { MarketplaceCode } from '@/config/marketplaceTable'
import { taobao } from '@/pages/goods/market'
import { loadOrders } from '@/pages/purchase/payments'
import { alibaba, ownRecord } from '@/pages/purchase1688/market'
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

export interface Choice {
  platform: MarketplaceCode
  status: string
}

interface Part {
  rows: RecordRow[]
  total: number
}
/** Requests or orders that failed to load. `error` is the reason, if known. */
interface Missing {
  error?: unknown
}
const hasCome = (one: Part | Missing): one is Part => 'rows' in one

const part = <K extends Kind>(
  kind: K,
  records: Records[K][],
  total: unknown,
  factsOf: (record: Records[K]) => { id?: Id; createTime?: string } = (record) => record,
): Part => ({
  rows: records.map((record) => {
    const { id, createTime } = factsOf(record)
    return { id: id && `${kind}-${id}`, createTime, kind, record } as RecordRow
  }),
  total: Number(total ?? 0),
})

/** Some records have their id only in another field. */
const idFrom =
  <Name extends string>(name: Name) =>
  (record: { id?: Id; createTime?: string } & { [N in Name]?: Id }) => ({
    id: record.id ?? record[name],
    createTime: record.createTime,
  })

async function requests({ pageNum, pageSize, platform }: PageQuery, { request }: StatusTab) {
  const param = { pageNo: pageNum, pageSize, status: request, orderSource: platform }
  const reply = await retryOnce((how) => mallApi.queryWaitPayOrderList({ param }, how))
  const { success, data } = reply
  return success && data ? part('request', data.dataList ?? [], data.totalRecord) : { error: reply }
}

async function taobaoOrders({ pageNum, pageSize }: PageQuery, { order }: StatusTab) {
  const page = await loadOrders({ pageNo: pageNum - 2, pageSize, status: order }, taobao)
  return page ? part('taobao', page.orders, page.total, idFrom('purchaseId')) : {}
}

async function refunds({ pageNum, pageSize }: PageQuery) {
  const param = { pageNo: pageNum - 1, pageSize, status: 'REFUND' }
  const reply = await retryOnce((how) => mallApi.getGlobalTbGoodsRefundList({ param }, how))
  const { success, data } = reply
  return success && data
    ? part('refund', data.dataList ?? [], data.totalRecord, idFrom('refundId'))
    : { error: reply }
}

/** Each page contains all orders: the list drops those that it has already. */
async function alibabaOrders({ order }: StatusTab) {
  const page = await loadOrders({ status: order }, alibaba)
  // The back end's own total would make the list load further pages.
  const total = page?.orders.length
  return page ? part('alibaba', page.orders, total, (one) => idFrom('orderIdAlibaba')(ownRecord(one))) : {}
}

/** Loads purchase orders or refunds. Returns `undefined` for marketplaces that have none. */
function bought(query: PageQuery, tab: StatusTab): Promise<Part | Missing> | undefined {
  if (query.platform === '4') return alibabaOrders(tab)
  if (query.platform !== '1') return undefined
  const load: Promise<Part | Missing> = tab.only === 'refunds' ? refunds(query) : taobaoOrders(query, tab)
  return load.catch((error: unknown) => {
    console.warn('Orders of Taobao did not load:', String(error))
    return { error }
  })
}

const timeOf = ({ createTime }: RecordRow) => dayjs(createTime ?? '').valueOf() || 0

/** Loads a page of purchase requests and orders, newest first. */
export async function loadRows(query: PageQuery): Promise<PageReply<OrderRow>> {
  const tab = statusTab(query.platform, query.status)
  const asked = [tab.only ? undefined : requests(query, tab), bought(query, tab)].filter((one) => one)
  const answers = (await Promise.all(asked)).filter((one) => one !== undefined)
  const parts = answers.filter(hasCome)
  const isWhole = parts.length === asked.length
  // An incomplete later page would leave a gap in the list.
  if (!parts.length || (!isWhole && query.pageNum > 1))
    return { error: answers.find((one): one is Missing => !hasCome(one))?.error }
  const rows = parts.flatMap((one) => one.rows).sort((one, other) => timeOf(other) - timeOf(one))
  if (isWhole) return { data: { list: rows, total: parts.reduce((sum, { total }) => sum + total, 0) } }
  // Load no further pages until the first one is complete.
  const list: OrderRow[] = [...rows, { id: 'missing', kind: 'missing' }]
  return { data: { list, total: list.length } }
}
