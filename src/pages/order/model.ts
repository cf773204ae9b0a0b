import { addition, division, multiplication } from '@/base/decimal'
import { $t } from '@/i18n/language'
import { isCancelled } from '@/pages/parcels/shippingOrder'
import type {
  MemberPackage,
  PackageImage,
  ParcelOrder,
  ParcelOrderLine,
  PaySnapshot,
} from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

export function stateText({ orderStatusName, orderStatus }: Partial<ParcelOrder>): string {
  if (orderStatusName) return getTransfersTextByKey(orderStatusName)
  return isCancelled({ orderStatus }) ? $t('parcelOrderDetail.userCancelOrder') : '-'
}

const hints: Record<string, string | undefined> = {
  1: 'packageProcessingWithin24Hours',
  5: 'thankYouForUsing',
  6: 'pleasePayOnTimeNextTime',
  13: 'pleaseWaitPatiently',
  14: 'rebillingAfterPackaging',
}

/** Returns a text about the next step of the order. */
export function stateHint({ saleOrderStatus }: Partial<ParcelOrder>): string {
  const key = hints[String(saleOrderStatus)]
  return key ? $t(`parcelOrderDetail.${key}`) : ''
}

/** The weight of the parcels on arrival at the warehouse. */
export const inboundKilograms = (lines: ParcelOrderLine[]) =>
  division(
    lines.reduce((grams, { weight }) => addition(grams, Number(weight) || 0), 0),
    1000,
  )

/** Label of the provider's fee. Empty string for unknown types. */
export function serviceChargeLabel({ serviceChargeType, serviceChargeConfig }: PaySnapshot): string {
  if (serviceChargeType === 'fixed' || serviceChargeType === 'fix') return $t('parcelOrderDetail.fixedFee')
  if (serviceChargeType && serviceChargeType !== 'rate') return ''
  return `${$t('parcelOrderDetail.serviceCharge')}${multiplication(serviceChargeConfig, 100)}%`
}

/** Converts the lines of an order to parcels, for their cards. */
export function parcelsOf(order: Partial<ParcelOrder>, photos: PackageImage[]): MemberPackage[] {
  const lines = order.details ?? []
  // If several parcels have the same waybill number, the last one gets the photos.
  const owners = new Map(lines.map(({ firstWaybillNo }, index) => [firstWaybillNo, index]))
  return lines.map((line, index) => ({
    ...line,
    id: line.id ?? index,
    ownerCode: order.ownerCode,
    companyCode: line.ownerCode,
    grossWeight: line.weight,
    warehouseCode: order.warehouseCode,
    warehouseName: line.warehouseName || order.warehouseName,
    tailWaybillNoList: order.tailWaybillNoList ?? [],
    imagePaths: photos.filter(({ firstWaybillNo }) => owners.get(firstWaybillNo) === index),
  }))
}
