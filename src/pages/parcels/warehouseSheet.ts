import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showError } from '@/utils/errors'

import { inStorage } from './model'

export interface WarehouseOption {
  label: string
  /** Warehouse code; empty for all warehouses. */
  value: string
  packageQty: number
}

/** The order of the warehouse sheet and of what is taken from one of its warehouses. */
export const sheetOrder = ['warehouse_code', 'create_time']

/** The choices of a parcel list: all warehouses first, then each with what can be shipped from it. */
export async function loadWarehouses(
  keyword: string,
  allLabel = $t('text.allWarehouse'),
): Promise<WarehouseOption[]> {
  const reply = await mainApi.queryMemberPackageByWarehouse({
    keyword,
    descList: sheetOrder,
    packageStatusList: inStorage,
  })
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

type WarehousesOnTheirWay = Promise<WarehouseOption[] | undefined>

/**
 * The warehouses that have come with the parcel list, else those that are still on their way to it. Where these have failed
 * they are asked for again, and the member hears of it if there are none.
 */
export const offeredWarehouses = async (
  known: WarehouseOption[] | undefined,
  onTheirWay: WarehousesOnTheirWay | undefined,
  load: (onFailure: (error: unknown) => void) => WarehousesOnTheirWay,
) => (known?.length ? known : ((await onTheirWay) ?? load(showError)))

/** The warehouse with the most parcels, the first of equals; none where no warehouse holds any. */
export const fullestWarehouse = (options: WarehouseOption[]) =>
  options.reduce<WarehouseOption | undefined>(
    (best, option) => (option.packageQty > (best?.packageQty ?? 0) ? option : best),
    undefined,
  )
