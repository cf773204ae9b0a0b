/*
 * Holds the state behind a parcel list with search, warehouse filter, tabs and selection. Filters
 * drive the loading: their setters store a value, and effects then clear the selection and request
 * rows, counts and warehouses. A refresh takes another path and reloads in place, keeping the
 * selection. Race guards let only the latest request for counts or warehouses change the state.
 */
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
import { pickAllOf, warehouseForAll } from '../list/selectAll'
import { createSelection, useParcelChanges } from '../list/selection'
import { loadWarehouseOptions, offeredWarehouses, type WarehouseOption } from '../warehouseSheet'
import { canJoin, noCounts, statesOfTab, type HomeTab } from './homeTabs'
import { useHomePages } from './useHomePages'

const logWarehousesError = (error: unknown) => console.warn('The warehouses failed to load:', String(error))

/** State of `QebParcelList`: tabs, search, warehouses, and the parcels selected for a shipping order. */
export function useHomeParcels() {
  const [tab, setTab] = useState<HomeTab>('all')
  const [keyword, setKeyword] = useState('')
  const [warehouseCode, setWarehouseCode] = useState('')
  // Undefined until the first successful load. A later failure keeps the earlier options.
  const [warehouses, setWarehouses] = useState<WarehouseOption[]>()
  // Its value has no meaning. A change makes the loading effect run again with unchanged filters.
  const [reloads, setReloads] = useState(0)
  const [counts, setCounts] = useState(noCounts)
  // The function is passed without calling it, so React creates the selection once and the same
  // object serves all renders.
  const [selection] = useState(createSelection)
  const list = useHomePages(selection.update)
  const isScreenActive = useScreenActiveCheck()
  const [isOpeningSheet, run] = useBusy()
  useParcelChanges(selection)
  const startCounts = useRaceGuard()
  const startWarehouses = useRaceGuard()

  // Requests a single row, since only the total is used. The query contains the warehouse but no
  // keyword, so the counts do not follow the search text. A total that is missing or not numeric
  // gives 0.
  const countOf = async (packageStatusList: string[]) => {
    const query = { pageNum: 0, pageSize: 1, warehouseCode, packageStatusList }
    const reply = await retryOnce((options) =>
      mainApi.getPackageList(query, { ...options, quiet: true, untranslated: true }),
    )
    return Number(unwrapData(reply)?.total) || 0
  }
  /** Loads the counts. After an error, the tabs show `fallback`. */
  const loadCounts = async (fallback = noCounts) => {
    const isLatest = startCounts()
    // If either request fails, `loaded` is undefined and both counts come from `fallback`, so a
    // new count is never paired with an old one.
    const loaded = await Promise.all([countOf([forecast]), countOf(inStorage)]).catch((error) => {
      console.warn('The parcel counts failed to load:', String(error))
    })
    if (isLatest()) setCounts(loaded ? { notArrived: loaded[0], arrived: loaded[1] } : fallback)
  }

  // Resolves to the options, or to undefined after a failure. An outdated call still returns its
  // options to the caller but leaves the state alone.
  const reloadWarehouses = async (onFailure: (error: unknown) => void = logWarehousesError) => {
    const isLatest = startWarehouses()
    try {
      const options = await loadWarehouseOptions(keyword, $t('text.allWarehouses'))
      if (!isLatest()) return options
      setWarehouses(options)
      // A keyword can lead to options without the chosen warehouse. The filter is then removed,
      // which starts the loading effects again.
      if (!options.some(({ value }) => value === warehouseCode)) setWarehouseCode('')
      return options
    } catch (error) {
      onFailure(error)
    }
  }
  // Promise of the last load that `updateWarehouses` started. It is a ref because a change needs
  // no render.
  const latestWarehouses = useRef<ReturnType<typeof reloadWarehouses>>(undefined)
  const updateWarehouses = () => {
    latestWarehouses.current = reloadWarehouses()
  }
  const getWarehouses = () => offeredWarehouses(warehouses, latestWarehouses.current, reloadWarehouses)

  const load = () => {
    selection.clear()
    list.show(statesOfTab(tab), { keyword, warehouseCode })
    void loadCounts()
  }
  // Reads the latest values when called, so the dependencies below list just the changes that
  // should trigger a load.
  const loadCurrent = useEffectEvent(load)
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => loadCurrent(), [tab, keyword, warehouseCode, reloads])
  const loadCurrentWarehouses = useEffectEvent(updateWarehouses)
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => loadCurrentWarehouses(), [keyword, warehouseCode])

  // Passes the current counts as the fallback, so an error leaves the tabs as they are. `load`
  // falls back to no counts instead, as the old ones may belong to another warehouse.
  const refresh = () => {
    void list.reloadRows()
    void loadCounts(counts)
    updateWarehouses()
  }
  useOnListsChanged(refresh)

  const chooseWarehouse = async () => {
    const options = await getWarehouses()
    // Loading may have failed, or the member may have left the screen in the meantime, where a
    // sheet would appear out of place.
    if (!options || !isScreenActive()) return
    showActionSheet({
      itemList: options.map(({ label }) => label),
      // `tapIndex` is a position in `options`, so the labels above must keep the same order.
      success: ({ tapIndex }) => {
        setWarehouseCode(options[tapIndex]?.value ?? '')
        // Needed for a tap on the warehouse already chosen: the state does not change then, and
        // the effect that clears the selection does not run.
        selection.clear()
      },
    })
  }

  // `isPicked` is the state before the tap. Removing needs no check, but adding does: with a
  // parcel of warehouse A selected, one of B is refused with a message, while one without a
  // warehouse is accepted.
  const pick = (isPicked: boolean, parcel: MemberPackage) => {
    if (isPicked) return selection.remove([parcel])
    if (!canJoin(Object.values(selection.get().parcels), parcel)) {
      return showToast($t('text.cannotApplyMultipleWarehouses'))
    }
    selection.add([parcel])
  }

  // Works as a switch: if everything is selected already, it clears the selection.
  const pickAll = async () => {
    if (selection.get().all) return selection.clear()
    const options = await getWarehouses()
    if (!options || !isScreenActive()) return
    // An order takes parcels of one warehouse, so selecting all needs a single one. If it is one
    // of several, a message names it.
    const { warehouse, isOneOfSeveral } = warehouseForAll(options, warehouseCode)
    const emptyKey = 'text.noPackagesAvailableForCollection'
    if (!warehouse) return showToast($t(emptyKey))
    if (isOneOfSeveral) {
      showToast($t('messages.selectAllWarehousesForecastTip', { field: warehouse.label }))
    }
    await pickAllOf(selection, {
      warehouseCode: warehouse.value,
      filters: { keyword },
      fetchPage: mainApi.getPackageList,
      parcelsOf: (parcel) => [parcel],
      emptyKey,
    })
  }

  // The result of `storeForForm` is passed to the next screen as its parameters.
  const consolidate = () =>
    navigationService.navigate('InitiationOfConsolidationStep1', selection.storeForForm())

  return {
    list,
    tab,
    setTab,
    counts,
    warehouse: warehouses?.find(({ value }) => value === warehouseCode),
    /** Opens the warehouse filter. `undefined` while the warehouses are loading after a tap. */
    chooseWarehouse: isOpeningSheet ? undefined : () => void run(chooseWarehouse),
    search: (text: string) => setKeyword(text.trim()),
    selection,
    pick,
    pickAll,
    consolidate,
    /**
     * Clears the selection and loads the first page of results. Uses the current filters, even if an older render calls
     * this function.
     */
    reload: () => setReloads((count) => count + 1),
    /** Reloads rows, counts and warehouses, and keeps the selection. */
    refresh,
  }
}

export type HomeParcels = ReturnType<typeof useHomeParcels>
