import { findInPages } from '@/services/findInPages'
import { mallApi } from '@/services/mallApi'
import type { WaitPayOrder } from '@/services/mallApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

import { platformTabs } from './orderTabs'

const pending = 0
const cancelled = 3

export const isPending = ({ status }: WaitPayOrder) => String(status) === String(pending)

/** Cancels a purchase request whose item the shop has not bought yet. `remark` is the reason. */
export function closeRequest(record: WaitPayOrder, orderSourceIdx: number, remark: string) {
  const itemData = {
    title: record.itemTitle,
    price: record.waitPayMoney,
    pic: record.itemPic,
    orderSourceIdx,
  }
  const statusChange = { oldStatus: pending, status: cancelled, remark, orderSource: undefined }
  return sendOrVerify(
    () => mallApi.closeWaitPayOrder({ param: { ...record, ...itemData, ...statusChange } }),
    async () => {
      // Older requests have no marketplace code in `orderSource`, but the back end also finds them by code.
      const orderSource = platformTabs[orderSourceIdx].value
      const found = await findInPages(
        (page) => {
          const param = { pageNo: page + 1, pageSize: 50, status: cancelled, orderSource }
          return mallApi.queryWaitPayOrderList({ param }, { untranslated: true })
        },
        ({ id }) => String(id) === String(record.id),
      )
      return found !== undefined
    },
  )
}
