import { constKeys } from '@/base/storageKeys'
import { localStorage } from '@/base/storage'
import type { MallWarehouse } from '@/services/mallApi/types'

/** The warehouse that receives what a member buys. */
export interface PurchaseWarehouse extends MallWarehouse {
  /** The street as the back end gave it; translations are known by this text. */
  orgAddress?: string
}

export const storedWarehouseCode = () => localStorage.getItem(constKeys.selected_warehouse_code)

/** The member's choice, kept for the next purchase. Some records name their warehouse in another spelling. */
export function rememberWarehouse<Record extends PurchaseWarehouse>(warehouse: Record): Record {
  const { warehouseCode, warehouseName, wareHouseName } = warehouse
  if (warehouseCode) localStorage.setItem(constKeys.selected_warehouse_code, warehouseCode)
  return { ...warehouse, warehouseName: warehouseName || wareHouseName }
}
