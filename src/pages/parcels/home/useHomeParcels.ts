import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { useLatest } from '@/components/useLatest'
import { useListRefresh } from '@/components/useListRefresh'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { tellFailure } from '@/utils/failures'
import { showActionSheet, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { readHandOver, storeHandOver } from '../handOver'
import { forecast, inStorage } from '../model'
import { createSelection } from '../list/selection'
import { fullestWarehouse, warehouseOptions, type WarehouseOption } from '../warehouseSheet'
import { canJoin, noCounts, statesOfTab, type HomeTab } from './homeTabs'
import { useHomePages } from './useHomePages'

const byWarehouse = ['warehouse_code', 'create_time']

/** The parcel list of the home page: tabs, search, warehouses, and what the member picks for one order. */
export function useHomeParcels() {
  const list = useHomePages()
  const [tab, setTab] = useState<HomeTab>('all')
  const [keyword, setKeyword] = useState('')
  const [warehouseCode, setWarehouseCode] = useState('')
  const [warehouses, setWarehouses] = useState<WarehouseOption[]>()
  const [reloads, setReloads] = useState(0)
  const [counts, setCounts] = useState(noCounts)
  const [selection] = useState(createSelection)
  const startCounts = useLatest()
  const startWarehouses = useLatest()
  const isHandedOver = useRef(false)

  const countOf = async (packageStatusList: string[]) => {
    const { data } = await mainApi.getPackageList({
      pageNum: 0,
      pageSize: 1,
      warehouseCode,
      packageStatusList,
    })
    return Number(data?.total) || 0
  }
  const loadCounts = async () => {
    const isLatest = startCounts()
    const [onTheWay, stored] = await Promise.all([countOf([forecast]), countOf(inStorage)]).catch((error) => {
      console.warn('The parcels were not counted:', String(error))
      return [0, 0]
    })
    if (isLatest()) setCounts({ onTheWay, stored })
  }

  const loadWarehouses = async () => {
    const isLatest = startWarehouses()
    try {
      const { success, data } = await mainApi.queryMemberPackageByWarehouse({
        keyword,
        descList: byWarehouse,
        packageStatusList: inStorage,
      })
      if (success === false) return
      const options = warehouseOptions(Array.isArray(data) ? data : [], $t('text.allWarehouses'))
      if (!isLatest()) return options
      setWarehouses(options)
      if (!options.some(({ value }) => value === warehouseCode)) setWarehouseCode('')
      return options
    } catch (error) {
      console.warn('The warehouses did not load:', String(error))
    }
  }

  const load = () => {
    selection.clear()
    list.show(statesOfTab(tab), { keyword, warehouseCode })
    void loadCounts()
  }
  const follow = useEffectEvent(load)
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the replies
  useEffect(() => follow(), [tab, keyword, warehouseCode, reloads])
  const followWarehouses = useEffectEvent(() => void loadWarehouses())
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the same
  useEffect(() => followWarehouses(), [keyword, warehouseCode])

  const refresh = () => {
    // The hand-over is gone once an order has been made of it; its parcels can be picked no more.
    if (isHandedOver.current && !readHandOver().length) {
      selection.clear()
      isHandedOver.current = false
    }
    void list.renew()
    void loadCounts()
    void loadWarehouses()
  }
  useListRefresh(refresh)

  const chooseWarehouse = () => {
    const options = warehouses ?? warehouseOptions([], $t('text.allWarehouses'))
    showActionSheet({
      itemList: options.map(({ label }) => label),
      success: ({ tapIndex }) => {
        setWarehouseCode(options[tapIndex]?.value ?? '')
        selection.clear()
      },
    })
  }

  const pick = (isPicked: boolean, parcel: MemberPackage) => {
    if (isPicked) return selection.remove([parcel])
    if (!canJoin(Object.values(selection.get().parcels), parcel)) {
      return showToast($t('text.cannotApplyMultipleWarehouses'))
    }
    selection.add([parcel])
  }

  const pickAllOf = async (code: string) => {
    showPageLoading()
    try {
      const reply = await mainApi.getPackageList({
        keyword,
        warehouseCode: code,
        pageNum: 0,
        hasNextPage: true,
        descList: byWarehouse,
        pageSize: 3000,
        packageStatusList: inStorage,
      })
      if (reply.success === false) return tellFailure(reply, 'feedback.loadFailed')
      const parcels = reply.data?.list ?? []
      selection.replace(parcels)
      if (!parcels.length) showToast($t('text.noPackagesAvailableForCollection'))
    } catch (error) {
      tellFailure(error)
    } finally {
      hidePageLoading()
    }
  }
  const pickAll = async () => {
    if (selection.get().all) return selection.clear()
    if (warehouseCode) return pickAllOf(warehouseCode)
    const options = warehouses ?? (await loadWarehouses())
    if (!options) return showToast($t('messages.networkError'))
    const fullest = fullestWarehouse(options)
    if (!fullest) return showToast($t('text.noPackagesAvailableForCollection'))
    if (options.filter(({ packageQty }) => packageQty > 0).length > 1) {
      showToast($t('messages.selectAllWarehousesForecastTip', { field: fullest.label }))
    }
    await pickAllOf(fullest.value)
  }

  const consolidate = () => {
    storeHandOver(selection.get().parcels)
    isHandedOver.current = true
    navigationService.navigate('InitiationOfConsolidationStep1')
  }

  return {
    list,
    tab,
    setTab,
    counts,
    warehouse: warehouses?.find(({ value }) => value === warehouseCode),
    chooseWarehouse,
    search: (text: string) => setKeyword(text.trim()),
    selection,
    pick,
    pickAll,
    consolidate,
    /** From the first page, with nothing picked; what is listed may have changed since this was handed on. */
    reload: () => setReloads((count) => count + 1),
    /** Rows, counts and warehouses as they are now; what is picked stays. */
    refresh,
  }
}

export type HomeParcels = ReturnType<typeof useHomeParcels>
