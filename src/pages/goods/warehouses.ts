import { useSyncExternalStore } from 'react'

import { createListeners } from '@/base/listeners'
import { constKeys } from '@/base/storageKeys'
import { localStorage } from '@/base/storage'
import type { MallWarehouse } from '@/services/mallApi/types'

/** A warehouse that can receive purchases. */
export interface PurchaseWarehouse extends MallWarehouse {
  /** The untranslated address, by which its translation is found. */
  orgAddress?: string
}

const warehouseChanged = createListeners()

export const storedWarehouseCode = () => localStorage.getItem(constKeys.selected_warehouse_code)

/** Like `storedWarehouseCode`, but re-renders the component when the member selects another warehouse anywhere. */
export const useStoredWarehouseCode = () =>
  useSyncExternalStore(warehouseChanged.subscribe, storedWarehouseCode)

/**
 * Stores the selected warehouse for the next purchase. Also fills in `warehouseName`, which some records call
 * `wareHouseName`.
 */
export function rememberWarehouse<Record extends PurchaseWarehouse>(warehouse: Record): Record {
  const { warehouseCode, warehouseName, wareHouseName } = warehouse
  if (warehouseCode) {
    localStorage.setItem(constKeys.selected_warehouse_code, warehouseCode)
    warehouseChanged.notify()
  }
  return { ...warehouse, warehouseName: warehouseName || wareHouseName }
}
