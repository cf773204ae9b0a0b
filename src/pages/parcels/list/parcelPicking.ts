import { createState } from '@/base/listeners'
import { createRaceGuard } from '@/base/raceGuard'
import { createSessionCheck, sessionMemberId } from '@/base/session'
import { $t } from '@/i18n/language'
import type { ApiResponse, PageList } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { showToast } from '@/utils/messages'

import { countsOf, isInStorage, photosByParcel, type ParcelCounts, type PhotoBook } from '../model'
import { loadWarehouseOptions, offeredWarehouses, type WarehouseOption } from '../warehouseSheet'
import type { FilterResult } from './parcelFilter'
import { statesOf, type ParcelTab } from './parcelTabs'
import { pickAllOf, warehouseForAll } from './selectAll'
import { createSelection } from './selection'

export interface ParcelSource<Row> {
  fetchPage: (query: Record<string, unknown>, options?: RequestOptions) => Promise<ApiResponse<PageList<Row>>>
  parcelsOf: (row: Row) => MemberPackage[]
  firstTab?: ParcelTab
}

interface PickingState {
  tab: ParcelTab
  keyword: string
  /** Code of the selected warehouse. Empty string for all warehouses. */
  warehouseCode: string
  filter: FilterResult
  counts: ParcelCounts
  warehouses: WarehouseOption[]
  photos: PhotoBook
}

/**
 * Whether a parcel can be shipped from a warehouse. Purchase orders also contain parcels in transit and at other
 * warehouses.
 */
const isReadyAt = (warehouseCode: string, parcel: MemberPackage) =>
  isInStorage(parcel) && (!parcel.warehouseCode || parcel.warehouseCode === warehouseCode)

/**
 * State and rules of a list in which members select parcels for a shipping order: filters, "select all", and clearing
 * the selection.
 */
