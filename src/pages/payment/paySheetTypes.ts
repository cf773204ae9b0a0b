import type { Ref } from 'react'

import type { CreatedOrderInfo, CreateOrderData, Id } from '@/services/mainApi/types'

/** Callbacks of the consolidation form, whose order is paid in the payment sheet. */
export interface OrderForm {
  /** Called right before the order is created. Resolve to `false` to cancel the creation. */
  confirmOrder: () => Promise<boolean>
  /** Called if the back end rejects the order. */
  onOrderRejected: () => void
  /** Called with the ids of the form's parcels that are already in another order. */
  onAlreadyOrdered: (ids: Id[]) => void
}

export interface PayOrderCardProps extends OrderForm {
  ref: Ref<PaySheetHandle>
  shopInfo: { id?: Id; defaultCurrencySymbol?: string }
  /** Destination country. Set it early, so that the payment methods have loaded when the sheet opens. */
  country?: string
}

export interface PaySheetHandle {
  /** Opens the sheet to select a payment method. The order is only created when the member presses the pay button. */
  open: (record: CreateOrderData) => void
  close: () => void
  /** Creates the order without paying it, and opens the result screen. Ignored while an order is being created. */
  createOrderAfterPayAction: (record: CreateOrderData) => Promise<void>
  refreshPaymentMethods: () => Promise<void>
  setPaymentMethod: (method: string) => void
  /** Returns the created order, or `{}` if there is none yet. */
  getOrderInfo: () => CreatedOrderInfo
  isPaying: () => boolean
}
