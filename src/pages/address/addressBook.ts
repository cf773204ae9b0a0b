import type { ApiResponse } from '@/services/response'
import { findInPages } from '@/services/findInPages'
import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { UserAddress } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

type AddressApi = Pick<typeof mainApi, 'getAddressPageList' | 'deleteAddress' | 'editAddress'>

type AddressListApi = Pick<AddressApi, 'getAddressPageList'>

/** Falls back to the outlet code, since the default address may come without `addressType`. */
export const isPickupAddress = ({ addressType, ztAddrSiteCode }: UserAddress) =>
  addressType === undefined ? Boolean(ztAddrSiteCode) : Number(addressType) === 1

/** Searches the address book for an address. `like` limits the search to its address type and recipient. */
const findAddress = (api: AddressListApi, like: UserAddress, matches: (address: UserAddress) => boolean) =>
  findInPages((pageNo) => {
    const addressType = isPickupAddress(like) ? '1' : '0'
    const param = { pageNo, pageSize: 50, addressType, userRealname: like.userRealname ?? '' }
    return retryOnce((options) => api.getAddressPageList({ param }, options))
  }, matches)

/** Whether the address book contains a matching address. `like` limits the search to its address type and recipient. */
export const isInAddressBook = async (
  api: AddressListApi,
  like: UserAddress,
  matches: (address: UserAddress) => boolean,
) => Boolean(await findAddress(api, like, matches))

/** Loads all addresses of a recipient. */
export async function loadRecipientAddresses(api: AddressListApi, receiver: UserAddress) {
  const addresses: UserAddress[] = []
  await findAddress(api, receiver, (address) => {
    addresses.push(address)
    return false
  })
  return addresses
}

/** The fields that decide where a parcel goes, and to whom. */
const deliveryFields = [
  'userRealname',
  'userMobile',
  'country',
  'province',
  'city',
  'district',
  'detailAddress',
  'postCode',
  'cardNo',
  'ztAddrSiteCode',
] as const

/** The back end sends the type of the identity document in either of two fields. */
export const cardTypeOf = ({ cardTypeCode, cardType }: UserAddress) => String(cardTypeCode || cardType || '')

/** Compares strings, since some responses contain post codes and mobile numbers as numbers. */
export const haveSameFields = (
  fields: readonly (keyof UserAddress)[],
  one: UserAddress,
  other: UserAddress,
) => fields.every((field) => String(one[field] ?? '') === String(other[field] ?? ''))

export const isSameReceiver = (one: UserAddress, other: UserAddress) =>
  haveSameFields(deliveryFields, one, other) && cardTypeOf(one) === cardTypeOf(other)

/** Loads the current version of an address. Resolves to `undefined` if it has been deleted. */
export const loadCurrentAddress = (api: AddressListApi, like: UserAddress) =>
  findAddress(api, { ...like, userRealname: '' }, ({ id }) => String(id) === String(like.id))

export const removeAddress = (api: AddressApi, address: UserAddress) =>
  sendOrVerify(
    () => api.deleteAddress({ param: { addressId: address.id! } }),
    async () => !(await loadCurrentAddress(api, address)),
  )

/**
 * Sets or removes the default flag of an address. The back end only accepts whole addresses, so the current version is
 * loaded first: it may have been changed on another device.
 */
export async function setDefault(
  api: AddressApi,
  address: UserAddress,
  isDefault: boolean,
): Promise<ApiResponse> {
  const defaultState = isDefault ? 1 : 0
  const current = await loadCurrentAddress(api, address)
  if (!current) return { success: false }
  return sendOrVerify(
    () => api.editAddress({ param: { ...current, defaultState } }),
    async () => Number((await loadCurrentAddress(api, address))?.defaultState) === defaultState,
  )
}

/** Whether orders can't use the address, because its review is pending or rejected. */
export const isUnapproved = ({ auditStatus }: UserAddress) => ['0', '2'].includes(String(auditStatus))
