/*
 * Registers the 1688 screens and declares the parameters that some of them take.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

/**
 * Merges into the `ScreenParams` interface of that module, so the names here must match the keys
 * of the map below.
 */
declare module '@/base/pagePaths' {
  interface ScreenParams {
    AlibabaGoodsDetail: { itemId?: Id; id?: Id }
    AlibabaStoreDetail: { sellerOpenId?: Id; shopId?: Id; shopName?: string }
    AlibabaOrderConfirm: ScreenParams['ConfirmationTbGlobalOrder']
    AlibabaOrderList: ScreenParams['OrderDetailTbGlobalList']
    AlibabaOrderDetail: { orderId?: Id }
  }
}

/**
 * Each screen is a function around `import()`, so its module is requested only when the function
 * is called.
 */
export const purchase1688Screens: ScreenMap = {
  AlibabaGoodsDetail: () => import('./AlibabaGoodsDetail'),
  AlibabaStoreDetail: () => import('./AlibabaStoreDetail'),
  AlibabaFindDetail: () => import('./AlibabaFindDetail'),
  AlibabaCartList: () => import('./AlibabaCartList'),
  AlibabaOrderConfirm: () => import('./AlibabaOrderConfirm'),
  AlibabaOrderList: () => import('./AlibabaOrderList'),
  AlibabaOrderDetail: () => import('./AlibabaOrderDetail'),
}
