import type { WarehouseEntry } from '@/services/mainApi/types'

/** Warehouse that receives the goods of members. The fields of its first contact replace its own. */
export interface Warehouse extends WarehouseEntry {
  /** Original street of the warehouse, by which its translation is found. */
  orgAddress?: string
}

const contactFields = [
  'warehouseName',
  'warehouseCode',
  'country',
  'province',
  'city',
  'district',
  'address',
  'contactName',
  'contactMobile',
  'contactEmail',
  'contactPhone',
  'contactFax',
  'cardNo',
  'postCode',
] as const

export function normalizeWarehouse(entry: WarehouseEntry): Warehouse {
  const contact = entry.concatInfos?.[0]
  const flat = Object.fromEntries(contactFields.map((field) => [field, contact?.[field] || entry[field]]))
  return { ...entry, ...flat, orgAddress: entry.address }
}
