import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showError } from '@/utils/errors'

import { inStorage } from './model'

export interface WarehouseOption {
  label: string
  /** Code of the warehouse. Empty string for all warehouses. */
  value: string
  packageQty: number
}

/** Sort order of the warehouses and of their parcels. */
export const sheetOrder = ['warehouse_code', 'create_time']

/**
 * Loads the options of the warehouse filter: all warehouses, then each warehouse with the number of its parcels that
 * can be shipped. Shows no errors, since the caller does.
 */
export async function loadWarehouseOptions(
  keyword: string,
  allLabel = $t('text.allWarehouse'),
): Promise<WarehouseOption[]> {
  const query = { keyword, descList: sheetOrder, packageStatusList: inStorage }
  const reply = await mainApi.queryMemberPackageByWarehouse(query, { quiet: true })
  if (reply.success === false) throw reply
  const counts = Array.isArray(reply.data) ? reply.data : []
  return [
    { label: allLabel, value: '', packageQty: 0 },
    ...counts.map(({ warehouseCode, warehouseName, packageQty }) => ({
      label: `${warehouseName || warehouseCode}(${$t('text.canApplyPackage')}:${packageQty ?? 0})`,
      value: warehouseCode,
      packageQty: Number(packageQty) || 0,
    })),
  ]
}

type WarehousesRequest = Promise<WarehouseOption[] | undefined>

/**
 * Returns the options of the warehouse filter. If they are still loading with the parcel list, waits for that request.
 * If it failed, sends another request and shows its error.
 */
export const offeredWarehouses = async (
  loaded: WarehouseOption[] | undefined,
  pending: WarehousesRequest | undefined,
  load: (onFailure: (error: unknown) => void) => WarehousesRequest,
) => (loaded?.length ? loaded : ((await pending) ?? load(showError)))

/**
 * Returns the warehouse with the most parcels, or the first one if several have the same number. `undefined` if all
 * warehouses are empty.
 */
export const fullestWarehouse = (options: WarehouseOption[]) =>
  options.reduce<WarehouseOption | undefined>(
    (best, option) => (option.packageQty > (best?.packageQty ?? 0) ? option : best),
    undefined,
  )
