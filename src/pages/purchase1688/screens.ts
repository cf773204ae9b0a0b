import type { ScreenMap } from '@/components/screenMap'

export const purchase1688Screens: ScreenMap = {
  AlibabaGoodsDetail: () => import('./AlibabaGoodsDetail'),
  AlibabaStoreDetail: () => import('./AlibabaStoreDetail'),
  AlibabaFindDetail: () => import('./AlibabaFindDetail'),
  AlibabaCartList: () => import('./AlibabaCartList'),
  AlibabaOrderConfirm: () => import('./AlibabaOrderConfirm'),
  AlibabaOrderList: () => import('./AlibabaOrderList'),
  AlibabaOrderDetail: () => import('./AlibabaOrderDetail'),
}
