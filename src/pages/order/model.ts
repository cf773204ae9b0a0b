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

/** What the member may expect next. */
export function stateHint({ saleOrderStatus }: Partial<ParcelOrder>): string {
  const key = hints[String(saleOrderStatus)]
  return key ? $t(`parcelOrderDetail.${key}`) : ''
}

/** What the parcels weighed when they reached the warehouse. */
export const inboundKilograms = (lines: ParcelOrderLine[]) =>
  division(
    lines.reduce((grams, { weight }) => addition(grams, Number(weight) || 0), 0),
    1000,
  )

/** How the provider names its fee; providers of an unknown kind have no name for it. */
export function serviceChargeLabel({ serviceChargeType, serviceChargeConfig }: PaySnapshot): string {
  if (serviceChargeType === 'fixed' || serviceChargeType === 'fix') return $t('parcelOrderDetail.fixedFee')
  if (serviceChargeType && serviceChargeType !== 'rate') return ''
  return `${$t('parcelOrderDetail.serviceCharge')}${multiplication(serviceChargeConfig, 100)}%`
}

/** The order's parcels as their cards take them. */
export function parcelsOf(order: Partial<ParcelOrder>, photos: PackageImage[]): MemberPackage[] {
  const lines = order.details ?? []
  // Parcels that share a number cannot be told apart by it: the last one has the photos.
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
