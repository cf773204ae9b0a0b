import { fillPlaceholders, translatedAddress } from '@/components/warehouse/memberCode'
import type { Warehouse } from '@/components/warehouse/warehouse'
import { $t } from '@/i18n/language'

/** Labels in the delivery address for the seller. The shop expects their leading spaces. */
interface ShipToLabels {
  recipient: string
  phone: string
  address: string
}

export const shipToLabels = (): ShipToLabels => ({
  recipient: $t('logistics.receiverInfo.name'),
  phone: $t('logistics.receiverInfo.phone'),
  address: `       ${$t('text.warehouseAddress')} `,
})

/** Labels for screens that exist only in Chinese. */
export const chineseShipToLabels: ShipToLabels = {
  recipient: '收件人',
  phone: '联系电话',
  address: '        集运仓地址',
}

/** Returns the contact of a warehouse. Some records have it in `person` and `phone`. */
function contactOf({ concatInfos, person, phone }: Warehouse) {
  const { contactName, contactMobile } = concatInfos?.[0] ?? { contactName: person, contactMobile: phone }
  return { name: contactName || '-', mobile: contactMobile || '-' }
}

/** Returns the delivery address of a purchase request, which the shop passes on to the seller. */
export function shipToText(warehouse: Warehouse, labels: ShipToLabels, memberCode = ''): string {
  const { name, mobile } = contactOf(warehouse)
  const text =
    `${warehouse.warehouseName || warehouse.wareHouseName || ''} ${labels.recipient}：${name}  \n` +
    `        ${labels.phone}：${mobile} \n` +
    `${labels.address}：${warehouse.address ?? ''} \n      `
  return fillPlaceholders(text.replace('（务必要写上哦）', ''), memberCode)
}

/** Returns the delivery address to show to the member, with translated names. The seller gets the original. */
export function translatedShipTo(warehouse: Warehouse, memberCode?: string) {
  const { warehouseName, wareHouseName, address } = warehouse
  const name = warehouseName || wareHouseName
  const translated = {
    ...warehouse,
    warehouseName: translatedAddress(name, name),
    address: translatedAddress(address, address),
  }
  return shipToText(translated, shipToLabels(), memberCode)
    .trim()
    .replace(/\s*\n\s*/g, '\n')
}
