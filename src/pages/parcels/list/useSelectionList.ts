/*
 * Connects the picking state to a screen: its filters drive the requests of the list, and loaded
 * rows update the selected parcels. A changed filter or a new member leads to `reload`, which
 * starts the list again and loads the counts. Changes on other screens lead to `refresh`, which
 * keeps the current query. The picking is created once and holds the state that the screen reads.
 */
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'

import { $on } from '@/base/events'
import { useList } from '@/components/lists/useList'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { $t } from '@/i18n/language'
import { useAppSelector } from '@/store/hooks'
import { showActionSheet, showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { createParcelPicking, type ParcelSource } from './parcelPicking'
import { useParcelChanges } from './selection'

const pageSize = 20

/** State of a screen on which members select parcels for a shipping order. */
export function useSelectionList<Row>(source: ParcelSource<Row>) {
  const memberId = useAppSelector((state) => state.user.id)
  // Uses the source of the first render; a later `source` doesn't change the picking's requests.
  const [picking] = useState(() => createParcelPicking(source))
  const state = useSyncExternalStore(picking.subscribe, picking.get, picking.get)
  const { tab, keyword, warehouseCode, warehouses, filter } = state
  const { selection, loadFigures } = picking
  const list = useList<Row>({
    pageSize,
    fetchData: picking.fetchRows,
    onDataLoaded: (rows) => selection.update(rows.flatMap(source.parcelsOf)),
  })
  const isScreenActive = useScreenActiveCheck()
  const [isOpeningSheet, run] = useBusy()
  useParcelChanges(selection)
  // An order lowers the counts, which would otherwise clear the parcels that are still selected.
  useEffect(() => $on('parcels-deselected', picking.expectNewCounts), [picking])

  const reload = useEffectEvent(() => {
    list.getList(picking.startQuery(), true)
    void loadFigures()
  })
  // Also runs on mount, and when loaded warehouses no longer include the selected one and its code
  // is reset.
  useEffect(() => reload(), [tab, keyword, warehouseCode, filter.formData])

  const followMember = useEffectEvent(() => {
    if (memberId && picking.followMember()) reload()
  })
  // Must come after the effect above: on mount that one has already sent the request, so
  // `followMember` can tell that no second one is needed.
  useEffect(() => followMember(), [memberId])

  const refresh = () => {
    if (!memberId) return
    void list.refresh({ rows: list.items.length })
    void loadFigures()
  }
  useOnListsChanged(refresh, () => {
    // Must precede `refresh`, whose counts are judged by it.
    picking.expectArrivals()
    refresh()
  })

  const chooseWarehouse = async () => {
    const options = await picking.offeredWarehouses()
    // The member may have left the screen while the warehouses were loading.
    if (!options || !isScreenActive()) return
    showActionSheet({
      itemList: options.map(({ label }) => label),
      // An index without an option gives `undefined`, which selects all warehouses.
      success: ({ tapIndex }) => picking.chooseWarehouse(options[tapIndex]?.value),
    })
  }

  const submit = () => {
    if (!Object.keys(selection.get().parcels).length) {
      return showToast($t('messages.pleaseSelectWarehousePackage'))
    }
    // The selection is stored inside the callback, just before the form opens with its key.
    haveTokenToNav(() =>
      navigationService.navigate('InitiationOfConsolidationStep1', selection.storeForForm()),
    )
  }

  return {
    ...state,
    list,
    warehouse: warehouses.find(({ value }) => value === warehouseCode),
    selection,
    setKeyword: picking.setKeyword,
    setFilter: picking.setFilter,
    chooseTab: picking.chooseTab,
    /** Opens the warehouse filter. `undefined` while the warehouses are loading after a tap. */
    chooseWarehouse: isOpeningSheet ? undefined : () => void run(chooseWarehouse),
    selectAll: () => picking.selectAll(isScreenActive),
    submit,
    /** Reloads the counts after pull-to-refresh. The list itself reloads its rows. */
    onRefresh: () => void loadFigures(),
  }
}

export type SelectionList<Row> = ReturnType<typeof useSelectionList<Row>>
