import type { PageQuery } from '@/components/lists/listEngine'
import { useList } from '@/components/lists/useList'
import { mainApi } from '@/services/mainApi'
import { transferKeysConfigToSetMap } from '@/services/translation'

import { formatPackageList, type FormattedPackage } from '../model'

const pageSize = 10

async function fetchParcels(query: PageQuery) {
  const reply = await transferKeysConfigToSetMap(
    { transferKeysConfig: [['data.list', 'warehouseName']], isSystemText: 1 },
    await mainApi.getPackageList(query),
  )
  const { success, data } = reply
  if (success === false || !data) return { error: reply }
  // Without a total there is one page.
  return { data: { list: formatPackageList(data.list ?? []), total: data.total ?? 0 } }
}

/** The member's parcels on a page that scrolls as a whole, a few more with every wish. */
export function useHomePages(onDataLoaded?: (rows: FormattedPackage[]) => void) {
  const list = useList<FormattedPackage>({ pageSize, fetchData: fetchParcels, onDataLoaded })
  return {
    ...list,
    /** Starts anew. */
    show(packageStatusList: string[], filters: { keyword?: string; warehouseCode?: string } = {}) {
      list.getList({ ...filters, packageStatusList, descList: ['forecast_time'] }, true)
    },
    /** Loads the rows in sight again. */
    renew: () => list.refresh({ rows: list.items.length }),
  }
}

export type HomePages = ReturnType<typeof useHomePages>
