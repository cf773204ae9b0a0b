import { makeBase64CacheKey } from '@/base/cacheKey'
import { parseList, parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { CreateOrderData, Id } from '@/services/mainApi/types'

// Remembers requests for a new order whose outcome is unknown, even after a reload. Stores only fingerprints, since the
// orders contain personal data.

const key = 'shippingOrderAttempts'

export const readAttempts = () => parseList<string>(memberStorage.getItem(key))

/**
 * Returns a hash of an order's data. Leaves out the details of the parcels, which may change; their ids are included.
 */
export const fingerprintOf = ({ packages, ...record }: CreateOrderData) => makeBase64CacheKey(record)

export const storeAttempt = (fingerprint: string) =>
  memberStorage.setItem(key, JSON.stringify([...new Set([...readAttempts(), fingerprint])]))

export const removeAttempts = () => memberStorage.removeItem(key)

const createdOrderKey = 'shippingOrderMade'

interface CreatedOrder {
  id?: Id
  /** Whether the member was shown how to pay in the Taobao store. */
  isForTaobao?: boolean
}

/**
 * Stores the order that was created from the form, until the form is unmounted. After a reload, the form has no parcels
 * and opens this order instead.
 */
export const storeCreatedOrder = (order: CreatedOrder) =>
  memberStorage.setItem(createdOrderKey, JSON.stringify(order))
export const removeCreatedOrder = () => memberStorage.removeItem(createdOrderKey)
export const readCreatedOrder = () => parseRecord<CreatedOrder>(memberStorage.getItem(createdOrderKey))
