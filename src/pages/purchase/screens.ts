import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

import type { OrderIds } from './orders/useOrder'
import type { RefundParams } from './refund/refundRules'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    /** 0: goods that are bought without the cart. */
    ConfirmationTbGlobalOrder: { isMallShoppingCart?: number | string }
    /** A page address holds them as one text. */
    TbGlobalPaySuccessOrderResult: { orderIds: string | Id[] }
    OrderDetailTbGlobalList: { orderStatus?: string } | undefined
    TbGlobalSearchList: { keyWord?: string } | undefined
    OrderDetail: OrderIds & {
      /** Of one creation. A page address holds them as one text. */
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
