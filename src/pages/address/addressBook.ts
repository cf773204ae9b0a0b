import type { ApiResponse } from '@/services/response'
import { findInPages } from '@/services/findInPages'
import { retryOnce } from '@/services/retryOnce'
import type { mainApi } from '@/services/mainApi'
import type { UserAddress } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'

type AddressApi = Pick<typeof mainApi, 'getAddressPageList' | 'deleteAddress' | 'editAddress'>

type Book = Pick<AddressApi, 'getAddressPageList'>

/** The book lists them apart. The default address may come without its type. */
export const isPickupAddress = ({ addressType, ztAddrSiteCode }: UserAddress) =>
  addressType === undefined ? Boolean(ztAddrSiteCode) : Number(addressType) === 1

/** The first such address in the member's book. */
const findAddress = (api: Book, like: UserAddress, isIt: (address: UserAddress) => boolean) =>
  findInPages((pageNo) => {
    const addressType = isPickupAddress(like) ? '1' : '0'
    const param = { pageNo, pageSize: 50, addressType, userRealname: like.userRealname ?? '' }
    return retryOnce((how) => api.getAddressPageList({ param }, how))
  }, isIt)

/** Whether the member's book holds such an address of this receiver. */
export const findInBook = async (api: Book, like: UserAddress, isIt: (address: UserAddress) => boolean) =>
  Boolean(await findAddress(api, like, isIt))

/** All that the member's book holds of this receiver. */
export async function addressesOf(api: Book, receiver: UserAddress) {
  const addresses: UserAddress[] = []
  await findAddress(api, receiver, (address) => {
    addresses.push(address)
    return false
  })
  return addresses
}

/** By these a parcel finds its receiver. */
const sent = [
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

/** The book names the type of the identity document in one of two fields. */
export const cardTypeOf = ({ cardTypeCode, cardType }: UserAddress) => String(cardTypeCode || cardType || '')

/** One answer writes a post code or a mobile number as a text, the other as a number. */
export const agreeIn = (fields: readonly (keyof UserAddress)[], one: UserAddress, other: UserAddress) =>
  fields.every((field) => String(one[field] ?? '') === String(other[field] ?? ''))

export const isSameReceiver = (one: UserAddress, other: UserAddress) =>
  agreeIn(sent, one, other) && cardTypeOf(one) === cardTypeOf(other)

/** The address as the book holds it now; nothing once it is gone. */
export const findAgain = (api: Book, like: UserAddress) =>
  findAddress(api, { ...like, userRealname: '' }, ({ id }) => String(id) === String(like.id))

/** Deletes an address as the book holds it. */
export const removeAddress = (api: AddressApi, address: UserAddress) =>
  sendOrVerify(
    () => api.deleteAddress({ param: { addressId: address.id! } }),
    async () => !(await findAgain(api, address)),
  )

/**
 * Makes an address the default one, or no longer. The back end takes whole addresses, so it gets this one as the book holds
 * it by now: it may have been corrected elsewhere since it was listed.
 */
export async function setDefault(
  api: AddressApi,
  address: UserAddress,
  isDefault: boolean,
): Promise<ApiResponse> {
  const defaultState = isDefault ? 1 : 0
  const now = await findAgain(api, address)
  if (!now) return { success: false }
  return sendOrVerify(
    () => api.editAddress({ param: { ...now, defaultState } }),
    async () => Number((await findAgain(api, address))?.defaultState) === defaultState,
  )
}

/** Such an address cannot be chosen. */
export const isUnderReview = ({ auditStatus }: UserAddress) => ['0', '2'].includes(String(auditStatus))
