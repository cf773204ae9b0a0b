import { makeBase64CacheKey } from '@/base/cacheKey'
import { readList, readRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { CreateOrderData, Id } from '@/services/mainApi/types'

// What was sent to become an order while nobody knows yet what became of it, also after a reload of the page.
// Traces are enough to tell records apart: what they say is the member's own affair.

const key = 'shippingOrderAttempts'

export const readAttempts = () => readList<string>(memberStorage.getItem(key))

/** The parcels are named by their ids; what else is known of them comes and goes. */
export const traceOf = ({ packages, ...record }: CreateOrderData) => makeBase64CacheKey(record)

export const noteAttempt = (trace: string) =>
  memberStorage.setItem(key, JSON.stringify([...new Set([...readAttempts(), trace])]))

export const forgetAttempts = () => memberStorage.removeItem(key)

const madeKey = 'shippingOrderMade'

interface MadeOrder {
  id?: Id
  /** The member reads how to pay it in the Taobao store. */
  isForTaobao?: boolean
}

/** The order that a form has become, for as long as the form is there. A reload of the page leaves no parcels on it. */
export const noteMadeOrder = (order: MadeOrder) => memberStorage.setItem(madeKey, JSON.stringify(order))
export const forgetMadeOrder = () => memberStorage.removeItem(madeKey)
export const madeOrder = () => readRecord<MadeOrder>(memberStorage.getItem(madeKey))
