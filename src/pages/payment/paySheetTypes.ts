import type { Ref } from 'react'

import type { Amount, CreatedOrderInfo, CreateOrderData, Id } from '@/services/mainApi/types'

/** What the consolidation form gives its pay sheet. */
export interface PayOrderCardProps {
  ref: Ref<PaySheetHandle>
  shopInfo: { id?: Id; defaultCurrencySymbol?: string }
  /** `orderProcessed` 300: the member pays before packing. */
  formData: { orderProcessed?: number; userCouponId?: Id; integral?: Amount }
  /** `price` is the amount due. */
  feeInfo: { price?: Amount }
  /** The order to create as last drawn; the pay methods follow its `country`. */
  createOrderData: CreateOrderData
  /** The same record as of this moment: the form builds it right before it calls the sheet. */
  getCreateOrderData: () => CreateOrderData
}

export interface PaySheetHandle {
  /** Lets the member choose a method and pay; the order is created with the first press of the pay button. */
  open: () => void
  close: () => void
  /** Creates the order without paying it and leads to the result page. Presses in between do nothing. */
  createOrderAfterPayAction: () => Promise<void>
  refreshPaymentMethods: () => Promise<void>
  setPaymentMethod: (method: string) => void
  /** Empty until there is an order. */
  getOrderInfo: () => CreatedOrderInfo
  isPaying: () => boolean
}
