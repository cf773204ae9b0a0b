import { createAddition } from '@/services/createAddition'
import { dataOf } from '@/services/envelope'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'

/** The tab of orders whose money is, or was, asked back. */
const refunds = '5'

interface Wish {
  /** Of the order line. */
  detailId?: Id
  refundType: string
  refundFee: number
  reasonId: string
  description: string
  evidences: string[]
}

/** Asks for the money of one order line, once. A seller who has refused may be asked again. */
export const askRefund = createAddition({
  name: ({ detailId }: Wish) => `refund of ${detailId}`,
  /** How far the refund of the line is. */
  async look({ detailId }) {
    const query = { pageNo: -1, pageSize: 50, status: refunds, __time: Date.now() }
    const page = dataOf(await mallApi.getGlobalTbGoodsOrderList2(query, { untranslated: true, quiet: true }))
    const orders = page?.convertData?.dataList ?? page?.dataList ?? []
    const lines = orders.flatMap(({ detailResults }) => detailResults ?? [])
    return JSON.stringify(lines.find(({ id }) => String(id) === String(detailId))?.refundResult)
  },
  keep: (state) => state,
  find: (state, before) => (state !== before && state) || undefined,
})
