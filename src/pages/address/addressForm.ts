import { $emit } from '@/base/events'
import { createState } from '@/base/listeners'
import { requireSameSession } from '@/base/session'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit, type SubmitResult } from '@/services/createIdempotentSubmit'
import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { CardType, DestinationCountry, Id, PickupPoint, UserAddress } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { errorText, type showError } from '@/utils/errors'
import type { showAlert } from '@/utils/messages'
import type { showSubmitResult } from '@/utils/showSubmitResult'

import {
  loadRecipientAddresses,
  haveSameFields,
  cardTypeOf,
  isInAddressBook,
  isPickupAddress,
  loadCurrentAddress,
  removeAddress,
} from './addressBook'
import { readAddressDraft, removeAddressDraft } from './addressDraft'
import type { AreaEntry, TypedArea } from './areaTree'

export interface AddressFields extends TypedArea {
  /** Only stored addresses have an id. */
  id?: Id
  userRealname: string
  userMobile: string
  postCode: string
  detailAddress: string
  cardTypeCode: string
  cardNo: string
  defaultState: boolean
  /** The selected path in the area library, beginning with the country. */
  location: AreaEntry[]
}

export interface AddressFormState {
  isPickup: boolean
  form: AddressFields
  cardTypes: CardType[]
  /** Loading status of `cardTypes`, shown in the picker of the document type. */
  cardTypesLoad: { loading: boolean; error?: unknown }
  /** Code of the initially selected outlet of a self-pickup address. */
  initialSiteCode: string
  outlet: PickupPoint
  countryRules: DestinationCountry
  isSaving: boolean
  isDeleting: boolean
}

export interface AddressFormOptions {
  api: Pick<
    typeof mainApi,
    | 'getCardTypes'
    | 'getSettlementDestCountryConfig'
    | 'getAddressPageList'
    | 'newAddress'
    | 'editAddress'
    | 'deleteAddress'
  >
  /** The address that the form opens with. */
  draft?: UserAddress
  isPickup?: boolean
  /** Whether the member adds an outlet from the list of self-pickup points. */
  addPickSite?: boolean
  wait: (milliseconds: number) => Promise<void>
  alert: typeof showAlert
  toast: (text: string) => void
  reportError: typeof showError
  reportResult: typeof showSubmitResult
  /** Translates a message of the back end. */
  translate: (text?: string) => Promise<string>
  goBack: () => void
  openAddressBook: () => void
  /** Web: posts a message to the window that embeds the app. */
  postToHost: (text: string) => void
}

const leaveDelayMs = 1500
/** How long saving waits for the rules of the country, in ms. */
const rulesTimeoutMs = 5000

/** The fields by which a new address is recognised in the address book after a lost response. */
const identifyingFields = [
  'userRealname',
  'userMobile',
  'country',
  'province',
  'city',
  'detailAddress',
] as const

/** Converts an address from the address book to the format in which it is saved. */
const toSaveFormat = (address: UserAddress): UserAddress => ({
  ...address,
  addressId: address.id,
  addressType: isPickupAddress(address) ? 1 : 0,
  cardTypeCode: cardTypeOf(address),
})

/** Converts the region names of an address to a path, up to the first missing name. */
export function setInitAddressData({ country, province, city, district }: UserAddress): AreaEntry[] {
  const names = [country, province, city, district]
  const end = names.findIndex((name) => !name || name === '-')
  return (end < 0 ? names : names.slice(0, end)).map((divisionName) => ({ divisionName }))
}

const isSamePath = (one: AreaEntry[], other: AreaEntry[]) =>
  one.length === other.length && one.every(({ divisionName }, at) => divisionName === other[at].divisionName)

const sequenceOf = ({ showSequence }: CardType) => Number(showSequence ?? 0)

/** Normalises numbers: some keyboards type full-width digits (１０６), and the back end may send 106 as a number. */
const normalize = (typed: string) => String(typed).normalize('NFKC').trim()

