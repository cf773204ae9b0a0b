import type { Ref } from 'react'

import type { CreatedOrderInfo, CreateOrderData, Id } from '@/services/mainApi/types'

/** Callbacks of the form that a new order comes from. */
export interface OrderForm {
  /** Called right before the order is created. `false` cancels it. */
  confirmOrder: () => Promise<boolean>
  /** Called if the back end rejects the order. */
  onOrderRejected: () => void
}

export interface PayOrderCardProps extends OrderForm {
  ref: Ref<PaySheetHandle>
  shopInfo: { id?: Id; defaultCurrencySymbol?: string }
  /** Destination of the order, as soon as it is known, so that the payment methods have loaded when the sheet opens. */
  country?: string
}

export interface PaySheetHandle {
  /**
   * Opens the sheet to select a payment method and pay. The order of this record is created with the first press of the
   * pay button.
   */
  open: (record: CreateOrderData) => void
  close: () => void
  /** Creates the order without paying it, and opens the result screen. Ignores further presses. */
  createOrderAfterPayAction: (record: CreateOrderData) => Promise<void>
  refreshPaymentMethods: () => Promise<void>
  setPaymentMethod: (method: string) => void
  /** `{}` until the order exists. */
  getOrderInfo: () => CreatedOrderInfo
  isPaying: () => boolean
}
