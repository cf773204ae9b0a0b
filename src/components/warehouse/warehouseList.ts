import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { WarehouseEntry } from '@/services/mainApi/types'

import { normalizeWarehouse, type Warehouse } from './warehouse'

let cached: Promise<WarehouseEntry[]> | undefined

async function requestWarehouses(): Promise<WarehouseEntry[]> {
  const reply = await mainApi.queryCollectionWarehoustList({})
  if (!reply?.success || !reply.data) {
    throw new Error(reply?.message || $t('warehouse.errors.fetchListFailed'))
  }
  return Array.isArray(reply.data) ? reply.data : []
}

/** Loads the shop's warehouses. Cached until the app is restarted, except after an error. */
export async function loadWarehouses(): Promise<Warehouse[]> {
  cached ??= requestWarehouses()
  try {
    return (await cached).map(normalizeWarehouse)
  } catch (error) {
    cached = undefined
    throw error
  }
}
