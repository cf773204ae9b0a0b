import { mallApi } from '@/services/mallApi'
import type { WaitPayOrder } from '@/services/mallApi/types'
import { sendOrLook } from '@/services/sendOrLook'

export const pending = 0
const cancelled = 3

/** Takes back a purchase request that the shop has not bought yet, for the reason in `remark`. */
export function closeRequest(
  { orderSource, ...record }: WaitPayOrder,
  orderSourceIdx: number,
  remark: string,
) {
  const shown = { title: record.itemTitle, price: record.waitPayMoney, pic: record.itemPic, orderSourceIdx }
  const param = { ...record, ...shown, oldStatus: pending, status: cancelled, remark }
  return sendOrLook(
    () => mallApi.closeWaitPayOrder({ param }),
    async () => {
      const query = { pageNo: 1, pageSize: 50, status: cancelled, orderSource }
      const { data } = await mallApi.queryWaitPayOrderList({ param: query })
      return Boolean(data?.dataList?.some(({ id }) => String(id) === String(record.id)))
    },
  )
}
