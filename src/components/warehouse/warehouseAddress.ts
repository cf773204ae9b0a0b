import { getTransfersTextByKey } from '@/services/translation'

import { translatedAddress } from './memberCode'
import type { Warehouse } from './warehouse'

/** A warehouse, or a pickup site of the shop. */
export interface AddressRecord extends Warehouse {
  area?: string
  detailAddress?: string
  userRealname?: string
  userMobile?: string
  siteName?: string
  siteCode?: string
}

const regionFields = ['country', 'province', 'city', 'district', 'area'] as const

/**
 * Applies the fields of the first contact to a warehouse. The region is replaced as a whole: parts that the contact
 * lacks stay empty.
 */
function withContact(record: AddressRecord): AddressRecord {
  const contact = record.concatInfos?.[0]
  if (!contact) return record
  const region = Object.fromEntries(regionFields.map((field) => [field, contact[field]]))
  return { ...record, ...contact, ...region, address: contact.address }
}

const regionOf = ({ country, province, city, district, area }: AddressRecord) => [
  country,
  province,
  city,
  ...(district || area ? [district || area] : []),
]

/** Returns the lines of an address card in the current language. */
export function addressLines(record: AddressRecord, isPickupSite = false) {
  const contact = record.concatInfos?.[0]
  const shown = withContact(record)
  const street =
    translatedAddress(contact?.address, shown.orgAddress) || shown.address || shown.detailAddress || ''
  const region = regionOf(shown)
    .map((part) => getTransfersTextByKey(part) || ' ')
    .join('-')
  return {
    title: getTransfersTextByKey(shown.warehouseName),
    recipient: isPickupSite
      ? `${shown.siteName ?? ''}  ${shown.siteCode ?? ''}`
      : contact?.contactName || shown.userRealname || shown.warehouseName || '',
    phone: contact?.contactMobile || shown.shortCode || shown.userMobile || '',
    address: `${region} ${street}`,
    note: shown.description ?? '',
  }
}

/** Returns the texts for the clipboard, untranslated: couriers in China need the originals. */
export function addressTexts(record: AddressRecord, isPickupSite = false) {
  const contact = record.concatInfos?.[0]
  const name = isPickupSite
    ? `${record.siteName ?? ''}(${record.siteCode ?? ''})`
    : contact?.contactName || record.warehouseName || ''
  const mobile = contact?.contactMobile || record.shortCode || ''
  const address = contact?.address || record.address || record.detailAddress || ''
  const region = regionOf(withContact(record)).join('-')
  return { name, mobile, address, all: `${name}\r\n${mobile}\n${region}  ${address}` }
}
