import { removePlaceholders } from '@/components/warehouse/memberCode'
import type { MallWarehouse } from '@/services/mallApi/types'

/** Address of the warehouse that receives the goods, in the format of previews and purchase orders. */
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

/** Placeholder for a missing member code. Only for price previews: orders need a real member code. */
export const noMemberCode = '集运id'

/**
 * Returns a warehouse's address. It includes the member code, by which the warehouse finds the owner of a parcel; only
 * price previews may omit the code.
 */
export function purchaseAddress(warehouse: MallWarehouse, memberCode?: string): PurchaseWarehouseAddress {
  const { country, province, city, district, address } = warehouse
  const contact = warehouse.concatInfos?.[0] ?? {}
  const street = removePlaceholders(contact.address || address || '')
  const name = removePlaceholders(contact.contactName || warehouse.contactName || '')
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