/** The region names to save: selected names first, then typed ones, then those of the outlet. */
export function regionOf({ form, outlet }: AddressFormState) {
  const [country, province, city, district] = form.location.map(({ divisionName }) => divisionName)
  const destination = country || outlet.country
  return {
    country: destination,
    province: province || form.inputProvince || outlet.province || destination,
    city: city || form.inputCity || outlet.city || destination,
    district: district || form.inputDistrict || '-',
  }
}

/** State and rules of the address form, without its views. */
export function createAddressForm(options: AddressFormOptions) {
  const { api, draft, wait, alert, toast, reportError, reportResult, translate, goBack, postToHost } = options
  const stored = draft?.id ? draft : undefined
  let isClosed = false
  /** The country whose rules are loaded or loading. `null` after an error, so that the rules load again. */
  let rulesCountry: string | undefined | null = null
  let rulesRequest: Promise<void> | undefined

  const { state, patch, get, subscribe } = createState<AddressFormState>({
    isPickup: options.isPickup || isPickupAddress(draft ?? {}),
    form: {
      id: draft?.id,
      userRealname: draft?.userRealname ?? '',
      userMobile: draft?.userMobile ?? '',
      postCode: draft?.postCode ?? '',
      detailAddress: draft?.detailAddress ?? '',
      cardTypeCode: stored ? cardTypeOf(stored) : '',
      cardNo: draft?.cardNo ?? '',
      defaultState: Number(draft?.defaultState) === 1,
      location: [],
      inputProvince: '',
      inputCity: '',
      inputDistrict: '',
    },
    cardTypes: [],
    cardTypesLoad: { loading: true },
    initialSiteCode: draft?.ztAddrSiteCode ?? '',
    outlet: {},
    countryRules: {},
    isSaving: false,
    isDeleting: false,
  })
  if (draft && !state.isPickup) state.form.location = setInitAddressData(draft)

  const change = (fields: Partial<AddressFields>) => patch({ form: { ...state.form, ...fields } })

  async function requestCountryRules(country?: string) {
    const param = { country }
    try {
      const reply = await retryOnce((requestOptions) =>
        api.getSettlementDestCountryConfig({ param }, { ...requestOptions, untranslated: true }),
      )
      if (reply.success === false) throw reply
      if (reply.data && country === rulesCountry) patch({ countryRules: reply.data })
    } catch (error) {
      console.warn($t('editAddress.getCountryConfigFailed'), String((error as Error).message ?? error))
      // Makes the next save load the rules again. Without them, an address in Hong Kong couldn't be saved, as it has no
      // post code.
      if (country === rulesCountry) rulesCountry = null
    }
  }

  /**
   * Loads the rules of the selected country. The promise also resolves after an error; returns `undefined` if the rules
   * are loaded already.
   */
  function loadCountryRules() {
    const { country } = regionOf(state)
    if (country !== rulesCountry) {
      rulesCountry = country
      const loading = requestCountryRules(country).finally(() => {
        if (rulesRequest === loading) rulesRequest = undefined
      })
      rulesRequest = loading
    }
    return rulesRequest
  }

  async function loadCardTypes() {
    patch({ cardTypesLoad: { loading: true } })
    try {
      const reply = await retryOnce((requestOptions) => api.getCardTypes({}, requestOptions))
      if (reply.success === false) throw reply
      const cardTypes = [...(reply.data ?? [])].sort((one, other) => sequenceOf(one) - sequenceOf(other))
      patch({ cardTypes, cardTypesLoad: { loading: false } })
      if (!state.form.cardTypeCode && cardTypes.length) change({ cardTypeCode: cardTypes[0].cardTypeCode })
    } catch (error) {
      console.warn($t('editAddress.getCardTypesFailed'), String((error as Error).message ?? error))
      patch({ cardTypesLoad: { loading: false, error } })
    }
  }

  function onAddressChange(location: AreaEntry[]) {
    // Removes the typed names if the region has changed, since they belong to the former region.
    const isOtherRegion = !isSamePath(location, state.form.location)
    change({ location, ...(isOtherRegion && { inputProvince: '', inputCity: '', inputDistrict: '' }) })
    void loadCountryRules()
  }

  /**
   * Called when the area library has loaded. Region names that the library lacks are kept as if the member had typed
   * them.
   */
  function onInitTreeSuccess() {
    const { length } = state.form.location
    if (stored) {
      const { province = '', city = '', district = '' } = stored
      change({
        ...(length < 2 && { inputProvince: province }),
        ...(length < 3 && { inputCity: city }),
        ...(length < 4 && { inputDistrict: district }),
      })
    }
    void loadCountryRules()
  }

  function onSelfPickupChangeNew(code?: string, outlet: PickupPoint = {}) {
    if (code) {
      patch({ outlet })
      const hasPlace = outlet.district || outlet.city
      change({
        ...(outlet.postCode && { postCode: outlet.postCode }),
        detailAddress: (hasPlace && outlet.detailAddress) || '',
      })
    }
    void loadCountryRules()
  }

  /** Returns the first validation error. */
  function validateAddress(address: UserAddress): string | undefined {
    const { isPickup, outlet, countryRules } = state
    const formText = (key: string) => $t(`common.formCheck.${key}`)
    if (isPickup && !outlet.siteCode) return formText('pleaseSelectSelfPickupOutlet')
    if (!address.postCode && countryRules.usePostCodeFlag !== false) return formText('pleaseFillInZipCode')
    if (!address.userRealname) return formText('pleaseFillInRecipientName')
    if (!address.userMobile) return formText('pleaseFillInMobileNumber')
    if (!address.detailAddress) return formText('pleaseFillInDetailedAddress')
    if (!address.cardNo && String(countryRules.userIdentifyFlag) === '1')
      return $t('common.formCheck.pleaseInput{field}', { field: $t('common.certificateNumber') })
    if (!address.country) return formText('pleaseSelectCountryRegion')
  }

  function toRecord(): UserAddress {
    const { isPickup, form, outlet } = state
    // The region is saved by its names, not by its path.
    const { id, location, inputProvince, inputCity, inputDistrict, ...fields } = form
    return {
      ...fields,
      ...regionOf(state),
      addressType: isPickup ? 1 : 0,
      ztAddrDealerShopId: isPickup ? outlet.dealerShopId : null,
      ztAddrSiteCode: isPickup ? outlet.siteCode : null,
      userPhone: isPickup ? outlet.contactPhone : null,
      userRealname: fields.userRealname.trim(),
      userMobile: normalize(fields.userMobile),
      postCode: normalize(fields.postCode),
      detailAddress: fields.detailAddress.trim(),
      cardNo: normalize(fields.cardNo),
      defaultState: fields.defaultState ? 1 : 0,
      ...(id && { addressId: id, id }),
    }
  }

  async function leaveAfterSave(isReviewPending: boolean) {
    postToHost('h5-edit-address-success')
    const showSaved = () => !isReviewPending && toast($t('messages.saveSuccess'))
    if (!options.addPickSite) showSaved()
    await wait(leaveDelayMs)
    // The member has left the screen: a toast replaces the dialog.
    if (isClosed) return options.addPickSite && showSaved()
    if (!options.addPickSite) return goBack()
    patch({ isSaving: false })
    alert($t('editAddress.tip'), $t('messages.saveSuccess'), [
      { text: $t('actions.back'), onPress: goBack },
      { text: $t('actions.viewAddress'), onPress: options.openAddressBook },
    ])
  }

  const addAddress = createIdempotentSubmit({
    key: 'address',
    ...newEntryRules({
      list: (submitted: UserAddress) => loadRecipientAddresses(api, submitted),
      isWhole: true,
      idOf: ({ id }) => id,
      find: (added, submitted) =>
        added.find((address) => haveSameFields(identifyingFields, address, submitted)),
    }),
  })

  /** Whether an edit was saved although its response was lost. */
  const isEditSaved = (submitted: UserAddress) =>
    isInAddressBook(api, submitted, (address) =>
      haveSameFields(Object.keys(submitted) as (keyof UserAddress)[], toSaveFormat(address), submitted),
    )

  const editAddress = async (address: UserAddress): Promise<SubmitResult<UserAddress>> => {
    try {
      const reply = await sendOrVerify(
        () => api.editAddress({ param: address }, { quiet: true }),
        () => isEditSaved(address),
      )
      return { outcome: reply.success ? 'added' : 'refused', reply }
    } catch (reason) {
      // Reloads the address book: the address may have been saved despite the error.
      $emit('reload-address-list')
      return { outcome: 'failed', reason }
    }
  }

  /** Whether the address has been deleted elsewhere, for instance on another device. If so, reloads the address book. */
  async function isGone() {
    if (!stored || (await loadCurrentAddress(api, stored).catch(() => stored))) return false
    $emit('reload-address-list')
    return true
  }

  async function NewAddress() {
    if (state.isSaving || state.isDeleting) return
    const rules = loadCountryRules()
    if (rules) {
      patch({ isSaving: true })
      await requireSameSession(Promise.race([rules, wait(rulesTimeoutMs)])).finally(() =>
        patch({ isSaving: false }),
      )
    }
    const address = toRecord()
    const validationError = validateAddress(address)
    if (validationError) return alert($t('editAddress.tip'), validationError)
    patch({ isSaving: true })
    const result = address.id
      ? await editAddress(address)
      : await addAddress(address, () => api.newAddress({ param: address }, { quiet: true }))
    if (result.outcome !== 'added') {
      const errorKey = 'editAddress.saveAddressFailed'
      if (result.outcome === 'refused') {
        await translate(result.reply.msg)
        const reason = errorText(result.reply, errorKey)
        const leave =
          (await isGone()) && !isClosed ? [{ text: $t('editAddress.ok'), onPress: goBack }] : undefined
        patch({ isSaving: false })
        return alert($t('editAddress.tip'), reason, leave)
      }
      patch({ isSaving: false })
      const openRecords = options.openAddressBook
      return reportResult(result, {
        errorKey,
        unknownKey: 'messages.addressUnconfirmed',
        openRecords,
      })
    }
    // Removes the draft, with which the browser's forward button would open the form again.
    removeAddressDraft()
    $emit('reload-address-list')
    const { auditStatus, auditStatusTips } = result.found ?? result.reply?.data ?? {}
    if (String(auditStatus) !== '0') return leaveAfterSave(false)
    alert($t('common.alert.prompt'), await translate(auditStatusTips || result.reply?.msg), [
      { text: $t('editAddress.ok'), onPress: () => void leaveAfterSave(true) },
    ])
  }

  async function deleteAddress() {
    if (state.isSaving || state.isDeleting) return
    patch({ isDeleting: true })
    try {
      const reply = await removeAddress(api, { ...draft, id: state.form.id })
      if (reply.success) {
        removeAddressDraft()
        $emit('reload-address-list')
        postToHost('h5-edit-address-delete')
        toast($t('cart.deleteSuccess'))
      } else reportError(reply, 'editAddress.deleteAddressFailed')
      if (reply.success || (await isGone())) {
        await wait(leaveDelayMs)
        if (!isClosed) goBack()
      }
    } catch (error) {
      // Reloads the address book: the address may have been deleted despite the error.
      $emit('reload-address-list')
      reportError(error, 'editAddress.deleteAddressFailed')
    }
    patch({ isDeleting: false })
  }

  return {
    get,
    subscribe,
    open() {
      isClosed = false
      void loadCardTypes()
      if (state.form.location.length) void loadCountryRules()
    },
    close() {
      isClosed = true
      // The browser's forward button would open the form again, with a version that is out of date by then.
      if (stored && readAddressDraft()?.id === stored.id) removeAddressDraft()
    },
    loadCardTypes,
    change,
    onAddressChange,
    onInitTreeSuccess,
    onSelfPickupChangeNew,
    NewAddress,
    handleAlert: () =>
      alert($t('editAddress.confirmDelete'), $t('message.confirmDelete'), [
        { text: $t('editAddress.cancelText'), style: 'cancel' },
        { text: $t('editAddress.ok'), onPress: () => void deleteAddress() },
      ]),
    cancel() {
      postToHost('h5-edit-address-cancel')
      goBack()
    },
  }
}

export type AddressForm = ReturnType<typeof createAddressForm>
