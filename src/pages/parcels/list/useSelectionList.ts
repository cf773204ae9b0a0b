import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { keepSession, sessionOwner } from '@/base/session'
import { useList } from '@/components/lists/useList'
import { useListRefresh } from '@/components/useListRefresh'
import { $t } from '@/i18n/language'
import type { ApiResponse, PageList } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { useAppState } from '@/store/useAppState'
import { tellFailure } from '@/utils/failures'
import { showActionSheet, showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { readHandOver, storeHandOver } from '../handOver'
import { countsOf, inStorage, isInStorage, photosByParcel, type PhotoBook } from '../model'
import type { FilterResult } from './parcelFilter'
import { statesOf, type ParcelTab } from './parcelTabs'
import { createSelection } from './selection'
import { fullestWarehouse, warehouseOptions, type WarehouseOption } from '../warehouseSheet'

interface Source<Row> {
  fetchPage: (query: Record<string, unknown>) => Promise<ApiResponse<PageList<Row>>>
  /** The parcels that a row of the list stands for. */
  parcelsOf: (row: Row) => MemberPackage[]
  firstTab?: ParcelTab
}

const pageSize = 20
const sheetOrder = ['warehouse_code', 'create_time']

/** A list from which members pick parcels for a shipping order: search, tabs, warehouses, filter, selection. */
export function useSelectionList<Row>({ fetchPage, parcelsOf, firstTab = '' }: Source<Row>) {
  const memberId = useAppState((state) => state.user.id)
  const [tab, setTab] = useState<ParcelTab>(firstTab)
  const [keyword, setKeyword] = useState('')
  const [warehouseCode, setWarehouseCode] = useState('')
  const [filter, setFilter] = useState<FilterResult>({ formData: {}, filterText: '' })
  const [counts, setCounts] = useState({ notArrived: 0, arrived: 0 })
  const [warehouses, setWarehouses] = useState<WarehouseOption[]>([])
  const [photos, setPhotos] = useState<PhotoBook>({})
  const [selection] = useState(createSelection)
  const figuresRun = useRef(0)
  const isCounted = useRef(false)
  /** Whether what was asked last was asked by the member who is here now. */
  const isLoadedForHim = useRef<() => boolean>(() => false)
  const pickedBy = useRef('')
  const isHandedOver = useRef(false)

  const loadPhotos = async (rows: Row[]) => {
    const firstWaybillNos = rows.flatMap(parcelsOf).flatMap(({ firstWaybillNo }) => firstWaybillNo ?? [])
    if (!firstWaybillNos.length) return
    try {
      const { data } = await mainApi.getPackageImagePaths({ firstWaybillNos })
      if (Array.isArray(data)) setPhotos((known) => ({ ...known, ...photosByParcel(data) }))
    } catch (error) {
      console.warn('Parcel photos did not load:', String(error))
    }
  }

  const list = useList<Row>({
    pageSize,
    async fetchData(query) {
      const reply = await fetchPage(query)
      void loadPhotos(reply.data?.list ?? [])
      return reply
    },
  })

  /** The counts of the tabs and the warehouse sheet. */
  const loadFigures = async () => {
    const run = ++figuresRun.current
    const [stats, sheet] = await Promise.allSettled([
      mainApi.getPackageListStats(filter.formData),
      mainApi.queryMemberPackageByWarehouse({ keyword, descList: sheetOrder, packageStatusList: inStorage }),
    ])
    if (run !== figuresRun.current) return
    if (stats.status === 'fulfilled') {
      const next = countsOf(stats.value.data)
      const changed = next.notArrived !== counts.notArrived || next.arrived !== counts.arrived
      // What was picked before the first counts came has lost nothing by them.
      if (changed && !tab && isCounted.current) selection.clear()
      isCounted.current = true
      if (changed) setCounts(next)
    }
    if (sheet.status === 'fulfilled') {
      const options = warehouseOptions(sheet.value.data ?? [])
      setWarehouses(options)
      if (!options.some(({ value }) => value === warehouseCode)) setWarehouseCode('')
    }
  }

  const reload = useEffectEvent(() => {
    isLoadedForHim.current = keepSession()
    list.getList(
      {
        ...filter.formData,
        keyword,
        warehouseCode: warehouses.length ? warehouseCode : undefined,
        descList: ['forecast_time'],
        packageStatusList: statesOf(tab),
      },
      true,
    )
    void loadFigures()
  })
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the replies
  useEffect(() => reload(), [tab, keyword, warehouseCode, filter.formData])

  const followMember = useEffectEvent(() => {
    if (!memberId) return
    // Who signs in again after his session has ended finds what he had picked.
    if (pickedBy.current && pickedBy.current !== sessionOwner()) selection.clear()
    pickedBy.current = sessionOwner()
    // The member's record often comes after the first load, which his token has answered already.
    if (!isLoadedForHim.current()) reload()
  })
  useEffect(() => followMember(), [memberId])

  const refresh = () => {
    // The hand-over is gone once an order has been made of it; its parcels can be picked no more.
    if (isHandedOver.current && !readHandOver().length) {
      selection.clear()
      isHandedOver.current = false
    }
    if (!memberId) return
    void list.refresh({ rows: list.items.length })
    void loadFigures()
  }
  useListRefresh(refresh)

  const chooseTab = (next: ParcelTab) => {
    setTab(next)
    selection.clear()
  }

  const chooseWarehouse = () =>
    showActionSheet({
      itemList: warehouses.length ? warehouses.map(({ label }) => label) : [$t('text.allWarehouse')],
      success: ({ tapIndex }) => {
        setWarehouseCode(warehouses[tapIndex]?.value ?? '')
        selection.clear()
      },
    })

  const selectAll = async () => {
    if (selection.get().all) return selection.clear()
    const chosen = warehouses.find(({ value }) => value && value === warehouseCode)
    const warehouse = chosen ?? fullestWarehouse(warehouses)
    if (!warehouse) return
    showPageLoading($t('messages.loading'))
    try {
      const reply = await fetchPage({
        ...filter.formData,
        keyword,
        warehouseCode: warehouse.value,
        pageNum: 0,
        hasNextPage: true,
        descList: sheetOrder,
        pageSize: 3000,
        packageStatusList: inStorage,
      })
      if (!reply.data) return tellFailure(reply, 'feedback.loadFailed')
      const rows = reply.data.list ?? []
      // A purchase order names all its parcels, also those that are on their way or lie in another warehouse.
      const parcels = rows
        .flatMap(parcelsOf)
        .filter(
          (parcel) =>
            isInStorage(parcel) && (!parcel.warehouseCode || parcel.warehouseCode === warehouse.value),
        )
      selection.replace(parcels)
      if (!parcels.length) return showToast($t('text.noApplyPackage'))
      const isOneOfSeveral = !chosen && warehouses.filter(({ packageQty }) => packageQty > 0).length > 1
      if (isOneOfSeveral) showToast($t('messages.allWarehouseSelectAllTip', { field: warehouse.label }))
      void loadPhotos(rows)
    } catch (error) {
      tellFailure(error)
    } finally {
      hidePageLoading()
    }
  }

  const submit = () => {
    const { parcels } = selection.get()
    if (!Object.keys(parcels).length) return showToast($t('messages.pleaseSelectWarehousePackage'))
    haveTokenToNav(() => {
      storeHandOver(parcels)
      isHandedOver.current = true
      navigationService.navigate('InitiationOfConsolidationStep1')
    })
  }

  return {
    list,
    tab,
    chooseTab,
    keyword,
    setKeyword,
    filter,
    setFilter,
    counts,
    warehouse: warehouses.find(({ value }) => value === warehouseCode),
    chooseWarehouse,
    photos,
    selection,
    selectAll,
    submit,
    /** For a pull on the list, which loads its first page itself. */
    onRefresh: () => void loadFigures(),
  }
}

export type SelectionList<Row> = ReturnType<typeof useSelectionList<Row>>
