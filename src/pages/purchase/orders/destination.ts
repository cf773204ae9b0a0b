import { parseRecord } from '@/base/json'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

export interface Destination {
  address?: string
  name?: string
  mobile_phone?: string
  phone?: string
}

/** Where the goods of an order go, as it was ordered. */
export const parseDestination = (order?: Pick<TbGlobalPurchaseOrder, 'logisticsAddress'>) =>
  parseRecord<Destination>(order?.logisticsAddress)
