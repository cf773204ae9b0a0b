import { withoutPlaces } from '@/components/warehouse/memberCode'
import type { MallWarehouse } from '@/services/mallApi/types'

/** The warehouse that receives the goods, as previews and purchase orders name it. */
export interface PurchaseWarehouseAddress {
  country?: string
  state?: string
  city?: string
  district?: string
  address: string
  zip?: string
  name: string
  phone?: string
  mobilePhone?: string
  taxId: null
}

/** What stands for the member code while there is none. Nothing may be ordered with it. */
export const noMemberCode = '集运id'

/**
 * The address with the code by which the warehouse finds the owner of a parcel; without a code for previews that
 * belong to nobody.
 */
export function purchaseAddress(warehouse: MallWarehouse, memberCode?: string): PurchaseWarehouseAddress {
  const { country, province, city, district, address } = warehouse
  const contact = warehouse.concatInfos?.[0] ?? {}
  const street = withoutPlaces(contact.address || address || '')
  const name = withoutPlaces(contact.contactName || warehouse.contactName || '')
  const phone = contact.contactMobile || warehouse.contactMobile
  return {
    country,
    state: contact.province || province,
    city: contact.city || city,
    district: contact.district || district,
    address: memberCode ? `${street}-(${memberCode})` : street,
    zip: contact.postCode,
    name: memberCode ? `${name}(${memberCode})` : name,
    phone,
    mobilePhone: phone,
    taxId: null,
  }
}
