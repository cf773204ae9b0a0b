import { normalizeNumber } from '@/base/decimal'
import { parseFlag, parseList } from '@/base/json'
import { createState } from '@/base/listeners'
import { memberStorage } from '@/base/memberStorage'
import { $t } from '@/i18n/language'
import { haveSameFields, loadCurrentAddress, isSameReceiver, isUnapproved } from '@/pages/address/addressBook'
import { withEdits } from '@/pages/parcels/goodsLines/editedParcel'
import { allInStorage } from '@/pages/parcels/model'
import { payFirst } from '@/pages/parcels/shippingOrder'
import { unwrapData } from '@/services/response'
import type { CreateOrderData, MemberPackage, PackageImage, UserAddress } from '@/services/mainApi/types'
import { invalidateCache } from '@/services/requestCache'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { errorText, type showError } from '@/utils/errors'
import { validateNumber } from '@/utils/validateNumber'

import type { FormValues, FormState } from '../types'
import { withRetry, requestKinds, type FormApi, type FormContext } from './context'
import { checkDeclaration, parseDeclarationRules } from './declarationRules'
import { createRequestChains, type Step } from './requestChains'
import { createDeclarationFill, withoutTyped } from './oneClickFill'
import { createPricing } from './pricing'
import { orderRecord } from './records'
import { createRouteChoice } from './route'

const emptyRouteValues = {
  cargoType: '',
  freightType: '',
  carrierCode: '',
  productId: '',
  userCouponId: '',
  compensationPrice: '',
  integral: '',
}

const processingOptionsKey = 'processingOptions'

const initialState: FormState = {
  formData: {
    ...emptyRouteValues,
    orderProcessed: payFirst,
    buyerMessage: '',
    collectionPrice: '',
    taxMode: '',
  },
  address: {},
  parcels: [],
  cargoTypes: [],
  freightTypes: [],
  carriers: [],
  products: [],
  processingOptions: [],
  quotation: {},
  taxProductId: '',
  compensationProductId: '',
  destinationCountry: {},
  declareDefaultInfo: {},
  shop: {},
  missing: [],
  isRealNameVerified: false,
  isLoading: false,
  isLoadingService: false,
  failedValidations: 0,
}

/** Whether the form can be submitted, apart from a quote that is loading. */
export function isCanNextStep({ formData, isRealNameVerified, quotation, shop }: FormState): boolean {
  if (!isRealNameVerified) return false
  if (formData.orderProcessed !== payFirst) return Boolean(formData.productId)
  // Members must see the currency of the amount that they pay.
  return Boolean(quotation.productId && shop.defaultCurrencySymbol)
}

export interface FormOptions {
  api: FormApi
  wait: FormContext['wait']
  alert: FormContext['alert']
  reportError: typeof showError
  /** The parcels that the member has selected for this order. */
  parcels: MemberPackage[]
  usesLogisticServices: boolean
}

type ReplyOf<Name extends keyof FormApi> = Awaited<ReturnType<FormApi[Name]>>

const trim = (text?: string) => text?.trim()

/** Fields of an address that determine the available routes. If neither changes, the member's selections stay. */
const routeFields = ['country', 'ztAddrSiteCode'] as const

const declarantOf = (address: UserAddress): Partial<FormValues> => ({
  declarationName: address.userRealname,
  declarationMobilePhone: address.userMobile,
  declarationCardNo: address.cardNo,
  declarationTelephone: address.userMobile,
  declarationZipCode: address.postCode,
  declarationAddress: address.detailAddress,
})

/**
 * Returns a string that changes with the parcels of the order or their goods. `join` ignores whether a number is sent as
 * a string, and whether an empty field is missing.
 */
const goodsKey = (parcels: MemberPackage[]) =>
  JSON.stringify(
    parcels.map(({ id, itemName, itemEnName, itemQty, itemPrice, itemCustomsCode }) =>
      [id, itemName, itemEnName, itemQty, itemPrice, itemCustomsCode].join('\n'),
    ),
  )

/** Normalises a typed number. Values that were filled in from the parcels are numbers already. */
const normalizeInput = <Value>(typed: Value) => (typeof typed === 'string' ? normalizeNumber(typed) : typed)

