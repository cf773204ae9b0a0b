import { mallApi } from '@/services/mallApi'
import type { Id } from '@/services/mainApi/types'

/** The tab of orders whose money is, or was, asked back. */
const refunds = '5'

/** Whether a refund of this order line has been asked for by now. */
export async function hasRefund(detailId: Id | undefined): Promise<boolean> {
  const query = { pageNo: -1, pageSize: 50, status: refunds, __time: Date.now() }
  const { data } = await mallApi.getGlobalTbGoodsOrderList2(query, { untranslated: true })
  const orders = data?.convertData?.dataList ?? data?.dataList ?? []
  const lines = orders.flatMap(({ detailResults }) => detailResults ?? [])
  return lines.some(({ id, refundResult }) => refundResult && String(id) === String(detailId))
}