export function createParcelPicking<Row>({ fetchPage, parcelsOf, firstTab = '' }: ParcelSource<Row>) {
  const selection = createSelection()
  const {
    state,
    patch: set,
    get,
    subscribe,
  } = createState<PickingState>({
    tab: firstTab,
    keyword: '',
    warehouseCode: '',
    filter: { formData: {}, filterText: '' },
    counts: { notArrived: 0, arrived: 0 },
    warehouses: [],
    photos: {},
  })

  const startCountsRequest = createRaceGuard()
  const startWarehousesRequest = createRaceGuard()
  let latestWarehouses: ReturnType<typeof reloadWarehouses> | undefined
  let hasCounts = false
  /** Whether parcels may have arrived since the latest counts, while the member was away. */
  let expectsArrivals = false
  /** Whether the latest request for the list was sent in the current member's session. */
  let isLoadedForMember = () => false
  let selectedBy = ''

  async function loadPhotos(rows: Row[]) {
    const firstWaybillNos = rows.flatMap(parcelsOf).flatMap(({ firstWaybillNo }) => firstWaybillNo ?? [])
    if (!firstWaybillNos.length) return
    try {
      const { data } = await mainApi.getPackageImagePaths({ firstWaybillNos }, { quiet: true })
      if (Array.isArray(data)) set({ photos: { ...state.photos, ...photosByParcel(data) } })
    } catch (error) {
      console.warn('Parcel photos failed to load:', String(error))
    }
  }

  function applyCounts(counts: ParcelCounts) {
    const { notArrived, arrived } = state.counts
    const changed = counts.notArrived !== notArrived || counts.arrived !== arrived
    // Changed counts mean that parcels have changed, so the selection is cleared. The first counts are not a change.
    if (changed && hasCounts) {
      if (expectsArrivals ? counts.arrived < arrived : !state.tab) selection.clear()
      // Parcels that have arrived meanwhile aren't selected.
      else if (expectsArrivals) selection.turnOffSelectAll()
    }
    hasCounts = true
    expectsArrivals = false
    if (changed) set({ counts })
  }

  function applyWarehouses(warehouses: WarehouseOption[]) {
    const isOffered = warehouses.some(({ value }) => value === state.warehouseCode)
    set({ warehouses, warehouseCode: isOffered ? state.warehouseCode : '' })
  }

  async function loadCounts() {
    const isLatest = startCountsRequest()
    const request = (options: RequestOptions) =>
      mainApi.getPackageListStats(state.filter.formData, { ...options, quiet: true })
    const stats = await retryOnce(request).catch(() => undefined)
    // An error response contains no counts, so it must not clear the selection.
    if (stats && stats.success !== false && isLatest()) applyCounts(countsOf(stats.data))
  }

  async function reloadWarehouses(onFailure: (error: unknown) => void = () => {}) {
    const isLatest = startWarehousesRequest()
    try {
      const warehouses = await loadWarehouseOptions(state.keyword)
      if (isLatest()) applyWarehouses(warehouses)
      return warehouses
    } catch (error) {
      onFailure(error)
    }
  }

  const getWarehouses = () => offeredWarehouses(state.warehouses, latestWarehouses, reloadWarehouses)

  return {
    selection,
    get,
    subscribe,
    setKeyword: (keyword: string) => set({ keyword }),
    setFilter: (filter: FilterResult) => set({ filter }),
    chooseTab(tab: ParcelTab) {
      set({ tab })
      selection.clear()
    },
    chooseWarehouse(warehouseCode = '') {
      set({ warehouseCode })
      selection.clear()
    },

    async fetchRows(query: Record<string, unknown>, options?: RequestOptions) {
      const reply = await fetchPage(query, options)
      void loadPhotos(reply.data?.list ?? [])
      return reply
    },

    /** Returns the filters for the next request of the list. */
    startQuery() {
      isLoadedForMember = createSessionCheck()
      const { filter, keyword, warehouseCode, warehouses, tab } = state
      return {
        ...filter.formData,
        keyword,
        warehouseCode: warehouses.length ? warehouseCode : undefined,
        descList: ['forecast_time'],
        packageStatusList: statesOf(tab),
      }
    },

    /** Loads the counts of the tabs, and the warehouses. */
    loadFigures: () => Promise.all([loadCounts(), (latestWarehouses = reloadWarehouses())]),
    /** Call when parcels were deselected: their order changes the counts, but the other parcels stay selected. */
    expectNewCounts: () => void (hasCounts = false),
    /**
     * Call when the member returns to the app: parcels that have arrived meanwhile don't clear the selection. If there
     * are fewer parcels in the warehouse, the selection is cleared on each tab: another device may have ordered them.
     */
    expectArrivals: () => void (expectsArrivals = true),
    offeredWarehouses: getWarehouses,

    /** Call this function when a member has signed in. Returns whether the list must be loaded for them. */
    followMember(): boolean {
      // Members who sign in again after their session has expired keep their selection.
      if (selectedBy && selectedBy !== sessionMemberId()) selection.clear()
      selectedBy = sessionMemberId()
      // The list needs no reload if it was requested with the member's token before their record had loaded.
      return !isLoadedForMember()
    },

    async selectAll(isScreenActive = () => true) {
      if (selection.get().all) return selection.clear()
      const warehouses = await getWarehouses()
      if (!warehouses || !isScreenActive()) return
      const { warehouse, isOneOfSeveral } = warehouseForAll(warehouses, state.warehouseCode)
      if (!warehouse) return
      const rows = await pickAllOf(selection, {
        warehouseCode: warehouse.value,
        filters: { ...state.filter.formData, keyword: state.keyword },
        fetchPage,
        parcelsOf: (row: Row) => parcelsOf(row).filter((parcel) => isReadyAt(warehouse.value, parcel)),
        emptyKey: 'text.noApplyPackage',
        loadingText: $t('messages.loading'),
      })
      if (!rows.length) return
      if (isOneOfSeveral) showToast($t('messages.allWarehouseSelectAllTip', { field: warehouse.label }))
      void loadPhotos(rows)
    },
  }
}
