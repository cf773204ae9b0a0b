import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useRaceGuard } from '@/components/useRaceGuard'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { $t } from '@/i18n/language'
import { unwrapData } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { showActionSheet, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { forecast, inStorage } from '../model'
import { pickAllOf, warehouseToTake } from '../list/selectAll'
import { createSelection, useEdits } from '../list/selection'
import { loadWarehouses, offeredWarehouses, type WarehouseOption } from '../warehouseSheet'
import { canJoin, noCounts, statesOfTab, type HomeTab } from './homeTabs'
import { useHomePages } from './useHomePages'

const noteMissingWarehouses = (error: unknown) => console.warn('The warehouses failed to load:', String(error))

/** State of `QebParcelList`: tabs, search, warehouses, and the parcels selected for a shipping order. */
export function useHomeParcels() {
  const [tab, setTab] = useState<HomeTab>('all')
  const [keyword, setKeyword] = useState('')
  const [warehouseCode, setWarehouseCode] = useState('')
  const [warehouses, setWarehouses] = useState<WarehouseOption[]>()
  const [reloads, setReloads] = useState(0)
  const [counts, setCounts] = useState(noCounts)
  const [selection] = useState(createSelection)
  const list = useHomePages(selection.follow)
  const isScreenActive = useScreenActiveCheck()
  const [isWaiting, run] = useBusy()
  useEdits(selection)
  const startCounts = useRaceGuard()
  const startWarehouses = useRaceGuard()

  const countOf = async (packageStatusList: string[]) => {
    const query = { pageNum: 0, pageSize: 1, warehouseCode, packageStatusList }
    const reply = await retryOnce((how) => mainApi.getPackageList(query, { ...how, untranslated: true }))
    return Number(unwrapData(reply)?.total) || 0
  }
  const loadCounts = async () => {
    const isLatest = startCounts()
    const [onTheWay, stored] = await Promise.all([countOf([forecast]), countOf(inStorage)]).catch((error) => {
      console.warn('The parcel counts failed to load:', String(error))
      return [0, 0]
    })
    if (isLatest()) setCounts({ onTheWay, stored })
  }

  const renewWarehouses = async (onFailure: (error: unknown) => void = noteMissingWarehouses) => {
    const isLatest = startWarehouses()
    try {
      const options = await loadWarehouses(keyword, $t('text.allWarehouses'))
      if (!isLatest()) return options
      setWarehouses(options)
      if (!options.some(({ value }) => value === warehouseCode)) setWarehouseCode('')
      return options
    } catch (error) {
      onFailure(error)
    }
  }
  const newestWarehouses = useRef<ReturnType<typeof renewWarehouses>>(undefined)
  const followWarehouses = () => {
    newestWarehouses.current = renewWarehouses()
  }
  const offered = () => offeredWarehouses(warehouses, newestWarehouses.current, renewWarehouses)

  const load = () => {
    selection.clear()
    list.show(statesOfTab(tab), { keyword, warehouseCode })
    void loadCounts()
  }
  const follow = useEffectEvent(load)
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => follow(), [tab, keyword, warehouseCode, reloads])
  const askForWarehouses = useEffectEvent(followWarehouses)
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => askForWarehouses(), [keyword, warehouseCode])

  const refresh = () => {
    selection.dropOrdered()
    void list.renew()
    void loadCounts()
    followWarehouses()
  }
  useOnListsChanged(refresh)

  const chooseWarehouse = async () => {
    const options = await offered()
    if (!options || !isScreenActive()) return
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

  const pickAll = async () => {
    if (selection.get().all) return selection.clear()
    const options = await offered()
    if (!options || !isScreenActive()) return
    const { warehouse, isOneOfSeveral } = warehouseToTake(options, warehouseCode)
    const noneKey = 'text.noPackagesAvailableForCollection'
    if (!warehouse) return showToast($t(noneKey))
    if (isOneOfSeveral) {
      showToast($t('messages.selectAllWarehousesForecastTip', { field: warehouse.label }))
    }
    await pickAllOf(selection, {
      warehouseCode: warehouse.value,
      filters: { keyword },
      fetchPage: mainApi.getPackageList,
      parcelsOf: (parcel) => [parcel],
      noneKey,
    })
  }

  const consolidate = () => navigationService.navigate('InitiationOfConsolidationStep1', selection.handOver())

  return {
    list,
    tab,
    setTab,
    counts,
    warehouse: warehouses?.find(({ value }) => value === warehouseCode),
    /** `undefined` while the warehouses are loading after a tap. */
    chooseWarehouse: isWaiting ? undefined : () => void run(chooseWarehouse),
    search: (text: string) => setKeyword(text.trim()),
    selection,
    pick,
    pickAll,
    consolidate,
    /** Clears the selection and loads the first page with the current filters, even if an older render calls it. */
    reload: () => setReloads((count) => count + 1),
    /** Reloads rows, counts and warehouses. The selection stays. */
    refresh,
  }
}

export type HomeParcels = ReturnType<typeof useHomeParcels>
