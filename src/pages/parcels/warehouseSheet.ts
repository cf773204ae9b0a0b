import { $t } from '@/i18n/language'
import type { WarehousePackageCount } from '@/services/mainApi/types'

export interface WarehouseOption {
  label: string
  /** Warehouse code; empty for all warehouses. */
  value: string
  packageQty: number
}

/** The choices of a parcel list: all warehouses first, then each with what can be shipped from it. */
export const warehouseOptions = (
  counts: WarehousePackageCount[],
  allLabel = $t('text.allWarehouse'),
): WarehouseOption[] => [
  { label: allLabel, value: '', packageQty: 0 },
  ...counts.map(({ warehouseCode, warehouseName, packageQty }) => ({
    label: `${warehouseName || warehouseCode}(${$t('text.canApplyPackage')}:${packageQty ?? 0})`,
    value: warehouseCode,
    packageQty: Number(packageQty) || 0,
  })),
]

/** The warehouse with the most parcels, the first of equals; none where no warehouse holds any. */
export const fullestWarehouse = (options: WarehouseOption[]) =>
  options.reduce<WarehouseOption | undefined>(
    (best, option) => (option.packageQty > (best?.packageQty ?? 0) ? option : best),
    undefined,
  )
