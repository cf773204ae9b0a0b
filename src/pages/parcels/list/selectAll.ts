import { $t } from '@/i18n/language'
import type { ApiResponse, PageList } from '@/services/response'
import type { MemberPackage } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { allInStorage } from '../model'
import { fullestWarehouse, sheetOrder, type WarehouseOption } from '../warehouseSheet'
import type { ParcelSelection } from './selection'

/** An order takes the parcels of one warehouse: the chosen one, else that with the most parcels. */
export function warehouseToTake(warehouses: WarehouseOption[], warehouseCode: string) {
  const chosen = warehouses.find(({ value }) => value && value === warehouseCode)
  return {
    warehouse: chosen ?? fullestWarehouse(warehouses),
    isOneOfSeveral: !chosen && warehouses.filter(({ packageQty }) => packageQty > 0).length > 1,
  }
}

interface AllOfWarehouse<Row> {
  warehouseCode: string
  /** What else the list is narrowed down to. */
  filters: object
  fetchPage: (query: Record<string, unknown>) => Promise<ApiResponse<PageList<Row>>>
  /** The parcels of a row that can be shipped. */
  parcelsOf: (row: Row) => MemberPackage[]
  /** Key of what is said where there are none. */
  noneKey: string
  loadingText?: string
}

/** Picks what can be shipped from a warehouse, on whatever page of the list it stands; gives the rows it came with. */
export async function pickAllOf<Row>(
  selection: ParcelSelection,
  { warehouseCode, filters, fetchPage, parcelsOf, noneKey, loadingText }: AllOfWarehouse<Row>,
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
    showToast($t(noneKey))
  } catch (error) {
    showError(error)
  } finally {
    hidePageLoading()
  }
  return []
}
