import { parseRecord, withoutNulls } from '@/base/json'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

export interface Destination {
  address?: string
  name?: string
  mobile_phone?: string
  phone?: string
}

/** Returns the delivery address that was sent with the order. */
export const parseDestination = (order?: Pick<TbGlobalPurchaseOrder, 'logisticsAddress'>) =>
  parseRecord<Destination>(order?.logisticsAddress, withoutNulls)
