import { createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { findInPages } from '@/services/findInPages'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalPurchaseOrderLine } from '@/services/mallApi/types'

/** Id of the tab that shows refunds in the order list. */
const refunds = '5'

interface RefundInput {
  /** Id of the order line. */
  detailId?: Id
  refundType: string
  refundFee: number
  reasonId: string
  description: string
  evidences: string[]
}

/** Requests a refund of an order line exactly once, also if the member uses several devices. */
export const submitRefund = createIdempotentSubmit({
  key: ({ detailId }: RefundInput) => `refund of ${detailId}`,
  /** Loads the refund state of the line. */
  async load({ detailId }) {
    const isLine = ({ id }: TbGlobalPurchaseOrderLine) => String(id) === String(detailId)
    const order = await findInPages(
      (pageNo) =>
        mallApi.getGlobalTbGoodsOrderList2(
          { pageNo: pageNo - 1, pageSize: 50, status: refunds, __time: Date.now() },
          { untranslated: true, quiet: true },
        ),
      ({ detailResults = [] }) => detailResults.some(isLine),
    )
    return JSON.stringify(order?.detailResults?.find(isLine)?.refundResult)
  },
  toSnapshot: (state) => state,
  find: (state, before) => (state !== before && state) || undefined,
  beforeSend: async (state) => (state ? { outcome: 'earlier', found: state } : undefined),
})
