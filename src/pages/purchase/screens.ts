import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

import type { OrderIds } from './orders/useOrder'
import type { RefundParams } from './refund/refundRules'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    /**
     * `isMallShoppingCart` is passed to the back end. The app itself always opens the screen with 0. `picked` is a hash
     * of the lines to be ordered.
     */
    ConfirmationTbGlobalOrder: { isMallShoppingCart?: number | string; picked?: string }
    /** `orderIds` is a comma-separated string in URLs. */
    TbGlobalPaySuccessOrderResult: { orderIds: string | Id[] }
    OrderDetailTbGlobalList: { orderStatus?: string } | undefined
    TbGlobalSearchList: { keyWord?: string } | undefined
    OrderDetail: OrderIds & {
      /** Orders that were created together. A comma-separated string in URLs. */
      purchaseIds?: string | string[]
    }
    OrderDetailTbGlobalRefund: RefundParams
    OrderDetailTbGlobalRefundDetail: { refundId?: Id }
    PayOrderPanel: OrderIds
  }
}

export const purchaseScreens: ScreenMap = {
  CartList: () => import('./CartList'),
  ConfirmationTbGlobalOrder: () => import('./ConfirmOrder'),
  TbGlobalPaySuccessOrderResult: () => import('./PayResult'),
  OrderDetailTbGlobalList: () => import('./OrderList'),
  TbGlobalSearchList: () => import('./OrderSearch'),
  OrderDetail: () => import('./OrderDetail'),
  OrderLogisticsDetail: () => import('./OrderLogistics'),
  OrderDetailTbGlobalRefund: () => import('./refund/RefundRequest'),
  OrderDetailTbGlobalRefundDetail: () => import('./refund/RefundDetail'),
  PayOrderPanel: () => import('./PayOrder'),
}
