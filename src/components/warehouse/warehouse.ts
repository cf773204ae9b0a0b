import type { WarehouseEntry } from '@/services/mainApi/types'

/** A collection warehouse as screens pass it around: the fields of its first contact laid over its own. */
export interface Warehouse extends WarehouseEntry {
  /** The street as the warehouse itself gives it; translations are known by this text. */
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
