import { constKeys } from '@/base/storageKeys'
import { localStorage } from '@/base/storage'
import type { MallWarehouse } from '@/services/mallApi/types'

/** A warehouse that can receive purchases. */
export interface PurchaseWarehouse extends MallWarehouse {
  /** The address as the back end sent it, by which its translation is found. */
  orgAddress?: string
}

export const storedWarehouseCode = () => localStorage.getItem(constKeys.selected_warehouse_code)

/** Stores the selected warehouse for the next purchase. Some records call the name `wareHouseName`. */
export function rememberWarehouse<Record extends PurchaseWarehouse>(warehouse: Record): Record {
  const { warehouseCode, warehouseName, wareHouseName } = warehouse
  if (warehouseCode) localStorage.setItem(constKeys.selected_warehouse_code, warehouseCode)
  return { ...warehouse, warehouseName: warehouseName || wareHouseName }
}
