import { getUserStorageByKey, logisticServiceKey } from '@/base/userStorage'
import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import { findInPages } from '@/services/findInPages'
import type {
  Id,
  LogisticService,
  RouteChoice,
  ServiceAttrOption,
  ServiceProduct,
} from '@/services/mainApi/types'

import type { FormValues, FormState, RouteOption } from '../types'
import type { FormContext } from './context'
import { createPrefetcher } from '@/base/prefetcher'
import type { Step } from './requestChains'
import type { createPricing } from './pricing'
import { getLabel, productQuery, routeNames, routeQuery, serviceQuery } from './records'

const toOption = (option: ServiceAttrOption): RouteOption => ({
  ...option,
  label: option.userDef1 ?? '',
  value: option.attrValue ?? '',
})

/** The levels of a route. The options of each level depend on the selections above it. */
const levels = [
  { field: 'cargoType', list: 'cargoTypes', rule: 'cargoType_Default' },
  { field: 'freightType', list: 'freightTypes', rule: 'freightType_Default' },
  { field: 'carrierCode', list: 'carriers', rule: 'carrier_Default' },
] as const
type LevelField = (typeof levels)[number]['field']

/** For each level, the changes that reset the levels below it. */
const emptyBelow: Record<LevelField, { choices: Partial<FormValues>; lists: Partial<FormState> }> = {
  cargoType: {
    choices: { freightType: '', carrierCode: '', productId: '' },
    lists: { freightTypes: [], carriers: [], products: [] },
  },
  freightType: { choices: { carrierCode: '', productId: '' }, lists: { carriers: [], products: [] } },
  carrierCode: { choices: { productId: '' }, lists: { products: [] } },
}

