import { placeNames } from '@/pages/address/regionName'

/** A contact of a warehouse or pickup site, with its own address. */
export interface AddressContact {
  contactName?: string
  contactMobile?: string
  country?: string
  province?: string
  city?: string
  area?: string
  district?: string
  address?: string
}

/** A member's delivery or pickup address, a warehouse, or a pickup site. */
export interface CollectionAddress extends AddressContact {
  concatInfos?: AddressContact[] | null
  warehouseName?: string
  description?: string
  userRealname?: string
  userMobile?: string
  shortCode?: string
  /** 1 if the member picks the parcel up. */
  addressType?: number | string
  siteName?: string
  siteCode?: string
  detailAddress?: string
}

/** Replaces the whole address by that of the first contact, so that parts of two addresses are never mixed. */
export function shownAddress(address: CollectionAddress): CollectionAddress {
  const contact = address.concatInfos?.[0]
  if (!contact) return address
  const { country, province, city, area, district, address: street } = contact
  return { ...address, ...contact, country, province, city, area, district, address: street }
}

const siteText = ({ siteName = '', siteCode = '' }: CollectionAddress) => `${siteName}(${siteCode})`

const regionText = (shown: CollectionAddress, placeholder: string) => {
  const { country, province, city, district, area } = shown
  const [last] = placeNames([district, area])
  return [country, province, city].map((part) => part || placeholder).join('-') + (last ? `-${last}` : '')
}

const streetText = ({ concatInfos, address, detailAddress }: CollectionAddress) =>
  concatInfos?.[0]?.address || address || detailAddress || ''

export function contactLine(address: CollectionAddress, isPickupSite: boolean): string {
  const contact = address.concatInfos?.[0]
  const { userRealname, warehouseName, shortCode, userMobile } = address
  const name = isPickupSite ? siteText(address) : contact?.contactName || userRealname || warehouseName || ''
  return `${name}\u00a0\u00a0${contact?.contactMobile || shortCode || userMobile || ''}`
}

export const addressLine = (address: CollectionAddress) =>
  `${regionText(shownAddress(address), ' ')} ${streetText(address)}`

/**
 * The text that members paste into the address form of a marketplace. It names the warehouse or pickup site, not the
 * member.
 */
export function copiedAddress(address: CollectionAddress, isPickupSite: boolean): string {
  const contact = address.concatInfos?.[0]
  return [
    isPickupSite ? siteText(address) : contact?.contactName || address.warehouseName || '',
    contact?.contactMobile || address.shortCode || '',
    `${regionText(shownAddress(address), '')}  ${streetText(address)}`,
  ].join('\n')
}