/** State and rules of the consolidation form, without its views. */
export function createConsolidationForm(options: FormOptions) {
  const { wait, alert, reportError, usesLogisticServices } = options
  const api = withRetry(options.api)
  const store = createState<FormState>({
    ...initialState,
    parcels: options.parcels,
    // Starts with the options of the last visit, so that the layout doesn't shift when the current ones have loaded.
    processingOptions: parseList(memberStorage.getItem(processingOptionsKey)),
  })
  const { state, get, subscribe } = store

  function patch(changes: Partial<FormState>) {
    store.patch(changes)
    // Updates the declaration at once: an order must never declare the former goods.
    if (changes.parcels || changes.declareDefaultInfo) updateDeclaration()
  }
  const edit = (changes: Partial<FormValues>) => patch({ formData: { ...state.formData, ...changes } })
  const { updateDeclaration, ...declarationFills } = createDeclarationFill({ get, edit })
  const showProgress = () => {
    const isLoading =
      runs.isRunning('address', 'route', 'price') ||
      addressChecks.isRunning('book') ||
      parcelLoads.isRunning('parcels')
    // The search for a logistics service also ends if another selection cancels it.
    const isLoadingService = state.isLoadingService && runs.isRunning('route')
    patch({ isLoading, isLoadingService, failedRun: runs.failedKind() })
  }
  const runs = createRequestChains(requestKinds, showProgress)
  /**
   * Address checks are separate from `runs`: checking an unchanged address must not cancel requests for route and
   * price.
   */
  const addressChecks = createRequestChains(['book'], showProgress)
  const parcelLoads = createRequestChains(['parcels'], showProgress)
  let latestParcelLoad: Promise<void> | undefined
  const context: FormContext = { get, patch, edit, runs, api, wait, alert }
  const pricing = createPricing(context)
  const { selectRoute, prefetchRoute, ...pickers } = createRouteChoice(context, pricing, usesLogisticServices)
  /** Whether the address may be out of date, and has to be checked before an order. */
  let isAddressUnchecked = false
  /** The data of the last order that was passed to the payment sheet, as far as it can change meanwhile. */
  let submittedOrder: { address?: UserAddress; userCouponId?: FormValues['userCouponId']; goods?: string } =
    {}
  const showNotice = (text: string): undefined =>
    void alert($t('consolidationStep1.tip'), $t(`consolidationStep1.${text}`))

  // Address

  const requestCountryConfig = () =>
    api.getSettlementDestCountryConfig({ param: { country: state.address.country } }, { untranslated: true })

  function applyCountryConfig(reply?: ReplyOf<'getSettlementDestCountryConfig'>) {
    if (reply?.success === false) runs.fail('address')
    patch({
      ...(reply?.data && { destinationCountry: reply.data }),
      declareDefaultInfo: parseDeclarationRules(reply?.data?.declarationInfoRule),
    })
  }

  function applyProcessingOptions(reply?: ReplyOf<'queryOrderProcessedList'>) {
    if (!Array.isArray(reply?.data)) return false
    const processingOptions = reply.data.map(({ name = '', code }) => ({
      text: name,
      label: name,
      value: Number(code),
    }))
    patch({ processingOptions })
    memberStorage.setItem(processingOptionsKey, JSON.stringify(processingOptions))
    const isOffered = processingOptions.some(({ value }) => value === state.formData.orderProcessed)
    if (!isOffered && processingOptions.length) edit({ orderProcessed: processingOptions[0].value })
    return true
  }

  function requestRealNameCheck() {
    const { userRealname, cardNo, userMobile, country } = state.address
    return api.customerVerify({
      param: {
        name: trim(userRealname),
        id: trim(cardNo),
        tel: trim(userMobile),
        countryName: trim(country),
      },
    })
  }

  function applyRealNameCheck(reply?: ReplyOf<'customerVerify'>) {
    const isRealNameVerified = Boolean(reply?.success) && parseFlag(reply?.data?.isSuc)
    // A real-name check without a result counts as failed, so that it can be retried.
    if (reply?.success === false && !reply.data) runs.fail('address')
    patch({ isRealNameVerified })
    if (!isRealNameVerified) {
      // A successful response with a negative result contains the reason.
      const reason = errorText({ ...reply, success: false }, 'consolidationStep1.realNameAuthFailed')
      alert($t('consolidationStep1.tip'), reason)
    }
    return Boolean(reply)
  }

  async function processAddress(step: Step) {
    // Sends the requests in parallel, and applies their responses in order.
    const config = step(requestCountryConfig())
    const options = step(api.queryOrderProcessedList({ param: { country: state.address.country } }))
    const check = step(requestRealNameCheck())
    prefetchRoute()
    applyCountryConfig(await config)
    if (!applyProcessingOptions(await options) || !applyRealNameCheck(await check)) {
      // Removes the last quote, which is for another address.
      pricing.clearQuote()
      runs.fail('address')
      return
    }
    selectRoute()
  }

  function applyAddress(address: UserAddress) {
    isAddressUnchecked = false
    patch({
      address,
      logisticService: undefined,
      selectedRoute: undefined,
      selectedCarrier: undefined,
      cargoTypes: [],
      freightTypes: [],
      carriers: [],
      products: [],
      isRealNameVerified: false,
    })
    edit({ ...emptyRouteValues, ...declarantOf(address) })
  }

  const onSelectAddressSuccess = (address: UserAddress = {}) =>
    runs.start('address', async (step) => {
      addressChecks.stop('book')
      applyAddress(address)
      if (address.country) await processAddress(step)
      else pricing.clearQuote()
    })

  /** Applies an edited address with the same routes: the member's selections stay. */
  const updateAddress = (address: UserAddress) =>
    runs.start('address', (step) => {
      edit(withoutTyped(declarantOf(address), declarantOf(state.address), state.formData))
      patch({ address, isRealNameVerified: false })
      return processAddress(step)
    })

  // Opening the form

  async function loadPhotos() {
    const { parcels } = state
    const { companyCode, warehouseCode } = parcels[0] ?? {}
    const firstWaybillNos = parcels.map(({ firstWaybillNo = '' }) => firstWaybillNo)
    const images = unwrapData(await api.getPackageImagePaths({ firstWaybillNos, companyCode, warehouseCode }))
    const photos = new Map<MemberPackage['id'], PackageImage[]>()
    for (const photo of images ?? []) {
      const parcel = parcels.findLast(({ firstWaybillNo }) => firstWaybillNo === photo.firstWaybillNo)
      if (parcel) photos.set(parcel.id, [...(photos.get(parcel.id) ?? []), photo])
    }
    if (!photos.size) return
    patch({
      parcels: state.parcels.map((parcel) => ({
        ...parcel,
        imagePaths: [...(parcel.imagePaths ?? []), ...(photos.get(parcel.id) ?? [])],
      })),
    })
  }

  /**
   * Loads the current records of the parcels, whose goods may have been corrected on another device. Parcels selected
   * through a purchase order come without their contents.
   */
  async function loadParcels() {
    latestParcelLoad = parcelLoads.start('parcels', async (step) => {
      const [warehouseCode, ...others] = new Set(state.parcels.map((parcel) => parcel.warehouseCode))
      const query = allInStorage(others.length ? undefined : warehouseCode)
      const reply = await step(api.getPackageList(query, { reload: true, untranslated: true }))
      if (!reply?.data) return parcelLoads.fail('parcels')
      const records = new Map(reply.data.list?.map((record) => [String(record.id), record]))
      const update = (parcel: MemberPackage) => {
        const record = records.get(String(parcel.id))
        // The list has no goods lines, and those of an earlier edit may be outdated.
        const noLines = { detailList: undefined, memberPackageDetailList: undefined }
        return record ? { ...parcel, ...noLines, ...record, id: parcel.id } : parcel
      }
      patch({ parcels: state.parcels.map(update) })
    })
    await latestParcelLoad
    if (parcelLoads.failedKind()) throw new Error('The parcels failed to load')
    // Translates only these parcels, since the warehouse may hold thousands. The order doesn't need the translations.
    const transferKeysConfig = ['itemName', 'itemTypeName', 'expressCompanyName'].map((field) => [
      'list',
      field,
    ])
    await transferKeysConfigToSetMap({ transferKeysConfig }, { list: state.parcels })
    // New objects, so that the cards render again with the translations.
    patch({ parcels: state.parcels.map((parcel) => ({ ...parcel })) })
  }

  async function loadShop() {
    const { data } = await api.queryCurrentShopCurrency({})
    if (!data) throw new Error('The shop failed to load')
    patch({ shop: data })
  }

  async function loadPoints() {
    const points = unwrapData(await api.queryUserIntegral({}))
    patch({ usablePoints: Number(points?.integral) || 0 })
  }

  const extras = { shop: loadShop, points: loadPoints, photos: loadPhotos, contents: loadParcels }

  /** Loads data that the form doesn't need immediately. A retry reloads only the data that failed to load. */
  function loadExtras(names = Object.keys(extras) as FormState['missing']) {
    patch({ missing: [] })
    for (const name of names) {
      extras[name]().catch((error) => {
        console.warn(`Consolidation form, ${name}:`, String(error))
        patch({ missing: [...state.missing, name] })
      })
    }
  }

  /** Call when the member returns to the form. Also retries what has failed to load. */
  const reloadParcels = () => loadExtras([...new Set([...state.missing, 'contents' as const])])

  const loadDefaultAddress = () =>
    runs.start('address', async (step) => {
      const reply = await step(api.getDefaultAddr({ param: {} }))
      if (reply?.success === false) runs.fail('address')
      // An unapproved address can't be used for orders, even if it is the default one.
      const address = reply?.data && !isUnapproved(reply.data) ? reply.data : {}
      patch({ address })
      edit(withoutTyped(declarantOf(address), {}, state.formData))
      if (address.country) await processAddress(step)
    })

  /**
   * Reloads the selected address after a change of the address book, when the app is in the foreground again, and
   * before an order. Removes the address from the order if it was deleted or isn't approved.
   */
  function checkAddress(cause: 'change' | 'return' | 'order' = 'change') {
    const { address } = state
    if (!address.id) return runs.isRunning('address') ? loadDefaultAddress() : undefined
    isAddressUnchecked = true
    return addressChecks.start('book', async (step) => {
      const [result] = (await step(Promise.allSettled([loadCurrentAddress(options.api, address)])))!
      if (result.status === 'rejected') {
        if (cause === 'order') reportError(result.reason, 'feedback.loadFailed')
        return
      }
      isAddressUnchecked = false
      const current = result.value && !isUnapproved(result.value) ? result.value : undefined
      if (current && isSameReceiver(current, address)) return
      if (cause !== 'change') showNotice('addressChanged')
      void (current && haveSameFields(routeFields, current, address)
        ? updateAddress(current)
        : onSelectAddressSuccess(current))
    })
  }

  function initializeData() {
    // Loads the address first, since the price depends on it.
    const address = loadDefaultAddress()
    loadExtras()
    return address
  }

  /** Reloads the data that failed to load, and everything that depends on it. */
  function retry() {
    // Clears the cache, which would return the same error response.
    invalidateCache()
    loadExtras(state.missing)
    if (!state.failedRun) return
    if (['price', 'coupons'].includes(state.failedRun)) return pricing.onUpdateAmountDetail()
    if (state.failedRun === 'route') return selectRoute()
    return state.address.id ? runs.start('address', processAddress) : loadDefaultAddress()
  }

  // Amounts

  /** Limits the points to the member's balance of points, if known. */
  function limitPoints() {
    const typed = Math.max(0, parseInt(state.formData.integral, 10) || 0)
    edit({ integral: String(Math.min(typed, state.usablePoints ?? typed)) })
  }

  function normalizeAmounts() {
    const { collectionPrice, compensationPrice, declarationItemQt, declarationItemPrice } = state.formData
    edit({
      collectionPrice: normalizeNumber(collectionPrice),
      compensationPrice: normalizeNumber(compensationPrice),
      declarationItemQt: normalizeInput(declarationItemQt),
      declarationItemPrice: normalizeInput(declarationItemPrice),
    })
  }

  function validateAmounts() {
    const { collectionPrice, compensationPrice } = state.formData
    const collectionError = validateNumber('text.collectionPayment', collectionPrice)
    if (collectionError || !state.compensationProductId) return collectionError
    return validateNumber('text.insuredAmount', compensationPrice)
  }

  /** Call when the field of an amount loses focus. Loads a new price if the amount has changed. */
  async function onAmountBlur() {
    normalizeAmounts()
    if (pricing.isPriceOutdated()) await pricing.onUpdateAmountDetail()
  }

  function onPointsBlur() {
    limitPoints()
    return onAmountBlur()
  }

  // Submitting

  function isDeclarationValid(): boolean {
    const { errors, declarationItemPrice } = checkDeclaration(state.formData, state.declareDefaultInfo)
    if (declarationItemPrice !== undefined) edit({ declarationItemPrice })
    for (const { text, values } of errors) alert($t('common.tip'), $t(text, values))
    if (errors.length) patch({ failedValidations: state.failedValidations + 1 })
    return errors.length === 0
  }

  function findMissingField(): string | undefined {
    const { formData, address } = state
    if (!address.id) return 'selectAddress'
    if (!formData.cargoType) return 'selectCargoType'
    if (!formData.freightType) return 'selectFreightType'
    if (!formData.carrierCode) return 'selectCarrier'
    if (!formData.productId) return 'selectProduct'
  }

  /** Returns the order to create. If something is missing, shows a message and returns `undefined`. */
  function onNextBtnClick(): CreateOrderData | undefined {
    const { quotation, parcels } = state
    if (quotation.price && !state.isRealNameVerified) return showNotice('realNameAuthFailed')
    // Native: the edited field only loses focus after this press, so its amount is normalised here. Web: the field has
    // lost focus already, and its new price is loading.
    normalizeAmounts()
    const amountError = validateAmounts()
    if (amountError) return void alert($t('consolidationStep1.tip'), amountError)
    if (state.isLoading) return
    if (!parcels.length) return showNotice('addPackage')
    if (!isCanNextStep(state)) return
    if (pricing.isPriceOutdated()) {
      if (state.formData.integral) limitPoints()
      pricing.onUpdateAmountDetail()
      return
    }
    const missing = findMissingField()
    if (missing) return showNotice(missing)
    if (!isDeclarationValid()) return
    if (
      parseFlag(quotation.itemCustomsCodeModel) &&
      parcels.some(({ itemCustomsCode }) => !itemCustomsCode)
    ) {
      return showNotice('pleaseFillItemCustomsCode')
    }
    submittedOrder = {
      address: state.address,
      userCouponId: state.formData.userCouponId,
      goods: goodsKey(parcels),
    }
    return orderRecord(state)
  }

  const isOutdated = () =>
    state.address !== submittedOrder.address ||
    state.formData.userCouponId !== submittedOrder.userCouponId ||
    goodsKey(state.parcels) !== submittedOrder.goods

  /**
   * Rechecks the address right before the order is created, and waits for parcels that are loading. Returns `false` if
   * the order is out of date, or if the check failed.
   */
  async function confirmAddress(): Promise<boolean> {
    // Waits for the latest check: another one starts if the member returns to the app meanwhile.
    do await Promise.all([checkAddress('order'), latestParcelLoad])
    while (addressChecks.isRunning('book') || parcelLoads.isRunning('parcels'))
    return !isAddressUnchecked && !isOutdated()
  }

  return {
    get,
    subscribe,
    initializeData,
    /** Cancels everything that is loading. */
    close() {
      addressChecks.stop('book')
      parcelLoads.stop('parcels')
      runs.stop('address')
    },

    onSelectAddressSuccess,
    checkAddress: () => checkAddress(),
    /** Call when the app is in the foreground again: address and goods may have been edited on another device. */
    onForeground() {
      if (state.address.id) void checkAddress('return')
      reloadParcels()
    },
    reloadParcels,
    retry,
    ...pickers,
    ...declarationFills,
    edit,
    onUpdateAmountDetail: pricing.onUpdateAmountDetail,
    onAmountBlur,
    onPointsBlur,
    onNextBtnClick,
    confirmAddress,
    isOutdated,

    /** Applies changes from the parcel screen. */
    onParcelEdited({ id, data = {} }: { id?: MemberPackage['id']; data?: Partial<MemberPackage> }) {
      if (id === undefined) return
      // The response may contain the goods from before the edit.
      parcelLoads.stop('parcels')
      const withChanges = (parcel: MemberPackage) =>
        String(parcel.id) === String(id) ? withEdits(parcel, data) : parcel
      patch({ parcels: state.parcels.map(withChanges) })
    },
  }
}

export type ConsolidationForm = ReturnType<typeof createConsolidationForm>