export function createRouteChoice(
  context: FormContext,
  { loadPrice, requireExtras, prefetchExtras }: ReturnType<typeof createPricing>,
  usesLogisticServices: boolean,
) {
  const { get, patch, edit, runs, api, alert } = context

  const selectLists = createPrefetcher((query: RouteChoice) => api.querySelectList(query))
  const serviceLists = createPrefetcher((query: ReturnType<typeof serviceQuery>) =>
    api.logisticServiceQueryPageList(query, { untranslated: true }),
  )

  /**
   * Prefetches the first requests of a route, which only need address and parcels. Most parcels are shipped with the
   * cargo type of their forecast, so its options are prefetched, too.
   */
  function prefetchRoute() {
    if (usesLogisticServices) return serviceLists.prefetch(serviceQuery(get()))
    const kinds = new Set(get().parcels.flatMap(({ itemTypeName }) => itemTypeName || []))
    selectLists.prefetch(routeQuery(get()), ...[...kinds].map((kind) => routeQuery(get(), [kind])))
  }

  /**
   * Changes a level, and immediately resets the levels below it, so that a product of the former route can't be
   * ordered.
   */
  function changeLevel(field: LevelField, value: string, selectedCarrier?: RouteOption) {
    const { choices, lists } = emptyBelow[field]
    patch({ ...lists, selectedCarrier })
    edit({ ...choices, [field]: value })
  }

  /** Selects a value automatically. If the value is selected already, the levels below it stay. */
  function selectLevel(field: LevelField, value: string) {
    if (get().formData[field] !== value) changeLevel(field, value)
  }

  /** Loads data of the route. An error response counts as failed, so that it can be retried. */
  async function loadRouteData<Data>(
    step: Step,
    request: Promise<ApiResponse<Data>>,
  ): Promise<Data | undefined> {
    const reply = await step(request)
    if (reply && !reply.data) runs.fail('route')
    return reply?.data
  }

  /** Shows a message that there is no quote. Without a country or parcels, the member expects none. */
  function showNoQuote(title = 'tip', text = 'noLogisticsQuote') {
    const { address, parcels } = get()
    if (address.country && parcels.length)
      alert($t(`consolidationStep1.${title}`), $t(`consolidationStep1.${text}`))
  }

  function selectProduct(products: ServiceProduct[], selected = get().selectedRoute) {
    const current = products.find(({ id }) => id === selected?.productId)
    patch({ products })
    edit({ productId: (current ?? products[0])?.id ?? '', serviceProductId: '' })
  }

  async function loadProducts(step: Step, names: string[], selected?: FormValues) {
    prefetchExtras()
    const products = await loadRouteData(
      step,
      api.queryProducts(productQuery(get(), names), { untranslated: true }),
    )
    if (products) selectProduct(products, selected)
  }

  /**
   * Restores the member's selections level by level. Falls back to the defaults of the country, except in countries
   * without automatic selection.
   */
  async function autoSelectRouteOptions(step: Step) {
    const { declareDefaultInfo: rules, formData, selectedRoute } = get()
    const isManual = rules.disabledAutoSelectedProduct
    const selected = isManual ? formData : selectedRoute
    const names: string[] = []
    for (const { field, list, rule } of levels) {
      const options = (await loadRouteData(step, selectLists.load(routeQuery(get(), names))))?.map(toOption)
      if (!options) return
      patch({ [list]: options })
      if (!options.length && field !== 'carrierCode') {
        selectLevel(field, '')
        return showNoQuote()
      }
      if (selected && !selected[field]) return
      const find = (code?: string) => code && options.find(({ value }) => value === code)
      const option = find(selected?.[field]) || (isManual ? undefined : find(rules[rule]) || options[0])
      selectLevel(field, option?.value ?? '')
      if (isManual && !option) return
      names.push(option?.label ?? '')
    }
    await loadProducts(step, names, selected)
  }

  async function applyLogisticService(step: Step, service: LogisticService) {
    const toOptions = (label = '', value = ''): RouteOption[] => [{ label, value }]
    selectLevel('cargoType', service.cargoTypeCode ?? '')
    selectLevel('freightType', service.freightTypeCode ?? '')
    selectLevel('carrierCode', service.carrierCode ?? '')
    patch({
      logisticService: service,
      isLoadingService: false,
      cargoTypes: toOptions(service.cargoTypeName, service.cargoTypeCode),
      freightTypes: toOptions(service.freightTypeName, service.freightTypeCode),
      carriers: toOptions(service.carrierName, service.carrierCode),
    })
    const { cargoTypeName = '', freightTypeName = '', carrierName = '' } = service
    const names = [cargoTypeName, freightTypeName, carrierName]
    prefetchExtras()
    const reply = await step(api.queryProducts(productQuery(get(), names), { untranslated: true }))
    if (!reply) return
    if (reply.success === false) return runs.fail('route')
    if (reply.data?.length) return selectProduct(reply.data)
    showNoQuote('systemTip', 'noProductQuote')
    patch({ products: [], quotation: {} })
    edit({ productId: '', serviceProductId: '' })
  }

  /** Clears the prefetched options afterwards, so that a retry loads them again. */
  const autoSelectRoute = (step: Step) => autoSelectRouteOptions(step).finally(selectLists.clear)

  /** Returns the service with this code, searching all pages of the list. Falls back to the first service. */
  async function findService(wantedCode?: string) {
    const { param } = serviceQuery(get())
    let firstPage: LogisticService[] = []
    const found = await findInPages(
      async (pageNo) => {
        // The back end sets the size of the first page. The next pages must have the same size, or services would be
        // skipped.
        const paging = pageNo > 0 && { pageNum: pageNo + 1, pageSize: firstPage.length, hasNextPage: true }
        const reply = await serviceLists.load({ param: { ...param, ...paging } })
        if (!pageNo) firstPage = reply.data?.dataList ?? []
        return reply
      },
      ({ code }) => !wantedCode || code === wantedCode,
    )
    return { service: found ?? firstPage[0] }
  }

  async function autoSelectProduct(step: Step) {
    const { selectedRoute, logisticService, address } = get()
    const wantedCode = selectedRoute
      ? logisticService?.code
      : getUserStorageByKey(logisticServiceKey(address.id))
    patch({ isLoadingService: true })
    const result = await step(findService(wantedCode))
    if (!result) return
    const { service } = result
    if (service) return applyLogisticService(step, service)
    patch({ logisticService: undefined })
    selectLevel('cargoType', '')
    showNoQuote()
  }

  /**
   * Changes the route, then loads a quote, and the tax, insurance and coupons of the new route. The quote starts before
   * the run ends, so that the form stays in its loading state.
   */
  const changeRoute = (change: (step: Step) => Promise<void> | void, pricing?: { skipDebounce: boolean }) =>
    runs.start('route', async (step) => {
      requireExtras()
      await change(step)
      loadPrice(pricing)
    })

  /** Selects a route for the current address and parcels. */
  const autoSelect = (step: Step) => (usesLogisticServices ? autoSelectProduct(step) : autoSelectRoute(step))

  /** Loads the options of the level below the member's selection. */
  async function loadOptions(step: Step, list: 'freightTypes' | 'carriers', names: string[]) {
    const options = (await loadRouteData(step, api.querySelectList(routeQuery(get(), names))))?.map(toOption)
    if (options) patch({ [list]: options } as Partial<FormState>)
  }

  function selectManually(field: LevelField, value: string, carrier?: RouteOption) {
    changeLevel(field, value, carrier)
    patch({ selectedRoute: get().formData })
  }

  /** Changes a selection. If the automatic selection is in progress or has failed, restarts it with this change. */
  function changeSelection(change: () => void, load: (step: Step) => Promise<void> | void = () => {}) {
    const isSearchOpen = runs.isRunning('route') || runs.failedKind() === 'route'
    return changeRoute((step) => {
      change()
      return isSearchOpen ? autoSelect(step) : load(step)
    })
  }

  return {
    prefetchRoute,
    selectRoute: () => changeRoute(autoSelect),

    onCargoTypePickerChange: (value: string) =>
      changeSelection(
        () => selectManually('cargoType', value),
        (step) => loadOptions(step, 'freightTypes', [getLabel(get().cargoTypes, value)]),
      ),

    onFreightTypePickerChange: (value: string) =>
      changeSelection(
        () => selectManually('freightType', value),
        (step) => loadOptions(step, 'carriers', routeNames(get()).slice(0, 2)),
      ),

    onCarrierCodePickerChange: (value: string, option?: RouteOption) =>
      changeSelection(
        () => selectManually('carrierCode', value, option),
        (step) => loadProducts(step, routeNames(get())),
      ),

    onProductPickerChange: (productId: FormValues['productId']) =>
      changeSelection(() => {
        edit({ productId, serviceProductId: '' })
        patch({ selectedRoute: get().formData })
      }),

    onLogisticItemClick: (service: LogisticService) =>
      changeRoute(
        (step) => {
          patch({ selectedRoute: { ...get().formData, productId: '' } })
          return applyLogisticService(step, service)
        },
        { skipDebounce: true },
      ),

    removeParcels: (ids: Id[]) =>
      changeRoute(
        (step) => {
          patch({
            parcels: get().parcels.filter(({ id }) => !ids.includes(id)),
            selectedRoute: undefined,
          })
          return autoSelect(step)
        },
        { skipDebounce: true },
      ),
  }
}
