import type { PageQuery } from '@/components/lists/listEngine'
import { useList } from '@/components/lists/useList'
import { mainApi } from '@/services/mainApi'
import type { RequestOptions } from '@/services/operation'
import { transferKeysConfigToSetMap } from '@/services/translation'

import { formatPackageList, type FormattedPackage } from '../model'

const pageSize = 10

async function fetchParcels(query: PageQuery, options: RequestOptions) {
  const reply = await transferKeysConfigToSetMap(
    { transferKeysConfig: [['data.list', 'warehouseName']], isSystemText: 1 },
    await mainApi.getPackageList(query, options),
  )
  const { success, data } = reply
  if (success === false || !data) return { error: reply }
  // If the response has no total, there is only one page of results.
  return { data: { list: formatPackageList(data.list ?? []), total: data.total ?? 0 } }
}

/** Loads the parcels of the home screen. Members load further pages of results with a button. */
export function useHomePages(onDataLoaded?: (rows: FormattedPackage[]) => void) {
  const list = useList<FormattedPackage>({ pageSize, fetchData: fetchParcels, onDataLoaded })
  return {
    ...list,
    /** Loads the first page of results. */
    show(packageStatusList: string[], filters: { keyword?: string; warehouseCode?: string } = {}) {
      list.getList({ ...filters, packageStatusList, descList: ['forecast_time'] }, true)
    },
    /** Reloads all visible rows. */
    reloadRows: () => list.refresh({ rows: list.items.length }),
  }
}

export type HomePages = ReturnType<typeof useHomePages>
