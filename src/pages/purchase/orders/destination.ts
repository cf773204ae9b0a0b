import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

export interface Destination {
  address?: string
  name?: string
  mobile_phone?: string
  phone?: string
}

/** Where the goods of an order go, as it was ordered. */
export function readDestination(
  order?: Pick<TbGlobalPurchaseOrder, 'logisticsAddress'>,
): Destination | undefined {
  try {
    const read: unknown = JSON.parse(order?.logisticsAddress || 'null')
    return read && typeof read === 'object' ? read : undefined
  } catch {
    return undefined
  }
}
