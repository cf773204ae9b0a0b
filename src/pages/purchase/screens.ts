import type { ScreenMap } from '@/components/screenMap'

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
