import { parseRecord } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import type { PickupPoint, UserAddress } from '@/services/mainApi/types'

const storageKey = 'addrData'

/** Hands an address to the edit screen. */
export const storeAddressDraft = (address: UserAddress) =>
  memberStorage.setItem(storageKey, JSON.stringify(address))

export const removeAddressDraft = () => memberStorage.removeItem(storageKey)

export const readAddressDraft = () => parseRecord<UserAddress>(memberStorage.getItem(storageKey))

/** An outlet as an address to which only the receiver is missing. */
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
