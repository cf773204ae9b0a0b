/*
 * Hands one address to the edit screen through the member storage, as JSON under a single key. A
 * draft made from an outlet has no id, so the form saves it as a new address.
 */
import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { PickupPoint, UserAddress } from '@/services/mainApi/types'

const storageKey = 'addrData'

/** Stores the address that the edit screen opens with. */
export const storeAddressDraft = (address: UserAddress) =>
  memberStorage.setItem(storageKey, JSON.stringify(address))

export const removeAddressDraft = () => memberStorage.removeItem(storageKey)

/**
 * Reading leaves the draft in place, so whoever finishes with it has to remove it.
 */
export const readAddressDraft = () => parseRecord<UserAddress>(memberStorage.getItem(storageKey))

/** Converts an outlet to an address that only lacks its recipient. */
export const pickupDraft = (outlet: PickupPoint): UserAddress => ({
  userRealname: '',
  userMobile: '',
  country: outlet.country,
  province: outlet.province,
  city: outlet.city,
  district: outlet.district,
  detailAddress: outlet.detailAddress,
  defaultState: 0,
  addressType: 1,
  addressTypeName: '自提',
  ztAddrSiteCode: outlet.siteCode,
  userPhone: '',
  postCode: outlet.postCode,
  cardNo: '',
  cardType: '2',
  cardTypeName: '',
  email: '',
  address: outlet.detailAddress,
  siteCode: outlet.siteCode,
})
