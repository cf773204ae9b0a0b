import { makeBase64CacheKey } from '@/base/cacheKey'
import { parseList, parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { CreateOrderData, Id } from '@/services/mainApi/types'

// What was sent to become an order while nobody knows yet what became of it, also after a reload of the page.
// Traces are enough to tell records apart: what they say is the member's own affair.

const key = 'shippingOrderAttempts'

export const readAttempts = () => parseList<string>(memberStorage.getItem(key))

/** The parcels are named by their ids; what else is known of them comes and goes. */
export const fingerprintOf = ({ packages, ...record }: CreateOrderData) => makeBase64CacheKey(record)

export const storeAttempt = (trace: string) =>
  memberStorage.setItem(key, JSON.stringify([...new Set([...readAttempts(), trace])]))

export const removeAttempts = () => memberStorage.removeItem(key)

const madeKey = 'shippingOrderMade'

interface MadeOrder {
  id?: Id
  /** The member reads how to pay it in the Taobao store. */
  isForTaobao?: boolean
}

/** The order that a form has become, for as long as the form is there. A reload of the page leaves no parcels on it. */
export const storeCreatedOrder = (order: MadeOrder) => memberStorage.setItem(madeKey, JSON.stringify(order))
export const removeCreatedOrder = () => memberStorage.removeItem(madeKey)
export const readCreatedOrder = () => parseRecord<MadeOrder>(memberStorage.getItem(madeKey))
