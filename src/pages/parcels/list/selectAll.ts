import { $t } from '@/i18n/language'
import type { ApiResponse, PageList } from '@/services/response'
import type { MemberPackage } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { allInStorage } from '../model'
import { fullestWarehouse, sheetOrder, type WarehouseOption } from '../warehouseSheet'
import type { ParcelSelection } from './selection'

/**
 * Returns the warehouse whose parcels "select all" selects, since a shipping order contains only parcels of one
 * warehouse. Without a selected warehouse, the one with the most parcels.
 */
export function warehouseForAll(warehouses: WarehouseOption[], warehouseCode: string) {
  const selected = warehouses.find(({ value }) => value && value === warehouseCode)
  return {
    warehouse: selected ?? fullestWarehouse(warehouses),
    isOneOfSeveral: !selected && warehouses.filter(({ packageQty }) => packageQty > 0).length > 1,
  }
}

interface AllOfWarehouse<Row> {
  warehouseCode: string
  /** The filters of the list, apart from the warehouse. */
  filters: object
  fetchPage: (query: Record<string, unknown>) => Promise<ApiResponse<PageList<Row>>>
  /** Returns the parcels of a row that can be shipped. */
  parcelsOf: (row: Row) => MemberPackage[]
  /** Translation key of the message if no parcel can be shipped. */
  emptyKey: string
  loadingText?: string
}

/**
 * Selects all parcels that can be shipped from a warehouse, including those that the list hasn't loaded yet. Returns
 * the rows that contain these parcels.
 */
export async function pickAllOf<Row>(
  selection: ParcelSelection,
  { warehouseCode, filters, fetchPage, parcelsOf, emptyKey, loadingText }: AllOfWarehouse<Row>,
): Promise<Row[]> {
  showPageLoading(loadingText)
  try {
    const reply = await fetchPage({
      ...filters,
      ...allInStorage(warehouseCode),
      descList: sheetOrder,
    })
    if (reply.success === false || !reply.data) {
      showError(reply, 'feedback.loadFailed')
      return []
    }
    const rows = reply.data.list ?? []
    const parcels = rows.flatMap(parcelsOf)
    selection.replace(parcels)
    if (parcels.length) return rows
    showToast($t(emptyKey))
  } catch (error) {
    showError(error)
  } finally {
    hidePageLoading()
  }
  return []
}
