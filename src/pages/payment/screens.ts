/*
 * Adds the payment screen's parameters to the shared `ScreenParams` by declaration merging, and
 * maps the same screen name to its loader.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { CreateOrderData, Id } from '@/services/mainApi/types'

declare module '@/base/pagePaths' {
  interface ScreenParams {
    /** The screen only shows the last three parameters. */
    ConsolidationUnPayStep3: Pick<
      CreateOrderData,
      'orderProcessed' | 'price' | 'serviceProductId' | 'zipCode'
    > & {
      orderCode?: string
      orderId?: Id
      applicationProcess?: boolean
      deliveryOrderCode?: string
      /** In kilograms. */
      totalGrossWeight?: number | string
      productName?: string
    }
  }
}

export const paymentScreens: ScreenMap = {
  // The module is only imported when this function is called, not when the map is created.
  ConsolidationUnPayStep3: () => import('./ConsolidationUnPayStep3'),
}
