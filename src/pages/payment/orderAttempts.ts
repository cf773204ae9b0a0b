import { makeBase64CacheKey } from '@/base/cacheKey'
import { readList } from '@/base/json'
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

/** The order that a form has become, for as long as the form is there. A reload of the page leaves no parcels on it. */
export const noteMadeOrder = (id: Id | undefined) => memberStorage.setItem(madeKey, String(id ?? ''))
export const forgetMadeOrder = () => memberStorage.removeItem(madeKey)
export const madeOrder = () => memberStorage.getItem(madeKey)
