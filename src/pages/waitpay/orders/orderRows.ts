import dayjs from 'dayjs'

import type { PageQuery, PageReply } from '@/components/lists/listEngine'
import { taobao } from '@/pages/goods/market'
import { loadOrders } from '@/pages/purchase/payments'
import { alibaba } from '@/pages/purchase1688/market'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type {
  AlibabaPurchaseOrder,
  TbGlobalPurchaseOrder,
  TbGlobalRefundListRow,
  WaitPayOrder,
} from '@/services/mallApi/types'
import { tellFailure } from '@/utils/failures'

import type { PlatformCode } from '../form/platforms'
import { statusTab, type StatusTab } from './orderTabs'

interface Records {
  request: WaitPayOrder
  taobao: TbGlobalPurchaseOrder
  alibaba: TbGlobalPurchaseOrder & AlibabaPurchaseOrder
  refund: TbGlobalRefundListRow
}
type Kind = keyof Records

/** What a member has asked for or bought. Its id names the kind: each kind is numbered by itself. */
export type OrderRow = {
  [K in Kind]: { id?: string; createTime?: string; kind: K; record: Records[K] }
}[Kind]

export interface Choice {
  platform: PlatformCode
  status: string
}

/** Nothing where the back end refused to answer. */
type Part = { rows: OrderRow[]; total: number } | undefined

const part = <K extends Kind>(
  kind: K,
  records: Records[K][],
  total: unknown,
  idOf: (record: Records[K]) => Id | undefined = ({ id }) => id,
): Part => ({
  rows: records.map((record) => {
    const id = idOf(record)
    return { id: id && `${kind}-${id}`, createTime: record.createTime, kind, record } as OrderRow
  }),
  total: Number(total ?? 0),
})

async function requests({ pageNum, pageSize, platform }: PageQuery, { request }: StatusTab): Promise<Part> {
  const { success, data } = await mallApi.queryWaitPayOrderList({
    param: { pageNo: pageNum, pageSize, status: request, orderSource: platform },
  })
  return success && data ? part('request', data.dataList ?? [], data.totalRecord) : undefined
}

async function taobaoOrders({ pageNum, pageSize }: PageQuery, { order }: StatusTab): Promise<Part> {
  const page = await loadOrders({ pageNo: pageNum - 2, pageSize, status: order }, taobao)
  return page && part('taobao', page.orders, page.total, ({ id, purchaseId }) => id ?? purchaseId)
}

async function refunds({ pageNum, pageSize }: PageQuery): Promise<Part> {
  const { success, data } = await mallApi.getGlobalTbGoodsRefundList({
    param: { pageNo: pageNum - 1, pageSize, status: 'REFUND' },
  })
  if (!success || !data) return undefined
  return part('refund', data.dataList ?? [], data.totalRecord, ({ id, refundId }) => id ?? refundId)
}

/** All of them come with every page; the list drops those that it has. */
async function alibabaOrders({ order }: StatusTab): Promise<Part> {
  const page = await loadOrders({ status: order }, alibaba)
  const orders = (page?.orders ?? []) as Records['alibaba'][]
  // Whatever the back end counts, no further page will bring more.
  return page && part('alibaba', orders, orders.length, ({ id, orderIdAlibaba }) => id ?? orderIdAlibaba)
}

async function bought(query: PageQuery, tab: StatusTab): Promise<Part> {
  if (query.platform === '4') return alibabaOrders(tab)
  if (query.platform !== '1') return undefined
  try {
    return await (tab.only === 'refunds' ? refunds(query) : taobaoOrders(query, tab))
  } catch (error) {
    // Requests can stand without them on the first page. Later ones would leave a gap that nothing fills.
    if (tab.only || query.pageNum > 1) throw error
    tellFailure(error)
    return undefined
  }
}

const timeOf = ({ createTime }: OrderRow) => dayjs(createTime ?? '').valueOf() || 0

/** One page of purchase requests and purchase orders, the newest first. */
export async function loadRows(query: PageQuery): Promise<PageReply<OrderRow>> {
  const tab = statusTab(query.platform, query.status)
  const parts = await Promise.all([tab.only ? undefined : requests(query, tab), bought(query, tab)])
  const answered = parts.filter((one) => one !== undefined)
  if (!answered.length) return {}
  const list = answered.flatMap(({ rows }) => rows).sort((one, other) => timeOf(other) - timeOf(one))
  return { data: { list, total: answered.reduce((sum, { total }) => sum + total, 0) } }
}
