import type { Ref } from 'react'

import type { CreatedOrderInfo, CreateOrderData, Id } from '@/services/mainApi/types'

/** What a new order asks of the form that it comes from. */
export interface OrderForm {
  /** Asked right before the order is created. */
  mayOrder: () => Promise<boolean>
  /** The back end has created none. */
  onRefused: () => void
}

/** What the consolidation form gives its pay sheet. */
export interface PayOrderCardProps extends OrderForm {
  ref: Ref<PaySheetHandle>
  shopInfo: { id?: Id; defaultCurrencySymbol?: string }
  /** Where the order goes, as soon as that is known: its ways to pay are then there when the sheet opens. */
  country?: string
}

export interface PaySheetHandle {
  /**
   * Lets the member choose a method and pay for the order that the record says. It is created with the first press
   * of the pay button.
   */
  open: (record: CreateOrderData) => void
  close: () => void
  /** Creates the order without paying it and leads to the result page. Presses in between do nothing. */
  createOrderAfterPayAction: (record: CreateOrderData) => Promise<void>
  refreshPaymentMethods: () => Promise<void>
  setPaymentMethod: (method: string) => void
  /** Empty until there is an order. */
  getOrderInfo: () => CreatedOrderInfo
  isPaying: () => boolean
}
