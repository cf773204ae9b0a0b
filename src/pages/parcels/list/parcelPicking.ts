import { createState } from '@/base/listeners'
import { createSessionCheck, sessionMemberId } from '@/base/session'
import { $t } from '@/i18n/language'
import type { ApiResponse, PageList } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { showToast } from '@/utils/messages'

import { countsOf, isInStorage, photosByParcel, type ParcelCounts, type PhotoBook } from '../model'
import { loadWarehouses, offeredWarehouses, type WarehouseOption } from '../warehouseSheet'
import type { FilterResult } from './parcelFilter'
import { statesOf, type ParcelTab } from './parcelTabs'
import { pickAllOf, warehouseToTake } from './selectAll'
import { createSelection } from './selection'

export interface ParcelSource<Row> {
  fetchPage: (query: Record<string, unknown>) => Promise<ApiResponse<PageList<Row>>>
  /** The parcels that a row contains. */
  parcelsOf: (row: Row) => MemberPackage[]
  firstTab?: ParcelTab
}

interface PickingState {
  tab: ParcelTab
  keyword: string
  /** Empty string for all warehouses. */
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
 * State and rules of a list in which members select parcels for a shipping order: its filters, "select all", and when
 * the selection is cleared.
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

  let countsRun = 0
  let warehousesRun = 0
  let newestWarehouses: ReturnType<typeof renewWarehouses> | undefined
  let isCounted = false
  /** Whether the latest request for the list was sent in the current member's session. */
  let isLoadedForHim = () => false
  let pickedBy = ''

  async function loadPhotos(rows: Row[]) {
    const firstWaybillNos = rows.flatMap(parcelsOf).flatMap(({ firstWaybillNo }) => firstWaybillNo ?? [])
    if (!firstWaybillNos.length) return
    try {
      const { data } = await mainApi.getPackageImagePaths({ firstWaybillNos })
      if (Array.isArray(data)) set({ photos: { ...state.photos, ...photosByParcel(data) } })
    } catch (error) {
      console.warn('Parcel photos failed to load:', String(error))
    }
  }

  function takeCounts(counts: ParcelCounts) {
    const changed = counts.notArrived !== state.counts.notArrived || counts.arrived !== state.counts.arrived
    // The first counts don't clear a selection that was made before they arrived.
    if (changed && !state.tab && isCounted) selection.clear()
    isCounted = true
    if (changed) set({ counts })
  }

  function takeWarehouses(warehouses: WarehouseOption[]) {
    const isOffered = warehouses.some(({ value }) => value === state.warehouseCode)
    set({ warehouses, warehouseCode: isOffered ? state.warehouseCode : '' })
  }

  async function loadCounts() {
    const run = ++countsRun
    const ask = (how: RequestOptions) => mainApi.getPackageListStats(state.filter.formData, how)
    const stats = await retryOnce(ask).catch(() => undefined)
    // An error response contains no counts, so it must not clear the selection.
    if (stats && stats.success !== false && run === countsRun) takeCounts(countsOf(stats.data))
  }

  async function renewWarehouses(onFailure: (error: unknown) => void = () => {}) {
    const run = ++warehousesRun
    try {
      const warehouses = await loadWarehouses(state.keyword)
      if (run === warehousesRun) takeWarehouses(warehouses)
      return warehouses
    } catch (error) {
      onFailure(error)
    }
  }

  const offered = () => offeredWarehouses(state.warehouses, newestWarehouses, renewWarehouses)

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

    async fetchRows(query: Record<string, unknown>) {
      const reply = await fetchPage(query)
      void loadPhotos(reply.data?.list ?? [])
      return reply
    },

    /** Returns the filters for the next request of the list. */
    startQuery() {
      isLoadedForHim = createSessionCheck()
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
    loadFigures: () => Promise.all([loadCounts(), (newestWarehouses = renewWarehouses())]),
    offeredWarehouses: offered,

    /** Call this when a member has signed in. Returns whether the list must be loaded for them. */
    followMember(): boolean {
      // Members who sign in again after their session has expired keep their selection.
      if (pickedBy && pickedBy !== sessionMemberId()) selection.clear()
      pickedBy = sessionMemberId()
      // The member's record often arrives after the list, which was already loaded with their token.
      return !isLoadedForHim()
    },

    async selectAll(isScreenActive = () => true) {
      if (selection.get().all) return selection.clear()
      const warehouses = await offered()
      if (!warehouses || !isScreenActive()) return
      const { warehouse, isOneOfSeveral } = warehouseToTake(warehouses, state.warehouseCode)
      if (!warehouse) return
      const rows = await pickAllOf(selection, {
        warehouseCode: warehouse.value,
        filters: { ...state.filter.formData, keyword: state.keyword },
        fetchPage,
        parcelsOf: (row: Row) => parcelsOf(row).filter((parcel) => isReadyAt(warehouse.value, parcel)),
        noneKey: 'text.noApplyPackage',
        loadingText: $t('messages.loading'),
      })
      if (!rows.length) return
      if (isOneOfSeveral) showToast($t('messages.allWarehouseSelectAllTip', { field: warehouse.label }))
      void loadPhotos(rows)
    },
  }
}
